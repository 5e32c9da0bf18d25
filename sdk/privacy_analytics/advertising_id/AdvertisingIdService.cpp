/*
 * Shares one platform query among those who ask while it runs, and remembers the consent status.
 * `GetAdvertisingIdInfoAsync` starts the fetch and returns a task; `OnAdvertisingIdInfoReceived`
 * updates the cache, raises `ConsentStatusChanged` if the status differs, and then completes the
 * task.
 */
#include "sdk/privacy_analytics/advertising_id/AdvertisingIdService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Privacy::ConsentStatus;

namespace Quorvane::AdvertisingId {

static constexpr const char* ClassName = "AdvertisingIdService";

Task<AdvertisingIdInfo> AdvertisingIdService::GetAdvertisingIdInfoAsync() {
    Log::InfoFormat("{0}::GetAdvertisingIdInfo", ClassName);
    if (awaitedAnswer) return awaitedAnswer->GetTask();
    const Completion<AdvertisingIdInfo> answer;
    // Stored before the fetch, so that an answer arriving during the call finds it.
    awaitedAnswer = answer;
    try {
        FetchAdvertisingIdInfo();
    } catch (...) {
        awaitedAnswer.reset();  // the next question may do better
        answer.Fail(std::current_exception());
    }
    return answer.GetTask();
}

ConsentStatus AdvertisingIdService::GetCachedConsentStatus() const {
    return cachedAdvertisingIdInfo ? cachedAdvertisingIdInfo->ConsentStatus : ConsentStatus::Unknown;
}

void AdvertisingIdService::OnAdvertisingIdInfoReceived(const AdvertisingIdInfo& info) {
    Log::InfoFormat("{0}::OnAdvertisingIdInfoReceived AdvertisingIdInfo.ConsentStatus: {1} AdvertisingIdInfo.Id: {2}",
                    ClassName, info.ConsentStatus, info.Id);
    // The first answer counts as a change. With an unchanged status the cache stays, but the
    // waiting task still gets the new info.
    if (!cachedAdvertisingIdInfo || cachedAdvertisingIdInfo->ConsentStatus != info.ConsentStatus) {
        cachedAdvertisingIdInfo = info;
        ConsentStatusChanged.Raise(info.ConsentStatus);
    }
    // Emptied before completion, so whoever the answer wakes can start a new query.
    if (const auto answer = std::exchange(awaitedAnswer, {})) answer->Set(info);
}

DESCRIBE(IAdvertisingIdService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

}  // namespace Quorvane::AdvertisingId
