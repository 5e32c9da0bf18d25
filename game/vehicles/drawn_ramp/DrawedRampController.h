#pragma once
#include <vector>

#include "engine/render/Renderer.h"

/// Bends a chain of ramp pieces, each the first child of the one before, to the ramp that the player has drawn.
class DrawedRampController : public engine::Component {
public:
    static constexpr float Undrawn = std::numeric_limits<float>::lowest();  ///< the angle of a stroke left out

    float angleDiff = 0;  ///< tilt of a flat stroke, degrees
    int partsCount = 0;
    engine::Ref<engine::SceneObject> jumpTriggerTrans;  ///< moved beyond the ramp's end; else the level's

    void Init();
    /// One for each stroke, in degrees.
    void InitRamp(const std::vector<float>& angles);

private:
    void ShowPart(size_t part, bool on) const;
    void PlaceJumpTrigger(float rampEnd) const;

    bool inited = false;
    std::vector<engine::Ref<engine::SceneObject>> rampParts;
    engine::Ref<engine::Renderer> firstRampRend;
};
