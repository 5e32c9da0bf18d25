#pragma once
#include <string>
#include <vector>

#include "engine/render/Material.h"
#include "game/core/flow/SceneSingleton.h"

/// Shows the current variant and mission of a live-ops scene and counts its opponent cars.
class LiveOpsSceneManager : public Utils::SceneSingleton<LiveOpsSceneManager> {
public:
    engine::Ref<engine::SceneObject> variantParent;    ///< its children are the variants, theirs the missions
    std::vector<float> cameraMaxX;                     ///< for each variant
    std::vector<engine::Ref<engine::Material>> skies;  ///< the same; without one the level's stays

    std::vector<engine::Ref<engine::SceneObject>> variants;
    engine::Ref<engine::SceneObject> currentVariantTrans;
    float currentCameraMaxX = 0;  ///< metres that the 2D camera may be panned
    int oponentCarsOnStartCount = 0, oponentCarsCount = 0;

    void CarDestroyCompleted();

    void OnCreate() override;

private:
    DESCRIBED;
    void ShowVariant(int index, int missionIndex);
    void ShowSky(const std::string& level, bool success, const std::vector<engine::SceneObject*>& roots);
    void CountOpponents();
    void ShowHits() const;
};
