#pragma once
#include "engine/render/effects/ParticleSystem.h"

class BaseAnimController;
class TransformMoveOnInput;

/// How the body of the player's vehicle moves on its wheels, legs or cushions: its tail slides out in bends, it leans,
/// lifts its nose when it gets faster, bobs, and spits flames while a boost lasts. It only shows; the racer below stays
/// where it is.
class BodySway : public engine::Component {
public:
    // Degrees at the whole slide
    float drift = 14;  ///< the nose into the bend
    float lean = -4;   ///< above 0 into the bend, as a bike; below 0 out of it, as a car

    float nose = 24;  ///< into the way to the finger, while the vehicle still has to get there
    float tip = 7;    ///< for each metre that a blow throws it aside
    float hop = 0;    ///< metres up in the middle of such a throw

    float wheelie = 14;        ///< degrees up for getting faster by the highest speed in a second
    float highestWheelie = 9;  ///< degrees up and down

    float bob = 0;       ///< metres up
    float bobEvery = 3;  ///< metres of the way
    float bobTilt = 0;   ///< degrees to one side and the other, with every second bob

    float quickness = 7;   ///< of all these turns, radians per second
    float damping = 0.7f;  ///< 1: never past the aim; less: it swings

    engine::Ref<engine::ParticleSystem> flames;  ///< optional

    float spin = 0;                            ///< degrees that it turns round after a hard hit
    engine::Ref<engine::ParticleSystem> bits;  ///< optional; what flies off then

    void OnStart() override;
    void OnUpdate() override;

private:
    struct Spring {
        float value = 0, speed = 0;
    };

    float Follow(Spring& spring, float goal) const;
    float Acceleration();
    float Hop(float thrown);
    void NoticeHit();

    engine::Ref<BaseAnimController> racer;
    engine::Ref<TransformMoveOnInput> steering;
    engine::Vector3 restingPlace;
    Spring yaw, roll, pitch;
    float lastSpeed = 0, way = 0;
    float farthest = 0;  ///< metres that the present blow throws it
    float speedBefore = 0;
    float spun = 1;  ///< share of the turn after the last hard hit
};
