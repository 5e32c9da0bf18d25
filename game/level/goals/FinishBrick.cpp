/*
 * Turns a brick from a trigger into a solid body that physics moves, once something fitting
 * touches it. Bricks, the camera, other triggers and the ignored layer do not release it. In two
 * editions a vehicle's touch also wins the run.
 */
#include "game/level/goals/FinishBrick.h"

#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

int FinishBrick::BrickLayerValue() {
    // The layer is looked up on first use and then shared by all bricks; -1 means not yet known.
    if (_brickLayerValue < 0) _brickLayerValue = Layers::Number("sceneTargetBricks");
    return _brickLayerValue;
}

bool FinishBrick::IsBrickOrCamera(const SceneObject& object) {
    return object.layer == BrickLayerValue() || object.tag == CameraMove::MainCameraTag;
}

void FinishBrick::OnCreate() {
    const std::string& name = ObjectName();
    // The prefix sets the size: "target_x2_a" gets 1.2 on each axis, replacing its earlier scale.
    if (name.starts_with("target_x2")) Host()->SetLocalScale(Vector3::One * 1.2f);
    if (name.starts_with("target_x3")) Host()->SetLocalScale(Vector3::One * 1.1f);
    rigid = Get<Body>();
    if (rigid && QualityManager::HqEnabled()) rigid->interpolation = Interpolation::Interpolate;
    coll = Get<Collider>();
}

void FinishBrick::OnTriggerEnter(Collider& other) {
    static constexpr EditionSet WinByBricks{Edition16, Edition18};
    if (other.isTrigger) return;  // a volume strikes nothing
    const SceneObject& object = *other.Host();
    // This comes before the release below, so neighbouring bricks do not set each other loose.
    if (IsBrickOrCamera(object)) return Collider::IgnorePair(&other, coll);
    if (!ignoreLayer.empty() && object.layer == Layers::Number(ignoreLayer)) return;
    coll->isTrigger = false;
    rigid->kinematic = false;
    // Once the run is won, further bricks still come loose but leave the attempts alone.
    if (!ProjectTypeHelper::Is(WinByBricks) || GameManager::win || !VehicleOf(other)) return;
    if (auto* game = GameManager::Instance()) game->SetAttemptsPerLevel(0);
    GameManager::win = true;
}

DESCRIBE(FinishBrick, Component) {
    FIELDS(ignoreLayer);
}
