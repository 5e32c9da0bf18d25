#include "game/core/utils/Vibration.h"

#include "engine/storage/SettingsStore.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/VibrationController.h"

using namespace engine;

void Vibration::Play(ImpactStrength strength, bool force) {
    if (!VibrationController::vibrationEnabled) return;
    if (!force && allowNextSlightVibeTime > Clock::Time()) return;
    allowNextSlightVibeTime = Clock::Time() + maxVibrationInterval;
    Device::Impact(strength);
}

bool VibrationController::VibrationEnabled() { return SettingsStore::GetInt("vibrationEnabled", 1) == 1; }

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
    if (SfxManager* sounds = SfxManager::Instance()) sounds->PlaySound(SfxManager::ClipType::buttonDown);
    vibrationEnabled = !vibrationEnabled;
    UpdateButton();
    SetVibrationEnabled(vibrationEnabled);
    if (vibrateOnChangeState && vibrationEnabled) Vibration::PlayHeavyVibe();
}

DESCRIBE(VibrationController, Component) {
    FIELDS(vibrateOnChangeState, vibrationOnObjs, vibrationOffObjs);
    OPERATIONS(ChangeVibrationEnabled, UpdateButton);
}
