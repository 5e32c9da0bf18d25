#pragma once
#include <optional>

#include "sdk/foundation/localization/ILanguage.h"

namespace Quorvane::Localization {

/// A language as the configuration lists it.
class Language : public ILanguage {
public:
    std::string name;
    bool isSupported = true;  ///< else it counts as absent
    std::string translatedName;
    bool rightToLeft = false;
    std::optional<std::string> cultureInfoName;  ///< "en-US"; empty: found by the language's name

    const std::string& Name() const override { return name; }
    const std::string& TranslatedName() const override { return translatedName; }
    bool RightToLeft() const override { return rightToLeft; }
    /// Without a name of its own: that of the device.
    std::string CultureInfoName() const { return cultureInfoName.value_or(engine::Locale::Current().name); }
    const engine::Locale& CultureInfo() const override;

private:
    mutable const engine::Locale* cultureInfo = nullptr;  // found on first use
};

}  // namespace Quorvane::Localization
