#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "engine/core/Static.h"

namespace Utils {

/// Values from remote configuration. Whatever is missing or unreadable is the caller's default.
class RemoteValue {
public:
    static inline engine::Static<bool> isRemoteConfigReady{false};  ///< a fetch has succeeded
    /// The phone's own table, so that what it changes later holds at once; null before a fetch.
    static inline engine::Static<std::shared_ptr<const engine::Map<std::string, std::string>>> remoteConfig;
    static inline engine::Static<engine::Event<>> RemoteConfigLoadingSucceeded, RemoteConfigLoadingFailed;

    /// One of the two events follows: at once when values are there already and no new ones are forced.
    static void InitializeAndFetch(bool forceFetch);
    static bool IsFetching() { return isRemoteConfigFetching; }
    static bool IsRemoteConfigLoaded() { return isRemoteConfigReady; }

    static std::string GetParameter(const std::string& keyName, const std::string& defaultValue = "");
    static std::string GetParameter(const std::string& keyName, const char* defaultValue) {
        return GetParameter(keyName, std::string(defaultValue));
    }
    /// In capital letters when wanted, the default too.
    static std::string GetParameter(const std::string& keyName, const std::string& defaultValue, bool toUpper);
    /// The last default is for authoring tools: the game ignores it.
    static std::string GetParameter(const std::string& keyName, const std::string& defaultValue,
                                    const std::convertible_to<std::string_view> auto&) {
        return GetParameter(keyName, defaultValue);
    }
    static std::string GetParameter(const std::string& keyName, const std::string& defaultValue, bool toUpper,
                                    const std::string&) {
        return GetParameter(keyName, defaultValue, toUpper);
    }
    template <class T>
    requires std::is_arithmetic_v<T>
    static T GetParameter(const std::string& keyName, T defaultValue, T) { return GetParameter(keyName, defaultValue); }
    static int GetParameter(const std::string& keyName, int defaultValue);
    static float GetParameter(const std::string& keyName, float defaultValue);
    static bool GetParameter(const std::string& keyName, bool defaultValue);

    /// The parts between the separators; those around the text don't count. The last default is ignored, too.
    static std::vector<std::string> GetSplitParameters(char separator, const std::string& keyName,
                                                       const std::string& defaultValue, const std::string& = "");
    /// Empty when one part is no number.
    static std::vector<int> GetSplitParametersInt(char separator, const std::string& keyName,
                                                  const std::string& defaultValue, const std::string& = "");
    static std::vector<float> GetSplitParametersFloat(char separator, const std::string& keyName,
                                                      const std::string& defaultValue, const std::string& = "");

private:
    static const std::string* Find(const std::string& keyName);
    static void EndFetch();
    static void FetchFailed();

    static inline engine::Static<bool> isRemoteConfigFetching{false};
    static inline engine::Static<engine::Event<>::Token> stopWatch{0};
};

}  // namespace Utils
