#include "sdk/privacy_analytics/advertising_id/AndroidAdvertisingIdService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using namespace engine;
using Quorvane::Privacy::ConsentStatus;

namespace Quorvane::AdvertisingId {

namespace Android {

Task<AdvertisingIdInfo> AndroidAdvertisingIdService::GetAdvertisingIdInfoAsync() {
    const Ref self = this;
    const Completion<AdvertisingIdInfo> answer;
    JavaListener listener("com.quorvane.gaid.engineproxy.EngineProxyListener");
    listener.On("AdvertisingIdInfoReceived", [answer](bool isLimited, std::string id, std::string error) {
        answer.Set({true, id, isLimited ? ConsentStatus::Denied : ConsentStatus::Granted, error});
    });
    Java::Class("com.quorvane.gaid.GoogleAdvertisingId").Call("fetchAdvertisingIdInfo", listener);

    const AdvertisingIdInfo info = co_await answer.GetTask();
    if (self) {
        const bool isChanged = info.ConsentStatus != cached.ConsentStatus;
        cached = info;
        if (isChanged) ConsentStatusChanged.Raise(info.ConsentStatus);
    }
    co_return info;
}

DESCRIBE(AndroidAdvertisingIdService, IAdvertisingIdService) {}

}  // namespace Android

DESCRIBE(IAdvertisingIdService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

}  // namespace Quorvane::AdvertisingId
