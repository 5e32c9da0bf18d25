/*
 * Turns a string into Base64 text after mixing its bytes with a repeating key, and undoes the two
 * steps in reverse order.
 */
#include "game/delivery/wallet/EncryptionUtility.h"

#include <string_view>

// The names of stored values depend on it: a change would lose them.
static constexpr std::string_view NameKey = "rails-and-roads-by-mail";
static_assert(NameKey.size() == 23);

static constexpr std::string_view Base64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// XOR with the same key bytes undoes itself, so both directions use this. From the 24th byte on
// the key starts over.
static std::string Scramble(std::string bytes) {
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = char(bytes[i] ^ NameKey[i % NameKey.size()]);
    return bytes;
}

static std::string ToBase64(std::string_view bytes) {
    std::string text;
    uint32_t bits = 0;
    int count = 0;  // bits that wait for their digit
    for (const char byte : bytes) {
        bits = bits << 8 | uint8_t(byte);
        // Three bytes give four digits; a single byte gives one and leaves 2 bits waiting.
        for (count += 8; count >= 6;) text += Base64[bits >> (count -= 6) & 63];
    }
    // Fills the last digit with zero bits. FromBase64 drops them, as they don't make up a whole
    // byte.
    if (count > 0) text += Base64[bits << (6 - count) & 63];
    while (text.size() % 4 != 0) text += '=';
    return text;
}

static std::string FromBase64(std::string_view text) {
    std::string bytes;
    uint32_t bits = 0;
    int count = 0;
    for (const char sign : text.substr(0, text.find('='))) {
        bits = bits << 6 | uint32_t(Base64.find(sign) & 63);
        count += 6;
        if (count >= 8) bytes += char(bits >> (count -= 8));
    }
    return bytes;
}

std::string EncryptionUtility::EncryptString(const std::string& input) {
    return ToBase64(Scramble(input));
}

std::string EncryptionUtility::DecryptString(const std::string& input) {
    return Scramble(FromBase64(input));
}
