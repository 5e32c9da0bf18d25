/*
 * Shared base for tests of ad views. Promotions starts the service, lets one click and one
 * impression target accept reports, and builds the waterfall entries that a test hands to a
 * controller with Offer. Offer has to come before the ad is requested from the service, and Listen
 * before the ad is shown, or the first events are missed.
 */
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/storage/Paths.h"
#include "tests/sdk/crosspromo/core/Neighbours.h"

namespace Scripted {

/// Notes the events of an ad, on whatever thread they come.
inline std::shared_ptr<std::vector<std::string>> Listen(IAd& ad) {
    const auto events = std::make_shared<std::vector<std::string>>();
    const auto note = [&](engine::Event<>& event, const char* name) {
        // Each subscription holds a share of the list, so events that come after the test has
        // dropped its own pointer still have somewhere to go.
        event.Subscribe([events, name] { events->push_back(name); });
    };
    note(ad.Shown, "shown");
    note(ad.ShowFailed, "show failed");
    note(ad.Clicked, "clicked");
    note(ad.Hidden, "hidden");
    return events;
}

/// The cross-promotion with apps whose files are on the phone. One target takes all clicks, one all impressions.
class Promotions : public testing::Test {
protected:
    explicit Promotions(const std::string& settings = R"("prepareQueuesOnInit": false)")
        : service(StartCrossPromo(settings)) {
        Clicks<3>::answer = Answer::Yes;
        Impressions<2>::answer = Answer::Yes;
        RunFrames(1);
    }

    // Writes the file at once, and a second call with the same name replaces its text. The asset
    // carries both the local path and the server address, so Saved("a.mp4") yields an empty local
    // file and Server + "a.mp4".
    static std::shared_ptr<Asset> Saved(const std::string& name, const std::string& text = "") {
        const std::string path = engine::Paths::Persistent() + "/" + name;
        engine::Files::Write(path, text);
        return std::make_shared<Asset>(Asset{path, Server + name, {}});
    }
    static WaterfallEntry App(const std::string& name, std::vector<Content> contents) {
        WaterfallEntry entry;
        entry.internalId = entry.displayName = name;
        entry.targetPlacement = "default";
        entry.contents = std::move(contents);
        return entry;
    }
    void Offer(AdUnit unit, std::vector<WaterfallEntry> apps) {
        service.GetAdUnitController(unit)->SetWaterfallsData(std::move(apps));
    }

    CrossPromoService& service;
};

}  // namespace Scripted
