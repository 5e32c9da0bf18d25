/*
 * Reads fonts from resources and finds the face that can show a character. Measure and Coverage
 * both go through FaceFor, which tries the font's own file and then its fallbacks in order, with
 * their fallbacks in turn. ReadFont builds a font and links its fallbacks by resource path.
 */
#include "engine/text/Font.h"

#include <nlohmann/json.hpp>

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/storage/Resources.h"
#include "engine/text/FontFace.h"
#include "engine/text/Text.h"

namespace engine {

Font::Font(std::string content, int ownSize) : ownSize(ownSize), face(std::make_unique<Face>(std::move(content))) {
    lineHeight = face->LineHeight(ownSize);
    ascent = face->Ascent(ownSize);
}

// Defined here because the unique_ptr needs the complete Face to delete it, and the header only
// declares that class.
Font::~Font() = default;

Font::Face* Font::FaceFor(char32_t c) const {
    if (face->Has(c)) return face.get();
    for (const Font* fallback : fallbacks)
        if (Face* found = fallback ? fallback->FaceFor(c) : nullptr) return found;
    return nullptr;
}

bool Font::HasGlyph(char32_t c) const {
    return FaceFor(c) != nullptr;
}

// Size 0 means the own size of this font even when a fallback has the character, so a mixed text
// keeps one size.
std::optional<GlyphSize> Font::Measure(char32_t c, int size, FontStyle style) const {
    Face* found = FaceFor(c);
    return found ? std::optional(found->Measure(c, size > 0 ? size : ownSize, style)) : std::nullopt;
}

const GlyphPicture* Font::Coverage(char32_t c, int size, FontStyle style) const {
    Face* found = FaceFor(c);
    return found ? &found->Draw(c, size > 0 ? size : ownSize, style) : nullptr;
}

bool Font::Prepare(std::string_view text, int size, FontStyle style) const {
    bool hasAll = true;
    // `&=` does not stop at a missing character, so the ones behind it are still drawn.
    for (char32_t c : ToPoints(text)) hasAll &= Coverage(c, size, style) != nullptr;
    return hasAll;
}

static constexpr const char *BuiltInPath = "LegacyRuntime.ttf", *OtherLettersPath = "LegacyRuntime/Others.ttf",
                            *ChinesePath = "LegacyRuntime/Chinese.ttf", *KoreanPath = "LegacyRuntime/Korean.ttf";

Font* Font::BuiltIn() {
    return Resources::Find<Font>(BuiltInPath);
}

// Runs while static objects are set up; the value itself carries nothing. The paths have to match
// those that BuiltIn and ReadFont ask for.
static const bool systemFontsAreKnown = [] {
    const std::string folder = "/usr/share/fonts/truetype/";
    Resources::AddInstalled(BuiltInPath, "/usr/share/fonts/opentype/dosis/Dosis-SemiBold.otf");
    Resources::AddInstalled(OtherLettersPath, folder + "dejavu/DejaVuSans.ttf");
    Resources::AddInstalled(ChinesePath, folder + "droid/DroidSansFallbackFull.ttf");
    Resources::AddInstalled(KoreanPath, folder + "nanum/NanumGothic.ttf");
    return true;
}();

/// "Arial.font.json" beside "Arial.ttf" may give its own size and the fonts that help out.
static Object* ReadFont(const PackedFile& file, const Type&) {
    // `file.path` has no ".ttf", hence the added endings. A settings file takes the place of the
    // built-in fallbacks instead of adding to them. It may hold comments; malformed JSON throws.
    nlohmann::json settings = nlohmann::json::object();
    if (const TextFile* beside = Resources::Find<TextFile>(file.path + ".font"))
        settings = nlohmann::json::parse(beside->text, nullptr, true, true);
    else if (file.path + ".ttf" == BuiltInPath)
        settings["fallbacks"] = {OtherLettersPath, ChinesePath, KoreanPath};

    auto* font = Make<Font>(file.content, settings.value("ownSize", 16));
    // The order of the list is the order of the search. A missing fallback costs an error line,
    // but the font still loads with the others.
    for (const std::string& path : settings.value("fallbacks", std::vector<std::string>()))
        if (Font* fallback = Resources::Find<Font>(path))
            font->fallbacks.push_back(fallback);
        else
            Log::Error("Font " + file.path + " names a fallback that is missing: " + path);
    return font;
}
RESOURCE_READER(Font, ReadFont, ".ttf");

DESCRIBE(Font, Asset) {}

}  // namespace engine
