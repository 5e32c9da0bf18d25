/*
 * Adds one button that looks up the rating service at the moment of the press, not when the panel
 * is filled, and starts its review flow.
 */
#include "sdk/tester_menu/service_panels/RateMeFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/rate_me/IRateMeService.h"

namespace Quorvane::RateMe {

void RateMeFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    factory.AddButton("Launch Review Flow",
                      [] { engine::Ref(Core::GetService<IRateMeService>())->LaunchReviewFlow(); });
}

DESCRIBE(RateMeFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::RateMe
