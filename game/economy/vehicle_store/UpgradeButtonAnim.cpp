/*
 * Starts and stops the motions of an upgrade button's shaft, switches its icon between default and
 * lit, and tells whether the button can be used now. OnCreate looks up the UpgradeButton, whose
 * state and price are read later.
 */
#include "game/economy/vehicle_store/UpgradeButtonAnim.h"

#include "engine/ui/UiImage.h"
#include "game/core/ui/RotateButton.h"
#include "game/core/ui/ScaleButton.h"
#include "game/economy/vehicle_store/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/motion/RotateConstant.h"

using namespace engine;

void UpgradeButtonAnim::OnCreate() {
    upgradeButton = Get<UpgradeButton>();
    LightIcon(false);
}

void UpgradeButtonAnim::Enable() {
    shaftScale->Enable();
    shaftRotate->Enable();
    rotateConstant->SetEnabled(true);
}

void UpgradeButtonAnim::Reset() {
    shaftScale->Reset();
    shaftRotate->Reset();
    rotateConstant->SetEnabled(false);
}

// Asking can have effects: with too few coins, HasCoins plays the not-enough animation and may
// open the store. States other than forCoins and forVideo give false.
bool UpgradeButtonAnim::IsButtonActivated() {
    if (upgradeButton->state == UpgradeButton::State::forCoins)
        return CoinsManager::Instance()->HasCoins(upgradeButton->price, true, true);
    return upgradeButton->state == UpgradeButton::State::forVideo;
}

void UpgradeButtonAnim::LightIcon(bool on) {
    iconOn->SetActive(on);
    if (iconDefault) iconDefault->SetEnabled(!on);
}

DESCRIBE(UpgradeButtonAnim, Component) {
    FIELDS(shaftScale, shaftRotate, rotateConstant, iconDefault, iconOn);
    OPERATIONS(PointerDown, PointerUp);
}
