/*
 * Shows how the mediation is set up: identifiers, test tools, adapter versions and ad unit ids.
 * FillContent reads the config node once and passes it to helpers that each add one part. Without
 * adapter information it stops after the tests, so the last two parts are left out.
 */
#include "sdk/ads/tester/MediationFoldout.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/outside/AdMediation.h"
#include "sdk/ads/core/AdResults.h"
#include "sdk/ads/mediation/MediationAdapterVersionInfo.h"
#include "sdk/ads/mediation/MediationConfigNode.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

using engine::AdMediation;
using engine::Types;
using Quorvane::TesterGUI::IElementFactory;

namespace Quorvane::Advertisements::Mediation {

// The values come from the config node, except the attribution id, which needs a running service;
// without one a plain label takes its place.
static void AddIdentifiers(IElementFactory& factory, const MediationConfigNode& node) {
    factory.AddCopiableValue("App Key", node.appKey);
    factory.AddCopiableValue("AdMob ID", node.adMobAppId);
    factory.AddCopiableValue("Service ID", node.serviceId);
    if (const auto* attribution = Core::GetService<Attribution::IAttributionService>())
        factory.AddCopiableValue("UserJourney Attribution Id (UniqueDeviceId)", attribution->UniqueDeviceId());
    else
        factory.AddLabel("(No User Journey Attribution Id (UniqueDeviceId)).");
}

static void AddTests(IElementFactory& factory) {
    factory.AddButton("Test Suite", [] {
        // The test suite opens only in the callback, once the mediation is initialized. The
        // integration check below is called directly and does not wait for that.
        MediationInitializer::EnsureMediationIsInitialized([] {
            engine::Log::Info("[MediationFoldout] Launching test suite.");
            AdMediation::OpenTestSuite();
        });
    });
    factory.AddButton("Validate Integration", [] {
        engine::Log::Info("[MediationFoldout] Validating integration. (check native logs)");
        AdMediation::CheckIntegration();
    });
}

// Shows the versions twice: as one text for the clipboard and as single rows. An adapter "Foo" of
// version "1.2" is "Foo: 1.2" in the text and "Foo 1.2" in its row.
static void AddAdapters(IElementFactory& factory, const std::vector<MediationAdapterVersionInfo>& adapters) {
    std::string list = "Android adapters:\n";
    for (const auto& [name, version] : adapters) list += name + ": " + version + "\n";
    IElementFactory& section = factory.AddSubFactory("Adapter Versions");
    // The list is captured by copy, as the click comes after this function has returned.
    section.AddButton("Copy adapter versions:", [list] {
        engine::Device::SetClipboard(list);
        engine::Log::Info("[MediationFoldout] Copied adapter info");
    });
    for (const auto& [name, version] : adapters) section.AddCopiableValue("", name + " " + version);
}

static void AddAdUnitIds(IElementFactory& factory, const MediationConfigNode& node) {
    IElementFactory& section = factory.AddSubFactory("Ad Unit Ids:");
    // Adds a row for each id under the same label; a type without ids adds none. Capturing by
    // reference is fine because the lambda is used only inside this function.
    const auto add = [&](const char* label, const engine::Type& adResultType) {
        for (const std::string& id : node.GetAdUnitIds(adResultType)) section.AddCopiableValue(label, id);
    };
    add("Rewarded", Types::Of<IRewardedAdResult>());
    add("Interstitial", Types::Of<IInterstitialAdResult>());
    add("Banner", Types::Of<IBannerAdResult>());
}

void MediationFoldout::FillContent(IElementFactory& factory) {
    const auto node = Core::Config()->GetConfigNode<MediationConfigNode>(MediationConfigNode::ConfigKey);
    // Identifiers and tests come before the check for adapters, so they are there in the editor
    // too.
    AddIdentifiers(factory, *node);
    AddTests(factory);
    const auto adapters = MediationAdapterVersionInfo::AdapterList();
    if (adapters.empty()) {
        factory.AddLabel("Adapter info not available.\nThis is normal when running in editor.");
        // Leaves out the ad unit ids as well, although they come from the config and not from the
        // adapters.
        return;
    }
    AddAdapters(factory, adapters);
    AddAdUnitIds(factory, *node);
}

DESCRIBE(MediationFoldout, Quorvane::TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Advertisements::Mediation
