/*
 * Plays the Java classes that show web pages as ads. A show call is read at once and carried out
 * on the device thread: Open reads the page and tells the listener, then the page goes on
 * OnDisplay as a banner or full screen. Clicks and closing come back through Tell as events.
 * Banner and full-screen state belongs to the device thread; the page texts have a lock, so that
 * Page can be called from elsewhere.
 */
#include "engine/outside/WebViews.h"

#include <nlohmann/json.hpp>

#include "engine/core/World.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/JavaClass.h"
#include "engine/device/OnDisplay.h"
#include "engine/net/Http.h"
#include "engine/outside/WebPage.h"
#include "engine/storage/Paths.h"

namespace engine {
namespace {

constexpr double AnswerDelay = 0.05;
// Indexed by WebUnit, as `pages` is, so the order must agree with that enum.
constexpr const char* Classes[] = {
    "com.halvorn.crosspromotion.WebViewBanner", "com.halvorn.crosspromotion.WebViewInterstitial",
    "com.halvorn.crosspromotion.WebViewRewarded", "com.halvorn.crosspromotion.WebViewMoreGames"};

std::mutex pageLock;
std::string pages[std::size(Classes)];

// Touched on the device thread only.
std::string bannerId;  ///< loaded: shown or hidden
uint64_t bannerOnDisplay = 0;
std::map<std::string, uint64_t> fullScreen;  ///< numbers on display by ad id

void ForgetPages() {
    for (std::string& page : pages) page.clear();
    bannerId.clear();
    bannerOnDisplay = 0;
    fullScreen.clear();
}
RESTART_HOOK(RestartStage::Services, ForgetPages);

/// To the listener that the class has at this moment: programs set it right after the show call.
void Tell(WebUnit unit, const std::string& adId, const std::string& event, const std::string& data) {
    // Without a listener the event is lost; nothing is kept for one that is set later.
    if (const auto listener = Java::Listener(Classes[int(unit)]))
        listener->Call("OnAdEventReceived", adId, event, data);
}

/// What a show call asks for.
struct Request {
    WebUnit unit;
    std::string adId, path, replacements;

