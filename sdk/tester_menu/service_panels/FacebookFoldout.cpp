/*
 * Builds a tester panel that takes a Facebook session through its steps: initialize, check, log
 * in, log out and send an event. The service is looked up once, when the panel is filled, and the
 * buttons keep a reference to it. Login results go to the log, not to the panel.
 */
#include "sdk/tester_menu/service_panels/FacebookFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

namespace Quorvane::Facebook {

// The login hands its result here. The line opens like that of the status button, so one search of
// the log finds both.
static void OnLogin(const ILoginResult& result) {
    Log::InfoFormat("FACEBOOK LOGGED IN? :: {0} whole result {1}", result.IsLoggedIn, result.ToText());
}

void FacebookFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    const engine::Ref service = Core::GetService<IFacebookService>();
    factory.AddSubFactory("Initialize").AddButton("Initialize", [service] { service->InitializeSdk(); });

    TesterGUI::IElementFactory& login = factory.AddSubFactory("Login");
    login.AddButton("Is Login In", [service] { Log::InfoFormat("FACEBOOK LOGGED IN? :: {0}", service->IsLoggedIn()); });
    login.AddButton("Login", [service] { service->FacebookLogin({}, OnLogin); });
    login.AddButton("Logout", [service] { service->FacebookLogout(); });

    factory.AddSubFactory("Events").AddButton("Send test event", [service] { service->LogEvent("Test event"); });
}

DESCRIBE(FacebookFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Facebook
