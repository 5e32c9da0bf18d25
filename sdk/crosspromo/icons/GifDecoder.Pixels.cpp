/*
 * Unpacks the LZW-compressed pixels of one GIF picture and draws them onto the output. ReadPixels
 * takes codes of growing width from CodeReader, which joins the data blocks into one stream of
 * bits, and looks up each code's string of colour indices in the code table. Draw places these
 * from left to right and moves on line by line, with RowOf giving the row for interlaced pictures.
 * Afterwards the file pointer stands behind the picture's blocks, ready for what follows.
 */
#include <stdexcept>

#include "sdk/crosspromo/icons/GifDecoder.h"

namespace Quorvane::CrossPromo::Codecs {

static constexpr int NoCode = 65535;
static constexpr int MostBits = 12;

/// The codes of one picture: their lowest bits come first, in blocks of up to 255 bytes.
class GifDecoder::CodeReader {
public:
    // The block end starts at the pointer, so the first Read opens a block. The byte with the code
    // size must therefore have been read before.
    explicit CodeReader(GifDecoder& file) : file(file), blockEnd(file.pointer) {}

    /// NoCode at the end.
    int Read(int bits) {
        // Bits left over stay in the buffer, so a code may span two blocks. With codes of up to 12
        // bits it holds at most 11 + 8 = 19 bits.
        while (bitCount < bits) {
            if (file.pointer == blockEnd && !OpenBlock()) return NoCode;
            buffer |= uint32_t(uint8_t(file.input[file.pointer++])) << bitCount;
            bitCount += 8;
        }
        const int code = int(buffer & ((1u << bits) - 1));
        buffer >>= bits;
        bitCount -= bits;
        return code;
    }
    void SkipRest() {
        // The empty block that ends the data has been read already; skipping further would eat
        // into what comes after the picture.
        if (isAtEnd) return;
        file.pointer = blockEnd;
        file.SkipBlocks();
    }

private:
    bool OpenBlock() {
        const uint8_t size = file.ReadByte();
        blockEnd = file.pointer + size;
        if (blockEnd > file.input.size()) throw std::out_of_range("The data end within a picture");
        isAtEnd = size == 0;
        return !isAtEnd;
    }

    GifDecoder& file;
    size_t blockEnd;
    bool isAtEnd = false;
    uint32_t buffer = 0;
    int bitCount = 0;
};

void GifDecoder::ReadPixels() {
    // The limit keeps the first code width, one bit more than this, within 12 bits. A 2 gives
    // clear code 4, end code 5, a table of 6 entries and codes of 3 bits.
    const int indexBits = std::min<int>(ReadByte(), MostBits - 1);
    const int clearCode = 1 << indexBits, endCode = clearCode + 1;
    CodeReader reader(*this);
    int bits = 0, previous = NoCode;
    const auto clear = [&] {
        codeTable.Reset(endCode + 1);
        bits = indexBits + 1;
        previous = NoCode;
    };
    // The data needn't begin with a clear code, so the table and the code width must be set before
    // the first read.
    clear();
    column = line = 0;
    row = imageTop;

    for (int code = reader.Read(bits); code != NoCode && code != endCode; code = reader.Read(bits)) {
        const int known = codeTable.Count();
        if (code == clearCode) {
            clear();
            continue;
        }
        if (previous == NoCode) {
            // Right after a clear there is no earlier string to build on, so a code outside the
            // table is passed over.
            if (code >= known) continue;
        } else if (known < GifCodeTable::Size) {
            // A code that is not known yet can only be the one that is added here.
            const bool isNew = code >= known;
            // The new string is the previous one plus the first index of the current one. For a
            // code not known yet that is the previous string's own first index: after {5} comes
            // {5, 5}.
            codeTable.Add(previous, codeTable[isNew ? previous : code].front());
            if (isNew) code = known;
        }
        if (!Draw(codeTable[code])) break;
        previous = code;
        // Widens for the next code as soon as the table has outgrown the width: from 3 to 4 bits
        // at 8 entries. At 12 bits it stays until a clear.
        if (codeTable.Count() >= 1 << bits && bits < MostBits) ++bits;
    }
    reader.SkipRest();
}

/// False when the picture is complete.
bool GifDecoder::Draw(std::span<const uint16_t> colorIndices) {
    for (const uint16_t colorIndex : colorIndices) {
        DrawPixel(colorIndex);
        if (++column < imageWidth) continue;
        column = 0;
        if (row >= height || imageLeft + imageWidth > width) Count(imageWidth);  // takes its time, seen or not
        if (++line == imageHeight) return false;
        row = imageTop + RowOf(line);
        // Without interlacing, rows only go down, so nothing visible can follow. Interlaced ones
        // jump back up and must go on.
        if (row >= height && !isInterlaced) return false;
    }
    return true;
}

void GifDecoder::DrawPixel(uint16_t colorIndex) {
    const int x = imageLeft + column;
    if (colorIndex == transparentIndex || x >= width) return;
    if (imageTop >= height) throw std::out_of_range("A picture below the screen");
    if (row < height) (*output->pixels)[size_t(height - 1 - row) * width + x] = activeColorTable->at(colorIndex);
}

/// Interlaced pictures begin with every eighth line; then come those halfway between, three times over.
int GifDecoder::RowOf(int number) const {
    struct Pass {
        int first, step;
    };
    if (isInterlaced)
        for (const auto [first, step] : {Pass{0, 8}, Pass{4, 8}, Pass{2, 4}, Pass{1, 2}}) {
            // Lines in this pass, rounded up. With a height of 10 the passes have 2, 1, 2 and 5
            // lines, so number 3 skips the first two passes and becomes row 2.
            const int lines = (imageHeight - first + step - 1) / step;
            if (number < lines) return first + number * step;
            number -= lines;
        }
    return number;
}

}  // namespace Quorvane::CrossPromo::Codecs
