/*
 * Unpacks gzip data with zlib, one part of 64 KiB at a time, into a growing list that is held to a
 * limit.
 */
#include "engine/storage/Gzip.h"

#include <zlib.h>

#include <algorithm>

namespace engine {

namespace {
struct Inflater {
    z_stream stream{};
    Inflater() {
        // Added to the window bits, this makes zlib accept a gzip header and no other.
        constexpr int gzipOnly = 16;
        if (inflateInit2(&stream, MAX_WBITS + gzipOnly) != Z_OK) throw std::bad_alloc();
    }
    ~Inflater() { inflateEnd(&stream); }
};
}  // namespace

Bytes Gzip::Unpack(ByteView packed, size_t limit) {
    Inflater inflater;
    z_stream& stream = inflater.stream;
    stream.next_in = const_cast<Bytef*>(packed.data());
    stream.avail_in = uInt(packed.size());
    Bytes bytes;
    std::array<uint8_t, 1 << 16> part;
    int result = Z_OK;
    while (result != Z_STREAM_END) {
        stream.next_out = part.data();
        stream.avail_out = uInt(part.size());
        result = inflate(&stream, Z_NO_FLUSH);
        // Data that is cut short or empty ends here, too: inflate can't get on without input and
        // reports Z_BUF_ERROR.
        if (result != Z_OK && result != Z_STREAM_END) throw FormatError("gzip data is damaged");
        bytes.insert(bytes.end(), part.data(), stream.next_out);
        // Checked after each part, so at most one part is held beyond the limit.
        if (bytes.size() > limit) throw FormatError("gzip data is longer than " + std::to_string(limit) + " bytes");
        // Files packed one after the other make one.
        if (result == Z_STREAM_END && stream.avail_in > 0) result = inflateReset(&stream);
    }
    return bytes;
}

}  // namespace engine
