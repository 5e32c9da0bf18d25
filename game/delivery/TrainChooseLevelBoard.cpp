/*
 * Leads from a button with a level number straight into that level. The panel is prepared one real
 * second after the start and then opened and closed through DrivingBoard; opening a shown panel or
 * closing a hidden one does nothing.
 */
#include "game/delivery/TrainChooseLevelBoard.h"

#include "engine/scene/Scenes.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/driving/DrivingBoard.h"

using namespace engine;

void TrainChooseLevelBoard::OnStart() {
    StartRoutine(PrepareBoard());
}

Routine TrainChooseLevelBoard::PrepareBoard() {
    co_await RealSeconds(1);
    DrivingBoard::Prepare(Host(), boardAnim);
}

void TrainChooseLevelBoard::ShowBoard() {
    if (DrivingBoard::IsShown(boardAnim)) return;
    PlaySfx(SfxClipType::buttonDown);
    DrivingBoard::Open(boardAnim);
}

void TrainChooseLevelBoard::HideBoard() {
    if (DrivingBoard::IsShown(boardAnim)) DrivingBoard::Close(boardAnim);
}

void TrainChooseLevelBoard::LevelButtonDown(int levelID) {
    if (auto* levels = LevelSelectController::Instance()) {
        levels->UnlockLevel(levelID);  // else the main scene gives it up again
        levels->SetCurrentLevel(levelID);
    }
    // Runs even without a level selector; the main scene then loads with no level chosen here.
    Scenes::Load("Main");
}

DESCRIBE(TrainChooseLevelBoard, Component) {
    FIELDS(boardAnim);
    OPERATIONS(ShowBoard, HideBoard, LevelButtonDown);
}
