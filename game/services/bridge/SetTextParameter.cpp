/*
 * Puts a value into a text or clears it, in one of two ways. A localized label gets the value as
 * its parameter 0 and keeps its own wording, while any other text gets the finished string with
 * prefix and suffix.
 */
#include "game/services/bridge/SetTextParameter.h"

#include "engine/text/Format.h"
#include "sdk/foundation/localization/Label.h"

using Quorvane::UI::Label;

namespace Utils::Localizations {

static void Write(engine::UiText* text, const std::string& parameter, const std::string& plain) {
    // The cast of a null text is null too, so null falls through both branches and nothing
    // happens.
    if (auto* label = dynamic_cast<Label*>(text)) {
        label->SetUseNonLocalizedTextInput(false);
        label->SetParameter(0, parameter);
    } else if (text) {
        text->SetText(plain);
    }
}

void SetTextParameter::SetValueTxt(engine::UiText* text, int value, const std::string& defaultPrefix,
                                   const std::string& defaultSuffix) {
    // A plain text gets the bare digits: 1500 with "+" and " m" becomes "+1500 m".
    Write(text, engine::ToText(value, "N0"), defaultPrefix + std::to_string(value) + defaultSuffix);
}

void SetTextParameter::SetValueTxt(engine::UiText* text, const std::string& value, const std::string& defaultPrefix,
                                   const std::string& defaultSuffix) {
    Write(text, value, defaultPrefix + value + defaultSuffix);
}

void SetTextParameter::ClearValueTxt(engine::UiText* text) {
    if (auto* label = dynamic_cast<Label*>(text)) {
        // Lets the label take a literal empty text; the next Write switches it back to its
        // localized wording.
        label->SetUseNonLocalizedTextInput(true);
        label->SetTextDirectly("");
    } else if (text) {
        text->SetText("");
    }
}

}  // namespace Utils::Localizations
