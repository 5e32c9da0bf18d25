#pragma once
#include "game/core/flow/SceneSingleton.h"

class GuiRectAnim;

/// The board from which the player jumps to any delivery level.
class TrainChooseLevelBoard : public Utils::SceneSingleton<TrainChooseLevelBoard> {
public:
    engine::Ref<GuiRectAnim> boardAnim;

    void ShowBoard();
    void HideBoard();
    void LevelButtonDown(int levelID);

    void OnStart() override;

private:
    engine::Routine PrepareBoard();
};
