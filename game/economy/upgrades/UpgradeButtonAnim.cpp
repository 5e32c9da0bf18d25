/*
 * Plays the idle motion of an upgrade button and swaps its icon while it is held.
 * UpgradeButton::SetGray starts and stops the motion through Enable and Reset, while pointer
 * events reach LightIcon by way of IsButtonActivated, which reads the state and price of the
 * UpgradeButton found in OnCreate.
 */
#include "game/economy/upgrades/UpgradeButtonAnim.h"

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/ButtonMotions.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/motion/RotateConstant.h"

using namespace engine;

void UpgradeButtonAnim::OnCreate() {
    upgradeButton = Get<UpgradeButton>();
    LightIcon(false);
}

void UpgradeButtonAnim::Enable() {
    if (shaftScale) shaftScale->Enable();
    if (shaftRotate) shaftRotate->Enable();
    if (rotateConstant) rotateConstant->SetEnabled(true);
}

void UpgradeButtonAnim::Reset() {
    if (shaftScale) shaftScale->Reset();
    if (shaftRotate) shaftRotate->Reset();
    if (rotateConstant) rotateConstant->SetEnabled(false);
}

/// A grey button takes no press, which could lead to the store.
void UpgradeButtonAnim::OnPointerDown(const PointerEvent&) {
    const auto* button = Get<Button>();
    // An object without a Button counts as pressable.
    if (!button || button->CanInteract()) PointerDown();
}

// Needs the UpgradeButton from OnCreate and, on the coins face, an existing wallet. Both customize
// states give false, so their icon stays unlit.
bool UpgradeButtonAnim::IsButtonActivated() {
    if (upgradeButton->state == UpgradeButton::State::forCoins)
        return CoinsManager::Instance()->HasCoins(upgradeButton->price, true, true);
    return upgradeButton->state == UpgradeButton::State::forVideo;
}

void UpgradeButtonAnim::LightIcon(bool on) {
    if (iconOn) iconOn->SetActive(on);
    // Only the image is switched off here, not its object, unlike iconOn.
    if (iconDefault) iconDefault->SetEnabled(!on);
}

DESCRIBE(UpgradeButtonAnim, Component) {
    FIELDS(shaftScale, shaftRotate, rotateConstant, iconDefault, iconOn);
    OPERATIONS(PointerDown, PointerUp);
}
