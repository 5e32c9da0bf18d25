#pragma once
#include <string>

namespace Quorvane::Localization {

/// A language that the game can speak.
class ILanguage {
public:
    virtual ~ILanguage() = default;

    virtual const std::string& Name() const = 0;
    virtual const std::string& TranslatedName() const = 0;  ///< in the language itself
    virtual bool RightToLeft() const = 0;
};

}  // namespace Quorvane::Localization
