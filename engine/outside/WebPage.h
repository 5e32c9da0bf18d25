#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {

/// A page as far as the display can show it: one picture, with links to apps on it.
struct WebPage {
    struct Link {
        float top, height;  ///< shares of the page, from its top
        std::string app;
    };

    std::string text;            ///< with the replacements made
    std::string picture;         ///< a file: the first one among the replacements
    std::string pictureAddress;  ///< without such a file: what the page itself loads
    std::vector<Link> links;

    /// Nothing when the file is missing or the replacements are no JSON object of texts.
    static std::optional<WebPage> Read(const std::string& path, const std::string& replacements);

    /// The app that a tap so far from the top leads to; empty without one.
    std::string AppAt(float fromTop) const;
};

}  // namespace engine
