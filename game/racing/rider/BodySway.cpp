/*
 * Turns what the racer above is doing into small motions of this object's local pose, leaving the
 * racer's own movement alone. OnUpdate first looks for a sudden loss of speed, then gathers slide,
 * lead, throw, acceleration and distance ridden, and passes the angles through three damped
 * springs. The position is built afresh from the resting place that OnStart keeps, so offsets
 * don't pile up from frame to frame.
 */
#include "game/racing/rider/BodySway.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/BaseAnimController.h"

using namespace engine;

static constexpr float BoostedSpeed = 1.08f;  ///< of the one to reach
static constexpr float HardHit = 0.15f;       ///< of the speed to reach, lost at once
static constexpr float SpinTime = 0.75f;      ///< seconds
static constexpr float SpinHop = 0.9f;        ///< metres
static constexpr int HitBits = 16;
static constexpr float LongestStep = 0.04f;  ///< seconds; a longer frame would throw the springs

void BodySway::OnStart() {
    racer = Above<BaseAnimController>();
    steering = Above<TransformMoveOnInput>();
    restingPlace = Host()->LocalPosition();
}

// Moves the speed first and the value by the new speed, which keeps the spring steadier than the
// other order. From rest with goal 10, quickness 7 and a step of 0.02 s, the speed becomes 7 * 10
// * 7 * 0.02 = 9.8 and the value 0.196.
float BodySway::Follow(Spring& spring, float goal) const {
    const float time = std::min(Clock::FrameTime(), LongestStep);
    spring.speed += (quickness * (goal - spring.value) - 2 * damping * spring.speed) * quickness * time;
    return spring.value += spring.speed * time;
}

/// In highest speeds per second.
float BodySway::Acceleration() {
    const float speed = racer->gameplayAnimSpeedFromZeroUnclampedFactor01;
    // Stores this frame's speed while reading the last one, so a second call in the same frame
    // would see no gain.
    const float gain = speed - std::exchange(lastSpeed, speed);
    return gain / std::max(Clock::FrameTime(), 0.001f);
}

/// Up and down again while it is thrown aside.
float BodySway::Hop(float thrown) {
    thrown = std::abs(thrown);
    // While the throw still grows, share stays 1 and the hop 0; the arc comes on the way back.
    // Thrown 2 metres and back at 1, share is 0.5 and the hop is at its full height.
    farthest = thrown > 0 ? std::max(farthest, thrown) : 0;
    const float share = farthest > 0 ? thrown / farthest : 0;
    return 4 * hop * share * (1 - share);
}

void BodySway::NoticeHit() {
    // speedBefore is renewed even when the tests below fail, so slowing down in a pit stop isn't
    // taken for a hit afterwards.
    const float speed = racer->gameplayAnimSpeed, loss = std::exchange(speedBefore, speed) - speed;
    spun = std::min(spun + Clock::FrameTime() / SpinTime, 1.0f);
    if (spin == 0 || !racer->isPlayingAnim || racer->isInPitStopArea || loss < HardHit * racer->gameplayTargetSpeed)
        return;
    spun = 0;
    if (bits) bits->Emit(HitBits);
}

void BodySway::OnUpdate() {
    if (flames && racer)
        flames->emitting = racer->isPlayingAnim && !racer->isInPitStopArea &&
                           racer->gameplayAnimSpeed > BoostedSpeed * racer->GetGameplayAnimSpeed();
    if (!racer || racer->IsDestroyed()) return;  // who has crashed tumbles by himself
    NoticeHit();
    const bool isOnGround = racer->isPlayingAnim && !racer->isInGameJumpActive;
    const float slide = isOnGround ? PlayerAnimController::CurrentSlideFactorStatic() : 0;
    const float rise = racer->isPlayingAnim ? wheelie * Acceleration() : 0;
    if (isOnGround) way += racer->GameplayVelocity.Length() * Clock::FrameTime();

    const float lead = isOnGround && steering ? steering->Lead() : 0, thrown = steering ? steering->thrownAside : 0;
    // With bobEvery 3, step grows by Pi in 3 metres: one bob of the absolute sine, but only half a
    // swing of the tilt.
    const float step = way / bobEvery * Pi;
    // Halfway through the time, three quarters of the turn are done. At rest spun is 1 and the
    // whole spin stays in the yaw, so only whole turns of 360 end where they began.
    const float turned = spin * (1 - (1 - spun) * (1 - spun));  // quickly at first
    Host()->SetLocalRotation(Quaternion::Euler(Follow(pitch, -Clamp(rise, -highestWheelie, highestWheelie)),
                                               Follow(yaw, drift * slide + nose * lead) + turned,
                                               Follow(roll, -lean * slide - tip * thrown + bobTilt * std::sin(step))));
    Host()->SetLocalPosition(
        restingPlace + Vector3(0, bob * std::abs(std::sin(step)) + Hop(thrown) + 4 * SpinHop * spun * (1 - spun), 0));
}

DESCRIBE(BodySway, Component) {
    FIELDS(drift, lean, nose, tip, hop, wheelie, highestWheelie, bob, bobEvery, bobTilt, quickness, damping, flames,
           spin, bits);
}
