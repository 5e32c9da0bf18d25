#pragma once
#include <string>

#include "engine/scene/Component.h"

// What the settings panel leads to.

/// Opens the privacy policy in the browser.
class PrivacyPolicyButton : public engine::Component {
public:
    std::string urlToOpen;  ///< empty: the SDK's, once it has started

    void ButtonClick();
    void OnStart() override;
};

/// Opens the terms of service in the browser.
class TermsOfServiceButton : public engine::Component {
public:
    std::string urlToOpen;  ///< empty: the SDK's, once it has started

    void ButtonClick();
    void OnStart() override;
};

/// Opens the consent manager.
class UsercentricsButton : public engine::Component {
public:
    void ButtonClick();
    void OnStart() override;
};
