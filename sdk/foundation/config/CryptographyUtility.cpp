#include "sdk/foundation/config/CryptographyUtility.h"

#include "engine/storage/Digest.h"

namespace Quorvane::Utility {

std::string CryptographyUtility::MD5(engine::ByteView bytes) {
    return engine::Digest::Md5(bytes);
}

}  // namespace Quorvane::Utility
