/*
 * Derives the system language and the region from the device's locale text. LocaleParts splits the
 * text, Region picks the country out of the parts, and SystemLanguage searches the table for
 * language and region together before it tries the language alone. The table's order is part of
 * the result, because an entry's position is returned as its number.
 */
#include <algorithm>
#include <array>

#include "engine/device/Device.h"

namespace engine {

namespace {

// Languages with fewer than four codes leave the remaining places empty, which FindLanguage has to
// allow for.
struct LanguageEntry {
    std::string_view name;
    std::array<std::string_view, 4> codes;
};
/// The place in this list is the language's number.
constexpr LanguageEntry Languages[] = {
    {"Afrikaans", {"af"}},
    {"Arabic", {"ar"}},
    {"Basque", {"eu"}},
    {"Belarusian", {"be"}},
    {"Bulgarian", {"bg"}},
    {"Catalan", {"ca"}},
    {"Chinese", {"zh"}},
    {"Czech", {"cs"}},
    {"Danish", {"da"}},
    {"Dutch", {"nl"}},
    {"English", {"en"}},
    {"Estonian", {"et"}},
    {"Faroese", {"fo"}},
    {"Finnish", {"fi"}},
    {"French", {"fr"}},
    {"German", {"de"}},
    {"Greek", {"el"}},
    {"Hebrew", {"he", "iw"}},
    {"Hungarian", {"hu"}},
    {"Icelandic", {"is"}},
    {"Indonesian", {"id", "in"}},
    {"Italian", {"it"}},
    {"Japanese", {"ja"}},
    {"Korean", {"ko"}},
    {"Latvian", {"lv"}},
    {"Lithuanian", {"lt"}},
    {"Norwegian", {"no", "nb", "nn"}},
    {"Polish", {"pl"}},
    {"Portuguese", {"pt"}},
    {"Romanian", {"ro"}},
    {"Russian", {"ru"}},
    {"SerboCroatian", {"sr", "hr", "bs", "sh"}},
    {"Slovak", {"sk"}},
    {"Slovenian", {"sl"}},
    {"Spanish", {"es"}},
    {"Swedish", {"sv"}},
    {"Thai", {"th"}},
    {"Turkish", {"tr"}},
    {"Ukrainian", {"uk"}},
    {"Vietnamese", {"vi"}},
    {"ChineseSimplified", {"zh-CN", "zh-SG"}},
    {"ChineseTraditional", {"zh-TW", "zh-HK", "zh-MO"}},
    {"Hindi", {"hi"}},
};

const LanguageEntry* FindLanguage(const std::string& code) {
    const auto found = std::ranges::find_if(
        Languages, [&](const LanguageEntry& entry) { return std::ranges::count(entry.codes, code) > 0; });
    // An empty code would match the unused places of the very first entry, so it is ruled out
    // here. The comparison is exact, so language codes must come in lower case.
    return found == std::end(Languages) || code.empty() ? nullptr : found;
}

/// "zh-Hant-TW" gives zh, Hant, TW.
std::vector<std::string> LocaleParts() {
    // Starting with one empty part keeps back() and front() valid even for an empty locale.
    std::vector<std::string> parts(1);
    for (char c : Device::facts.locale) {
        if (c == '-' || c == '_')
            parts.emplace_back();
        else
            parts.back() += c;
    }
    return parts;
}

}  // namespace

SystemLanguageName Device::SystemLanguage() {
    const std::string language = LocaleParts().front();
    // "zh-Hant-TW" is searched as "zh-TW" and gives ChineseTraditional. "de-DE" has no entry of
    // its own and falls back to "de". Without a region the first search is for "zh-", which
    // matches nothing, and "zh" gives plain Chinese.
    const LanguageEntry* entry = FindLanguage(language + "-" + Region());
    if (!entry) entry = FindLanguage(language);
    // The distance from the start of the table is the number: English is 10. A new language
    // therefore belongs at the end, or the numbers after it shift.
    return entry ? SystemLanguageName{std::string(entry->name), int(entry - Languages)} : SystemLanguageName();
}

std::string Device::Region() {
    const std::vector<std::string> parts = LocaleParts();
    // Begins at 1 to pass over the language, which often has two letters too. The length test
    // skips a script such as "Hant" and also a numeric region such as "419", for which the result
    // is empty.
    for (size_t i = 1; i < parts.size(); ++i)
        if (parts[i].size() == 2) return {char(std::toupper(parts[i][0])), char(std::toupper(parts[i][1]))};
    return "";
}

}  // namespace engine
