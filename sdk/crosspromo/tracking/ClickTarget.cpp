/*
 * Reports ad clicks by calling their tracking addresses and finds the store address they lead to.
 * Each address is followed redirect by redirect until a store address, an app's own address or the
 * end of the way. A call that fails is cached, and the next answer from the network starts a
 * routine that sends the cached ones again.
 */
#include "sdk/crosspromo/tracking/ClickTarget.h"

#include <regex>

#include "engine/net/Url.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/logging/Log.h"

using engine::Http;
using engine::HttpAnswer;
using engine::Task;

namespace Quorvane::CrossPromo {

Task<bool> ClickTarget::ExecuteClick(AdUnit, std::shared_ptr<IAdInfo> adInfo) {
    Click.Raise(adInfo);
    co_return true;
}

Task<bool> ClickTarget::ExecuteClick(AdUnit, std::shared_ptr<IAdInfo> adInfo, std::string, std::vector<std::string>) {
    Click.Raise(adInfo);
    co_return false;
}

bool ClickTarget::CanOpen(const std::string& url) {
    // Leading spaces and control characters are skipped and case is ignored, so " JavaScript:" is
    // refused too. The match must begin at the start, so "file:" further on in an address does no
    // harm.
    static const std::regex refused("[\\x00-\\x20]*(file|content|javascript):", std::regex::icase);
    return !url.empty() && !std::regex_search(url, refused, std::regex_constants::match_continuous);
}

Task<std::string> ClickTarget::SendClicks(std::shared_ptr<IAdInfo> adInfo) {
    if (adInfo->AlreadyClicked()) co_return std::string();
    adInfo->SetAlreadyClicked(true);  // at once: another tap may come meanwhile
    co_return co_await SendClicks(adInfo->Clicks());
}

// The addresses are taken by value and `self` holds the object, since the coroutine may outlive
// its caller.
Task<std::string> ClickTarget::SendClicks(std::vector<std::string> urls) {
    const auto self = shared_from_this();
    std::string storeUrl;
    for (const std::string& url : urls) {
        const std::string found = co_await HandleRedirectClickEvent(url);
        // The first store address counts, but the remaining addresses are still called, as each
        // reports the click.
        if (storeUrl.empty()) storeUrl = found;
    }
    co_return storeUrl;
}

static bool IsWebAddress(const std::string& url) {
    const auto parts = engine::Url::Parse(url);
    return parts && (parts->scheme == "http" || parts->scheme == "https");
}

static Task<HttpAnswer> Ask(const std::string& url, bool followRedirects) {
    return Http::Fetch({.url = url, .followRedirects = followRedirects});
}

Task<std::string> ClickTarget::HandleRedirectClickEvent(std::string url) {
    const auto self = shared_from_this();
    try {
        // The limit ends redirects that run in a circle.
        for (int hop = 0; hop < MaxHops; ++hop) {
            // Redirects are not followed automatically, so that a store address can be returned
            // instead of fetched.
            const HttpAnswer answer = co_await Ask(url, false);
            if (answer.outcome != HttpAnswer::Outcome::Answered) throw std::runtime_error(answer.error);
            // Any answer, even an error status, shows that the network is back.
            ReplayCachedRequests();
            const std::string next = NextHop(answer, url);
            if (next.empty() || MatchStoreUrl(next)) co_return next;
            if (!IsWebAddress(next)) co_return std::string();  // an app's own, which nobody can call
            url = next;
        }
        Log::WarningFormat("[CP] Click tracking stopped after {0} redirects. Url: {1}", MaxHops, url);
    } catch (const std::exception& error) {
        Log::InfoFormat(
            "[CP] Exception on httpClient.SendAsync in click tracking is likely caused by connectivity issues. "
            "Exception: {0}",
            error.what());
        Log::InfoFormat("[CP] Cached a click tracking link: {0}", url);
        // This is the hop where it stopped, so the hops before it are not called again.
        cachedRequests.AddRequest(url);
    }
    co_return std::string();
}

/// Empty at the end of the way. Throws when an answer leads on, but nowhere.
std::string ClickTarget::NextHop(const HttpAnswer& answer, const std::string& url) const {
    if (answer.status == 301 || answer.status == 302) {
        const std::string location = answer.headers.Get("Location");
        if (MatchStoreUrl(location)) return location;  // as it was written
        // A relative location such as "/b" is resolved against the address that sent it.
        const std::string next = location.empty() ? "" : engine::Url::Resolve(url, location);
        return !next.empty() ? next : throw std::runtime_error("A redirect without an address: " + location);
    }
    if (answer.status == 200)
        Log::InfoFormat("[CP] Click tracking succeeded with response code {0}. Url: {1}", answer.status, url);
    else
        Log::WarningFormat("[CP] Click tracking failed with response code {0}. Url: {1}", answer.status, url);
    return "";
}

void ClickTarget::ReplayCachedRequests() {
    auto* host = Core::GetService<Engine::IHostComponentService>();
    // One replay at a time empties the cache; further answers meanwhile start no second.
    if (host && !replay.IsRunning()) replay = host->StartRoutine(FireCachedRequests());
}

engine::Routine ClickTarget::FireCachedRequests() {
    // Passing the pointer as a parameter keeps the object alive for as long as the routine runs.
    return FireCachedRequests(shared_from_this());
}

engine::Routine ClickTarget::FireCachedRequests(std::shared_ptr<ClickTarget> self) {
    while (const auto url = self->cachedRequests.ConsumeRequest()) {
        try {
            // Here redirects are followed automatically, because nobody waits for the store
            // address any more.
            co_await Ask(*url, true);
        } catch (const std::invalid_argument&) {
            // Led to something that is no web address; the others are still waiting.
        }
    }
}

}  // namespace Quorvane::CrossPromo
