/*
 * Fetches the remote configuration and serves typed values from it. InitializeAndFetch starts a
 * fetch, and its outcome goes through EndFetch before one of the two events is raised. The getters
 * read through Find, which gives null until a fetch has succeeded, so they can be called earlier
 * and then return the caller's default. All state is static and shared by every caller.
 */
#include "game/services/bridge/RemoteValue.h"

#include "engine/core/Log.h"
#include "engine/text/Locale.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

using namespace engine;
using Quorvane::Firebase::IFirebaseRemoteConfigService;

namespace Utils {

void RemoteValue::InitializeAndFetch(bool forceFetch) {
    // A second call during a fetch starts nothing, not even when forced; its caller hears the
    // events of the fetch under way.
    if (isRemoteConfigFetching) return Log::Error("[ZENTOR] [RemoteValue] [InitializeAndFetch] IsFetching: true");
    if (isRemoteConfigReady && !forceFetch) return RemoteConfigLoadingSucceeded.Raise();
    auto* service = Core::GetService<IFirebaseRemoteConfigService>();
    if (!service) return FetchFailed();
    // Set before the request, so that an answer arriving within the call itself still finds the
    // state it has to end.
    isRemoteConfigFetching = true;
    stopWatch = Core::Deinitialized.Subscribe(&FetchFailed);  // a stop of the SDK ends the fetch without a word
    const auto succeed = [](const IFirebaseRemoteConfigService::SharedValues& loaded) {
        // Comes first so that a listener of the event may start another fetch; the values are
        // stored before the event so that it can read them.
        EndFetch();
        isRemoteConfigReady = true;
        remoteConfig = loaded;
        RemoteConfigLoadingSucceeded.Raise();
    };
    service->FetchRemoteConfig(succeed, &FetchFailed);
}

void RemoteValue::EndFetch() {
    isRemoteConfigFetching = false;
    Core::Deinitialized.Unsubscribe(stopWatch);
}

// Leaves the ready flag and the table alone: after a failed forced fetch the earlier values still
// serve.
void RemoteValue::FetchFailed() {
    EndFetch();
    RemoteConfigLoadingFailed.Raise();
}

const std::string* RemoteValue::Find(const std::string& keyName) {
    return isRemoteConfigReady && remoteConfig ? remoteConfig->Find(keyName) : nullptr;
}

std::string RemoteValue::GetParameter(const std::string& keyName, const std::string& defaultValue) {
    const std::string* found = Find(keyName);
    return found ? *found : defaultValue;
}
std::string RemoteValue::GetParameter(const std::string& keyName, const std::string& defaultValue, bool toUpper) {
    // The default goes through the same conversion, so callers can compare with capitals in either
    // case.
    const std::string text = GetParameter(keyName, defaultValue);
    return toUpper ? Upper(text, Locale::Invariant()) : text;
}
int RemoteValue::GetParameter(const std::string& keyName, int defaultValue) {
    const std::string* found = Find(keyName);
    // Falls back twice: when the key is missing and when its text can't be read as a number.
    return found ? ParseWhole<int>(*found).value_or(defaultValue) : defaultValue;
}
float RemoteValue::GetParameter(const std::string& keyName, float defaultValue) {
    const std::string* found = Find(keyName);
    return found ? ParseNumber<float>(*found).value_or(defaultValue) : defaultValue;
}
bool RemoteValue::GetParameter(const std::string& keyName, bool defaultValue) {
    const std::string* found = Find(keyName);
    return found ? ParseBool(*found).value_or(defaultValue) : defaultValue;
}

std::vector<std::string> RemoteValue::GetSplitParameters(char separator, const std::string& keyName,
                                                         const std::string& defaultValue, const std::string&) {
    const std::string text = GetParameter(keyName, defaultValue);
    // Finds no character when the text is empty or made of separators alone, and the list is then
    // empty rather than one empty part.
    const size_t first = text.find_first_not_of(separator);
    if (first == std::string::npos) return {};
    std::vector<std::string> parts(1);
    // Separators at the ends are cut off, those inside are not merged: ",1,,2," is cut to "1,,2"
    // and gives "1", "" and "2".
    for (char c : text.substr(first, text.find_last_not_of(separator) + 1 - first))
        c == separator ? parts.emplace_back() : parts.back() += c;
    return parts;
}

template <class T, class Parse>
static std::vector<T> ParseAll(const std::vector<std::string>& parts, Parse parse) {
    std::vector<T> numbers;
    for (const std::string& part : parts) {
        const std::optional<T> number = parse(part);
        // All or nothing: skipping a bad part would shift the later numbers to wrong places. The
        // caller's default isn't tried in its stead.
        if (!number) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

std::vector<int> RemoteValue::GetSplitParametersInt(char separator, const std::string& keyName,
                                                    const std::string& defaultValue, const std::string&) {
    return ParseAll<int>(GetSplitParameters(separator, keyName, defaultValue),
                         [](const std::string& part) { return ParseWhole<int>(part); });
}
std::vector<float> RemoteValue::GetSplitParametersFloat(char separator, const std::string& keyName,
                                                        const std::string& defaultValue, const std::string&) {
    return ParseAll<float>(GetSplitParameters(separator, keyName, defaultValue),
                           [](const std::string& part) { return ParseNumber<float>(part); });
}

}  // namespace Utils
