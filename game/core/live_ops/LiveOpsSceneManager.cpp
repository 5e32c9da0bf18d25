/*
 * Sets up a live-ops scene from the saved variant and mission, then follows the destruction of
 * cars in the 2D kind. The variant is chosen first, because the sky, the camera limit and the car
 * count all come after that choice. Each destroyed car lowers a counter, and when it runs out the
 * mission is reported to LiveOpsManager as won.
 */
#include "game/core/live_ops/LiveOpsSceneManager.h"

#include "engine/render/SceneLook.h"
#include "engine/ui/UiText.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/vehicles/slingshot/SceneCar2D.h"

using namespace engine;

void LiveOpsSceneManager::OnCreate() {
    instance = this;
    for (SceneObject* variant : variantParent->Children()) variants.push_back(variant);
    LiveOpsManager* missions = LiveOpsManager::Instance();
    if (!missions || variants.empty()) return;
    // The saved index may exceed the variants of the scene and wraps around: index 7 with three
    // variants shows variant 1.
    const int variant = missions->variantIndex() % int(variants.size());
    ShowVariant(variant, missions->missionIndex());
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &LiveOpsSceneManager::ShowSky);
    // The camera limit and the opponents matter in the 2D kind alone.
    if (!LiveOpsManager::ItsLiveOpsType(LiveOpsEnumType::Slingshot2D)) return;
    currentCameraMaxX = variant < int(cameraMaxX.size()) ? cameraMaxX[variant] : 100;
    CountOpponents();
}

// Leaves one variant active and, inside it, the mission at missionIndex. An index without a
// matching child switches all missions of that variant off.
void LiveOpsSceneManager::ShowVariant(int index, int missionIndex) {
    currentVariantTrans = variants[index];
    for (SceneObject* variant : variants) variant->SetActive(variant == currentVariantTrans);
    for (SceneObject* mission : currentVariantTrans->Children()) mission->SetActive(mission->Index() == missionIndex);
}

/// The level has brought its own by now.
void LiveOpsSceneManager::ShowSky(const std::string&, bool, const std::vector<SceneObject*>&) {
    const size_t variant = currentVariantTrans->Index();
    if (variant >= skies.size() || !skies[variant]) return;
    SceneLook& look = SceneLook::Current();
    look.sky = skies[variant];
    // The fog takes the colour of the sky's horizon, so that distance fades into the new sky and
    // not the old one.
    look.fog.color = look.sky->GetColor("_HorizonColor");
}

void LiveOpsSceneManager::CountOpponents() {
    for (SceneCar2D* car : FindAll<SceneCar2D>()) {
        ++oponentCarsCount;
        car->OnCarDestroy.Subscribe(this, &LiveOpsSceneManager::CarDestroyCompleted);
    }
    oponentCarsOnStartCount = oponentCarsCount;
    ShowHits();
}

// With three cars the text goes from 0/3 to 2/3 after two hits; the third brings the counter to 0,
// reports success and then writes 3/3.
void LiveOpsSceneManager::CarDestroyCompleted() {
    if (--oponentCarsCount <= 0) LiveOpsManager::Instance()->LiveOpsSuccess();
    ShowHits();
}

void LiveOpsSceneManager::ShowHits() const {
    const LiveOpsManager* missions = LiveOpsManager::Instance();
    if (missions && missions->pointsTxt)
        missions->pointsTxt->SetText(std::to_string(oponentCarsOnStartCount - oponentCarsCount) + "/" +
                                     std::to_string(oponentCarsOnStartCount));
}

DESCRIBE(LiveOpsSceneManager, Component) {
    FIELDS(variantParent, cameraMaxX, skies);
}
