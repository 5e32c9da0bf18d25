#pragma once

namespace Quorvane::WebConfigurator::Testing {

/// Remote values can make a tester's phone upload its stored patch: at once, or from a hidden menu.
/// A build for testers calls `Initialize` when it starts.
class UploadConfig {
public:
    static constexpr const char *FirebaseRemoteConfigParameterSendConfig = "SEND_CONFIG",
                                *FirebaseRemoteConfigParameterSecretMenu = "ENABLE_SEND_CONFIG_MENU",
                                *ParameterName = "uploadConfig";

    static void Initialize();

private:
    static void ReadSwitches();
    static void UploadOnce();
};

}  // namespace Quorvane::WebConfigurator::Testing
