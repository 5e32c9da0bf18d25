/*
 * Offers the first two choices until the screen has been closed once. OnStart waits for the game
 * to be initialised, ShowPopup fetches the buttons and switches on the component, whose OnUpdate
 * is the pulse, and ClosePopup stores that the screen is done with.
 */
#include "game/economy/menus/CharacterFirstChooseScreen.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/menus/CharactersPanel.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"

using namespace engine;
using Board = BoardManager::Board;

void CharacterFirstChooseScreen::OnStart() {
    SetEnabled(false);  // the pulse
    if (!CanShow.ValueBool()) return;
    if (auto* characters = CharactersPanel::Instance()) characters->InitTwoFirstCharacters();
    if (auto* game = GameManager::Instance())
        game->OnGameInited.Subscribe(this, &CharacterFirstChooseScreen::ShowPopup);
}

void CharacterFirstChooseScreen::ShowPopup() {
    std::vector<SceneObject*> buttons;
    if (auto* characters = CharactersPanel::Instance())
        buttons = characters->GetInstanceOfTwoFirstButtons(buttonsParent);
    else if (auto* vehicles = UI::CarSelect::CarSelectPanel::Instance())
        buttons = vehicles->GetInstanceOfTwoFirstButtons(buttonsParent);
    // Without buttons the board stays closed, as there would be nothing to pick.
    if (buttons.empty()) return;
    buttonTrans.assign(buttons.begin(), buttons.end());
    BoardManager::Instance()->ShowBoard(Board::characterFirstChoose);
    // Two buttons are Pi apart, so one grows while the other shrinks. A single button needs no
    // shift, and the check avoids dividing by zero.
    animShift = buttons.size() > 1 ? Pi / float(buttons.size() - 1) : 0;
    SetEnabled(true);
}

void CharacterFirstChooseScreen::OnUpdate() {
    for (size_t i = 0; i < buttonTrans.size(); ++i) {
        // The shared phase moves on once for each button, so two buttons at speed 3 pulse at 6
        // radians per second. Wrapping at a full turn keeps the number small without a visible
        // jump.
        animTime = std::fmod(animTime + Clock::SmoothFrameTime() * buttonsScaleSpeed, 2 * Pi);
        const float scale = buttonsScaleStart + buttonsScaleFactor * std::sin(animTime + animShift * float(i));
        buttonTrans[i]->SetLocalScale({scale, scale, scale});
    }
}

void CharacterFirstChooseScreen::ClosePopup() {
    SetEnabled(false);
    // From now on OnStart returns early, before it subscribes.
    CanShow.SetBool(false);
    PlaySfx(SfxManager::ClipType::buttonDown);
    BoardManager::Instance()->ShowBoard(Board::playMenu);
    if (startGameplayOnClose) GameManager::Instance()->StartGameplay();
}

DESCRIBE(CharacterFirstChooseScreen, Component) {
    FIELDS(buttonsParent, buttonsScaleStart, buttonsScaleFactor, buttonsScaleSpeed, startGameplayOnClose);
    OPERATIONS(ClosePopup);
}
