/*
 * Offers a button that logs one analytics event with a float, a text and an integer as parameters.
 * The sending is a static method that looks up the service on each call, so it works without a
 * panel.
 */
#include "sdk/tester_menu/service_panels/FirebaseSDKFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

namespace Quorvane::Firebase {

void FirebaseSDKFoldout::LogTestEvent() {
    if (auto* service = Core::GetService<IFirebaseService>())
        service->LogEvent("testEvent", {{"keyA", 1.0f}, {"keyB", "val2"}, {"keyC", 15}});
}

void FirebaseSDKFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    factory.AddButton("Test Event", [] {
        Log::Info("FirebaseSDKFoldout :: Test Event");
        LogTestEvent();
    });
}

DESCRIBE(FirebaseSDKFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Firebase
