#pragma once
#include "engine/math/Curve.h"
#include "engine/render/Material.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/level/Refs.h"

class BaseAnimController;
class GameplayAnimController;
class TransformMoveOnInput;

/// Barriers at both sides of the road that show up as the player steers toward them.
/// Colour and alpha go into the shared materials.
class GameplayBarriers : public engine::Component {
public:
    engine::Color barrierColor{1, 0, 0, 1};
    engine::Curve alphaCurve = engine::Curve::Linear(0, 0, 1, 1);  ///< over the way to the side, 0..1
    std::string materialAlphaModifier = "_Alpha";                  ///< the property that takes the alpha
    engine::Ref<engine::SceneObject> leftBarrierParent, rightBarrierParent;

    bool isShowed = false;

    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    void SetSpritesAlpha(float alphaFactor, bool left);

    void SelectedCar(const NewCarCounterManager::CarSettings&) { FindSteering(); }
    void GameplayAnimControllerStart(BaseAnimController*) { Show(); }
    void GameplayAnimControllerStop(BaseAnimController*) { Hide(); }
    void EndGame() { Hide(); }

    void OnStart() override;
    void OnUpdate() override;

private:
    using Materials = Refs<engine::Material>;

    Materials Paint(const engine::SceneObject* barrier) const;
    void SetShown(bool on);
    void FindSteering();

    Materials leftMaterials, rightMaterials;
    engine::Ref<GameplayAnimController> race;
    engine::Ref<TransformMoveOnInput> moveInput;
};
