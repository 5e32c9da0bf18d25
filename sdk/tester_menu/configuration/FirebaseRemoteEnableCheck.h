#pragma once
#include "engine/core/Task.h"

namespace Quorvane::TesterGUI::Configuration {

/// What the maker has set from afar.
enum class RemoteFlagState { Unspecified, Enabled, Disabled };

/// Asks the remote configuration whether there may be a menu.
class FirebaseRemoteEnableCheck {
public:
    static constexpr const char *FirebaseKey = "testergui_enabled", *PreLog = "[TesterGUI:FirebaseRemoteEnableCheck]";
    static constexpr int FirebaseTimeoutMs = 3500;

    /// Without an answer in time it is `Unspecified`, and the next call asks again.
    engine::Task<RemoteFlagState> CheckIfRemoteDisabled();

private:
    bool didCheck = false;
    RemoteFlagState remoteValue = RemoteFlagState::Unspecified;
};

}  // namespace Quorvane::TesterGUI::Configuration
