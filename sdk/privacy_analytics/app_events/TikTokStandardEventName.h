#pragma once

namespace Quorvane::TikTokAppEvents {

/// Sent by name.
// clang-format off
enum class TikTokStandardEventName {
    ACHIEVE_LEVEL, ADD_PAYMENT_INFO, COMPLETE_TUTORIAL, CREATE_GROUP, CREATE_ROLE, GENERATE_LEAD, IN_APP_AD_CLICK,
    IN_APP_AD_IMPR, INSTALL_APP, JOIN_GROUP, LAUNCH_APP, LOGIN, RATE, REGISTRATION, SEARCH, SPEND_CREDITS, START_TRIAL,
    SUBSCRIBE, IMPRESSION_LEVEL_AD_REVENUE, UNLOCK_ACHIEVEMENT
};
// clang-format on

}  // namespace Quorvane::TikTokAppEvents
