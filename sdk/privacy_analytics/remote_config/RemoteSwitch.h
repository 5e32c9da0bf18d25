#pragma once
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

/// How remote values are read. The values may be null.
namespace Quorvane::Firebase {

/// "true" in any letter case; nothing when the value is absent.
std::optional<bool> ReadSwitch(const IFirebaseRemoteConfigService::SharedValues& values, const std::string& key);
/// The pieces between commas without the blanks around them; empty ones are dropped. Nothing when the value is absent.
std::optional<std::vector<std::string>> ReadList(const IFirebaseRemoteConfigService::SharedValues& values,
                                                 const std::string& key);

}  // namespace Quorvane::Firebase
