/*
 * Acts out the life of a mediated ad with timers, in place of a real network. Load leads after a
 * pause to EndLoad, which raises Loaded or LoadFailed. Show leads to Display, which puts an item
 * on OnDisplay, and Close takes it off and raises the last events. Delayed steps run through
 * Later, which drops them once the ad is destroyed. What goes wrong and what is earned comes from
 * `AdMediation::answers`.
 */
#include "engine/core/Enums.h"
#include "engine/core/Log.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/OnDisplay.h"
#include "engine/outside/AdMediation.h"

namespace engine {

/// The ids of each format in the order in which they first appeared: what an ad is worth depends on it.
static Static<std::map<AdFormat, std::vector<std::string>>> knownIds;

// A repeated id keeps its first place, so a second ad of the same unit does not change what the
// others are worth.
static void Learn(AdFormat format, const std::string& adUnitId) {
    auto& ids = knownIds[format];
    if (std::ranges::find(ids, adUnitId) == ids.end()) ids.push_back(adUnitId);
}

/// USD for one impression.
static std::optional<double> Worth(AdFormat format, const std::string& adUnitId) {
    // A revenue told for the id wins. Otherwise the place decides: the first id of a format is
    // worth 0.02, the second 0.05, and from the third on 0.03.
    const auto& told = AdMediation::answers.revenues;
    if (const auto found = told.find(adUnitId); found != told.end()) return found->second;
    constexpr double first[] = {0.02, 0.05}, others = 0.03;
    const auto& ids = knownIds[format];
    const auto index = size_t(std::ranges::find(ids, adUnitId) - ids.begin());
    return index < std::size(first) ? first[index] : others;
}

MediatedAd::MediatedAd(AdFormat format, std::string adUnitId, MediatedAdOptions options)
    : format(format), adUnitId(std::move(adUnitId)), options(options) {
    // The member is passed because the parameter of the same name has already been moved from.
    Learn(format, this->adUnitId);
}
MediatedAd::~MediatedAd() {
    TakeOffScreen();
}

MediatedAdInfo MediatedAd::Info() const {
    return {adUnitId, placement, Worth(format, adUnitId), "BID"};
}

// Steps need no check of their own: the ad may go or be destroyed during the wait, and then the
// step is skipped.
void MediatedAd::Later(double seconds, std::function<void(MediatedAd&)> step) {
    RunLater(seconds, [ad = Ref<MediatedAd>(this), step = std::move(step)] {
        if (ad && !ad->isDestroyed) step(*ad);
    });
}

// For taps on the display: the step is put off through Later, so it does not run inside the
// display's own call.
std::function<void()> MediatedAd::ByHand(void (*step)(MediatedAd&)) {
    return [ad = Ref<MediatedAd>(this), step] {
        if (ad) ad->Later(0, step);
    };
}

bool MediatedAd::IsUsable(const char* operation) const {
    if (isDestroyed) Log::Warning(std::string(operation) + " of the destroyed ad " + adUnitId);
    return !isDestroyed;
}

void MediatedAd::Load() {
    RecordCall(Journal::Kind::Sdk, "MediatedAd.Load", NameOf(format), adUnitId, options.bidFloor);
    if (!IsUsable("Load")) return;
    // The second call fails with an event of its own, while the load under way goes on.
    if (isLoading) return Later(0, [](MediatedAd& ad) { ad.LoadFailed.Raise(ad.Error(1, "Load was already called")); });
    isLoading = true;
    constexpr double delay = 0.3;
    Later(delay, [](MediatedAd& ad) { ad.EndLoad(); });
}

void MediatedAd::EndLoad() {
    // Cleared before any event, so that a handler can call Load again at once.
    isLoading = false;
    if (const std::string& error = AdMediation::answers.loadError; !error.empty())
        return LoadFailed.Raise(Error(2, error));
    // The floor is for a thousand impressions: one worth 0.02 makes 20, so a floor of 25 gets no
    // fill, while 0.05 makes 50 and passes.
    if (options.bidFloor > Worth(format, adUnitId).value_or(0) * 1000) return LoadFailed.Raise(Error(3, "no fill"));
    isReady = true;
    if (format == AdFormat::Banner && options.showOnLoad) {
        isWanted = true;
        // Put off so that Loaded comes first. A handler of it that calls Hide still prevents the
        // display.
        Later(0, [](MediatedAd& ad) { ad.Display(); });
    }
    Loaded.Raise(Info());
}

void MediatedAd::Show(const std::string& at) {
    RecordCall(Journal::Kind::Sdk, "MediatedAd.Show", NameOf(format), adUnitId, at);
    if (!IsUsable("Show")) return;
    placement = at;
    isWanted = true;
    // Settled before the next line uses up a full-screen ad, which needs a new Load even if this
    // show fails. A banner stays ready.
    const bool canShow = isReady && AdMediation::answers.showError.empty();
    if (format != AdFormat::Banner) isReady = false;
    constexpr double delay = 0.05;
    Later(delay, [canShow](MediatedAd& ad) {
        if (canShow) return ad.Display();
        const std::string& told = AdMediation::answers.showError;
        ad.DisplayFailed.Raise(ad.Info(), ad.Error(4, told.empty() ? "The ad is not ready" : told));
    });
}

void MediatedAd::Display() {
    // Hide may have come between the request and this step.
    if (!isWanted) return;
    TakeOffScreen();
    const bool isBanner = format == AdFormat::Banner;
    OnDisplay::Item item{.kind = isBanner ? OnDisplay::Kind::Strip : OnDisplay::Kind::FullScreen,
                         .text = NameOf(format) + " " + adUnitId};
    item.click = ByHand([](MediatedAd& ad) { ad.Clicked.Raise(ad.Info()); });
    if (!isBanner) {
        item.seconds = AdMediation::answers.watchSeconds;
        item.close = ByHand([](MediatedAd& ad) { ad.Close(false); });
    }
    onDisplay = OnDisplay::Add(std::move(item));
    if (!isBanner)
        Later(AdMediation::answers.watchSeconds, [shown = onDisplay](MediatedAd& ad) {
            // The number tells this showing from a later one. An ad closed by hand or shown anew
            // is left alone by the old timer.
            if (ad.onDisplay == shown) ad.Close(AdMediation::answers.rewards);
        });

    const MediatedAdInfo info = Info();
    DeviceThread::Post(0, [impression = MediatedImpression{NameOf(format), "demo-network", adUnitId, adUnitId + "-1",
                                                           AdMediation::Segment(), placement, info.revenue}] {
        AdMediation::Impression.Raise(impression);
    });
    Displayed.Raise(info);
}

void MediatedAd::Close(bool isWatched) {
    // The timer and the hand can both end a showing; the first one clears the number, so Closed is
    // raised once.
    if (onDisplay == 0) return;
    TakeOffScreen();
    const Ref<MediatedAd> self = this;  // a handler may destroy it
    const MediatedAdInfo info = Info();
    if (isWatched && format == AdFormat::Rewarded) Rewarded.Raise(info, "coins", 1);
    // `self` is asked first, since `isDestroyed` is a member and cannot be read when the object is
    // gone.
    if (self && !isDestroyed) Closed.Raise(info);
}

void MediatedAd::Hide() {
    RecordCall(Journal::Kind::Sdk, "MediatedAd.Hide", NameOf(format), adUnitId);
    if (!IsUsable("Hide") || format != AdFormat::Banner) return;
    isWanted = false;
    TakeOffScreen();
}

void MediatedAd::TakeOffScreen() {
    OnDisplay::Remove(onDisplay);
    onDisplay = 0;
}

// The object itself remains, but steps still waiting in Later are dropped, and further calls only
// leave a record and a warning.
void MediatedAd::Destroy() {
    RecordCall(Journal::Kind::Sdk, "MediatedAd.Destroy", NameOf(format), adUnitId);
    if (!IsUsable("Destroy")) return;
    TakeOffScreen();
    isDestroyed = true;
    isReady = false;
}

}  // namespace engine
