/*
 * Turns a stored HTML page into what the display needs. Read fills in the replacements, then picks
 * a picture and collects the links from the finished text with regular expressions. AppAt later
 * maps a tap to one of those links.
 */
#include "engine/outside/WebPage.h"

#include <nlohmann/json.hpp>
#include <regex>

#include "engine/core/Log.h"
#include "engine/net/Url.h"
#include "engine/storage/Files.h"

namespace engine {

static void ReplaceAll(std::string& text, const std::string& part, const std::string& by) {
    // An empty part is found at every position, so the loop would not end.
    if (part.empty()) return;
    // Goes on behind the inserted text; replacing "a" by "aa" would otherwise find its own result
    // forever.
    for (size_t at = 0; (at = text.find(part, at)) != std::string::npos; at += by.size())
        text.replace(at, part.size(), by);
}

static std::string PathOf(const std::string& address) {
    constexpr std::string_view scheme = "file://";
    return address.starts_with(scheme) ? Url::Unescape(address.substr(scheme.size())) : address;
}

static std::string FindPicture(const std::string& text) {
    static const std::regex picture("<img src=\"(https?://[^\"]+)\"");
    std::smatch found;
    return std::regex_search(text, found, picture) ? found.str(1) : "";
}

/// <a style="top: 20%; height: 10%" data-app="com.demo.app">
static std::vector<WebPage::Link> FindLinks(const std::string& text) {
    // Matches whole percents in exactly this order: "top: 20%; height: 10%" becomes 0.2 and 0.1,
    // while "top: 12.5%" is passed over.
    static const std::regex link("top: (\\d+)%; height: (\\d+)%\" data-app=\"([^\"]+)\"");
    std::vector<WebPage::Link> links;
    for (std::sregex_iterator found(text.begin(), text.end(), link), end; found != end; ++found)
        links.push_back({std::stof(found->str(1)) / 100, std::stof(found->str(2)) / 100, found->str(3)});
    return links;
}

std::optional<WebPage> WebPage::Read(const std::string& path, const std::string& replacements) {
    // Bad JSON gives a value that is no object instead of an exception. The order as written is
    // kept, because a later replacement also acts on text put in by an earlier one.
    const auto json = nlohmann::ordered_json::parse(replacements, nullptr, false);
    if (!json.is_object()) return {};
    std::optional<Bytes> bytes;
    try {
        bytes = Files::TryRead(PathOf(path));
    } catch (const FileError&) {
        Log::Failure("web page");
    }
    if (!bytes) return {};
    WebPage page{.text = {bytes->begin(), bytes->end()}};
    for (const auto& [part, value] : json.items()) {
        if (!value.is_string()) return {};
        const auto by = value.get<std::string>();
        ReplaceAll(page.text, part, by);
        // PathOf changes only values that begin with the file scheme, so the comparison picks out
        // files.
        if (page.picture.empty() && PathOf(by) != by) page.picture = PathOf(by);
    }
    if (page.picture.empty()) page.pictureAddress = FindPicture(page.text);
    page.links = FindLinks(page.text);
    return page;
}

std::string WebPage::AppAt(float fromTop) const {
    // The lower edge is not part of a link, and where links overlap the first in the page wins.
    for (const Link& link : links)
        if (fromTop >= link.top && fromTop < link.top + link.height) return link.app;
    return "";
}

}  // namespace engine
