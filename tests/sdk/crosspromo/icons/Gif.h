/*
 * Puts GIF data together piece by piece. The constructor writes the header and the colour table,
 * the chained calls append to `bytes`, and End returns a copy with the closing mark, leaving the
 * builder as it was. Byte, Bytes and Blocks write whatever they are given, which lets tests build
 * damaged files.
 */
#pragma once
#include <map>
#include <string>

/// Writes GIF files: `Gif(2, 1).Control(0, 10).Image(0, 0, 2, 1, {1, 2}).End()`. The colours 1 to 3 are red, green,
/// blue.
class Gif {
public:
    Gif(int width, int height, int indexBits = 2) : indexBits(indexBits) {
        bytes = "GIF89a";
        Short(width).Short(height).Byte(128 | (indexBits - 1)).Byte(0).Byte(0);
        // The colours past 3 are greys: 200 becomes 50, 50, 50.
        for (int i = 0; i < 1 << indexBits; ++i)
            for (const int channel : {1, 2, 3}) Byte(i == channel ? 255 : i / 4);
    }
    /// `disposal`: of what was drawn before, 0 to 3.
    Gif& Control(int disposal, int delay, int transparentIndex = -1) {
        // Disposal 2 with a transparent colour gives 2 << 2 | 1 = 9. Without one the flag bit is
        // off and the index byte is 255.
        Byte('!').Byte(249).Byte(4).Byte(disposal << 2 | (transparentIndex >= 0)).Short(delay);
        return Byte(transparentIndex).Byte(0);
    }
    Gif& Image(int left, int top, int width, int height, const std::string& pixels, int flags = 0) {
        Byte(',').Short(left).Short(top).Short(width).Short(height).Byte(flags);
        return Byte(indexBits).Blocks(Packed(pixels)).Byte(0);
    }
    Gif& Blocks(const std::string& data) {
        // 600 bytes become blocks of 255, 255 and 90; the caller adds the closing zero.
        for (size_t at = 0; at < data.size(); at += 255) {
            const std::string block = data.substr(at, 255);
            Byte(int(block.size())).bytes += block;
        }
        return *this;
    }
    Gif& Byte(int value) {
        bytes += char(value);
        return *this;
    }
    Gif& Bytes(std::initializer_list<int> values) {
        for (const int value : values) Byte(value);
        return *this;
    }
    std::string End() { return bytes + ";"; }

private:
    Gif& Short(int value) { return Byte(value & 255).Byte(value >> 8); }

    /// Once the table is full it stays as it is.
    std::string Packed(const std::string& pixels) const {
        std::string packed;
        uint32_t buffer = 0;
        int used = 0, bits = indexBits + 1, next = (1 << indexBits) + 2;
        const auto put = [&](int code) {
            buffer |= uint32_t(code) << used;
            for (used += bits; used >= 8; used -= 8, buffer >>= 8) packed += char(buffer);
        };
        std::map<std::string, int> known;
        for (int i = 0; i < 1 << indexBits; ++i) known[std::string(1, char(i))] = i;
        const auto putRun = [&](const std::string& run) {
            put(known[run]);
            if (next < 4096) ++next;
            // For 2 index bits `next` starts at 6; the third run makes it 9, past 8, so the codes
            // after it take 4 bits.
            if (next > 1 << bits && bits < 12) ++bits;
        };
        put(1 << indexBits);
        std::string run;
        for (const char pixel : pixels) {
            const std::string longer = run + pixel;
            if (!known.contains(longer)) {
                // Has to come before putRun, which moves `next` on.
                if (next < 4096) known[longer] = next;
                putRun(run);
                run.clear();
            }
            run += pixel;
        }
        // Without pixels the empty run is looked up as 0, so one pixel of colour 0 is written.
        putRun(run);
        put((1 << indexBits) + 1);
        return packed + char(buffer);
    }

    int indexBits;
    std::string bytes;
};
