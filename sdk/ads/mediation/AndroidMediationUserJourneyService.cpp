/*
 * Hands the user's identifier and the app key to the vendor's Java SDK, on top of what the base
 * class does. StartUserJourney initializes the SDK with the identifier known by then, and
 * ChangeUserId passes on later changes.
 */
#include "sdk/ads/mediation/AndroidMediationUserJourneyService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using engine::Java;

namespace Quorvane::Advertisements::UserJourney::Mediation::Android {

static engine::JavaValue AdQuality() {
    return Java::Class(Java::AdQuality).Call("getInstance");
}

void AndroidMediationUserJourneyService::StartUserJourney(const std::string& appKey) {
    MediationUserJourneyService::StartUserJourney(appKey);
    const auto adQuality = AdQuality(), activity = Java::Class(Java::HostActivity).Field("currentActivity");
    const auto builder = Java::New(Java::AdQualityConfigBuilder);
    // The identifier goes into the builder before build is called, so the SDK has it from its
    // initialization.
    builder.Call("setUserId", userId);
    adQuality.Call("initialize", activity, appKey, builder.Call("build"));
}

void AndroidMediationUserJourneyService::ChangeUserId(const std::string& newUserId) {
    MediationUserJourneyService::ChangeUserId(newUserId);
    // Before the start nothing is sent to Java; the identifier reaches it through the builder in
    // StartUserJourney.
    if (mediationStarted) AdQuality().Call("changeUserId", newUserId);
}

DESCRIBE(AndroidMediationUserJourneyService, IUserJourneyService) {
    MARK(RequiredServicesAttribute{"Quorvane.Attribution.IAttributionService"});
}

}  // namespace Quorvane::Advertisements::UserJourney::Mediation::Android
