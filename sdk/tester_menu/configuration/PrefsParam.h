#pragma once
#include <string>

#include "engine/core/Event.h"

namespace Quorvane::TesterGUI::Configuration {

/// A value of the tester menu that is remembered between runs of the app. It is read when the object is made and stored
/// with each change; several objects may share a name.
template <class T>
class PrefsParam {
public:
    engine::Event<> onChanged;  ///< a new value has been stored

    /// The default holds while nothing readable is stored.
    explicit PrefsParam(const std::string& prefsKey, T defaultValue = T());
    virtual ~PrefsParam() = default;

    const T& Value() const { return lastValue; }
    void SetValue(const T& value);
    /// Something is stored.
    bool HasValue() const;

    virtual void SaveValue(const T& value);
    /// Throws engine::FormatError for a stored text that is no such value.
    T ReadValue() const;

    static std::string GetKey(const std::string& incomingKey) { return "TesterGuiPrefs_" + incomingKey; }

private:
    const std::string key;
    T lastValue;
};

extern template class PrefsParam<bool>;
extern template class PrefsParam<float>;
extern template class PrefsParam<std::string>;

using BoolParam = PrefsParam<bool>;
using FloatParam = PrefsParam<float>;
using StringParam = PrefsParam<std::string>;

}  // namespace Quorvane::TesterGUI::Configuration
