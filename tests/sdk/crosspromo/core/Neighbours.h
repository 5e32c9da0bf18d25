/*
 * Plays the interfaces around the service for the tests. The classes append what they are asked to
 * the shared list `heard` and take their answers from static fields, since a test reaches them
 * through their types and holds no object. StartCrossPromo writes the settings and returns the
 * service. FileAt and Downloads belong together: one makes addresses on the scripted server, the
 * other cuts them back to names.
 */
#pragma once
#include "engine/core/Journal.h"
#include "engine/net/Http.h"
#include "engine/storage/Resources.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/core/TrackingEvents.h"
#include "sdk/crosspromo/waterfall/IMoreGamesWaterfallSource.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"

/// What stands around the cross-promotion's core. It does what the test wants and notes what it is asked.
namespace Scripted {

using namespace Quorvane;
using namespace Quorvane::CrossPromo;

// One list for the neighbours together, so a test can check the order of calls across them.
inline engine::Static<std::vector<std::string>> heard;
inline std::vector<std::string> TakeHeard() {
    return std::exchange(heard.Value(), {});
}

class Source : public IWaterfallsSource, public IMoreGamesWaterfallSource {
public:
    static inline engine::Static<std::optional<SelectorData>> selectorData;
    static inline engine::Static<double> secondsToAnswer = 0.0;

    // Does not follow Initialize and Deinitialize, which just leave a note.
    bool IsInitialized() const override { return false; }
    void Initialize(GetAdController) override { heard.push_back("start"); }
    void Deinitialize() override { heard.push_back("stop"); }
    void PrepareQueueByName(const std::string& queueName, bool cache) override {
        heard.push_back(queueName + (cache ? " (cached)" : ""));
    }
    void AttachMoreGamesController(std::shared_ptr<IMoreGamesController> controller) override {
        // Taking the controller away again, with null, leaves no note.
        if (controller) heard.push_back("more games");
    }
    engine::Task<std::shared_ptr<IAdSignature>> GetSkAdNetworkSignatureAsync(std::string, AdUnit, uint16_t) override {
        return {};
    }
    engine::Task<std::optional<SelectorData>> GetPatternSelectorDataAsync(AdUnit, std::string queueName,
                                                                          engine::CancelToken,
                                                                          std::optional<engine::TimeSpan>) override {
        heard.push_back("selector of " + queueName);
        // The token and the time limit are ignored: 0.5 waits the full 500 milliseconds.
        // `selectorData` is read after the wait, so a test can still change it meanwhile.
        co_await engine::Delay(secondsToAnswer * 1000);
        co_return selectorData;
    }
};

// Shows no ad, whatever is installed; `installed` matters to IsTargetAppNotInstalled, which says
// yes to any app while the set is empty.
class Filter : public IAdFilter {
public:
    static inline engine::Static<std::set<std::string>> installed;

    void Initialize() override {}
    void Deinitialize() override {}
    bool CanShowAd(const AdFilterArgs&) override { return false; }
    std::string GetIosSchema(const AdFilterArgs&) override { return ""; }
    bool IsTargetAppNotInstalled(const AdFilterArgs& args) override { return !installed.contains(args.bundleId); }
    void AddToFilter(const AdFilterArgs&) override {}
};

/// What one of the targets below answers.
enum class Answer { No, Yes, Error };

// The priority is part of the type, so `answer` exists once per priority and the targets can be
// scripted apart.
template <int priority>
class Clicks : public IClickTarget {
public:
    static inline engine::Static<Answer> answer = Answer::No;

