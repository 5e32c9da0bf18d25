/*
 * Fills the languages board, stores the choice and finds the way back to the board that was open
 * before. Init runs at each start of the SDK: the first time it applies the stored language and
 * makes the buttons, on a restart it only applies the language again. A click on a button comes
 * back through ButtonClicked, which stores the name, refreshes the marks and then tells the game.
 * The selected language and the scroll target are static and so outlive a single panel.
 */
#include "game/economy/menus/LanguagesPanel.h"

#include <algorithm>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/ScrollView.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/ListItems.h"
#include "game/economy/menus/LanguageButton.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILanguage.h"
#include "sdk/foundation/localization/ILocalizationService.h"

using namespace engine;
using Quorvane::Localization::ILanguage;

namespace UI::Languages {

void LanguagesPanel::OnCreate() {
    SceneSingleton::OnCreate();
    scrollRect = Below<ScrollView>(Inactive::Include);
    originButton->Host()->SetActive(false);
    if (auto* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &LanguagesPanel::BoardShow);
        boards->OnBoardHide.Subscribe(this, &LanguagesPanel::BoardHide);
    }
    Core::AtEachStart(this, &LanguagesPanel::Init);
}

void LanguagesPanel::Init() {
    const bool isRestart = !buttons.empty();  // it speaks the phone's language again
    // The exchange stands first so that the flag is cleared in either case. A panel made later in
    // the same process skips this step and uses the static selectedLanguage.
    if (std::exchange(itsFirstLaunch.Value(), false) || isRestart) ApplyStoredLanguage();
    if (isRestart) return;
    CreateButtons();
    if (auto* board = Above<BoardAnim>()) board->RefreshAdditionalContent(false);
    if (auto* game = GameManager::Instance()) {
        // The game may have finished its start before the SDK did, and then the event would come
        // too late to wait for.
        if (game->IsInited)
            GameInited();
        else
            game->OnGameInited.Subscribe(this, &LanguagesPanel::GameInited);
    }
    auto* boards = BoardManager::Instance();
    // If the board is already open, its BoardShow ran before there were buttons to mark.
    if (boards && boards->CurrentBoardIs(Board::languages)) RefreshView();
}

/// A language that an update took away gives way to the active one.
void LanguagesPanel::ApplyStoredLanguage() {
    auto* localization = Core::Localization();
    const std::string stored = SettingsStore::GetText(LanguagePrefsKey);
    const auto& offered = localization->GetAllLanguages();
    const auto found = std::ranges::find(offered, stored, &ILanguage::Name);
    if (found != offered.end()) localization->SetActiveLanguage(*found);
    // Read back from the service, so what is stored next is the language really in use, even when
    // the stored one wasn't found.
    if (const ILanguage* active = localization->ActiveLanguage()) selectedLanguage = active->Name();
    SettingsStore::SetText(LanguagePrefsKey, selectedLanguage);
}

void LanguagesPanel::CreateButtons() {
    std::vector<ILanguage*> languages = Core::Localization()->GetAllLanguages();
    // The key is the position in languageOrder; languages not listed there share the key after the
    // last. With just "English" listed, French, English, German get 1, 0, 1 and become English,
    // French, German. The stable sort keeps the service's order among equals.
    std::ranges::stable_sort(languages, {}, [this](const ILanguage* language) {
        return std::ranges::find(languageOrder, language->Name()) - languageOrder.begin();
    });
    buttons = MakeListItems(originButton, languages.size());
    for (int i = 0; i < int(languages.size()); ++i) {
        LanguageButton& button = *buttons[i];
        // Remembered for the next showing, which scrolls to this button.
        if (languages[i]->Name() == selectedLanguage.Value()) ShowSliderOnID = i;
        button.Init(languages[i]->Name(), languages[i]->TranslatedName());
        button.ClickedAction.Subscribe(this, &LanguagesPanel::ButtonClicked);
        PlaceListItem(button.Host(), &guiSpeedCurve, i);
        button.Host()->SetActive(true);
    }
}

void LanguagesPanel::GameInited() {
    if (!showOnFirstLaunch || ChoosedLanguageOnLaunch()) return;
    // Set before the board opens, so that a BoardShow raised meanwhile doesn't ask for it a second
    // time.
    SetChoosedLanguageOnLaunch(true);
    BoardManager::Instance()->ShowBoard(Board::languages);
}

void LanguagesPanel::RefreshView() {
    for (const auto& button : buttons) button->RefreshButton(selectedLanguage);
}

void LanguagesPanel::ButtonClicked(const std::string& language) {
    selectedLanguage = language;
    SettingsStore::SetText(LanguagePrefsKey, language);
    RefreshView();
    // ClickedButtonBack plays the click itself, so either way there is one sound.
    if (backOnClick)
        ClickedButtonBack();
    else
        PlaySfx(SfxManager::ClipType::buttonDown);
    // Raised last, when the choice is already stored and the buttons show it.
    LanguageChangedEvent.Raise(selectedLanguage);
}

void LanguagesPanel::ClickedButtonBack() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    BoardManager::Instance()->ShowBoard(boardToHide);
}

// Hears every board that closes, so the last one becomes the way back. Boards on the ignore list
// are replaced by the play menu: closing coinsStore stores playMenu, or liveOps_playMenu while
// liveOps is set.
void LanguagesPanel::BoardHide(Board board) {
    if (std::ranges::count(ignoreBoardToHide, board))
        board = GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu;
    boardToHide = board;
}

void LanguagesPanel::BoardShow(Board board) {
    if (board == Board::languages) {
        // Taken and reset in one step, so later showings keep the player's scroll position.
        // Position 1 is the top: with five languages, index 0 gives 1, index 2 gives 0.5 and index
        // 4 gives 0.
        const int chosen = std::exchange(ShowSliderOnID.Value(), -1);
        // A single language gives no number: that is the top.
        if (scrollRect && chosen != -1) scrollRect->SetVerticalPosition(1 - float(chosen) / float(buttons.size() - 1));
        RefreshView();
    } else if (board == Board::playMenu && showOnFirstLaunch && !ChoosedLanguageOnLaunch()) {
        SetChoosedLanguageOnLaunch(true);
        BoardManager::Instance()->ShowAsNextBoard(Board::languages);
    }
}

DESCRIBE(LanguagesPanel, Component) {
    FIELDS(guiSpeedCurve, originButton, backOnClick, showOnFirstLaunch, languageOrder, ignoreBoardToHide);
    OPERATIONS(ClickedButtonBack);
}

}  // namespace UI::Languages
