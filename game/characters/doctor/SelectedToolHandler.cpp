/*
 * Reacts to the tool button of the pre-game board by showing that tool's objects, starting its
 * clips and hiding what it replaces. A matching configuration then changes the static camera zoom
 * for a while, which is why the zoom is reset on destruction.
 */
#include "game/characters/doctor/SelectedToolHandler.h"

#include "game/characters/doctor/Utility.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void SelectedToolHandler::OnCreate() {
    for (const Objects* tool : {&tools0Container, &tools1Container, &tools2Container}) SetAllActive(*tool, false);
    PreGameplayBoard::OnButtonDownEvent.Subscribe(this, &SelectedToolHandler::ToolPicked);
}

void SelectedToolHandler::OnDestroy() {
    CameraMove::ZoomOut = 1;  // a run that ended early must not leave it to the next one
}

void SelectedToolHandler::ToolPicked(int index) {
    if (index == 0) ShowTool(tools0Container, tool0Animations, objects0Disable);
    if (index == 1) ShowTool(tools1Container, tool1Animations, objects1Disable);
    if (index == 2) ShowTool(tools2Container, tool2Animations, objects2Disable);
    if (!configs.empty()) StartRoutine(Configure(index));
}

// Hiding comes last, so an object in both lists ends up hidden.
void SelectedToolHandler::ShowTool(const Objects& shown, const std::vector<AnimationUnit>& clips,
                                   const Objects& hidden) {
    SetAllActive(shown, true);
    // The unit is captured by copy because the call comes after its delay, when the loop variable
    // is gone.
    for (const AnimationUnit& unit : clips)
        Utility::Invoke(
            *this, [unit] { unit.animationComponent->Play(unit.animName); }, unit.preDelay);
    SetAllActive(hidden, false);
}

// Entries with the same index run one after another: two of 1 second each take 2 seconds. The loop
// holds references across the wait, so configs must not change meanwhile.
Routine SelectedToolHandler::Configure(int index) {
    for (const LevelToolConfiguration& config : configs) {
        if (config.index != index) continue;
        if (config.disableRagdollSkeletonSlowMotion) RagdollSkeleton::WasSlowMotion = true;
        CameraMove::ZoomOut = config.startZoomOut;
        co_await Seconds(config.duration);
        CameraMove::ZoomOut = config.endZoomOut;
    }
}

DESCRIBE(SelectedToolHandler::AnimationUnit) {
    FIELDS(preDelay, animName, animationComponent);
}
DESCRIBE(SelectedToolHandler::LevelToolConfiguration) {
    FIELDS(index, duration, startZoomOut, endZoomOut, disableRagdollSkeletonSlowMotion);
}
DESCRIBE(SelectedToolHandler, Component) {
    FIELDS(tools0Container, tools1Container, tools2Container, objects0Disable, objects1Disable, objects2Disable,
           tool0Animations, tool1Animations, tool2Animations, configs);
}
