/*
 * Reports every paid ad impression to the analytics, attribution, Facebook and TikTok services
 * that are present, and adds its revenue to one lifetime sum. An impression is copied and moved to
 * the main thread, where the sum grows first. Four threshold calculators and one adjustable
 * "dynamic" threshold are then checked against the new sum, and the impression itself is reported
 * last. SetConfiguration decides which receivers hear of the dynamic threshold and which install
 * sources count, either from the local node or from remote values, depending on
 * importFirebaseConfig. The install source is the one that BasicAnalyticsTracking stores in the
 * settings.
 */
#include "sdk/privacy_analytics/business_logic/AdImpressionTracking.h"

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/text/Parse.h"
#include "sdk/ads/core/AdImpressionInfo.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/business_logic/BasicAnalyticsTracking.h"
#include "sdk/privacy_analytics/business_logic/MainMediation.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

using engine::Format;
using Quorvane::Advertisements::IAdImpressionInfo;
using Quorvane::Attribution::AdRevenueMediation;

namespace Quorvane::BusinessLogic {

// The inner braces make a shared pointer that points at one field of the node but owns the whole
// node, so the thresholds live as long as the calculator does. All calculators get the same
// revenue object.
static ThresholdCalculator Calculator(const std::shared_ptr<LifetimeRevenue>& revenue,
                                      const AdImpressionTracking::Node& node,
                                      Configuration::ThresholdCalculatorConfiguration& thresholds) {
    return {revenue, {node, &thresholds}};
}

// Members are initialized in the order of the header, not of this list: the lifetime sum and the
// dynamic threshold must stay declared above the members that read them here. An install that
// begins with a sum of 0.07 is past the default of 0.05, so it counts as reached and sends no
// dynamic event.
AdImpressionTracking::AdImpressionTracking(Node node)
    : firebaseThresholdCalculator(Calculator(lifetimeRevenue, node, node->firebaseAdRevenueThresholds)),
      mmpThresholdCalculator(Calculator(lifetimeRevenue, node, node->mmpAdRevenueThresholds)),
      facebookThresholdCalculator(Calculator(lifetimeRevenue, node, node->facebookAdRevenueThresholds)),
      tikTokThresholdCalculator(Calculator(lifetimeRevenue, node, node->tikTokAdRevenueThresholds)),
      dynamicAdRevenueReached(lifetimeRevenue->Revenue() >= dynamicAdRevenueThreshold),
      firebaseService(Core::GetService<Firebase::IFirebaseService>()),
      attributionService(Core::GetService<Attribution::IAttributionService>()),
      facebookService(Core::GetService<Facebook::IFacebookService>()),
      tikTokAppEventsService(Core::GetService<TikTokAppEvents::ITikTokAppEventsService>()) {
    // With imported configuration the switches stay off until SetConfiguration brings remote
    // values.
    if (!node->importFirebaseConfig) TakeDynamicSwitches(*node);
}

// The caller's impression may be gone by the time the work runs, so the task owns a copy. It also
// holds a shared pointer to the tracker, which is why the tracker must already belong to a
// shared_ptr when this is called; otherwise shared_from_this throws.
void AdImpressionTracking::TrackAdImpression(const IAdImpressionInfo& impression) {
    Utility::ThreadUtility::ExecuteOnMainThread(
        [self = shared_from_this(), kept = Advertisements::AdImpressionInfo(impression)] {
            self->AddRevenue(kept.Revenue());
            self->ReportImpression(kept);
        });
}

// The sum is raised once, before anything is compared, because all the checks read the same total.
// Raising it for each calculator would count one ad several times.
void AdImpressionTracking::AddRevenue(double revenue) {
    lifetimeRevenue->Increase(revenue);
    firebaseThresholdCalculator.CalculateThreshold([this](float passed) { ReportAnalyticsThreshold(passed); });
    mmpThresholdCalculator.CalculateThreshold([this](float passed) { ReportMmpThreshold(passed); });
    facebookThresholdCalculator.CalculateThreshold([this](float passed) { ReportFacebookThreshold(passed); });
    tikTokThresholdCalculator.CalculateThreshold([this](float passed) { ReportTikTokThreshold(passed); });
    CheckDynamicRevenue();
}

void AdImpressionTracking::ReportAnalyticsThreshold(float threshold) {
    if (!firebaseService) return;
    // The analytics service is asked to log this once per name, unlike the other receivers, which
    // get a plain event.
    firebaseService->LogEventOnce("ad_revenue_over_" + ThresholdCalculator::NameOf(threshold));
    eventHistory->AddToHistory(Format("firebase: ad_revenue_over_{0}", threshold));
}

void AdImpressionTracking::ReportMmpThreshold(float threshold) {
    // The filter is asked first, so its verdict is in the log even when the service is absent. A
    // refused threshold is not kept here for later.
    if (!mmpSources.IsWhitelisted("IsMmpWhitelisted") || !attributionService) return;
    attributionService->SendEvent("ad_revenue_over_" + ThresholdCalculator::NameOf(threshold));
    eventHistory->AddToHistory(Format("ad_revenue_over_{0}", threshold));
}

// Facebook and TikTok share this name, with the sum in the format "0.00"; the other two receivers
// use the prefix "ad_revenue_over_".
static std::string NameInDollars(float threshold) {
    return "ad_revenue_" + ThresholdCalculator::NameOf(threshold, "0.00") + "_usd";
}

void AdImpressionTracking::ReportFacebookThreshold(float threshold) {
    if (!facebookSources.IsWhitelisted("IsFbWhitelisted") || !facebookService) return;
    const std::string name = NameInDollars(threshold);
    facebookService->LogEvent(name);
    eventHistory->AddToHistory(name);
}

// No source filter applies here, unlike for Facebook and the attribution service.
void AdImpressionTracking::ReportTikTokThreshold(float threshold) {
    if (!tikTokAppEventsService) return;
    const std::string name = NameInDollars(threshold);
    tikTokAppEventsService->TrackCustomEvent(name);
    eventHistory->AddToHistory(name);
}

// The source is read anew each time, since it may be stored while the app runs; until then it is
// "unknown". The black list wins: a source on both lists is refused. With a white list of just
// "organic", "unknown" is refused; with both lists empty it passes.
bool AdImpressionTracking::SourceFilter::IsWhitelisted(const char* operation) const {
    const std::string source = engine::SettingsStore::GetText(BasicAnalyticsTracking::AdSourceKey, "unknown");
    const bool isWhitelisted = !blacklist.contains(source) && (whitelist.empty() || whitelist.contains(source));
    Log::InfoFormat("{0} :: {1} :: source=>{2} :: isWhitelisted=>{3}", "AdImpressionTracking", operation, source,
                    isWhitelisted);
    return isWhitelisted;
}

void AdImpressionTracking::CheckDynamicRevenue() {
    // While all switches are off the flag is left alone, so a sum that passes unheard isn't marked
    // as reported.
    if (dynamicAdRevenueReached || !IsDynamicRevenueOn()) return;
    if (lifetimeRevenue->Revenue() < dynamicAdRevenueThreshold) return;
    // One flag serves all three receivers. With a threshold of 0.05, a sum that goes from 0.04 to
    // 0.06 sends the events now, and the next ad sends none. A receiver that is switched off at
    // this moment is not caught up by later ads.
    dynamicAdRevenueReached = true;
    if (dynamicAdRevenueFacebook && facebookService) {
        facebookService->LogEvent("ad_revenue_dynamic_fb");
        eventHistory->AddToHistory("ad_revenue_dynamic_fb");
    }
    if (dynamicAdRevenueTikTok && tikTokAppEventsService) {
        tikTokAppEventsService->TrackCustomEvent("ad_revenue_dynamic_tiktok");
        eventHistory->AddToHistory("ad_revenue_dynamic_tiktok");
    }
    if (dynamicAdRevenueMmp && attributionService) {
        attributionService->SendEvent("ad_revenue_dynamic_mmp");
        eventHistory->AddToHistory("ad_revenue_dynamic_mmp");
    }
}

// Unknown names, an empty one included, become Custom. Direct and Other never come from here, so
// AppsFlyerService has a number for each result.
static AdRevenueMediation MediationOf(const IAdImpressionInfo& impression) {
    const std::string name = impression.Mediation();
    if (name == MainMediationName) return AdRevenueMediation::MainMediation;
    if (name == "AlMAX") return AdRevenueMediation::AppLovinMax;
    return name == "AdMob" ? AdRevenueMediation::AdMob : AdRevenueMediation::Custom;
}

void AdImpressionTracking::ReportImpression(const IAdImpressionInfo& impression) {
    const AdRevenueMediation mediation = MediationOf(impression);
    const double revenue = impression.Revenue();
    // Firebase logs ad_impression by itself for a linked AdMob app, so sending one from here would
    // count the same ad twice.
    if (firebaseService && mediation != AdRevenueMediation::AdMob) LogAnalyticsImpression(impression);
    if (attributionService)
        attributionService->LogAdRevenue(impression.AdNetwork(), mediation, revenue, "USD",
                                         {{"ad_unit", impression.AdFormat()}});
    if (facebookService)
        facebookService->LogEvent(
            "AdImpression", float(revenue),
            Facebook::IFacebookService::Parameters{{"fb_currency", engine::Value::Of(std::string("USD"))}});
    if (firebaseService || attributionService)
        eventHistory->AddToHistory(Format("ad impression :{0} revenue {1} ({2}/{3}) ", impression.AdFormat(), revenue,
                                          mediation, impression.AdNetwork()));
}

// The caller has checked that the analytics service exists. The value goes with its currency
// because Firebase counts it as revenue only when both are given.
void AdImpressionTracking::LogAnalyticsImpression(const IAdImpressionInfo& impression) {
    const bool isOurs = impression.Mediation() == MainMediationName;
    firebaseService->LogEvent("ad_impression", {{"ad_platform", isOurs ? MainMediationAdPlatform : "appLovinMAX"},
                                                {"ad_source", impression.AdNetwork()},
                                                {"ad_format", impression.AdFormat()},
                                                {"ad_unit_name", impression.Placement()},
                                                {"currency", "USD"},
                                                {"value", impression.Revenue()}});
}

// Plain assignment, so a local node can switch a receiver off again; ReadDynamicSettings can only
// switch one on.
void AdImpressionTracking::TakeDynamicSwitches(const Configuration::BusinessLogicConfigNode& node) {
    dynamicAdRevenueFacebook = node.useDynamicRevenueFb;
    dynamicAdRevenueMmp = node.useDynamicRevenueMmp;
    dynamicAdRevenueTikTok = node.useDynamicRevenueTikTok;
}

// A list that isn't there becomes an empty set. For a white list that means every source, for a
// black list none.
static std::set<std::string> ReadSources(const AdImpressionTracking::RemoteValues& values, const char* key) {
    const auto sources = Firebase::ReadList(values, key).value_or(std::vector<std::string>());
    return {sources.begin(), sources.end()};
}

void AdImpressionTracking::SetConfiguration(const Node& node, const RemoteValues& remoteValues) {
    // Without import the remote values are ignored altogether, source lists included.
    if (!node->importFirebaseConfig) return TakeDynamicSwitches(*node);
    facebookSources = {ReadSources(remoteValues, "FB_REVENUE_WHITELIST"),
                       ReadSources(remoteValues, "FB_REVENUE_BLACKLIST")};
    mmpSources = {ReadSources(remoteValues, "AF_REVENUE_WHITELIST"), ReadSources(remoteValues, "AF_REVENUE_BLACKLIST")};
    // ReadDynamicSettings looks into the values directly, so null must not get past this line.
    if (!remoteValues) return;
    ReadDynamicSettings(remoteValues);
    // Only a switch that is present and on has an effect; an absent or false one doesn't turn the
    // events off.
    if (Firebase::ReadSwitch(remoteValues, "AF_TRACKING_IMPRESSION") == true)
        mmpThresholdCalculator.SetEventsEnabled(true);
}

/// A switch that is on stays on.
void AdImpressionTracking::ReadDynamicSettings(const RemoteValues& remoteValues) {
    dynamicAdRevenueFacebook |= Firebase::ReadSwitch(remoteValues, "AD_REVENUE_DYNAMIC_FB") == true;
    dynamicAdRevenueMmp |= Firebase::ReadSwitch(remoteValues, "AD_REVENUE_DYNAMIC_MMP") == true;
    dynamicAdRevenueTikTok |= Firebase::ReadSwitch(remoteValues, "AD_REVENUE_DYNAMIC_TIKTOK") == true;
    // The remote threshold matters only if someone listens, so it isn't read while all switches
    // are off.
    if (!IsDynamicRevenueOn()) return;
    // Without the key the present threshold stays; a text that is no number brings back the
    // default. "0.10" gives 0.1, "abc" gives 0.05.
    if (const std::string* threshold = remoteValues->Find("AD_REVENUE_DYNAMIC_THRESHOLD"))
        dynamicAdRevenueThreshold = engine::ParseNumber<double>(*threshold).value_or(defaultDynamicThreshold);
    // Judged again for the new threshold, so that only crossing it from now on sends the event.
    // With a sum of 0.30, a threshold of 0.20 counts as already reached, while 0.50 clears the
    // flag and the event waits for that sum.
    dynamicAdRevenueReached = lifetimeRevenue->Revenue() >= dynamicAdRevenueThreshold;
}

}  // namespace Quorvane::BusinessLogic
