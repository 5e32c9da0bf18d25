/*
 * Copies a stored pose onto the target, picked by the number of passes over the levels or by the
 * hard mode. OnCreate chooses the source, LoadSettings turns its number into a valid index, and
 * SaveSettings goes the opposite way through the same CopyPose.
 */
#include "game/level/goals/TargetController.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/ExtremeModeController.h"

using namespace engine;

void TargetController::OnCreate() {
    // The game loop has precedence: with both switches on, the hard mode is not even subscribed
    // to.
    if (changeTargetOnGameLoop) {
        auto* levels = LevelSelectController::Instance();
        return LoadSettings(levels ? levels->TotalLoopCount() : 0);
    }
    if (!changeTargetOnExtremeMode) return;
    if (auto* hardMode = ExtremeModeController::Instance())
        hardMode->OnModeChange.Subscribe(this, &TargetController::HandleExtrmeModeChange);
    // The event only reports later changes, so the present mode is applied at once.
    HandleExtrmeModeChange();
}

void TargetController::HandleExtrmeModeChange() {
    LoadSettings(ExtremeModeController::IsExtreme() ? 1 : 0);
}

void TargetController::LoadSettings(int index) {
    const int count = int(targetSettings.size());
    if (count == 0) return;
    // With 3 poses, index 4 gives pose 1 when looping (4 % 3) and pose 2 when staying at the last.
    const SceneObject& pose = *targetSettings[useLastTargetInsteadLoop ? std::min(index, count - 1) : index % count];
    CopyPose(*target, pose);
}

void TargetController::SaveSettings(int index) {
    // At most one pose is added per call: with 2 poses, index 5 appends a third, and the clamp
    // below then writes to place 2.
    if (index >= int(targetSettings.size()))
        targetSettings.emplace_back(SceneObject::Create("target " + std::to_string(index), Host()));
    SceneObject& pose = *targetSettings[std::min(index, int(targetSettings.size()) - 1)];
    CopyPose(pose, *target);
}

void TargetController::CopyPose(SceneObject& to, const SceneObject& from) const {
    if (useParentAndLocalPos) {
        // The parent is set first because the local pose is relative to it.
        to.SetParent(from.Parent());
        to.SetLocalPose(from.LocalPosition(), from.LocalRotation());
    } else {
        to.SetPose(from.Position(), from.Rotation());
    }
    // The scale is copied as a local one in both modes.
    to.SetLocalScale(from.LocalScale());
}

DESCRIBE(TargetController, Component) {
    FIELDS(changeTargetOnGameLoop, changeTargetOnExtremeMode, useLastTargetInsteadLoop, target, useParentAndLocalPos,
           targetSettings);
    OPERATIONS(LoadSettings, SaveSettings);
}
