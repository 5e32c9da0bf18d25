/*
 * Offers two buttons, one that sends a test event and one that fetches the remote values. Both
 * look up their service at the click, not when the section is filled. The panel shows the calls,
 * while the values fetched and the failures go to the engine log.
 */
#include "sdk/ads/tester/FirebaseFoldout.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "sdk/tester_menu/service_panels/FirebaseSDKFoldout.h"

using Quorvane::Firebase::IFirebaseRemoteConfigService;
using Quorvane::Firebase::IFirebaseService;

namespace Quorvane::TesterGUI::TQSDK {

// The labels only display sample code; the event itself is sent by LogTestEvent at the end. Each
// click adds the labels again.
static void SendTestEvent(IElementFactory& factory) {
    // Only shown in the label: the test event is requested either way.
    const bool exists = Core::GetService<IFirebaseService>() != nullptr;
    factory.AddLabel(
        engine::Format("  var service = Core.GetService<IFirebaseService>(); return exists ? {0}", exists));
    factory.AddLabel(R"(  var parameters = {"keyA": 1.0f, "keyB": "val2", "keyC": 15};)");
    factory.AddLabel(R"(  service.LogEvent("testEvent", parameters);)");
    Firebase::FirebaseSDKFoldout::LogTestEvent();
}

// Writes one line per pair: key "speed" with value "2" gives "Firebase: speed=2".
static void ConfigReceived(const IFirebaseRemoteConfigService::SharedValues& values) {
    engine::Log::Info("[FirebaseTester]: Config Received :\n");
    for (const auto& [key, value] : *values) engine::Log::Info("Firebase: " + key + "=" + value);
}

static void FetchRemoteConfig(IElementFactory& factory) {
    auto* service = Core::GetService<IFirebaseRemoteConfigService>();
    if (!service) return Log::Info("No FirebaseRemoteConfig");
    // Exactly what came back is told by the two callbacks; the line below says only that the call
    // was made.
    service->FetchRemoteConfig(ConfigReceived, [] { engine::Log::Info("[FirebaseTester]: Fetch failed"); });
    factory.LogResult("Core.GetService<IFirebaseRemoteConfigService>().FetchRemoteConfig(); called");
}

void FirebaseFoldout::FillContent(IElementFactory& factory) {
    // The handlers hold the factory by reference, so it must live as long as the buttons.
    factory.AddButton("Test Event", [&factory] { SendTestEvent(factory); });
    factory.AddButton("Fetch Remote Config", [&factory] { FetchRemoteConfig(factory); });
}

DESCRIBE(FirebaseFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI::TQSDK
