#pragma once
#include "engine/core/Journal.h"
#include "engine/storage/Resources.h"
#include "sdk/ads/mediation/MediationBannerProvider.h"
#include "sdk/ads/mediation/MediationProviders.h"
#include "tests/support/Frames.h"

/// An app whose SDK starts no services by itself, with two ads of each kind.
inline void ConfigureMediation(const std::string& settings = "", const std::string& ids = "a, b") {
    engine::Resources::Provide("Core/config.json", R"({"servicesFacade":{"initializeCoreAutomatically":false},
        "MediationConfigNode":{"adUnitsConfiguration":{"interstitialIds":")" +
                                                       ids + R"(","rewardedIds":")" + ids + R"(","bannerIds":")" + ids +
                                                       R"("})" + settings + "}}");
}

/// A provider that keeps a record of its states.
template <class Provider>
struct Recorded : std::shared_ptr<Provider> {
    std::shared_ptr<std::vector<Quorvane::Advertisements::AdState>> states =
        std::make_shared<std::vector<Quorvane::Advertisements::AdState>>();

    Recorded() : std::shared_ptr<Provider>(std::make_shared<Provider>()) {
        (*this)->StateChanged.Subscribe([list = states](auto state) { list->push_back(state); });
        (*this)->Initialize();
    }
};

/// The calls of one kind to the outside mediation since a mark: `MediatedAd.Load("Rewarded", "a", 0)`.
inline std::vector<std::string> MediationCalls(const std::string& call, uint64_t mark = 0) {
    std::vector<std::string> calls;
    for (const auto& entry : engine::Journal::Since(mark, {engine::Journal::Kind::Sdk}))
        if (entry.text.starts_with(call)) calls.push_back(entry.text.substr(call.size()));
    return calls;
}
