/*
 * Asks the Java library for the advertising identifier and translates the answer for the base
 * class. `FetchAdvertisingIdInfo` hands Java a listener; its callback goes to the main thread,
 * where `AdvertisingIdInfoReceived` registers the id as a secret and turns the tracking flag into
 * a consent status.
 */
#include "sdk/privacy_analytics/advertising_id/AndroidAdvertisingIdService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/MainThreadCall.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/logging/Secrets.h"

using namespace engine;
using Quorvane::Privacy::ConsentStatus;

namespace Quorvane::AdvertisingId::Android {

void AndroidAdvertisingIdService::FetchAdvertisingIdInfo() {
    Log::InfoFormat("{0}::FetchAdvertisingIdInfo", "AndroidAdvertisingIdService");
    JavaListener listener("com.quorvane.gaid.engineproxy.EngineProxyListener");
    // The base class works on the main thread only, so the answer is taken there. `self` is tested
    // at that point because the service may be gone by then.
    listener.On("AdvertisingIdInfoReceived",
                Utility::OnMainThread([self = Ref(this)](bool isLimited, std::string id, std::string errorMessage) {
                    if (self) self->AdvertisingIdInfoReceived(isLimited, id, errorMessage);
                }));
    Java::Class("com.quorvane.gaid.GoogleAdvertisingId").Call("fetchAdvertisingIdInfo", listener);
}

void AndroidAdvertisingIdService::AdvertisingIdInfoReceived(bool isLimitAdTrackingEnabled, const std::string& id,
                                                            const std::string& errorMessage) {
    // Comes before the log lines here and in the base class, since both are given the id.
    FilteredLogger::Secrets::Add(id);
    Log::InfoFormat("{0}::AdvertisingIdInfoReceived isLimitAdTrackingEnabled: {1} id: {2} errorMessage: {3}",
                    "AndroidAdvertisingIdNativeProxy", isLimitAdTrackingEnabled, id, errorMessage);
    // The flag is inverted: true, tracking limited, becomes `Denied`; false becomes `Granted`.
    OnAdvertisingIdInfoReceived(
        {true, id, isLimitAdTrackingEnabled ? ConsentStatus::Denied : ConsentStatus::Granted, errorMessage});
}

DESCRIBE(AndroidAdvertisingIdService, IAdvertisingIdService) {}

}  // namespace Quorvane::AdvertisingId::Android
