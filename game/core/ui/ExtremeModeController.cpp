/*
 * Keeps a stored on/off mode and shows it on a switch. Switching saves the setting, shows or hides
 * the decorations, refreshes coins and car parameters, and enables updates until the handle has
 * reached its new end. Board changes decide whether the switch is offered, and the start and each
 * level load turn the mode off if the next level is locked.
 */
#include "game/core/ui/ExtremeModeController.h"

#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiGraphic.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"

using namespace engine;

namespace {
constexpr const char* StoreKey = "ExtremeMode";
}

bool ExtremeModeController::IsExtreme() {
    // Storage is read while the cached value is -1; later calls use the cache.
    if (isExtremeInt == -1) isExtremeInt = SettingsStore::GetInt(StoreKey);
    return isExtremeInt == 1;
}

void ExtremeModeController::SetIsExtreme(bool on) {
    isExtremeInt = on;
    SettingsStore::SetInt(StoreKey, on);
}

void ExtremeModeController::OnStart() {
    // Puts the handle at its end at once, so the stored mode appears without a slide.
    factor = IsExtreme();
    ShowMode();
    if (auto* boards = BoardManager::Instance())
        boards->OnBoardShow.Subscribe(this, &ExtremeModeController::HandleBoardShow);
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &ExtremeModeController::HandleLevelLoaded);
    HideAllImmediately(extremeModeUI);
    HideAllImmediately(extremeModeAnims);
    // Must come before the check below, which may switch the mode and enable updates again for the
    // slide.
    SetEnabled(false);
    CheckIfNextLevelIsUnlocked();
}

bool ExtremeModeController::IsNextLevelUnlocked() {
    auto* levels = LevelSelectController::Instance();
    return levels && levels->IsNextLevelUnlocked();
}

void ExtremeModeController::CheckIfNextLevelIsUnlocked() {
    // SwitchMode toggles, so the test for the mode being on makes this a one-way step to off.
    if (IsExtreme() && !IsNextLevelUnlocked()) SwitchMode();
}

void ExtremeModeController::HandleLevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    CheckIfNextLevelIsUnlocked();
}

void ExtremeModeController::HandleBoardShow(BoardManager::Board board) {
    const bool isOffered = board == BoardManager::Board::playMenu && IsNextLevelUnlocked();
    isOffered ? ShowAll(extremeModeUI) : HideAll(extremeModeUI);
    isOffered&& IsExtreme() ? ShowAll(extremeModeAnims) : HideAll(extremeModeAnims);
}

void ExtremeModeController::SwitchMode() {
    SetIsExtreme(!IsExtreme());
    IsExtreme() ? ShowAll(extremeModeAnims) : HideAll(extremeModeAnims);
    // These read values that each mode has for itself.
    if (auto* coins = CoinsManager::Instance()) coins->RefreshCounter(true, true);
    if (auto* upgrades = CarParameterManager::Instance()) {
        upgrades->RefreshBoard();
        upgrades->UpdateCurrentCarParameters();
    }
    SetEnabled(true);
    OnModeChange.Raise();
}

void ExtremeModeController::OnUpdate() {
    ShowMode();
    const float goal = IsExtreme();
    // At speed 4 a frame of 0.05 s moves the factor by 0.2, so a full slide takes about a quarter
    // of a second.
    factor = useSimpleSwitch ? goal : MoveToward(factor, goal, speed * Clock::FrameTime());
    if (factor != goal) return;
    ShowMode();  // else the handle would rest one step short of its end
    SetEnabled(false);
}

void ExtremeModeController::ShowMode() const {
    if (useSimpleSwitch) {
        if (hardIcon) hardIcon->SetActive(IsExtreme());
        if (easyIcon) easyIcon->SetActive(!IsExtreme());
        return;
    }
    if (handleTrans) handleTrans->SetLocalPosition(Lerp(handleOffPos, handleOnPos, factor));
    // The labels fade in opposite directions: at factor 0.25 the normal one is a quarter of the
    // way to its off colour, the other a quarter of the way to its on colour.
    if (normalModeImage) normalModeImage->color = Lerp(imageOnColor, imageOffColor, factor);
    if (extremeModeImage) extremeModeImage->color = Lerp(imageOffColor, imageOnColor, factor);
}

DESCRIBE(ExtremeModeController, Component) {
    FIELDS(extremeModeUI, extremeModeAnims, useSimpleSwitch, easyIcon, hardIcon, handleTrans, handleOnPos, handleOffPos,
           normalModeImage, extremeModeImage, imageOnColor, imageOffColor, speed, OnModeChange);
    OPERATIONS(SwitchMode);
}
