#include "sdk/privacy_analytics/web_configurator/TesterModeController.h"

#include "engine/storage/SettingsStore.h"

using engine::SettingsStore;

namespace Quorvane::WebConfigurator {

bool TesterModeController::IsTesterModeEnabled() {
    if (!isEnabled.Value()) isEnabled = SettingsStore::GetInt(TesterModePrefKey) == 1;
    return *isEnabled.Value();
}

void TesterModeController::SetTesterModeEnabled(bool on) {
    isEnabled = on;
    SettingsStore::SetInt(TesterModePrefKey, on);
}

}  // namespace Quorvane::WebConfigurator