    // All four show calls pass their texts in this order: ad id, path, replacements.
    Request(WebUnit unit, const JavaCall& call)
        : unit(unit),
          adId(call[0].As<std::string>()),
          path(call[1].As<std::string>()),
          replacements(call[2].As<std::string>()) {}
};

/// Nothing more follows when the page could not be read.
std::optional<WebPage> Open(const Request& request) {
    auto page = WebPage::Read(request.path, request.replacements);
    if (page) {
        std::lock_guard guard(pageLock);
        // A page that could not be read leaves the text of the one before in place.
        pages[int(request.unit)] = page->text;
    }
    // Told before anything is on display; a picture from the net is fetched only afterwards.
    Tell(request.unit, request.adId, "shown", page ? "true" : "false");
    return page;
}

void Close(WebUnit unit, const std::string& adId, const std::string& data) {
    // The entry decides who closes: the timer and the hand may both arrive, and the second finds
    // none, so "hidden" is told once.
    const auto found = fullScreen.find(adId);
    if (found == fullScreen.end()) return;
    OnDisplay::Remove(found->second);
    fullScreen.erase(found);
    Tell(unit, adId, "hidden", data);
}

void ClickApp(const std::string& adId, const std::string& app) {
    const nlohmann::json data{{"type", "click"}, {"platformId", app}};
    // A tap beside the links has an empty app and raises nothing.
    if (!app.empty()) WebViews::Raise(WebUnit::MoreGames, adId, "click", data.dump());
}

void Display(const Request& request, const WebPage& page) {
    // Makes the closing step for either ending. Only a rewarded page passes on the data: "true"
    // when its time ran out, "false" when it was closed by hand.
    const auto closing = [unit = request.unit, adId = request.adId](const char* data) {
        return [=] { Close(unit, adId, unit == WebUnit::Rewarded ? data : ""); };
    };
    const bool isMoreGames = request.unit == WebUnit::MoreGames;
    // A drawn page of more games waits to be closed by hand. If nothing is drawn, it ends after 3
    // seconds like the others.
    const bool staysOpen = isMoreGames && OnDisplay::isDrawn;
    constexpr double seconds = 3;

    OnDisplay::Item item{.kind = OnDisplay::Kind::Page,
                         .text = isMoreGames ? "" : NameOf(request.unit),
                         .picture = page.picture,
                         .seconds = staysOpen ? 0 : seconds};
    if (isMoreGames)
        item.clickAt = [adId = request.adId, page](Vector2 place) { ClickApp(adId, page.AppAt(1 - place.y)); };
    else
        item.click = [unit = request.unit, adId = request.adId] { WebViews::Raise(unit, adId, "click"); };
    // Posted because Close changes `fullScreen`, which belongs to the device thread.
    item.close = [close = closing("false")] { DeviceThread::Post(0, close); };
    const uint64_t number = OnDisplay::Add(std::move(item));
    // Showing the same ad again replaces its item without a "hidden" event, as the ad is still up.
    if (const auto before = fullScreen.find(request.adId); before != fullScreen.end())
        OnDisplay::Remove(before->second);
    fullScreen[request.adId] = number;
    if (!staysOpen)  // an old timer must not end a newer page of the same ad
        DeviceThread::Post(seconds, [number, adId = request.adId, close = closing("true")] {
            const auto found = fullScreen.find(adId);
            if (found != fullScreen.end() && found->second == number) close();
        });
}

void ShowFullScreen(const Request& request) {
    const auto page = Open(request);
    if (!page) return;
    // With a file among the replacements, or no picture at all, there is nothing to fetch.
    if (page->pictureAddress.empty()) return Display(request, *page);
    constexpr double patience = 5;  // the game waits for the page to close
    // One file for each address: a picture that has been drawn is known by its path.
    const std::string file = Paths::Cache() + "/web/" + std::to_string(std::hash<std::string>()(page->pictureAddress));
    const auto show = [request, file, full = *page](const HttpAnswer& answer) mutable {
        // After a failed fetch the page is displayed without its picture, so that the game still
        // gets its "hidden" event.
        if (answer.IsSuccess()) full.picture = file;
        // The answer arrives on a worker, while Display may touch its state on the device thread
        // only.
        DeviceThread::Post(0, [=] { Display(request, full); });
    };
    Http::Send(
        {.url = page->pictureAddress, .timeout = patience, .saveTo = file, .deliverOn = HttpRequest::Deliver::Worker},
        show);
}

JavaAnswer ShowingFullScreen(WebUnit unit) {
    return [unit](const JavaCall& call) {
        // The arguments are copied out of `call` here, before the wait, since it is only a
        // reference.
        DeviceThread::Post(AnswerDelay, [request = Request(unit, call)] { ShowFullScreen(request); });
    };
}

// Leaves `bannerId` alone, so that hiding and unloading can still name the banner.
void TakeBannerAway() {
    OnDisplay::Remove(bannerOnDisplay);
    bannerOnDisplay = 0;
}

void ShowBanner(const JavaCall& call) {
    DeviceThread::Post(AnswerDelay, [request = Request(WebUnit::Banner, call)] {
        TakeBannerAway();
        // Another ad's banner hears that it was pushed out; the same ad shown again gets no such
        // event.
        if (!bannerId.empty() && bannerId != request.adId) Tell(WebUnit::Banner, bannerId, "override", "");
        bannerId = request.adId;
        const auto page = Open(request);
        // Open has already told the failure. With the id cleared, a later hide or unload tells
        // nothing.
        if (!page) return bannerId.clear();
        bannerOnDisplay =
            OnDisplay::Add({.kind = OnDisplay::Kind::Strip,
                            .text = "Banner " + request.adId,
                            .picture = page->picture,
                            .click = [adId = request.adId] { WebViews::Raise(WebUnit::Banner, adId, "click"); }});
    });
}

// The banner counts as loaded afterwards, so UnloadBanner can still tell "unloaded".
void HideBanner(const JavaCall&) {
    DeviceThread::Post(AnswerDelay, [] {
        TakeBannerAway();
        if (!bannerId.empty()) Tell(WebUnit::Banner, bannerId, "hidden", "");
    });
}

void UnloadBanner(const JavaCall&) {
    DeviceThread::Post(AnswerDelay, [] {
        TakeBannerAway();
        // The id is emptied before the listener hears of it, so a second unload stays silent.
        if (!bannerId.empty()) Tell(WebUnit::Banner, std::exchange(bannerId, ""), "unloaded", "");
    });
}

// Entries without a function just make the method known; Tell gets the listener from
// `Java::Listener`.
const JavaClass banner(Classes[0], {{"static Initialize()"},
                                    {"static SetAdEventListener(listener)"},
                                    {"static ShowBanner(text, text, text)", ShowBanner},
                                    {"static HideBanner()", HideBanner},
                                    {"static UnloadBanner()", UnloadBanner}});
const JavaClass interstitial(Classes[1],
                             {{"static SetAdEventListener(listener)"},
                              {"static ShowInterstitial(text, text, text)", ShowingFullScreen(WebUnit::Interstitial)}});
const JavaClass rewarded(Classes[2], {{"static SetAdEventListener(listener)"},
                                      {"static ShowRewarded(text, text, text)", ShowingFullScreen(WebUnit::Rewarded)}});
const JavaClass moreGames(Classes[3],
                          {{"static SetAdEventListener(listener)"},
                           {"static ShowMoreGames(text, text, text)", ShowingFullScreen(WebUnit::MoreGames)}});

}  // namespace

ENUM(WebUnit, Banner, Interstitial, Rewarded, MoreGames);

// The last page of this kind that could be read, with its replacements made; empty if there was
// none.
std::string WebViews::Page(WebUnit unit) {
    std::lock_guard guard(pageLock);
    return pages[int(unit)];
}

// Copies its arguments and posts them, so that the listener is called on the device thread
// whichever thread raises the event.
void WebViews::Raise(WebUnit unit, const std::string& adId, const std::string& event, const std::string& data) {
    DeviceThread::Post(0, [=] { Tell(unit, adId, event, data); });
}

}  // namespace engine
