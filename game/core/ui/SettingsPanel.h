#pragma once
#include <string>

#include "engine/core/Static.h"

/// The addresses behind the links of the settings screen, read once from the SDK.
class SettingsPanel {
public:
    /// Empty while the SDK doesn't know them.
    static const std::string& PrivacyPolicyUrl();
    static const std::string& TermsOfServiceUrl();

    /// Opens a web page outside the game. Anything but http and https is refused: the addresses can come from afar.
    static void OpenWebPage(const std::string& url);

private:
    static void ReadUrls();

    static inline engine::Static<bool> isPrivacyPolicyReady{false};
    static inline engine::Static<std::string> ppUrl, tosUrl;
};
