#pragma once
#include <string>

#include "engine/ui/UiText.h"

namespace Utils::Localizations {

/// Writes a value into a label.
class SetTextParameter {
public:
    static void SetValueTxt(engine::UiText* text, int value, const std::string& defaultPrefix,
                            const std::string& defaultSuffix) {
        if (text) text->SetText(defaultPrefix + std::to_string(value) + defaultSuffix);
    }
};

}  // namespace Utils::Localizations
