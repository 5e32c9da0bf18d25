/*
 * Reads one remote flag that says whether the menu may exist. A fetch races against a timeout, and
 * its text is parsed into a RemoteFlagState. `didCheck` marks a settled answer, which later calls
 * return without another fetch.
 */
#include "sdk/tester_menu/configuration/FirebaseRemoteEnableCheck.h"

#include "engine/core/Describe.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

using namespace engine;

namespace Quorvane::TesterGUI::Configuration {

Task<RemoteFlagState> FirebaseRemoteEnableCheck::CheckIfRemoteDisabled() {
    if (didCheck) co_return remoteValue;
    const Utility::TimeTracker time;
    auto* service = Core::GetService<Firebase::IFirebaseRemoteConfigService>();
    if (!service) {
        Log::InfoFormat("{0} Aborting check for '{1}' no Firebase Service was found", PreLog, FirebaseKey);
        // A missing service settles the matter: later calls return `Unspecified` without looking
        // for it again.
        didCheck = true;
        co_return remoteValue;
    }

    const auto fetch = service->FetchRemoteConfigAsync();
    const Task<bool> timeout = Delay(FirebaseTimeoutMs);
    // WhenAny gives the place of the first to finish, so 1 means the 3500 ms ran out before the
    // fetch ended.
    const bool isTimeout = co_await WhenAny(fetch, timeout) == 1;
    // The result is taken only when the fetch has won; after a timeout it may not be there yet.
    const auto values = isTimeout ? nullptr : fetch.Result();
    const std::string* value = values ? values->Find(FirebaseKey) : nullptr;
    if (isTimeout) {
        Log::InfoFormat("{0} Timeout fetching remote configuration : '{1}' in fetched remote config (after {2}).",
                        PreLog, FirebaseKey, time.ElapsedMs());
    } else if (!value) {
        Log::InfoFormat("{0} Failed to find key : '{1}' in fetched remote config (after {2}).", PreLog, FirebaseKey,
                        time.ElapsedMs());
    } else {
        // Set before parsing, so a text that is no bool is not fetched again and `remoteValue`
        // stays `Unspecified`. After a timeout or a missing key the flag stays false and the next
        // call tries anew.
        didCheck = true;
        if (const std::optional<bool> isEnabled = ParseBool(*value)) {
            Log::InfoFormat("{0} Found key responsible for disabling Tester GUI : '{1}' value =  {2} (after {3}).",
                            PreLog, FirebaseKey, *isEnabled, time.ElapsedMs());
            remoteValue = *isEnabled ? RemoteFlagState::Enabled : RemoteFlagState::Disabled;
            co_return remoteValue;
        }
        Log::InfoFormat("{0} Failed parsing {1} to bool (after {2}).", PreLog, *value, time.ElapsedMs());
    }
    Log::InfoFormat("{0} Returning Unspecified - key not present, failed to parse, or timeout happened (after {1}).",
                    PreLog, time.ElapsedMs());
    co_return RemoteFlagState::Unspecified;
}

}  // namespace Quorvane::TesterGUI::Configuration
