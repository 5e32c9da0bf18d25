#pragma once
#include "game/characters/fight/GlobalPlayerFighterParameters.h"

namespace engine {
class FigureRenderer;
}

/// Marks the player's fighter and shapes it: engine upgrades make it more muscular, tire upgrades taller.
class FighterParameters : public engine::Component, public FighterRanges {
public:
    // Without upgrades and with all of them
    float minHeightScale = 0, maxHeightScale = 0;
    float minBlend0 = 0, maxBlend0 = 0, minBlend1 = 0, maxBlend1 = 0;  ///< weights of the first two shapes

    std::vector<engine::Ref<engine::FigureRenderer>> skinnedMesh;
    engine::Ref<engine::SceneObject> transToScale;
    float muscleFactor = 0, heightFactor = 0;  ///< 0..1

    float HitPower() const { return engine::Lerp(minHitPower, maxHitPower, muscleFactor); }
    float HP() const { return engine::Lerp(minHP, maxHP, heightFactor); }
    float hitInterval() const { return engine::Lerp(maxHitInterval, minHitInterval, muscleFactor); }  ///< seconds
    float UpgradesMultipliedFactor() const { return muscleFactor * heightFactor; }

    void InitParameters();
    void SetMuscle(float factor);
    void SetHeight(float factor);

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine SetUp();
    void FollowUpgrades();

    float currentMuscleFactor = -1, currentHeightFactor = -1;  ///< as the figure shows them
};
