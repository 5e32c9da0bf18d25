#pragma once
#include <vector>

#include "engine/physics2d/Body2D.h"

/// Meteors that hang in the sky until an event lets them rain down: all bodies below.
class MeteorStorm : public engine::Component {
public:
    engine::Vector2 addDirectionDir{-1, -1};
    // From the lightest meteor to the heaviest.
    engine::Vector2 directionForceMultiplier{25, 50};  ///< speed
    engine::Vector2 rotationForceMultiplier{50, 100};  ///< spin, either way round
    engine::Vector2 meteorSizeValues{2, 5};
    engine::Vector2 meteorMassValues{50, 350};

    void StartRain();
    void Revert();
    float DirectionForceMultiplier(float factor) const;
    float RotationForceMultiplier(float factor) const;

    void OnStart() override;

private:
    struct Meteor {
        engine::Ref<engine::Body2D> body;
        float factor;  ///< 0..1, how big it is
        engine::Vector2 startPosition;
        engine::Quaternion startRotation;
    };
    std::vector<Meteor> meteors;
};
