/*
 * Maps the text of an age answer to one of four Firebase events and sends it with the reason as
 * its only parameter.
 */
#include "sdk/privacy_analytics/consent/UserAgeRangeAnalytics.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

namespace Quorvane::Privacy::UserAgeRange {

void UserAgeRangeAnalytics::LogAgeComplianceResult(const std::string& statusText, const std::string& reason) {
    const engine::Map<std::string, std::string> eventNames{{GrantedStatus, "age_compliance_granted"},
                                                           {DeniedStatus, "age_compliance_denied"},
                                                           {DeclinedStatus, "age_compliance_declined"},
                                                           {UnknownStatus, "age_compliance_unknown"}};
    const std::string* eventName = eventNames.Find(statusText);
    auto* analytics = Core::GetService<Firebase::IFirebaseService>();
    // Both pointers may be null: the name for a text outside the table, the service when Core has
    // none to give. Either case ends quietly, so callers need no check.
    if (eventName && analytics) analytics->LogEvent(*eventName, {{"reason", reason}});
}

}  // namespace Quorvane::Privacy::UserAgeRange
