/*
 * Fills a store button with an app's name, icon and reward, switches between its two looks and
 * passes a click on to CoinsStorePanel. Init supplies the app and the reward; the installed and
 * visible states are set separately and act only on a change. The reward has to come before the
 * installed state, because the choice of look reads it.
 */
#include "game/economy/store/ButtonCoinsForCP.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

using namespace engine;

void ButtonCoinsForCP::OnCreate() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &ButtonCoinsForCP::Clicked);
}

void ButtonCoinsForCP::Init(DisplayAppEnumType app, int reward) {
    UpdateRewardValue(reward);
    Init(app);
}

void ButtonCoinsForCP::Init(DisplayAppEnumType app) {
    appType = app;
    // An app with a link of the edition's own may be missing in the catalogue.
    const DisplayAppEntry entry = DisplayAppCrossPromoConfig::Instance()->GetAppSettingsInfo(app);
    if (appIcon) {
        appIcon->sprite = entry ? entry->AppIcon : nullptr;
        // The image is switched off when the entry is missing or has no sprite, so that no bare
        // rectangle is drawn.
        appIcon->SetEnabled(appIcon->sprite != nullptr);
        iconAnim = appIcon->Get<AnimatedObject>();
        if (iconAnim) iconAnim->SetAnimateWhenDisabled(true);
    }
    const std::string name = entry ? entry->AppName : "";
    for (const auto& text : appNameTxt)
        if (text) text->SetText(appNameUpperCase ? Upper(name) : name);
}

void ButtonCoinsForCP::UpdateRewardValue(int reward) {
    rewardValue = reward;
    for (const auto& text : rewardText)
        if (text) text->SetText(Format("+{0:N0}", reward));
}

void ButtonCoinsForCP::SetIconAnimDeltaPercentage(bool state, float percentage) {
    if (!iconAnim) return;
    if (!state) return iconAnim->Disable(true);
    // The share runs from 0 to 1: 0.25 of a 2 second animation gives 0.5 seconds. It is set before
    // Enable so that the start can use it.
    iconAnim->SetDeltaStartTime(iconAnim->AnimDuration() * percentage);
    iconAnim->Enable();
}

void ButtonCoinsForCP::SetButtonInstallState(bool isInstalled) {
    // The initial -1 differs from both 0 and 1, so the first call always gets through, while a
    // repeated state raises no event.
    if (std::exchange(buttonInstalledState, int(isInstalled)) == int(isInstalled)) return;
    SetAllActive(notifDotContentObjects, !isInstalled);
    // A reward below 1 also gives the installed look, yet the dot follows isInstalled alone. A
    // later UpdateRewardValue does not change the look by itself.
    const bool looksInstalled = isInstalled || rewardValue < 1;
    SetAllActive(installedContentObjects, looksInstalled);
    SetAllActive(normalContentObjects, !looksInstalled);
    (looksInstalled ? OnInstalledContentEvent : OnNormalContentEvent).Raise();
}

void ButtonCoinsForCP::SetButtonVisibleState(bool isVisible) {
    if (std::exchange(buttonVisibleState, int(isVisible)) != int(isVisible)) Host()->SetActive(isVisible);
}

void ButtonCoinsForCP::Clicked() {
    auto* store = CoinsStorePanel::Instance();
    if (store && appType != DisplayAppEnumType::NONE) store->OpenCrossPromo(appType);
}

DESCRIBE(ButtonCoinsForCP, Component) {
    FIELDS(appNameUpperCase, appNameTxt, appIcon, rewardText, notifDotContentObjects, normalContentObjects,
           installedContentObjects, OnNormalContentEvent, OnInstalledContentEvent);
    OPERATIONS(Clicked);
}
