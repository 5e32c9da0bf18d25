#pragma once
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/text/Parse.h"

namespace Utils {

/// Values from remote configuration. Whatever is missing or unreadable is the caller's default.
class RemoteValue {
public:
    static inline engine::Static<bool> isRemoteConfigReady{false};  ///< a fetch has succeeded
    static inline engine::Static<engine::Map<std::string, std::string>> remoteConfig;
    static inline engine::Static<engine::Event<>> RemoteConfigLoadingSucceeded, RemoteConfigLoadingFailed;

    static std::string GetParameter(const std::string& keyName, const std::string& defaultValue) {
        const std::string* found = Find(keyName);
        return found ? *found : defaultValue;
    }
    static std::string GetParameter(const std::string& keyName, const char* defaultValue) {
        return GetParameter(keyName, std::string(defaultValue));
    }
    static int GetParameter(const std::string& keyName, int defaultValue) {
        const std::string* found = Find(keyName);
        return found ? engine::ParseWhole<int>(*found).value_or(defaultValue) : defaultValue;
    }
    static float GetParameter(const std::string& keyName, float defaultValue) {
        const std::string* found = Find(keyName);
        return found ? engine::ParseNumber<float>(*found).value_or(defaultValue) : defaultValue;
    }
    static bool GetParameter(const std::string& keyName, bool defaultValue) {
        const std::string* found = Find(keyName);
        return found ? engine::ParseBool(*found).value_or(defaultValue) : defaultValue;
    }
    /// The parts between the separators; those around the text don't count.
    static std::vector<std::string> GetSplitParameters(char separator, const std::string& keyName,
                                                       const std::string& defaultValue, const std::string&) {
        const std::string text = GetParameter(keyName, defaultValue);
        const size_t first = text.find_first_not_of(separator);
        if (first == std::string::npos) return {};
        std::vector<std::string> parts(1);
        for (char c : text.substr(first, text.find_last_not_of(separator) + 1 - first))
            c == separator ? parts.emplace_back() : parts.back() += c;
        return parts;
    }

private:
    static const std::string* Find(const std::string& keyName) {
        return isRemoteConfigReady ? remoteConfig.Find(keyName) : nullptr;
    }
};

}  // namespace Utils
