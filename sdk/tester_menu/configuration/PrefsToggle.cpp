/*
 * Takes over the stored value silently before subscribing, so that loading it does not count as a
 * change.
 */
#include "sdk/tester_menu/configuration/PrefsToggle.h"

namespace Quorvane::TesterGUI::Configuration {

PrefsToggle::PrefsToggle(const std::string& name, bool defaultValue) : Toggle(name), prefs(name, defaultValue) {
    SetSilently(prefs.Value());
    changed.Subscribe([this](bool, bool now) { prefs.SetValue(now); });
}

}  // namespace Quorvane::TesterGUI::Configuration
