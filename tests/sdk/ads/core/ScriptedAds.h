/*
 * Provides the settings, provider and selector with which the ad tests replace real networks and
 * waiting. A test sets callbacks and flags on the provider or reports states itself; the
 * controller under test calls Prepare and Show and hears the states through the base class. Both
 * classes also record what was asked of them, so tests can count calls afterwards.
 */
#pragma once
#include "engine/core/Clock.h"
#include "engine/storage/Resources.h"
#include "sdk/ads/core/AdUnitController.h"
#include "sdk/ads/core/StateEventBase.h"
#include "tests/support/Frames.h"

/// An app whose SDK starts no services by itself.
inline void ConfigureAds(const std::string& settings = "") {
    // The settings are pasted between the braces of the node, so callers pass bare members such as
    // "timeoutPrepareAfterMs":1, without braces of their own or a trailing comma.
    engine::Resources::Provide("Core/config.json", R"({"servicesFacade":{"initializeCoreAutomatically":false},
        "AdvertisementsConfigNode":{)" + settings + "}}");
}

/// A provider that reports what the test says; of rewarded videos unless it makes other results.
class ScriptedProvider : public Quorvane::Advertisements::StateEventBase {
public:
    using AdState = Quorvane::Advertisements::AdState;

    std::function<void(ScriptedProvider&)> onPrepare, onShow;  ///< what a call brings about at once
    std::vector<double> prepareTimes;                          ///< seconds
    int shows = 0;
    bool isReady = false;
    // Null until the first Show, then the result of the latest one.
    std::shared_ptr<Quorvane::Advertisements::IAdResult> result;

    void Report(AdState state) {
        // Readiness changes before the state is announced, so listeners see both in agreement:
        // Ready makes it true, Showing or Finished false. A click says nothing about readiness and
        // leaves it alone.
        if (state != AdState::Clicked) isReady = state == AdState::Ready;
        SetState(state);
    }
    std::shared_ptr<Quorvane::Advertisements::IAdResult> CurrentResult() override { return result; }
    void Initialize() override {}
    void Deinitialize() override {}
    void Prepare(const std::string&) override {
        // Recorded before the callback, so a call whose callback throws is counted as well.
        prepareTimes.push_back(engine::Clock::RealTime());
        if (onPrepare) onPrepare(*this);
    }
    void Show(const std::string& placement, const std::string&) override {
        ++shows;
        // Made before onShow runs, because that may report Showing at once and listeners may then
        // ask for the result of this show.
        result = MakeResult(placement);
        if (onShow) onShow(*this);
    }
    bool IsReady() override { return isReady; }
    double ExpectedRevenue() override { return 0; }

protected:
    virtual std::shared_ptr<Quorvane::Advertisements::IAdResult> MakeResult(const std::string& placement) {
        return std::make_shared<Quorvane::Advertisements::RewardedAdResult>(placement);
    }
};

/// Takes the provider that the test chooses, at once.
class ScriptedSelector : public Quorvane::Advertisements::ISelector {
public:
    size_t choice = 0;
    std::vector<std::string> finished;  ///< placements

    engine::Task<std::shared_ptr<Quorvane::Advertisements::IAdUnitProvider>> SelectProvider(
        Quorvane::Advertisements::AdUnitProviders providers, std::string, bool, engine::CancelToken) override {
        // Uses at, so a choice beyond the list, such as 7 with two providers, throws instead of
        // reading foreign memory.
        co_return providers.at(choice);
    }
    void OnFinished(const Quorvane::Advertisements::IAdResult& result) override {
        finished.push_back(result.Placement);
    }
};
