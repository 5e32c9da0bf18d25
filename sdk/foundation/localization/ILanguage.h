#pragma once
#include <string>

#include "engine/text/Locale.h"

namespace Quorvane::Localization {

/// A language that the game can speak.
class ILanguage {
public:
    virtual ~ILanguage() = default;

    virtual const std::string& Name() const = 0;            ///< compared whatever the case of its letters
    virtual const std::string& TranslatedName() const = 0;  ///< in the language itself
    virtual bool RightToLeft() const = 0;
    /// Whose rules its capitals follow.
    virtual const engine::Locale& CultureInfo() const = 0;
};

}  // namespace Quorvane::Localization
