/*
 * Merges the given values into the remote configuration and marks it as ready.
 */
#pragma once
#include "game/services/bridge/RemoteValue.h"

/// Remote configuration has been fetched, with these values.
inline void ProvideRemoteValues(std::initializer_list<std::pair<std::string, std::string>> values) {
    using Utils::RemoteValue;
    engine::Map<std::string, std::string> all;
    if (RemoteValue::remoteConfig) all = *RemoteValue::remoteConfig;
    for (const auto& [key, value] : values) all[key] = value;
    // A fresh map replaces the old one, so whoever holds the earlier pointer keeps the earlier
    // values.
    RemoteValue::remoteConfig = std::make_shared<engine::Map<std::string, std::string>>(all);
    RemoteValue::isRemoteConfigReady = true;
}
