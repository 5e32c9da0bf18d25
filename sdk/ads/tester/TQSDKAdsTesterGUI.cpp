/*
 * Fills a tester panel with buttons that call the static ad functions of the older SDK entrance
 * directly. Showing and hiding give no answer here, while the two readiness questions write theirs
 * to the log.
 */
#include "sdk/ads/tester/TQSDKAdsTesterGUI.h"

#include "engine/core/Describe.h"
#include "sdk/ads/legacy/TQSDK.h"

using Sdk = Halvorn::DozirIzurav::TQSDK;

namespace Quorvane::TesterGUI::TQSDK {

static void Tell(bool answer) {
    engine::Log::Info(answer ? "True" : "False");
}

void TQSDKAdsTesterGUI::FillContent(IElementFactory& factory) {
    // Being constexpr, it can be used in the lambdas below without a capture, and they keep no
    // reference to this call's locals.
    constexpr const char* placement = DefaultPlacementIdentifier;
    factory.AddButton("Show Rewarded Video", [] { Sdk::ShowRewarded(placement); });
    factory.AddButton("Show Interstitial", [] { Sdk::ShowInterstitial(placement); });
    factory.AddButton("Show Banner", [] { Sdk::ShowBanner(); });
    factory.AddButton("Hide Banner", [] { Sdk::HideBanner(); });
    factory.AddLabel("IsReady");
    factory.AddButton("Is Rewarded ready", [] { Tell(Sdk::IsRewardedReady(placement, false)); });
    factory.AddButton("Is Interstitial ready", [] { Tell(Sdk::IsInterstitialReady(placement)); });
}

DESCRIBE(TQSDKAdsTesterGUI, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI::TQSDK
