/*
 * Gives a tester one button for each form of the tracking calls: a custom event with a name, then
 * also an id, then also parameters, and a standard event with or without an id. The service is
 * looked up once and held by the buttons.
 */
#include "sdk/tester_menu/service_panels/TikTokAppEventsFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"

namespace Quorvane::RateMe {

// Fixed values, so repeated presses send the same name and id. Being static, they need no capture
// in the lambdas.
static constexpr const char *name = "CustomEventName", *id = "EventId123";

void TikTokAppEventsFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    using TikTokAppEvents::ITikTokAppEventsService;
    using enum TikTokAppEvents::TikTokStandardEventName;
    const engine::Ref service = Core::GetService<ITikTokAppEventsService>();

    factory.AddButton("Track Custom Event (1 param)", [service] { service->TrackCustomEvent(name); });
    factory.AddButton("Track Custom Event (2 params)", [service] { service->TrackCustomEvent(name, id); });
    factory.AddButton("Track Custom Event (3 params)", [service] {
        service->TrackCustomEvent(name, id,
                                  ITikTokAppEventsService::Parameters{{"key1", "value1"}, {"key2", "value2"}});
    });
    factory.AddButton("Track Standard Event (1 param) (START_TRIAL)",
                      [service] { service->TrackStandardEvent(START_TRIAL); });
    factory.AddButton("Track Standard Event (2 params) (START_TRIAL)",
                      [service] { service->TrackStandardEvent(START_TRIAL, id); });
}

DESCRIBE(TikTokAppEventsFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::RateMe
