/*
 * Shows the event histories of three trackers, offers buttons that send made-up events through two
 * of them, and lists the additional attribution data. The histories supply their own visual
 * elements, so this code only places them. Without the business logic service the panel stays
 * empty.
 */
#include "sdk/tester_menu/service_panels/BusinessLogicFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicAttributionAdditionalDataSource.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"
#include "sdk/privacy_analytics/business_logic/CustomAdImpressionInfo.h"

namespace Quorvane::BusinessLogic::TesterGUIFoldouts {

static CustomAdImpressionInfo TestImpression() {
    // One text fills four of the six fields, so an impression sent from here carries TesterGUI in
    // each of them.
    constexpr const char* name = "TesterGUI";
    return {Attribution::AdRevenueMediation::Custom, name, 0.1f, name, name, name};
}

void BusinessLogicFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    const auto* service = Core::GetService<BusinessLogicService>();
    if (!service) return;
    // The buttons capture the trackers, not the service, so a click doesn't look the service up
    // again.
    const auto impressions = service->adImpressionTracking;
    const auto analytics = service->analyticsTracking;
    for (const auto& history :
         {impressions->eventHistory, analytics->eventHistory, service->iapRevenueTracking->eventHistory})
        factory.Add(history->GetVisualElement(factory));

    factory.AddButton("Track Ad Impression", [impressions] { impressions->TrackAdImpression(TestImpression()); });
    factory.AddButton("Track Dummy Ad Fill", [analytics] { analytics->TrackAdFill("dummy_ad"); });
    factory.AddButton("Track Dummy Ad Display",
                      [analytics] { analytics->TrackAdDisplay("dummy_ad", "dummy_placement"); });
    factory.AddButton("Track Dummy Ad Fail", [analytics] { analytics->TrackAdFail("dummy_ad", "dummy_placement"); });

    TesterGUI::IElementFactory& additionalData = factory.AddSubFactory("Additional Data");
    // Read once while the panel is filled; later changes appear only when it is filled again.
    for (const auto& [key, value] : BusinessLogicAttributionAdditionalDataSource::GetAdditionalData())
        additionalData.AddCopiableValue(key, value);
}

DESCRIBE(BusinessLogicFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::BusinessLogic::TesterGUIFoldouts
