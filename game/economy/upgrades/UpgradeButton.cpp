/*
 * Shows one upgrade's level, price and state, and passes presses on to whoever subscribed; nothing
 * is bought here. SetLevel should run before SetState and SetGray, since both read the maxUpgrade
 * it works out. SetGray decides whether the button can be pressed and hands that to
 * SetButtonInteractable and the idle motions. Both do nothing while the animation of a completed
 * row is running, which sets the right look itself when it ends.
 */
#include "game/economy/upgrades/UpgradeButton.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/ButtonMotions.h"
#include "game/core/ui/ColorChangers.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/upgrades/UpgradeButtonAnim.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/ui/ButtonLabels.h"
#include "game/level/ui/ButtonLevelUpParticle.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

static bool Is2D() {
    return ProjectTypeHelper::Is({Edition05, Edition08});
}

void UpgradeButton::OnCreate() {
    buttonAnim = Get<UpgradeButtonAnim>();
    if (buttonLevelUpParticle) buttonLevelUpParticle->Host()->SetActive(true);
}

// Uses the assigned button if there is one, else looks on the own object and keeps the result. It
// can still be null, so callers check.
Button* UpgradeButton::TheButton() {
    if (!button) button = Get<Button>();
    return button;
}

void UpgradeButton::SetLevel(int level, bool afterButtonDown) {
    myLevelIndex = level;
    maxUpgrade =
        level >= (Is2D() ? Car2DParameters::MaxUpgradesLevels : CarParameterManager::MaxEngineUpgradesLevels());
    SetLevelTxt(level);
    RefreshChunks(afterButtonDown);
    if (afterButtonDown && upgradeParticleSystem && !upgradeParticleSystem->bursts.empty())
        upgradeParticleSystem->bursts.front().cycles = level;
}

void UpgradeButton::SetLevelTxt(int level) {
    if (!levelValueTxt) return;
    // Levels count from zero inside and from one on screen, so index 4 is shown as 5.
    const std::string shown = ToText(level + 1, "N0");
    // The cast gives null for a plain text, which then gets the number as its whole content, just
    // as with useDirectlyText.
    auto* label = useDirectlyText ? nullptr : dynamic_cast<Quorvane::UI::Label*>(levelValueTxt.Get());
    if (label)
        label->SetParameter(0, shown);
    else
        levelValueTxt->SetText(shown);
}

void UpgradeButton::SetPrice(int _price) {
    price = _price;
    if (coinValueTxt) coinValueTxt->SetText(ToText(price, "N0"));
}

void UpgradeButton::SetState(State _state, bool symmetric) {
    // The layout is chosen only for the customize states; the call at the end may still replace it
    // when the level is at its cap.
    if (buttonLabels && (_state == State::customizeForCoins || _state == State::customizeForVideo)) {
        buttonLabels->SetSymmetrical(symmetric);
        SetAllActive({symmetricalButtons}, symmetric);
        SetAllActive({asymmetricalButtons}, !symmetric);
    }
    SetState(_state);
}

void UpgradeButton::SetState(State _state) {
    state = _state;
    const bool isForCoins = state == State::forCoins || state == State::customizeForCoins;
    const bool isCustomize = state == State::customizeForCoins || state == State::customizeForVideo;
    SetAllActive({forCoins}, !maxUpgrade && isForCoins);
    SetAllActive({forVideoAd}, !maxUpgrade && !isForCoins);
    SetAllActive({maxLevelContent}, maxUpgrade);
    // Leaves early on a customize face below the cap, so the layout picked by the two-argument
    // overload survives. In the other cases the symmetrical layout shows only at the cap and the
    // asymmetrical one is hidden.
    if (!buttonLabels || (isCustomize && !maxUpgrade)) return;
    SetAllActive({symmetricalButtons}, maxUpgrade);
    SetAllActive({asymmetricalButtons}, false);
}

void UpgradeButton::SetGray(bool gray, bool itsFromAnimCor) {
    // The animation has greyed the button and must keep it so; changes of price or coins in the
    // meantime are caught up by FinishUpgradeAnimation.
    if (isUpgradeAnimationCor) return;
    bool isGray = gray || maxUpgrade;
    // A press that can't be paid may still open the store.
    if (CoinsStorePanel::IsInstanceExists() && !itsFromAnimCor && CoinsManager::AllowToOpenCoinsStore()) isGray = false;
    SetButtonInteractable(!isGray);
    // Buttons without a rotateButton stop here, so their buttonAnim is neither started nor reset.
    if (!rotateButton) return;
    if (isGray) {
        if (buttonAnim) buttonAnim->Reset();
        rotateButton->Reset();
    } else {
        rotateButton->Enable();
        if (buttonAnim) buttonAnim->Enable();
    }
}

