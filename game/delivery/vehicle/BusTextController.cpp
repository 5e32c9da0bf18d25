/*
 * Splits the sign's text into a standing part of three characters and a name that runs through the
 * rest of the width. SetText prepares both parts, OnUpdate starts a pass of ScrollText when none
 * is running, and isScrolling holds the next pass back until the pause after the last letter is
 * over.
 */
#include "game/delivery/vehicle/BusTextController.h"

#include "engine/core/Log.h"
#include "engine/render/Text3D.h"
#include "engine/text/Format.h"
#include "engine/text/Text.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/economy/menus/LanguagesPanel.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

static constexpr size_t PrefixLength = 3;

void BusTextController::OnEnable() {
    // A pass cut short here never gets to clear isScrolling itself, and OnUpdate would then start
    // no other.
    StopRoutines();
    isScrolling = false;
}

void BusTextController::OnStart() {
    if (!textMesh) return Log::Error("BusTextController: textMesh is not assigned");
    UI::Languages::LanguagesPanel::LanguageChangedEvent.Subscribe(this, &BusTextController::HandleLanguage);
    ShowLine();
}

void BusTextController::ShowLine() {
    const int line = LevelSelectController::CurrentLevelIndex() + 1;
    const auto* level = TrainLevelManager::Instance();
    const bool hasName = level && line <= int(level->busLineNames.size());
    const std::string name = hasName ? level->busLineNames[size_t(line) - 1] : "BUS";
    SetText(Format("{0:D2} ", line) + Utils::Localizations::LocalizeString::GetLocalize(name, name));
}

void BusTextController::SetText(const std::string& text) {
    // Done at the first text only: a sign 12 wide keeps 9 for the name. Later prefixText is
    // filled, so a change of language does not shrink the width again.
    if (prefixText.empty()) visibleLetters = std::max(visibleLetters - int(PrefixLength), 0);
    const auto width = size_t(visibleLetters);
    std::u32string letters = ToPoints(text);
    letters.resize(std::max({letters.size(), width, PrefixLength}), U' ');
    prefixText = letters.substr(0, PrefixLength);
    fullText = letters.substr(PrefixLength);
    // With a width of 9, "07 Dock" becomes "07 " and "Dock" with five spaces, so that a short name
    // also runs up to the left edge.
    fullText.resize(std::max(fullText.size(), width), U' ');
    if (debugTxt) Log::Info("[BusTextController] SetText ::: " + text);
}

void BusTextController::OnUpdate() {
    if (!isScrolling && !fullText.empty() && textMesh) StartRoutine(ScrollText());
}

Routine BusTextController::ScrollText() {
    isScrolling = true;
    currentText.assign(size_t(visibleLetters), U' ');
    // A copy, since a change of language may replace fullText in the middle of a pass; the new
    // name shows in the next one.
    const std::u32string text = fullText;
    for (size_t i = 0; i < text.size(); ++i) {
        currentText += text[i];
        if (currentText.size() > size_t(visibleLetters)) currentText.erase(0, 1);
        ShowWindow();
        co_await Seconds(letterDelay);
        // The beginning of the name stands a little longer.
        if (i + 1 == size_t(visibleLetters)) co_await Seconds(letterDelay);
    }
    co_await Seconds(waitTime);
    isScrolling = false;
}

void BusTextController::ShowWindow() {
    textMesh->text = FromPoints(prefixText + currentText);
    if (debugTxt) Log::Info("[BusTextController] ScrollText ::: " + textMesh->text);
}

DESCRIBE(BusTextController, Component) {
    FIELDS(textMesh, letterDelay, waitTime, visibleLetters, debugTxt);
}
