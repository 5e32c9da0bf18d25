#pragma once
#include "engine/panels/Toggle.h"
#include "sdk/tester_menu/configuration/PrefsParam.h"

namespace Quorvane::TesterGUI::Configuration {

/// A toggle that remembers its value between runs of the app.
class PrefsToggle : public engine::panels::Toggle {
public:
    PrefsToggle(const std::string& name, bool defaultValue);

private:
    BoolParam prefs;
};

}  // namespace Quorvane::TesterGUI::Configuration