    int32_t Priority() const override { return priority; }
    void Initialize() override {}
    void Deinitialize() override {}
    engine::Task<bool> ExecuteClick(AdUnit, std::shared_ptr<IAdInfo>) override { return Tell("click"); }
    engine::Task<bool> ExecuteClick(AdUnit, std::shared_ptr<IAdInfo>, std::string appId,
                                    std::vector<std::string>) override {
        return Tell("click on " + appId);
    }

private:
    static engine::Task<bool> Tell(std::string what) {
        heard.push_back(what + " to " + std::to_string(priority));
        // Gives up control once, so the caller has to wait for the answer and a test has to run
        // frames. `answer` is read after that.
        co_await engine::Yield();
        if (answer == Answer::Error) throw std::runtime_error("no store");
        co_return answer == Answer::Yes;
    }
};

template <int priority>
class Impressions : public IImpressionTarget {
public:
    static inline engine::Static<Answer> answer = Answer::No;

    int32_t Priority() const override { return priority; }
    void Initialize() override {}
    void Deinitialize() override {}
    engine::Task<bool> ExecuteImpression(AdUnit, std::shared_ptr<IAdInfo>) override { return Tell("seen"); }
    engine::Task<bool> ExecuteImpression(std::shared_ptr<IAdInfo> info, std::vector<std::string> endpoints) override {
        return ExecuteImpression(info, endpoints, true);
    }
    engine::Task<bool> ExecuteImpression(std::shared_ptr<IAdInfo>, std::vector<std::string> endpoints, bool) override {
        // Notes the first endpoint alone; an empty list throws out of at() before there is a task.
        return Tell(endpoints.at(0));
    }

private:
    // Never waits, unlike the one of Clicks, so tests can read the notes without running a frame.
    static engine::Task<bool> Tell(std::string what) {
        heard.push_back(what + " to " + std::to_string(priority));
        if (answer == Answer::Error) throw std::runtime_error("no line");
        co_return answer == Answer::Yes;
    }
};

class AdvertisingIds : public CoreService<AdvertisingId::IAdvertisingIdService> {
public:
    static inline engine::Static<AdvertisingId::AdvertisingIdInfo> info;

    // An error set in `info` is part of the result and is not thrown.
    engine::Task<AdvertisingId::AdvertisingIdInfo> GetAdvertisingIdInfoAsync() override { co_return info; }
    Privacy::ConsentStatus GetCachedConsentStatus() const override { return {}; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

// Adds nothing; as a type of its own it shows a test that the described class was used.
class PhoneTrackingEvents : public TrackingEvents {};

/// Starts the SDK with these settings of the cross-promotion.
inline CrossPromoService& StartCrossPromo(const std::string& settings = R"("prepareQueuesOnInit": false)",
                                          const std::string& source = "Scripted.Source") {
    // Makes the calling thread the main one, so call this from the test's own thread.
    Utility::ThreadUtility::SetMainThreadId();
    BringOwnNeighbours("sdk_crosspromo_core");
    // The settings are pasted in as bare members without braces: the defaults give {"CrossPromo":
    // {"waterfallsSource": "Scripted.Source", "prepareQueuesOnInit": false}}. This stands before
    // GetService so that the service finds them.
    engine::Resources::Provide("Core/config.json",
                               R"({"CrossPromo": {"waterfallsSource": ")" + source + "\", " + settings + "}}");
    return *Core::GetService<CrossPromoService>();
}

/// Every file of this server is found.
inline constexpr const char* Server = "https://files.example.org/";
inline std::shared_ptr<Asset> FileAt(const std::string& name) {
    // An empty name gives an asset without an address, not the bare server.
    return std::make_shared<Asset>(Asset{.RemoteUri = name.empty() ? "" : Server + name});
}

/// The names of the files asked for since a mark.
inline std::vector<std::string> Downloads(uint64_t mark = 0) {
    // GET, the server and "a" give "a"; requests to other servers or with other methods are left
    // out.
    const std::string start = std::string("GET ") + Server;
    std::vector<std::string> names;
    for (const auto& entry : engine::Journal::Since(mark, {engine::Journal::Kind::Http}))
        if (entry.text.starts_with(start)) names.push_back(entry.text.substr(start.size()));
    return names;
}

}  // namespace Scripted
