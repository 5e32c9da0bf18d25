#pragma once
#include "engine/core/FormatError.h"
#include "engine/storage/Bytes.h"

namespace engine {

class Gzip {
public:
    /// Throws FormatError for damaged data and for more than `limit` bytes.
    static Bytes Unpack(ByteView packed, size_t limit = size_t(64) << 20);
};

}  // namespace engine
