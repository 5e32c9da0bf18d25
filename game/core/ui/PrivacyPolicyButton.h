#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Opens the privacy policy in the browser.
class PrivacyPolicyButton : public engine::Component {
public:
    std::string urlToOpen;  ///< empty: the SDK's, once it has started

    void ButtonClick();
    void OnStart() override;
};
