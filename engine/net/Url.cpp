/*
 * Takes addresses apart, escapes them and joins them. Parse and Resolve go through libcurl's URL
 * handle, while Escape, Unescape, WithPath and File work on plain text and check nothing. A part
 * that is absent and a part that cannot be read both come back as an empty string.
 */
#include "engine/net/Url.h"

#include <curl/curl.h>

#include <charconv>
#include <memory>

#include "engine/storage/SmallLetters.h"

namespace engine {

namespace {

/// Addresses are taken apart by the same code that later connects, so that both always mean the same host.
class Address {
public:
    // A second call on the same handle resolves its text against the address already held, which
    // Resolve relies on. A zero byte is refused first because c_str() would silently cut the
    // address there.
    bool Set(std::string_view text) {
        constexpr unsigned flags = CURLU_NON_SUPPORT_SCHEME | CURLU_PATH_AS_IS | CURLU_URLENCODE | CURLU_ALLOW_SPACE;
        return text.find('\0') == text.npos &&
               curl_url_set(url.get(), CURLUPART_URL, std::string(text).c_str(), flags) == 0;
    }
    // libcurl allocates the text it hands out, so `owner` frees it once the return value has been
    // copied.
    std::string Get(CURLUPart part, unsigned flags = 0) const {
        char* found = nullptr;
        if (curl_url_get(url.get(), part, &found, flags) != 0) return "";
        const std::unique_ptr<char, decltype(&curl_free)> owner(found, &curl_free);
        return found;
    }

private:
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url{curl_url(), &curl_url_cleanup};
};

std::string EscapeBut(std::string_view text, std::string_view kept) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (char c : text) {
        const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        if (isPlain || kept.find(c) != kept.npos)
            escaped += c;
        else
            escaped += {'%', digits[uint8_t(c) >> 4], digits[uint8_t(c) & 15]};
    }
    return escaped;
}

}  // namespace

std::optional<Url> Url::Parse(std::string_view text) {
    Address address;
    if (!address.Set(text)) return {};
    Url url;
    url.scheme = SmallLetters(address.Get(CURLUPART_SCHEME));
    url.host = SmallLetters(address.Get(CURLUPART_HOST));
    const std::string port = address.Get(CURLUPART_PORT, CURLU_DEFAULT_PORT);
    // A scheme without a known port leaves the text empty, which std::stoi would throw on, hence
    // the 0.
    url.port = port.empty() ? 0 : std::stoi(port);
    url.path = address.Get(CURLUPART_PATH);
    url.query = address.Get(CURLUPART_QUERY);
    return url;
}

std::string Url::Escape(std::string_view text) {
    return EscapeBut(text, "-._~");
}

std::string Url::Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t byte = 0;
        const char* digits = text.data() + i + 1;
        // Both digits must be hexadecimal, otherwise the percent sign stays as it is: "%41" gives
        // "A", while "%4" and "%zz" pass through unchanged.
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            plain += char(byte);
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

std::string Url::WithPath(std::string_view base, std::string_view route) {
    const size_t scheme = base.find("://");
    const size_t host = scheme == base.npos ? 0 : scheme + 3;
    // When nothing is found, npos is cut to the size, so substr gives an empty text instead of
    // throwing. With base "h:80/a?q=1" and route "b", path is 4 and query is 6, which gives
    // "h:80/b?q=1".
    const size_t path = std::min(base.find_first_of("/?#", host), base.size());
    const size_t query = std::min(base.find_first_of("?#", path), base.size());
    std::string result(base.substr(0, path));
    if (!route.starts_with('/')) result += '/';
    return result.append(route).append(base.substr(query));
}

std::string Url::Resolve(std::string_view base, std::string_view location) {
    Address address;
    return address.Set(base) && address.Set(location) ? address.Get(CURLUPART_URL) : "";
}

std::string Url::File(std::string_view path) {
    return "file://" + EscapeBut(path, "-._~/");
}

}  // namespace engine
