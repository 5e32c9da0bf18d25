/*
 * Finds the locale whose rules a language's capitals follow, and keeps it for later calls. The
 * configured culture name comes first; one that is left unset becomes the device's, and one that
 * is set but empty is looked up by the language's name. A culture without a locale ends at the
 * invariant one, so callers get a locale in every case.
 */
#include "sdk/foundation/localization/Language.h"

#include <algorithm>

#include "engine/core/Describe.h"

namespace Quorvane::Localization {

struct KnownCulture {
    std::string_view language, culture;
};
// Searched from the front for the exact language name, so the order does not matter while the
// names are unique. A language of several regions gets one of them here: Portuguese is pt-PT, and
// pt-BR needs its own cultureInfoName.
static constexpr KnownCulture KnownCultures[] = {{"English", "en-US"},
                                                 {"Arabic", "ar-SA"},
                                                 {"ChineseSimplified", "zh-CN"},
                                                 {"ChineseTraditional", "zh-HK"},
                                                 {"Danish", "da-DK"},
                                                 {"Dutch", "nl-NL"},
                                                 {"Finnish", "fi-FI"},
                                                 {"French", "fr-FR"},
                                                 {"German", "de-DE"},
                                                 {"Hindi", "hi-IN"},
                                                 {"Indonesian", "id-ID"},
                                                 {"Italian", "it-IT"},
                                                 {"Japanese", "ja-JP"},
                                                 {"Korean", "ko-KR"},
                                                 {"Malay", "ms-MY"},
                                                 {"Norwegian", "nb-NO"},
                                                 {"Polish", "pl-PL"},
                                                 {"Portuguese", "pt-PT"},
                                                 {"Russian", "ru-RU"},
                                                 {"Spanish", "es-ES"},
                                                 {"Swedish", "sv-SE"},
                                                 {"Thai", "th-TH"},
                                                 {"Turkish", "tr-TR"},
                                                 {"Vietnamese", "vi-VN"}};

const engine::Locale& Language::CultureInfo() const {
    // Once found, the locale stays: later changes of name or cultureInfoName have no effect on
    // this object, and a copy takes the pointer along.
    if (cultureInfo) return *cultureInfo;
    std::string culture = CultureInfoName();
    if (culture.empty()) {
        const auto* known = std::ranges::find(KnownCultures, name, &KnownCulture::language);
        if (known != std::end(KnownCultures)) culture = known->culture;
    }
    cultureInfo = engine::Locale::Find(culture);
    if (!cultureInfo) cultureInfo = &engine::Locale::Invariant();
    return *cultureInfo;
}

DESCRIBE(ILanguage) {
    IS_INTERFACE;
}
DESCRIBE(Language, ILanguage) {
    FIELDS(name, isSupported, translatedName, rightToLeft, cultureInfoName);
}

}  // namespace Quorvane::Localization
