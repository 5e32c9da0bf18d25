#include "sdk/privacy_analytics/consent/UsercentricsLocalization.h"

#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/AnswerOf.h"
#include "sdk/privacy_analytics/consent/LazyNativeProxy.h"
#include "sdk/privacy_analytics/consent/UsercentricsNativeProxyWrapper.h"

using namespace engine;

namespace Quorvane::Privacy::Usercentrics {

using Place = UsercentricsLocalizationResult;

Task<Place> UsercentricsLocalization::GetCountryAndRegion() {
    if (lookup && !lookup->IsDone()) {
        Log::Error(
            "GetCountryAndRegion is unable to Usercentrics status, this instance is already busy obtaining status.");
        co_return Place("Unable to get Usercentrics status: another method is already obtaining status.");
    }
    if (!lookup || lookup->Error())
        lookup = AnswerOf<Place>([](auto answer) {
            LazyNativeProxy<UsercentricsNativeProxyWrapper> platform;
            platform->CheckCountryAndRegion(answer);
        });
    co_return co_await *lookup;
}

}  // namespace Quorvane::Privacy::Usercentrics
