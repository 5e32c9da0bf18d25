#pragma once
#include "sdk/foundation/core/IAsyncCoreService.h"
#include "sdk/foundation/localization/ILanguage.h"

namespace Quorvane::Localization {

/// Every text that the player reads, by key, in the active language.
class ILocalizationService : public IAsyncCoreService {
public:
    engine::Event<ILanguage*> LanguageChanged;

    virtual ILanguage* ActiveLanguage() = 0;
    /// The key itself when there is no text for it.
    virtual std::string GetString(const std::string& key) = 0;
};

}  // namespace Quorvane::Localization
