#pragma once
#include <string>

#include "engine/storage/Bytes.h"

namespace engine {

class Digest {
public:
    /// 32 lower-case hexadecimal digits.
    static std::string Md5(ByteView bytes);
};

}  // namespace engine
