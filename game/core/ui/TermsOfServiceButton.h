#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Opens the terms of service in the browser.
class TermsOfServiceButton : public engine::Component {
public:
    std::string urlToOpen;  ///< empty: the SDK's, once it has started

    void ButtonClick();
    void OnStart() override;
};
