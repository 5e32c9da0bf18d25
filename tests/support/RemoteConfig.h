#pragma once
#include "game/services/bridge/RemoteValue.h"

/// Remote configuration has been fetched, with these values.
inline void ProvideRemoteValues(std::initializer_list<std::pair<std::string, std::string>> values) {
    for (const auto& [key, value] : values) Utils::RemoteValue::remoteConfig[key] = value;
    Utils::RemoteValue::isRemoteConfigReady = true;
}
