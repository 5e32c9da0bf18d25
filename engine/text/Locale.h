#pragma once
#include <string>
#include <string_view>

namespace engine {

/// How a language and region write numbers and letters. Digits are always 0 to 9, groups always of three.
/// Objects live as long as the process. Any thread.
struct Locale {
    std::string name;      ///< "pl-PL"; empty for the invariant one
    std::string language;  ///< "pl"
    std::string region;    ///< "PL"; may be empty
    std::string englishName;
    std::string decimal, group;  ///< signs between digits

    /// Null when the language or the region does not exist.
    static const Locale* Find(std::string_view name);
    /// For everything that is stored, parsed again or sent.
    static const Locale& Invariant();
    /// The device's.
    static const Locale& Current();
    /// That of the texts on the screen, which decides about their capitals; the device's until one is chosen.
    static const Locale& Spoken();
    /// Null for the device's.
    static void Speak(const Locale* locale);
    /// Two letters, in any case.
    static bool RegionExists(std::string_view code);
};

/// One character becomes one character: ß stays ß.
std::string Upper(std::string_view text, const Locale& locale = Locale::Spoken());
std::string Lower(std::string_view text, const Locale& locale = Locale::Spoken());
/// Lower case with the first letter of each word as a capital.
std::string Title(std::string_view text, const Locale& locale = Locale::Spoken());

}  // namespace engine
