/*
 * Tests which characters a font covers, how it measures and draws them, and how a font resource is
 * set up. Most checks use the built-in font, whose sizes and shapes are known well enough to test
 * single pixels. The last test brings its own font file, with settings in a second file of the
 * same name.
 */
#include "engine/text/Font.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/storage/Resources.h"

using namespace engine;

TEST(Font, BuiltInCoversTheGamesLanguages) {
    const Font* font = Resources::Find<Font>("LegacyRuntime.ttf");
    ASSERT_TRUE(font);
    EXPECT_EQ(font, Font::BuiltIn());
    EXPECT_EQ(font->name, "LegacyRuntime");
    for (char32_t c : std::u32string_view(U"AżΩЯאﺳ漢かカ한→〖")) EXPECT_TRUE(font->HasGlyph(c)) << uint32_t(c);
    // U+E000 lies in the private use area, where Unicode defines no character. Measure then gives
    // nothing, and Prepare reports false if even one character of the text is missing.
    EXPECT_FALSE(font->HasGlyph(0xE000));
    EXPECT_FALSE(font->Measure(0xE000));
    EXPECT_TRUE(font->Prepare("Ab漢", 20));
    EXPECT_FALSE(font->Prepare("A\uE000", 20));
}

TEST(Font, MeasuresInWholePixels) {
    const Font& font = *Font::BuiltIn();
    const GlyphSize own = *font.Measure('H'), large = *font.Measure('H', 48);
    EXPECT_EQ(font.Measure('H', 16)->advance, own.advance);
    // 48 is three times the font's own size of 16. Rounding may shift the small advance by half a
    // pixel, which tripled and added to the large one's own half makes 2.
    EXPECT_NEAR(large.advance, own.advance * 3, 2);
    EXPECT_NEAR(large.height, 35, 1);  // capitals of this typeface are 0.73 of its size
    EXPECT_EQ(font.Measure('H', 48, FontStyle::Bold)->advance, large.advance + 2);
    EXPECT_EQ(font.Measure('H', 10, FontStyle::BoldItalic)->advance, font.Measure('H', 10)->advance + 1);
    EXPECT_EQ(font.Measure('H', 48, FontStyle::Italic)->advance, large.advance);
    EXPECT_NEAR(font.lineHeight, 16 * 1.264, 0.1);
}

TEST(Font, DrawsEachShapeOnce) {
    const Font& font = *Font::BuiltIn();
    const GlyphPicture* picture = font.Coverage('H', 48);
    ASSERT_TRUE(picture);
    // The same pointer shows that the picture was kept and not drawn again; another style has a
    // picture of its own.
    EXPECT_EQ(picture, font.Coverage('H', 48));
    EXPECT_NE(picture, font.Coverage('H', 48, FontStyle::Bold));
    EXPECT_EQ(picture->coverage.size(), size_t(picture->width * picture->height));
    EXPECT_NEAR(picture->top, 35, 1);
    // A quarter of the way down lies above the crossbar of the H, so the middle is empty while
    // column 2 is inside the left stem.
    EXPECT_EQ(picture->coverage[size_t(picture->height / 4 * picture->width + picture->width / 2)],
              0);  // between the stems
    EXPECT_EQ(picture->coverage[size_t(picture->height / 4 * picture->width + 2)], 255);
    // A space has a picture of zero width, not a null one.
    EXPECT_EQ(font.Coverage(' ', 48)->width, 0);
    const GlyphPicture* mark = font.Coverage(U'\u0651', 48);
    EXPECT_LT(mark->left + mark->width, 0) << "an Arabic mark belongs on the letter before it";
}

TEST(Font, ResourceMayNameSizeAndFallbacks) {
    // This test needs the font installed at this path; without it the provided text is empty and
    // the font is not found.
    std::ifstream file("/usr/share/fonts/truetype/dejavu/DejaVuSansMono.ttf", std::ios::binary);
    Resources::Provide("Fonts/Board.ttf", std::string(std::istreambuf_iterator<char>(file), {}));
    Resources::Provide("Fonts/Board.font.json", R"({"ownSize": 32, "fallbacks": ["LegacyRuntime"]})");
    const Font* font = Resources::Find<Font>("Fonts/Board");
    ASSERT_TRUE(font);
    EXPECT_EQ(font->ownSize, 32);
    // Equal advances for a narrow and a wide letter show that the fixed-width font was read.
    EXPECT_EQ(font->Measure('i')->advance, font->Measure('W')->advance);
    EXPECT_TRUE(font->HasGlyph(U'א'));

    Resources::Provide("Fonts/Broken.ttf", "no font");
    EXPECT_FALSE(Resources::Find<Font>("Fonts/Broken"));
}
