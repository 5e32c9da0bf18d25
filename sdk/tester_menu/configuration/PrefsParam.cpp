/*
 * Keeps single values as text in the settings store, through two class templates that share Read
 * and Store. PrefsParam reads once and then answers from memory, while PrefsParamPrefs looks into
 * the store on each read.
 */
#include "sdk/tester_menu/configuration/PrefsParam.h"

#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/configuration/PrefsParamPrefs.h"

using namespace engine;

namespace Quorvane::TesterGUI::Configuration {

template <class T>
static T Read(const std::string& key, const Locale& locale) {
    const std::string text = SettingsStore::GetText(key);
    std::optional<T> value;
    if constexpr (std::is_same_v<T, bool>)
        value = ParseBool(text);
    else if constexpr (std::is_same_v<T, float>)
        value = ParseNumber<float>(text, locale);
    else
        value = text;
    // Only bool and number can fail here; a string is taken as it is.
    if (!value) throw FormatError("\"" + text + "\" is no " + (std::is_same_v<T, bool> ? "bool" : "number"));
    return *value;
}

template <class T>
static void Store(const std::string& key, const T& value, const Locale& locale) {
    SettingsStore::SetText(key, ToText(value, "", locale));
    SettingsStore::Save();
}

template <class T>
PrefsParam<T>::PrefsParam(const std::string& prefsKey, T defaultValue)
    : key(GetKey(prefsKey)), lastValue(std::move(defaultValue)) {
    // With nothing stored the default stays. It also stays when ReadValue throws, since the
    // assignment is then not reached.
    if (!HasValue()) return;
    try {
        lastValue = ReadValue();
    } catch (const FormatError& error) {
        Log::ErrorFormat(
            "[TesterGUI:PrefsParam] Failed to parse stored value for key {0}={1} with exception '{2}'. This issue "
            "should be transient - will dissapear when new values are serialized",
            key, SettingsStore::GetText(key), error.what());
    }
}

template <class T>
void PrefsParam<T>::SetValue(const T& value) {
    // An equal value is neither stored nor announced: with a default of 0.5, SetValue(0.5) leaves
    // HasValue false.
    if (value == lastValue) return;
    // Saved before the event, so listeners find the new value both in memory and in the store.
    SaveValue(value);
    onChanged.Raise();
}

template <class T>
bool PrefsParam<T>::HasValue() const {
    return SettingsStore::Has(key);
}

template <class T>
void PrefsParam<T>::SaveValue(const T& value) {
    lastValue = value;
    // The invariant locale lets a number be read back after the device's language has changed.
    Store(key, value, Locale::Invariant());
}

template <class T>
T PrefsParam<T>::ReadValue() const {
    return Read<T>(key, Locale::Invariant());
}

template <class T>
bool PrefsParamPrefs<T>::HasValue() const {
    return SettingsStore::Has(key);
}

template <class T>
const T& PrefsParamPrefs<T>::Value() {
    // Without a stored text the last value set, or the default, is returned.
    if (HasValue()) value = Read<T>(key, Locale::Current());
    engine::Log::Info(Format("returning Value {0}", value));
    return value;
}

template <class T>
void PrefsParamPrefs<T>::SetValue(const T& now) {
    engine::Log::Info(Format("Writing {0} = {1}", key, now));
    value = now;
    Store(key, now, Locale::Current());
    onChanged.Raise();
}

// The member bodies are only in this file, so another type needs its own line here or it will not
// link.
template class PrefsParam<bool>;
template class PrefsParam<float>;
template class PrefsParam<std::string>;
template class PrefsParamPrefs<bool>;
template class PrefsParamPrefs<float>;
template class PrefsParamPrefs<std::string>;

}  // namespace Quorvane::TesterGUI::Configuration
