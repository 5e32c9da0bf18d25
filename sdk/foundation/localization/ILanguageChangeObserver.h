#pragma once
#include "sdk/foundation/localization/ILanguage.h"

namespace Quorvane::Localization {

/// Hears of every change of language. Implemented by engine objects; one that is destroyed is forgotten.
class ILanguageChangeObserver {
public:
    virtual void OnRegisteredToLanguageChanges() = 0;
    virtual void OnUnregisteredFromLanguageChanges() = 0;
    virtual void OnLanguageChanged(ILanguage* language) = 0;
    /// Older form; the service uses the other one.
    virtual void OnLanguageChanged(const std::string& /*languageName*/) {}

protected:
    ~ILanguageChangeObserver() = default;
};

}  // namespace Quorvane::Localization
