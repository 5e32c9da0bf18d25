#pragma once
#include <string>

#include "engine/storage/Bytes.h"

namespace Quorvane::Utility {

class CryptographyUtility {
public:
    /// 32 lower-case hexadecimal digits; of a text: its UTF-8 bytes.
    static std::string MD5(engine::ByteView bytes);
};

}  // namespace Quorvane::Utility
