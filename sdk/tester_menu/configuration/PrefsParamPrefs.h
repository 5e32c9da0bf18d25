#pragma once
#include <string>

#include "engine/core/Event.h"

namespace Quorvane::TesterGUI::Configuration {

/// The older kind of remembered value: each read looks into the store, each write stores, both leave a line in the log.
template <class T>
class PrefsParamPrefs {
public:
    engine::Event<> onChanged;

    explicit PrefsParamPrefs(const std::string& key, T defaultValue = T())
        : key("PrefsParam_" + key), value(std::move(defaultValue)) {}

    bool IsSet() const { return HasValue(); }
    bool HasValue() const;
    /// Throws engine::FormatError for a stored text that is no such value.
    const T& Value();
    void SetValue(const T& now);

private:
    const std::string key;
    T value;
};

extern template class PrefsParamPrefs<bool>;
extern template class PrefsParamPrefs<float>;
extern template class PrefsParamPrefs<std::string>;

}  // namespace Quorvane::TesterGUI::Configuration
