/*
 * Turns a text with b, i, size and color tags into characters that each carry their own look.
 * TagReader walks over the code points with the current look; an opening tag saves that look and
 * changes it, and the matching closing tag brings the saved one back. A tag that cannot be read or
 * does not match stays in the text as ordinary characters. Texts without an opening bracket skip
 * the reader and get the plain look throughout.
 */
#include "engine/text/RichText.h"

#include <charconv>

#include "engine/text/Parse.h"
#include "engine/text/Text.h"

namespace engine {

namespace {

// Counts the characters behind the opening bracket including the closing one, which bounds the
// search that each bracket starts.
constexpr size_t LongestTag = 32;
constexpr int LargestSize = 1000;

std::optional<Color> ColorNamed(std::string_view name) {
    // std::less<> lets find take the view without making a string. Names match only in lower case.
    static const std::map<std::string, uint32_t, std::less<>> colors = {
        {"aqua", 0x00FFFF},    {"black", 0x000000},  {"blue", 0x0000FF},   {"brown", 0xA52A2A}, {"cyan", 0x00FFFF},
        {"fuchsia", 0xFF00FF}, {"gray", 0x808080},   {"green", 0x008000},  {"grey", 0x808080},  {"lime", 0x00FF00},
        {"magenta", 0xFF00FF}, {"maroon", 0x800000}, {"navy", 0x000080},   {"olive", 0x808000}, {"orange", 0xFFA500},
        {"purple", 0x800080},  {"red", 0xFF0000},    {"silver", 0xC0C0C0}, {"teal", 0x008080},  {"white", 0xFFFFFF},
        {"yellow", 0xFFFF00}};
    const auto place = colors.find(name);
    if (place == colors.end()) return {};
    return Color32(uint8_t(place->second >> 16), uint8_t(place->second >> 8), uint8_t(place->second));
}

/// #RRGGBB or #RRGGBBAA.
std::optional<Color> ColorOfDigits(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
    uint8_t parts[4] = {0, 0, 0, 255};
    for (size_t i = 1; i < text.size(); i += 2) {
        const char* end = text.data() + i + 2;
        // ptr stops at the first character that is no hex digit, so a half-read pair such as "1G"
        // is refused.
        if (std::from_chars(text.data() + i, end, parts[i / 2], 16).ptr != end) return {};
    }
    return Color32(parts[0], parts[1], parts[2], parts[3]);
}

class TagReader {
public:
    TagReader(std::u32string text, const StyledCharacter& plain) : text(std::move(text)), look(plain) {}

    std::vector<StyledCharacter> Read() {
        std::vector<StyledCharacter> result;
        result.reserve(text.size());
        for (size_t i = 0; i < text.size(); ++i) {
            if (text[i] == U'<')
                if (const size_t length = TakeTag(i)) {
                    // The loop adds the last step: the tag b has length 3, so i moves by 2 here
                    // and by 1 there.
                    i += length - 1;
                    continue;
                }
            look.character = text[i];
            result.push_back(look);
        }
        return result;
    }

private:
    struct Open {
        std::string name;
        StyledCharacter before;
    };

    /// The length of the tag that begins here; 0 when it is none.
    size_t TakeTag(size_t begin) {
        const std::u32string_view rest = std::u32string_view(text).substr(begin + 1, LongestTag);
        const size_t length = rest.find(U'>');
        if (length == rest.npos) return 0;
        const std::string tag = FromPoints(rest.substr(0, length));
        return (tag.starts_with('/') ? Close(tag.substr(1)) : Begin(tag)) ? length + 2 : 0;
    }

    bool Close(std::string_view name) {
        // Only the tag opened last can be closed; closing b while i is still open shows the
        // closing tag as text.
        if (open.empty() || open.back().name != name) return false;
        look = open.back().before;
        open.pop_back();
        return true;
    }

    bool Begin(std::string_view tag) {
        const size_t equals = std::min(tag.find('='), tag.size());
        const std::string_view name = tag.substr(0, equals);
        std::string_view value = tag.substr(std::min(equals + 1, tag.size()));
        if (value.size() > 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);

        // Copied first, for Close to restore. A refused value returns before look changes, and
        // nothing is pushed.
        const StyledCharacter before = look;
        if (tag == "b") {
            look.style = FontStyle(int(look.style) | int(FontStyle::Bold));
        } else if (tag == "i") {
            look.style = FontStyle(int(look.style) | int(FontStyle::Italic));
        } else if (name == "size") {
            const auto size = ParseWhole<int>(value);
            if (!size || *size < 1 || *size > LargestSize) return false;
            look.size = *size;
        } else if (name == "color") {
            const auto color = value.starts_with('#') ? ColorOfDigits(value) : ColorNamed(value);
            if (!color) return false;
            // Starts from the plain alpha, not the current one, so nested colours do not fade
            // twice: a plain alpha of 0.5 and a tag alpha of 0.5 give 0.25 at any depth.
            look.color = color->WithAlpha(color->a * plainAlpha);
        } else {
            return false;
        }
        open.push_back({std::string(name), before});
        return true;
    }

    const std::u32string text;
    StyledCharacter look;
    // Must stand after look, from which it is initialised.
    const float plainAlpha = look.color.a;  ///< a text that fades does so with all its colours
    std::vector<Open> open;
};

}  // namespace

std::vector<StyledCharacter> ReadRichText(std::string_view text, const StyledCharacter& plain, bool hasTags) {
    if (hasTags && text.find('<') != text.npos) return TagReader(ToPoints(text), plain).Read();
    std::vector<StyledCharacter> result;
    for (char32_t c : ToPoints(text)) result.push_back({c, plain.size, plain.style, plain.color});
    return result;
}

}  // namespace engine
