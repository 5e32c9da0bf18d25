#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class GuiRectAnim;
class PremiumTrainSelectButton;

/// The board with the special vehicles.
class PremiumTrainsBoard : public Utils::SceneSingleton<PremiumTrainsBoard> {
public:
    engine::Ref<GuiRectAnim> premiumTrainsBoardAnim;

    std::vector<engine::Ref<PremiumTrainSelectButton>> premiumTrainSelectButtons;  ///< all below the board

    void ShowBoard();
    void HideBoard();

    void OnStart() override;

private:
    engine::Routine PrepareBoard();
};
