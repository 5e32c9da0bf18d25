/*
 * Builds locales from language tags with the data of ICU and changes the case of texts by their
 * rules. Find makes a locale at the first request and keeps it for good, so plain pointers can be
 * handed to any thread. Current looks up the device's locale, and Spoken prefers the one set by
 * Speak. Upper, Lower and Title go through ByCharacter, one code point at a time.
 */
#include "engine/text/Locale.h"

#include <unicode/dcfmtsym.h>
#include <unicode/locid.h>
#include <unicode/uchar.h>

#include <atomic>

#include "engine/device/Device.h"
#include "engine/text/Text.h"

namespace engine {

namespace {

// The list ends with a null pointer, as those of ICU do. Case counts.
bool Holds(const char* const* list, std::string_view code) {
    for (; *list; ++list)
        if (code == *list) return true;
    return false;
}

std::string Utf8(const icu::UnicodeString& text) {
    std::string result;
    return text.toUTF8String(result);
}

std::unique_ptr<Locale> MakeLocale(std::string_view name) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Locale icu = icu::Locale::forLanguageTag({name.data(), int32_t(name.size())}, error);
    // A tag can be well formed and still name a language that doesn't exist, hence the look into
    // the list. A tag without a region is fine.
    if (U_FAILURE(error) || !Holds(icu::Locale::getISOLanguages(), icu.getLanguage())) return nullptr;
    if (*icu.getCountry() && !Locale::RegionExists(icu.getCountry())) return nullptr;

    auto made = std::make_unique<Locale>();
    made->name = icu.toLanguageTag<std::string>(error);
    made->language = icu.getLanguage();
    made->region = icu.getCountry();
    icu::UnicodeString english;
    made->englishName = Utf8(icu.getDisplayName(icu::Locale::getEnglish(), english));
    icu::Locale latinDigits = icu;
    // Asks for the separators that go with the digits 0 to 9; some locales have others for their
    // own digits.
    latinDigits.setKeywordValue("numbers", "latn", error);
    const icu::DecimalFormatSymbols symbols(latinDigits, error);
    // ICU calls do nothing once `error` holds a failure, so this check also covers the tag and the
    // keyword above.
    if (U_FAILURE(error)) return nullptr;
    made->decimal = Utf8(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
    made->group = Utf8(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol));
    return made;
}

/// Turkish and Azeri have an i with and one without a dot, each with its own capital.
bool HasDotlessI(const Locale& locale) {
    return locale.language == "tr" || locale.language == "az";
}

// Calls `change` from the first character to the last, which Title needs because it carries state
// along.
template <class Change>
std::string ByCharacter(std::string_view text, Change change) {
    std::u32string points = ToPoints(text);
    for (char32_t& c : points) c = change(c);
    return FromPoints(points);
}

char32_t Capital(char32_t c, bool hasDotlessI, bool isTitle) {
    if (hasDotlessI && c == U'i') return U'İ';
    // Title case differs from upper case for letters that hold two in one: ǆ becomes ǅ, not Ǆ.
    return char32_t(isTitle ? u_totitle(UChar32(c)) : u_toupper(UChar32(c)));
}

char32_t Small(char32_t c, bool hasDotlessI) {
    if (hasDotlessI && c == U'I') return U'ı';
    return char32_t(u_tolower(UChar32(c)));
}

}  // namespace

const Locale* Locale::Find(std::string_view name) {
    if (name.empty()) return &Invariant();
    static std::mutex lock;
    // Never destroyed, so locales stay valid even while the process shuts down. Unknown names are
    // kept as null and not examined again. The key is the name as given: "pl-pl" and "pl-PL" are
    // two objects with the same `name`, so compare names, not addresses.
    static auto& known = *new std::map<std::string, std::unique_ptr<Locale>, std::less<>>;
    std::lock_guard guard(lock);
    auto place = known.find(name);
    if (place == known.end()) place = known.emplace(name, MakeLocale(name)).first;
    return place->second.get();
}

const Locale& Locale::Invariant() {
    static const Locale invariant{"", "", "", "Invariant", ".", ","};
    return invariant;
}

const Locale& Locale::Current() {
    // An unknown device locale falls back to the invariant one.
    const Locale* found = Find(Device::facts.locale);
    return found ? *found : Invariant();
}

static std::atomic<const Locale*> spoken = nullptr;

const Locale& Locale::Spoken() {
    // Read once, so a Speak on another thread can't put a null between the test and the use.
    const Locale* chosen = spoken;
    return chosen ? *chosen : Current();
}

// Keeps the pointer, not a copy; locales from Find live long enough.
void Locale::Speak(const Locale* locale) {
    spoken = locale;
}

bool Locale::RegionExists(std::string_view code) {
    std::string capitals(code);
    // Plain ASCII, untouched by any locale: Turkish rules would turn "it" into "İT", which is not
    // in the list.
    for (char& c : capitals) c = c >= 'a' && c <= 'z' ? char(c - 32) : c;
    return Holds(icu::Locale::getISOCountries(), capitals);
}

std::string Upper(std::string_view text, const Locale& locale) {
    const bool hasDotlessI = HasDotlessI(locale);
    return ByCharacter(text, [&](char32_t c) { return Capital(c, hasDotlessI, false); });
}

std::string Lower(std::string_view text, const Locale& locale) {
    const bool hasDotlessI = HasDotlessI(locale);
    return ByCharacter(text, [&](char32_t c) { return Small(c, hasDotlessI); });
}

std::string Title(std::string_view text, const Locale& locale) {
    const bool hasDotlessI = HasDotlessI(locale);
    bool isInWord = false;
    return ByCharacter(text, [&](char32_t c) {
        // Decided before `isInWord` changes. A digit begins a word without being a first letter,
        // so "3RD" becomes "3rd".
        const bool isFirst = !isInWord && u_isalpha(UChar32(c));
        // An apostrophe neither begins nor ends a word: "don't", "'tis".
        if (c != U'\'' && c != U'’')
            isInWord = u_isalnum(UChar32(c)) || (isInWord && (U_GET_GC_MASK(UChar32(c)) & U_GC_M_MASK));
        c = Small(c, hasDotlessI);
        return isFirst ? Capital(c, hasDotlessI, true) : c;
    });
}

}  // namespace engine
