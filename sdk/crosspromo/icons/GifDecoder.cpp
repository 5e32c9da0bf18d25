/*
 * Turns the bytes of a GIF file into pictures of full screen size, one for each call of NextImage.
 * The first call reads the header, and each later one goes on at the byte where the last stopped,
 * handling block after block until an image with pixels has been drawn. A graphic control block
 * sets the delay, the transparent index and the canvas for what comes after it. Load sets all of
 * this back, so one decoder can read several files in turn. Data cut short end in the
 * std::out_of_range of at(), other damage in a std::runtime_error.
 */
#include "sdk/crosspromo/icons/GifDecoder.h"

#include <stdexcept>

using engine::Color32;

namespace Quorvane::CrossPromo::Codecs {

namespace {

enum class Block : uint8_t { Image = ',', Extension = '!', End = ';' };
enum class Extension : uint8_t { PlainText = 1, GraphicControl = 249, Comments = 254, ApplicationData = 255 };
namespace ImageFlag {
constexpr uint8_t Interlaced = 64, ColorTable = 128, TableSizeMask = 7;
}
namespace ControlFlags {
constexpr uint8_t HasTransparency = 1, DisposalMask = 12;
}

constexpr size_t HeaderSize = 13;
// Damaged data must not ask for all memory.
constexpr int LargestSide = 4096;
// That is 67,108,864 pixels or 256 MiB. A screen of 4096 x 4096 takes 16,777,216 of them, so at
// most four such pictures pass and the fifth throws.
constexpr size_t MostPixels = size_t(64) << 20;  ///< of all pictures together, of 4 bytes each
constexpr Color32 Transparent{0, 0, 0, 0};

}  // namespace

void GifDecoder::Load(std::string data) {
    input = std::move(data);
    pointer = 0;
    globalColorTable.fill(Transparent);
    localColorTable.fill(Transparent);
    transparentIndex = NoTransparency;
    pixelCount = 0;
    output = previousImage = nullptr;
    gifImage.delayInMilliseconds = 0;
}

const GifImage* GifDecoder::NextImage() {
    if (pointer == 0) ReadHeader();
    while (true) {
        switch (Block(ReadByte())) {
            case Block::Extension:
                ReadExtension();
                break;
            case Block::Image:
                if (ReadImage()) return &gifImage;
                break;
            case Block::End:
                // The pointer stays on the end byte, so each further call reads it again and
                // returns null as well.
                --pointer;  // what follows is not ours
                return nullptr;
            default:
                throw std::runtime_error("Unexpected block type");
        }
    }
}

uint16_t GifDecoder::ReadShort() {
    // Low byte first. It needs a statement of its own, because C++ does not fix which side of | is
    // evaluated first. The bytes 44 and 1 give 44 | 256 = 300.
    const uint8_t low = ReadByte();
    return uint16_t(low | ReadByte() << 8);
}

void GifDecoder::ReadHeader() {
    if (input.size() < HeaderSize) throw std::runtime_error("Invalid data");
    const std::string version = input.substr(0, 6);
    if (version != "GIF87a" && version != "GIF89a") throw std::runtime_error("Unsupported GIF version");
    pointer = version.size();
    width = ReadShort();
    height = ReadShort();
    if (width > LargestSide || height > LargestSide) throw std::runtime_error("Invalid data");
    const uint8_t flags = ReadByte();
    // Jumps over the background colour index and the pixel aspect ratio, which are not used.
    pointer = HeaderSize;
    if (flags & ImageFlag::ColorTable) ReadColorTable(globalColorTable, flags);
    gifImage.width = width;
    gifImage.height = height;
}

void GifDecoder::ReadColorTable(ColorTable& table, uint8_t flags) {
    // Three bits give 2 << 0 = 2 up to 2 << 7 = 256 colours, so the index never leaves the table.
    const int count = 2 << (flags & ImageFlag::TableSizeMask);
    for (int i = 0; i < count; ++i) {
        const uint8_t red = ReadByte(), green = ReadByte(), blue = ReadByte();
        table[i] = {red, green, blue};
    }
}

// Data come in pieces, each after a byte with its size, and a size of 0 ends them. For 3, a, b, c,
// 0 the pointer ends just behind the 0. A size that leads past the end of the input shows up at
// the next ReadByte, which throws.
void GifDecoder::SkipBlocks() {
    while (const uint8_t size = ReadByte()) pointer += size;
}

void GifDecoder::ReadExtension() {
    if (Extension(ReadByte()) == Extension::GraphicControl)
        ReadGraphicControl();
    else
        SkipBlocks();
}

void GifDecoder::ReadGraphicControl() {
    ++pointer;  // the block's size
    const uint8_t flags = ReadByte();
    // The file counts in hundredths of a second: 10 becomes 100 ms. The largest value, 655,350,
    // fits easily.
    gifImage.delayInMilliseconds = ReadShort() * 10;
    const uint8_t index = ReadByte();
    // An index in the file is at most 255, so 65535 can mean that there is none.
    transparentIndex = flags & ControlFlags::HasTransparency ? index : NoTransparency;
    ++pointer;  // its end
    // The mask leaves the bits in their place, which is why the values of Disposal are 0, 4, 8 and
    // 12. Flags of 9 mean transparency (1) and RestoreBackground (8).
    Dispose(Disposal(flags & ControlFlags::DisposalMask));
}

void GifDecoder::Dispose(Disposal disposal) {
    if (disposal == Disposal::RestoreBackground)
        output = std::make_shared<Canvas>();
    else if (disposal == Disposal::ReturnToPrevious)
        output = std::make_shared<Canvas>(previousImage ? *previousImage : Canvas());
    else
        previousImage = output;
}

// Makes sure that output has pixels which may be written to. Canvases share pixels until one is
// drawn on; only then are they copied, so that the other canvas keeps its picture.
void GifDecoder::PrepareCanvas() {
    Count(size_t(width) * height);  // whoever keeps the picture keeps a whole screen
    // Has to come before use_count() is asked: the share held by gifImage would otherwise count as
    // another owner, and the pixels would be copied for every picture.
    gifImage.rawImage.reset();
    if (!output) output = previousImage = std::make_shared<Canvas>();
    auto& pixels = output->pixels;
    if (!pixels)
        pixels = std::make_shared<GifImage::Pixels>(size_t(width) * height, Transparent);
    else if (pixels.use_count() > 1)
        pixels = std::make_shared<GifImage::Pixels>(*pixels);
}

void GifDecoder::Count(size_t pixels) {
    pixelCount += pixels;
    if (pixelCount > MostPixels) throw std::runtime_error("Invalid data");
}

/// False for one without any pixels.
bool GifDecoder::ReadImage() {
    imageLeft = ReadShort();
    imageTop = ReadShort();
    imageWidth = ReadShort();
    imageHeight = ReadShort();
    const uint8_t flags = ReadByte();
    isInterlaced = flags & ImageFlag::Interlaced;
    activeColorTable = flags & ImageFlag::ColorTable ? &localColorTable : &globalColorTable;
    if (flags & ImageFlag::ColorTable) ReadColorTable(localColorTable, flags);
    // Nothing is drawn, but the data must still be passed over, so that NextImage finds the start
    // of the next block.
    if (imageWidth == 0 || imageHeight == 0) {
        ++pointer;  // the size of its codes
        SkipBlocks();
        return false;
    }
    PrepareCanvas();
    ReadPixels();
    gifImage.rawImage = output->pixels;
    return true;
}

}  // namespace Quorvane::CrossPromo::Codecs
