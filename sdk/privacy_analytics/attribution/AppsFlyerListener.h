/*
 * Passes the provider's callbacks on as engine events, so that subscribers need not implement the
 * receiver interface. Conversion and app-open texts go through unchanged and are parsed by whoever
 * subscribes, while a deep link response is parsed here first.
 */
#pragma once
#include "engine/outside/Attribution.h"
#include "engine/scene/Component.h"
#include "sdk/privacy_analytics/attribution/DeepLinkResult.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Hears what the provider reports. One for the whole run, on an object that survives scene changes.
class AppsFlyerListener : public engine::Component, public engine::AttributionReceiver {
public:
    engine::Event<std::string> ConversionDataSuccess, ConversionDataFail, AppOpenAttribution, AppOpenAttributionFailure;
    engine::Event<DeepLinkResult> DeepLinkReceived;

    // The object comes from the scene system, and the pointer returned is to the component on it.
    static AppsFlyerListener* Make();

    void OnConversionSuccess(const std::string& json) override { ConversionDataSuccess.Raise(json); }
    void OnConversionFailure(const std::string& error) override { ConversionDataFail.Raise(error); }
    void OnAppOpenSuccess(const std::string& json) override { AppOpenAttribution.Raise(json); }
    void OnAppOpenFailure(const std::string& error) override { AppOpenAttributionFailure.Raise(error); }
    // Subscribers get a result even when the response is not valid JSON.
    void OnDeepLink(const std::string& response) override { DeepLinkReceived.Raise(DeepLinkResult::Read(response)); }
};

}  // namespace Quorvane::Attribution::AppsFlyer