void UpgradeButton::SetButtonInteractable(bool buttonState) {
    if (isUpgradeAnimationCor) return;
    for (const auto& item : changeColorItems)
        if (item) item->SetState(buttonState);
    Button* ui = TheButton();
    if (!ui) return;
    ui->interactable = buttonState;
    UiGraphic* graphic = ui->graphic;
    // A graphic on the button's own object keeps taking the pointer; only a separate one is
    // switched along with the button.
    if (!graphic || graphic->Host() == ui->Host()) return;
    graphic->takesPointer = buttonState;
    // Collected once, while the list is empty, and inactive images are included so that a face
    // shown later is covered too. Images assigned beforehand are kept as they are.
    if (buttonImages.empty() && graphic->Host()->ChildCount() > 0)
        for (UiImage* image : graphic->AllBelow<UiImage>(Inactive::Include)) buttonImages.push_back(image);
    for (const auto& image : buttonImages)
        if (image) image->takesPointer = buttonState;
}

/// Quick taps end where the coins do: a video wants a tap of its own.
bool UpgradeButton::IsTapOfARow() {
    constexpr double pause = 0.8;  // seconds
    const double now = Clock::RealTime();
    const bool isForVideo = state == State::forVideo || state == State::customizeForVideo;
    // After a coin tap at 10.0 s turns the button to video, a tap at 10.5 is swallowed. It doesn't
    // move lastTap, so one at 10.9 goes through. Coin taps are never swallowed, but they do
    // restart the pause.
    if (isForVideo && now - lastTap < pause) return true;
    lastTap = now;
    return false;
}

void UpgradeButton::ButtonAction() {
    if (IsTapOfARow()) return;
    if (upgradeAnim) upgradeAnim->Enable();
    // The button's own subscribers run before the shared event, which tells its listeners only the
    // type of button.
    OnButtonAction.Raise();
    OnButtonActionEvent.Raise(buttonType);
}

void UpgradeButton::PlayDontEnoughCoinsAnim(bool withCoinsManager) {
    // At the 2D cap there is nothing left to buy, so neither the animation nor the event is
    // wanted.
    if (Is2D() && myLevelIndex >= Car2DParameters::MaxUpgradesLevels) return;
    if (dontEnoughCoinsAnim) dontEnoughCoinsAnim->Enable();
    // With false, or without a wallet, only this button's animation plays; the event is raised
    // either way.
    CoinsManager* wallet = withCoinsManager ? CoinsManager::Instance() : nullptr;
    if (wallet) wallet->PlayDontEnoughCoinsAnim();
    OnPlayDontEnoughCoinsAnimEvent.Raise(buttonType);
}

void UpgradeButton::DisableButton() {
    // The own object stays active in both cases: its content is hidden, then its button and image
    // are switched off separately.
    if (dontEnoughCoinsAnim)
        dontEnoughCoinsAnim->Host()->SetActive(false);
    else
        for (SceneObject* child : Host()->Children()) child->SetActive(false);
    if (Button* ui = TheButton()) ui->SetEnabled(false);
    if (auto* image = Get<UiImage>()) image->SetEnabled(false);
}

ENUM(UpgradeButton::UpgradeButtonTypeEnum, NONE, ENGINE, BOOST, COINS);
ENUM(UpgradeButton::State, forCoins, forVideo, customizeForCoins, customizeForVideo);

// The level, price, state and maxUpgrade are not listed; they are set at run time through
// SetLevel, SetPrice and SetState.
DESCRIBE(UpgradeButton, Component) {
    FIELDS(buttonType, dontEnoughCoinsAnim, changeColorItems, upgradeParticleSystem, useDirectlyText, levelValueTxt,
           coinValueTxt, forCoins, forVideoAd, maxLevelContent, button, buttonImages, notificationPos, rotateButton,
           upgradeAnim, chunksParent, iconsParent, useLvlUpParticlesAlways, buttonLevelUpParticle, buttonLabels,
           symmetricalButtons, asymmetricalButtons, overrideAudioEffect, overrideLevelUpAudioEffect, OnUpgradeAdd);
    OPERATIONS(ButtonAction, ButtonInactiveAction, ButtonDown, ButtonUp, DisableButton, ShowUpgradeAnimation,
               SetButtonInteractable);
}
