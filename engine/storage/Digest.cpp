/*
 * Hashes bytes with OpenSSL and spells the digest in hexadecimal.
 */
#include "engine/storage/Digest.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {

std::string Digest::Md5(ByteView bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
    std::string text;
    // The upper half of a byte comes first and zeros are kept: 10 becomes "0a", so the length is
    // fixed.
    for (unsigned i = 0; i < length; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

}  // namespace engine
