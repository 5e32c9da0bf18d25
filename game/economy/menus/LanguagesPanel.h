#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"

namespace engine {
class ScrollView;
}

namespace UI::Languages {

class LanguageButton;

/// The languages board: one button for each language of the SDK. The choice is stored and holds from the next start on.
class LanguagesPanel : public Utils::SceneSingleton<LanguagesPanel> {
public:
    using Board = BoardManager::Board;

    static constexpr const char* LanguagePrefsKey = "SelectedLanguage";
    static constexpr const char* WasShowedOnLaunchPrefsKey = "ChoosedLanguageOnLaunch";

    static inline engine::Static<engine::Event<const std::string&>> LanguageChangedEvent;  ///< the new one's name
    static inline engine::Static<int> ShowSliderOnID{-1};  ///< language to scroll to at the next showing; -1 = none

    engine::Curve guiSpeedCurve = engine::Curve::EaseInOut(0, 0.7f, 10, 0.2f);  ///< sliding speed over the position
    engine::Ref<LanguageButton> originButton;  ///< the first button; the others are its copies
    bool backOnClick = true;                   ///< a choice also leaves the board
    bool showOnFirstLaunch = false;
    std::vector<std::string> languageOrder{"English"};  ///< come first
    std::vector<Board> ignoreBoardToHide{Board::none,      Board::offlineEarnings, Board::rateMe,
                                         Board::waitForPM, Board::coinsStore,      Board::languages};  ///< no way back

    /// The board has opened by itself on the first launch.
    bool ChoosedLanguageOnLaunch() { return wasShownOnLaunch.ValueBool(); }
    void SetChoosedLanguageOnLaunch(bool shown) { wasShownOnLaunch.SetBool(shown); }

    void RefreshView();
    void ButtonClicked(const std::string& language);
    void ClickedButtonBack();

    void OnCreate() override;

private:
    void Init();
    static void ApplyStoredLanguage();
    void CreateButtons();
    void GameInited();
    void BoardShow(Board board);
    void BoardHide(Board board);

    static inline engine::Static<bool> itsFirstLaunch{true};  ///< no board was filled in this process yet
    static inline engine::Static<std::string> selectedLanguage;

    StoredValue wasShownOnLaunch{WasShowedOnLaunchPrefsKey, false};
    std::vector<engine::Ref<LanguageButton>> buttons;
    engine::Ref<engine::ScrollView> scrollRect;
    Board boardToHide = Board::none;  ///< to go back to
};

}  // namespace UI::Languages
