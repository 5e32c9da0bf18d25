#pragma once
#include <array>
#include <string>

#include "sdk/crosspromo/icons/GifCodeTable.h"
#include "sdk/crosspromo/icons/GifImage.h"

namespace Quorvane::CrossPromo::Codecs {

/// Reads the pictures of a GIF file one after the other. Any thread, one at a time.
class GifDecoder {
public:
    GifDecoder() = default;
    explicit GifDecoder(std::string data) { Load(std::move(data)); }
    void Load(std::string data);

    /// Null at the end. It is always the same object, and the next call draws on its pixels: clone what is to be kept.
    /// Throws when the data are damaged; the pictures before stay good.
    const GifImage* NextImage();

private:
    using ColorTable = std::array<engine::Color32, 256>;
    /// Gets pixels of its own when a picture is drawn on it: those for which none comes cost nothing.
    struct Canvas {
        std::shared_ptr<GifImage::Pixels> pixels;  ///< null: all transparent
    };
    class CodeReader;
    enum class Disposal : uint8_t { None = 0, DoNotDispose = 4, RestoreBackground = 8, ReturnToPrevious = 12 };

    static constexpr uint16_t NoTransparency = 65535;

    uint8_t ReadByte() { return uint8_t(input.at(pointer++)); }
    uint16_t ReadShort();
    void ReadHeader();
    void ReadColorTable(ColorTable& table, uint8_t flags);
    void ReadExtension();
    void ReadGraphicControl();
    void Dispose(Disposal disposal);
    void PrepareCanvas();
    void Count(size_t pixels);
    void SkipBlocks();
    bool ReadImage();

    // The data of one picture.
    void ReadPixels();
    bool Draw(std::span<const uint16_t> colorIndices);
    void DrawPixel(uint16_t colorIndex);
    int RowOf(int number) const;

    std::string input;
    size_t pointer = 0;  // 0: the header is still to be read
    uint16_t width = 0, height = 0;
    size_t pixelCount = 0;  // until now, with those that lie outside the screen
    ColorTable globalColorTable, localColorTable;
    const ColorTable* activeColorTable = nullptr;
    uint16_t transparentIndex = NoTransparency;

    GifImage gifImage;
    std::shared_ptr<Canvas> output;
    std::shared_ptr<Canvas> previousImage;  // the same one as long as pictures only add to it

    uint16_t imageLeft = 0, imageTop = 0, imageWidth = 0, imageHeight = 0;
    bool isInterlaced = false;
    int column = 0, line = 0;  // of the picture, as its pixels come
    int row = 0;               // where the line belongs on the screen
    GifCodeTable codeTable;
};

}  // namespace Quorvane::CrossPromo::Codecs
