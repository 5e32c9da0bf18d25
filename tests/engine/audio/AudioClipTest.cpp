/*
 * Builds sound files in memory, or reads one from disk, and checks the length and the samples that
 * AudioClip makes of them. Bytes writes single numbers, Wave joins them into a whole file, and the
 * tests hand the result over as a resource or directly to Read. Damaged content must yield no
 * clip.
 */
#include "engine/audio/AudioClip.h"

#include <gtest/gtest.h>

#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

using namespace engine;

namespace {

// Writes the lowest byte first: Bytes(8000, 2) gives 0x40 0x1F, as 8000 is 0x1F40. The size may be
// at most 4, since a shift by 32 bits or more is undefined for this type.
std::string Bytes(uint32_t number, int size) {
    std::string bytes;
    for (int i = 0; i < size; ++i) bytes += char(number >> 8 * i);
    return bytes;
}

std::string Wave(int channels, int rate, int bits, const std::string& data) {
    const std::string format = Bytes(1, 2) + Bytes(channels, 2) + Bytes(rate, 4) +
                               Bytes(rate * channels * bits / 8, 4) + Bytes(channels * bits / 8, 2) + Bytes(bits, 2);
    // The LIST chunk has an odd length of 3 and so a padding byte that its size leaves out. A
    // reader must skip both to find the data.
    const std::string chunks = "fmt " + Bytes(uint32_t(format.size()), 4) + format + "LIST" + Bytes(3, 4) + "abc" +
                               std::string(1, 0) + "data" + Bytes(uint32_t(data.size()), 4) + data;
    // The size counts the word WAVE, hence the 4, but not the 8 bytes before it.
    return "RIFF" + Bytes(uint32_t(chunks.size() + 4), 4) + "WAVE" + chunks;
}

}  // namespace

TEST(AudioClip, WaveFilesOfAllWidths) {
    struct Case {
        int channels, bits;
        std::string frame;  ///< bytes of one moment
        int16_t first;
    };
    // Eight bits are unsigned: (0xC0 - 0x80) * 256 = 0x4000. Of 24 bits the upper 16 remain. The
    // lengths are given because a zero byte would end the literal early.
    for (const Case& one : {Case{1, 8, "\xC0", 0x4000}, Case{2, 16, std::string("\x34\x12\x00\x00", 4), 0x1234},
                            Case{1, 24, std::string("\xFF\x00\x80", 3), -0x8000}}) {
        std::string data;
        for (int i = 0; i < 4000; ++i) data += one.frame;
        Resources::Provide("Sounds/Tone" + std::to_string(one.bits) + ".wav", Wave(one.channels, 8000, one.bits, data));
        auto* clip = Resources::Find<AudioClip>("Sounds/Tone" + std::to_string(one.bits));
        ASSERT_TRUE(clip);
        EXPECT_FLOAT_EQ(clip->Length(), 0.5f);
        const AudioClip::Samples samples = clip->Decode();
        EXPECT_EQ(samples.values.size(), size_t(4000 * one.channels));
        EXPECT_EQ(samples.values.front(), one.first);
    }
}

TEST(AudioClip, OggFilesAndDamagedOnes) {
    // The namespace is needed, as plain Bytes would be ambiguous with the helper above.
    const engine::Bytes file = Files::Read(TEST_SOURCES "/Beep.ogg");
    const std::string content(ByteView(file).AsText());
    AudioClip* clip = AudioClip::Read("Beep", content);
    ASSERT_TRUE(clip);
    EXPECT_NEAR(clip->Length(), 0.25f, 0.001f);
    EXPECT_EQ(clip->Decode().values.size(), 2000u);
    EXPECT_EQ(clip->DecodeApart().get().values, clip->Decode().values);

    // The last one ends inside the format chunk: 12 bytes of file header and 8 of chunk header
    // leave 10 of its 16.
    for (const std::string& damaged : {std::string(), std::string("RIFF\0\0\0\0WAVE", 12), content.substr(0, 60),
                                       Wave(0, 8000, 16, "abcd"), Wave(1, 8000, 16, "abcd").substr(0, 30)})
        EXPECT_FALSE(AudioClip::Read("Damaged", damaged));
}
