/*
 * Keeps the stored setting, the static flag that Vibration::Play reads and the two indicator
 * objects in step. OnStart loads the flag from the store, and a press flips it and writes it back.
 */
#include "game/core/utils/VibrationController.h"

#include "engine/storage/SettingsStore.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/utils/Vibration.h"

using namespace engine;

bool VibrationController::VibrationEnabled() {
    // Vibration counts as on until a choice has been stored.
    return SettingsStore::GetInt("vibrationEnabled", 1) == 1;
}

// Writes only the store; the static flag is the caller's to change.
void VibrationController::SetVibrationEnabled(bool on) {
    SettingsStore::SetInt("vibrationEnabled", on ? 1 : 0);
    SettingsStore::Save();
}

void VibrationController::OnStart() {
    vibrationEnabled = VibrationEnabled();
    UpdateButton();
}

void VibrationController::UpdateButton() {
    if (vibrationOnObjs) vibrationOnObjs->SetActive(vibrationEnabled);
    if (vibrationOffObjs) vibrationOffObjs->SetActive(!vibrationEnabled);
}

void VibrationController::ChangeVibrationEnabled() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    vibrationEnabled = !vibrationEnabled;
    UpdateButton();
    SetVibrationEnabled(vibrationEnabled);
    // Comes after the flip, because Play does nothing while the flag is off.
    if (vibrateOnChangeState && vibrationEnabled) Vibration::PlayHeavyVibe();
}

DESCRIBE(VibrationController, Component) {
    FIELDS(vibrateOnChangeState, vibrationOnObjs, vibrationOffObjs);
    OPERATIONS(ChangeVibrationEnabled, UpdateButton);
}
