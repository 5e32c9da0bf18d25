#pragma once
#include <string>

#include "engine/ui/UiText.h"

namespace Utils::Localizations {

/// Writes a value into a text, which may be a localized label with a place for it.
class SetTextParameter {
public:
    /// Labels have their own words around the value: they take neither prefix nor suffix.
    static void SetValueTxt(engine::UiText* text, int value, const std::string& defaultPrefix,
                            const std::string& defaultSuffix);
    static void SetValueTxt(engine::UiText* text, const std::string& value, const std::string& defaultPrefix,
                            const std::string& defaultSuffix);
    static void ClearValueTxt(engine::UiText* text);
};

}  // namespace Utils::Localizations
