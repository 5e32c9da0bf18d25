/*
 * Feeds the decoder files made by Gif and checks the pictures, the delays and the errors. The
 * pictures are turned into rows of letters, or compared with what the engine's own reader makes of
 * the same file. NextImage hands them out one after the other and null at the end; a picture that
 * has to outlast the next call is cloned.
 */
#include "sdk/crosspromo/icons/GifDecoder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Gif.h"
#include "engine/storage/Bytes.h"

using engine::Color32;
using engine::Texture;
using testing::ElementsAre;
using namespace Quorvane::CrossPromo::Codecs;

namespace {

/// The picture's rows from the top; a point for each transparent pixel.
std::vector<std::string> Rows(const GifImage* image) {
    std::vector<std::string> rows;
    // The pixels are stored from the bottom row up, so the highest y is the top row.
    for (int y = image->height - 1; y >= 0; --y) {
        std::string& row = rows.emplace_back();
        for (int x = 0; x < image->width; ++x) {
            const Color32 color = (*image->rawImage)[size_t(y * image->width + x)];
            row += color.a == 0 ? '.' : color.r ? 'r' : color.g ? 'g' : color.b ? 'b' : '0';
        }
    }
    return rows;
}

std::string ErrorOf(const std::string& data) {
    // Stands outside the try: errors of the header are expected from NextImage, not from the
    // constructor.
    GifDecoder decoder(data);
    try {
        while (decoder.NextImage()) {
        }
    } catch (const std::out_of_range&) {
        // The library's own text can differ between platforms, so a fixed one stands for it. This
        // handler has to come first, as out_of_range is a std::exception too.
        return "out of range";
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

std::string Noise(int count) {
    std::string pixels;
    // The fixed start gives the same pixels in each run: the first new state, 1015568748, yields
    // one pixel of colour 60.
    uint32_t state = 1;
    while (int(pixels.size()) < count) {
        state = state * 1664525 + 1013904223;
        pixels.append((state >> 8) % 3 + 1, char(state >> 24));  // with runs of one colour
    }
    return pixels.substr(0, size_t(count));
}

}  // namespace

TEST(GifDecoder, ReadsTheSamePixelsAsTheEnginesOwnReader) {
    // Flag 64 marks the rows as interlaced. 131 rows are no multiple of 8, so the passes end
    // unevenly.
    for (const int flags : {0, 64}) {
        const std::string file = Gif(90, 131, 8).Image(0, 0, 90, 131, Noise(90 * 131), flags).End();
        GifDecoder decoder(file);
        const GifImage* image = decoder.NextImage();
        ASSERT_TRUE(image);
        const Texture* expected = Texture::Decode(engine::ByteView(file));
        ASSERT_TRUE(expected);
        EXPECT_TRUE(*image->rawImage == expected->Pixels()) << (flags ? "interlaced" : "row by row");
        EXPECT_FALSE(decoder.NextImage());
        EXPECT_FALSE(decoder.NextImage());
    }
}

TEST(GifDecoder, DrawsEachPictureOnWhatTheOnesBeforeLeave) {
    // The second picture draws green and blue, its colour 1 being transparent: the other two
    // corners stay red, or are empty where 2 has cleared the screen first.
    const struct {
        int disposal;
        std::vector<std::string> rows;
    } cases[] = {{0, {"rg", "br"}}, {1, {"rg", "br"}}, {2, {".g", "b."}}, {3, {"rg", "br"}}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.disposal);
        GifDecoder decoder(Gif(2, 2)
                               .Control(0, 10)
                               .Image(0, 0, 2, 2, {1, 1, 1, 1})
                               .Control(one.disposal, 256, 1)
                               .Image(0, 0, 2, 2, {1, 2, 3, 1})
                               .Image(0, 0, 1, 1, {1})
                               .Control(3, 0)
                               .Image(1, 0, 1, 1, {3})
                               .End());
        // The clone must stay red while the decoder draws on, which is checked after the loop.
        const GifImage first = decoder.NextImage()->Clone();
        EXPECT_EQ(first.delayInMilliseconds, 100);
        // The third picture is one transparent pixel and leaves the rows alone. The disposal is
        // not applied again: with 3 a second step back would show "rr", "rr".
        for (int i = 0; i < 2; ++i) {  // the third has no settings of its own
            const GifImage* next = decoder.NextImage();
            EXPECT_EQ(next->delayInMilliseconds, 2560);
            EXPECT_EQ(Rows(next), one.rows);
        }
        EXPECT_THAT(Rows(&first), ElementsAre("rr", "rr"));
        const bool wasKept = one.disposal < 2;
        // Disposal 3 goes back to the last picture left with 0 or 1, which is the first, wholly
        // red one if the second had 2 or 3.
        EXPECT_EQ(Rows(decoder.NextImage()), (std::vector<std::string>{"rb", wasKept ? "br" : "rr"}));
    }
}

TEST(GifDecoder, KeepsToTheScreenAndPassesOverTheRest) {
    // The picture without width gives no image. Of the last one, laid at column 2 and row 1 of a 3
    // by 2 screen, just the first pixel is visible.
    GifDecoder decoder(Gif(3, 2)
                           .Bytes({'!', 254})
                           .Blocks("a comment")
                           .Byte(0)
                           .Bytes({'!', 255})
                           .Blocks("NETSCAPE2.0")
                           .Blocks("123")
                           .Byte(0)
                           .Image(0, 0, 0, 5, {})
                           .Image(2, 1, 2, 2, {1, 2, 3, 3})
                           .End() +
                       "behind");
    EXPECT_THAT(Rows(decoder.NextImage()), ElementsAre("...", "..r"));
    EXPECT_FALSE(decoder.NextImage());
}

TEST(GifDecoder, RefusesDamagedData) {
    const std::string good = Gif(2, 2).Image(0, 0, 2, 2, {1, 1, 1, 1}).End();
    const std::string empty = std::string("GIF87a\2\0\2\0\0\0\0;", 14);
    std::string huge = good;
    // Sets the high bytes of width and height: 2 + 255 * 256 = 65282 each.
    huge[7] = huge[9] = char(255);
    Gif many(4096, 4096);
    for (int i = 0; i < 5; ++i) many.Image(0, 0, 1, 1, {1});
    Gif settings(4096, 4096);  // canvases without a picture
    // Clears or steps back 1000 times on a screen of 16777216 pixels, so costly work for each
    // setting would show in the time limit below.
    for (int i = 0; i < 1000; ++i) settings.Control(2 + i % 2, 0);
    // A picture that begins below the screen is an error when it has a pixel to draw, and passes
    // when that pixel is transparent. In the last case 204, 1 holds the 3-bit codes 4, 1 and 7; 7
    // is past the next free code, 6, and still raises no error.
    const struct {
        std::string data, error;
    } cases[] = {
        {settings.End(), ""},
        {"", "Invalid data"},
        {empty.substr(0, 12), "Invalid data"},
        {huge, "Invalid data"},
        {many.End(), "Invalid data"},  // each picture is a whole screen
        {"GIF90a" + empty.substr(6), "Unsupported GIF version"},
        {empty, ""},
        {empty.substr(0, 13) + "?", "Unexpected block type"},
        {empty.substr(0, 13), "out of range"},
        {good.substr(0, good.size() - 4), "out of range"},
        {Gif(2, 2).Image(0, 2, 1, 1, {1}).End(), "out of range"},
        {Gif(2, 2).Control(0, 0, 1).Image(0, 2, 1, 1, {1}).End(), ""},
        {Gif(1, 1).Bytes({',', 0, 0, 0, 0, 1, 0, 1, 0, 0}).Bytes({9, 3, 0, 178, 4, 0}).End(),
         "out of range"},                                                                        // colour 300
        {Gif(4, 1).Bytes({',', 0, 0, 0, 0, 4, 0, 1, 0, 0}).Bytes({2, 2, 204, 1, 0}).End(), ""},  // an unknown code
    };
    const auto start = std::chrono::steady_clock::now();
    for (const auto& one : cases) EXPECT_EQ(ErrorOf(one.data), one.error) << &one - cases;
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}
