/*
 * Opens an address outside the game if its scheme is a web or store one or is named by the caller;
 * otherwise it returns false.
 */
#include "game/services/bridge/OutsideLink.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/text/Locale.h"

bool OutsideLink::Open(const std::string& address, std::initializer_list<std::string_view> appSchemes) {
    // Without a colon the whole text counts as the scheme. It is lowered before comparing, so
    // appSchemes must be given in small letters.
    const std::string scheme =
        engine::Lower(address.substr(0, std::min(address.find(':'), address.size())), engine::Locale::Invariant());
    const bool isAllowed =
        scheme == "https" || scheme == "http" || scheme == "market" || std::ranges::count(appSchemes, scheme) > 0;
    if (!isAllowed) {
        if (!address.empty()) engine::Log::Warning("Not opened: " + address);
        return false;
    }
    engine::Device::OpenUrl(address);
    return true;
}
