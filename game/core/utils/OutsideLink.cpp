/*
 * Opens an address only if its scheme is on a list, and builds store addresses. Both ways of
 * opening meet in OpenAny and differ only in the schemes they let through.
 */
#include "game/core/utils/OutsideLink.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/text/Locale.h"

using Schemes = std::initializer_list<std::string_view>;

static bool OpenAny(const std::string& address, Schemes schemes, Schemes more = {}) {
    // Lower case lets "HTTPS:" match. Without a colon the whole address is compared, so
    // "example.com" is refused.
    const std::string scheme =
        engine::Lower(address.substr(0, std::min(address.find(':'), address.size())), engine::Locale::Invariant());
    if (std::ranges::count(schemes, scheme) == 0 && std::ranges::count(more, scheme) == 0) {
        if (!address.empty()) engine::Log::Warning("Not opened: " + address);
        return false;
    }
    engine::Device::OpenUrl(address);
    return true;
}

bool OutsideLink::Open(const std::string& address, Schemes appSchemes) {
    return OpenAny(address, {"https", "http", "market"}, appSchemes);
}

bool OutsideLink::OpenWebPage(const std::string& address) {
    return OpenAny(address, {"https", "http"});
}

std::string OutsideLink::StorePage(std::string address, const std::string& storeHost, const std::string& appId) {
    constexpr std::string_view placeholder = "%@";
    if (address.empty()) address = "https://" + storeHost + "/store/apps/details?id=%@";
    // Continues behind the inserted id, so a placeholder inside the id itself can't be replaced
    // again without end.
    for (size_t at = 0; (at = address.find(placeholder, at)) != std::string::npos; at += appId.size())
        address.replace(at, placeholder.size(), appId);
    return address;
}
