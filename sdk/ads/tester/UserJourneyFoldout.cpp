/*
 * Shows one copiable user id and names its source in the label. The user journey service goes
 * first; the attribution service's device id stands in only when the former is missing, and
 * without both the panel stays empty.
 */
#include "sdk/ads/tester/UserJourneyFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/ads/mediation/IUserJourneyService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

namespace Quorvane::Advertisements::UserJourney {

void UserJourneyFoldout::FillContent(Quorvane::TesterGUI::IElementFactory& factory) {
    if (const auto* journey = Core::GetService<IUserJourneyService>())
        factory.AddCopiableValue("User Id (User Journey)", journey->UserId());
    else if (const auto* attribution = Core::GetService<Attribution::IAttributionService>())
        factory.AddCopiableValue("User Id (Attribution Service)", attribution->UniqueDeviceId());
}

DESCRIBE(UserJourneyFoldout, Quorvane::TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Advertisements::UserJourney
