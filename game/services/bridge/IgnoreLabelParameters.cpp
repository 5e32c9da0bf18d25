/*
 * Empties a label's parameters while the active language is on a list, and restores the original
 * ones for other languages.
 */
#include "game/services/bridge/IgnoreLabelParameters.h"

#include <algorithm>

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

namespace Utils::Localizations {

void IgnoreLabelParameters::OnCreate() {
    label = Get<Quorvane::UI::Label>();
    // Taken before the first replacement; later the label may hold the emptied list, and the
    // originals could not be recovered from it.
    if (label) defaultParameters = label->Parameters();
    Core::AtEachStart(this, &IgnoreLabelParameters::Init);
}

void IgnoreLabelParameters::Init() {
    auto* localization = Core::Localization();
    if (!localization) return;
    localization->LanguageChanged.Subscribe(this, &IgnoreLabelParameters::LanguageChanged);
    // The subscription reports later changes only, so the language already active is applied by
    // hand.
    LanguageChanged(localization->ActiveLanguage());
}

void IgnoreLabelParameters::LanguageChanged(Quorvane::Localization::ILanguage* language) {
    if (!label || !language) return;
    const bool ignores = std::ranges::count(ignoreLanguages, language->Name()) > 0;
    label->ReplaceParameters(ignores ? std::vector<std::string>() : defaultParameters);
}

DESCRIBE(IgnoreLabelParameters, Component) {
    FIELDS(ignoreLanguages);
}

}  // namespace Utils::Localizations
