#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The parts of an absolute address.
struct Url {
    std::string scheme;  ///< lower case
    std::string host;    ///< lower case; empty for files
    int port = 0;        ///< the scheme's own when not written
    std::string path;    ///< as written, "/" at least for hosts
    std::string query;   ///< without the question mark

    /// Nothing for anything but an absolute address.
    static std::optional<Url> Parse(std::string_view text);

    /// Everything but letters, digits and -._~ as %XX.
    static std::string Escape(std::string_view text);
    static std::string Unescape(std::string_view text);
    /// The address with another path; scheme, host, port and query stay.
    static std::string WithPath(std::string_view base, std::string_view route);
    /// Where a link or redirect found at `base` leads; empty when nowhere.
    static std::string Resolve(std::string_view base, std::string_view location);
    /// The file:// address of an absolute path.
    static std::string File(std::string_view path);
};

}  // namespace engine
