/*
 * Adds a button that opens the network's ad inspector.
 */
#include "sdk/ads/tester/GoogleMobileAdsFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/ads/google/GoogleMobileAdsService.h"
#include "sdk/foundation/core/Core.h"

namespace Quorvane::GoogleMobileAds::TesterGUIFoldout {

void GoogleMobileAdsFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    // The service is looked up at the click, so one that starts after the section was filled is
    // still found.
    factory.AddButton("Open Ad Inspector",
                      [] { engine::Ref(Core::GetService<GoogleMobileAdsService>())->OpenAdInspector(); });
}

DESCRIBE(GoogleMobileAdsFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::GoogleMobileAds::TesterGUIFoldout
