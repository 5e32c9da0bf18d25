#pragma once
#include "engine/render/SpriteRenderer.h"

class CarType;

/// The shadow of a match-race vehicle: fades as its owner leaves the height at which it stood.
class CarShadow : public engine::Component {
public:
    float distanceToDisableShadow = 1.5f;  ///< metres

    void OnCreate() override;
    void OnUpdate() override;

private:
    void SetUp();

    engine::Ref<CarType> owner;
    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Color color;
    float height = 0;
    bool isReady = false;
};
