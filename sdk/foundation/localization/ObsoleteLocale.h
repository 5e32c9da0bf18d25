/*
 * Lets older code compile against the present types. The aliases name the very same types, so
 * values pass freely between old and new code, while the two services are separate derived
 * classes.
 */
#pragma once
#include "sdk/foundation/localization/ILocalizationService.h"
#include "sdk/foundation/localization/LocalizationConfigNode.h"
#include "sdk/foundation/localization/LocalizedTextComponent.h"

/// Localization was called locale once. Older code still uses these names.
namespace Quorvane::Localization {

// Converts to ILocalizationService without a cast, but a plain ILocalizationService does not
// convert back.
class ILocaleService : public ILocalizationService {};
class LocaleService : public ILocaleService {};

using LocaleConfigNode = Configuration::LocalizationConfigNode;
using LocaleDoc = Configuration::TranslationsGoogleSheetCache;
using LocaleLanguageData = Configuration::LanguageTranslations;
using LocaleRecord = Configuration::TranslationKeyValue;
using LocaleTextSetter = Internal::LocalizedTextSetter;

}  // namespace Quorvane::Localization

namespace Quorvane::UI {
using LabelText = Localization::LocalizedEntry;
using LabelContent = Localization::LocalizedText;
}  // namespace Quorvane::UI
