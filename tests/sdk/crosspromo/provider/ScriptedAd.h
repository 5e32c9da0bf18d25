/*
 * Stands in for an ad in the provider and panel tests: showing, hiding and tracking parameters go
 * into one list in the order of the calls, while clicks, impressions and destruction leave no
 * entry, and no call raises an event.
 */
#pragma once
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/core/IAd.h"

/// An ad that notes what it is told; the test raises its events.
struct ScriptedAd : Quorvane::CrossPromo::IAd {
    std::vector<std::string> heard;
    std::string placement;

    std::shared_ptr<Quorvane::CrossPromo::IAdInfo> DisplayedAdInfo() override {
        const auto info = std::make_shared<Quorvane::CrossPromo::DisplayedAdInfo>();
        info->placementIdentifier = placement;
        return info;
    }
    void Show() override { heard.push_back("show"); }
    void Click() override {}
    void Hide() override { heard.push_back("hide"); }
    void Destroy() override {}
    void Impress() override {}
    void AddTrackingParam(const std::string& key, const std::string& value) override {
        heard.push_back(key + "=" + value);
    }
};
