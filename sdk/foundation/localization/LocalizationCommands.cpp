/*
 * Lets scene buttons switch the language: both components hand their parameter to Activate, which
 * passes the language's name on to the localization service.
 */
#include "sdk/foundation/localization/LocalizationCommands.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Localization {

static void Activate(const LanguageParam* param) {
    // Without a parameter or a service the command does nothing.
    ILocalizationService* localization = param ? Core::Localization() : nullptr;
    // The overload for names looks the language up first, so an unknown name goes on as null.
    if (localization) localization->SetActiveLanguage(param->language);
}

void LocalizationCommands::SetActiveLanguage(LanguageParam* param) {
    Activate(param);
}

void LocaleCommands::SetActiveLanguage(LanguageParam* param) {
    Log::Warning("LocaleCommands is obsolete and will be removed in the future. Use LocalizationCommands instead.");
    Activate(param);
}

DESCRIBE(LanguageParam, engine::Component) {
    FIELDS(language);
}
DESCRIBE(LocalizationCommands, engine::Component) {
    OPERATIONS(SetActiveLanguage);
}
DESCRIBE(LocaleCommands, engine::Component) {
    OPERATIONS(SetActiveLanguage);
}

}  // namespace Quorvane::Localization
