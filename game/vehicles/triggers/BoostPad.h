#pragma once
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"

/// Base of the pads that throw the vehicle along their own direction, once in each level.
class BoostPad : public engine::Component {
public:
    float powerFactor = 10;                    ///< multiplies the vehicle's speed
    float minVelocityMagnitude = 0;            ///< metres per second
    engine::Ref<engine::Material> defaultMat;  ///< of the lamps; none: the first lamp's own
    engine::Color defaultColor = engine::Color::White, highlightColor = engine::Color::White;

    void OnTriggerEnter(engine::Collider& other) override;

protected:
    using Lamps = std::vector<engine::Ref<engine::Renderer>>;

    virtual void OnThrown() {}
    /// Makes both looks and switches all lamps off.
    void PrepareMaterials(const Lamps& lamps);
    void Light(engine::Renderer* lamp, bool on) const;

private:
    engine::Ref<engine::Material> highlightMat;
};
