/*
 * Carries out the calls of older games by looking up the matching service in Core at each call and
 * handing the work over. No service is kept between calls, so a restart of Core needs no care
 * here; when a service is absent, a call does nothing or gives a fixed answer. Showing, hiding and
 * caching ads first pass the shared noAds switch, which the readiness questions ignore. Operations
 * that no longer have a counterpart throw at the end.
 */
#include "sdk/ads/legacy/TQSDK.h"

#include "engine/core/Log.h"
#include "engine/device/Java.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/business_logic/CustomAdImpressionInfo.h"
#include "sdk/privacy_analytics/business_logic/IBusinessLogicService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

using engine::Java;
using engine::Task;
using Quorvane::AdvertisingId::IAdvertisingIdService;
using Quorvane::Attribution::AdRevenueMediation;
using Quorvane::Attribution::ConversionStatus;
using Quorvane::Attribution::IAttributionService;
using Quorvane::BusinessLogic::CustomAdImpressionInfo;
using Quorvane::BusinessLogic::IBusinessLogicService;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using Quorvane::Privacy::IConsentService;
using Quorvane::TesterGUI::ITesterGUIService;

/// What games call.
namespace Halvorn::DozirIzurav {

using namespace Quorvane::Advertisements;

IAdvertisementsService* TQSDK::AdService() {
    return Core::GetService<IAdvertisementsService>();
}
IInterstitialController* TQSDK::InterstitialController() {
    auto* service = AdService();
    return service ? service->GetInterstitialController() : nullptr;
}
IRewardedController* TQSDK::RewardedController() {
    auto* service = AdService();
    return service ? service->GetRewardedController() : nullptr;
}
IBannerController* TQSDK::BannerController() {
    auto* service = AdService();
    return service ? service->GetBannerController() : nullptr;
}
IConsentService* TQSDK::consentService() const {
    return Core::GetService<IConsentService>();
}

void TQSDK::ShowRewarded(const std::string& placement) {
    // With ads off the controller isn't even looked up, and the call ends without a result or an
    // event. The other ad operations below follow the same pattern.
    if (auto* unit = noAds ? nullptr : RewardedController()) unit->Show(placement);
}
void TQSDK::ShowInterstitial(const std::string& placement) {
    if (auto* unit = noAds ? nullptr : InterstitialController()) unit->Show(placement);
}
void TQSDK::ShowBanner(const std::string& placement) {
    if (auto* unit = noAds ? nullptr : BannerController()) unit->Show(placement);
}
void TQSDK::HideBanner() {
    if (auto* unit = noAds ? nullptr : BannerController()) unit->Hide();
}
void TQSDK::StartCachingInterstitial() {
    if (auto* unit = noAds ? nullptr : InterstitialController()) unit->Prepare("StartCachingInterstitial");
}

static bool IsReadyOrPrepares(IAdUnitControllerBase* unit, const std::string& placement) {
    // One return serves both early exits: a null unit gives false, a ready one gives true.
    if (!unit || unit->IsReady()) return unit != nullptr;
    unit->Prepare(placement);
    // Asked again because a unit might become ready during Prepare; otherwise the caller gets
    // false and has to ask later.
    return unit->IsReady();
}
// The second argument has no effect; it stays for the signature that older games call.
bool TQSDK::IsRewardedReady(const std::string& placement, bool) {
    return IsReadyOrPrepares(RewardedController(), placement);
}
bool TQSDK::IsInterstitialReady(const std::string& placement) {
    return IsReadyOrPrepares(InterstitialController(), placement);
}

void TQSDK::DisableAds(bool flag) {
    noAds = true;
    // StartTQSDK reads this key and turns ads off when it finds exactly 1, which carries the
    // choice into later runs.
    if (flag) engine::SettingsStore::SetInt(NoAdsKey, 1);
}

void TQSDK::TrackImmersiveAd(int64_t adValue) {
    auto* reports = Core::GetService<IBusinessLogicService>();
    // Zero and negative values are not reported.
    if (adValue < 1 || !reports) return;
    // The division turns millionths into whole currency units: 2500000 becomes 2.5, and 1200
    // becomes 0.0012. Converting to double first keeps the fraction that an integer division would
    // drop.
    reports->TrackCustomAdImpression(CustomAdImpressionInfo(AdRevenueMediation::MainMediation, "immersive",
                                                            double(adValue) / 1e6, "admob", "immersive", "immersive"));
}

void TQSDK::ShowWifiSettings() {
    // Works through Android's Java side: the host's current activity is asked to start the
    // system's Wi-Fi settings screen.
    Java::Class(Java::HostActivity)
        .Field("currentActivity")
        .Call("startActivity", Java::New("android.content.Intent", "android.settings.WIFI_SETTINGS"));
}

void TQSDK::SetCustomUserId(const std::string& customUserId) {
    if (auto* attribution = Core::GetService<IAttributionService>()) attribution->SetCustomUserId(customUserId);
}
bool TQSDK::InitializationComplete() {
    return Core::IsInitialized();
}
bool TQSDK::HasConversionData() {
    auto* attribution = Core::GetService<IAttributionService>();
    // Without the service the answer is true, so a game that polls for the data doesn't wait
    // forever for something that cannot come.
    return !attribution || attribution->ConversionDataStatus() != ConversionStatus::Unspecified;
}
std::optional<TQSDK::Data> TQSDK::ConversionData() {
    auto* attribution = Core::GetService<IAttributionService>();
    // Can be empty even after HasConversionData gave true, for instance without the service, so
    // callers must test it.
    return attribution ? attribution->ConversionData() : std::nullopt;
}

static Task<> AskForConsent(ConsentType kinds) {
    // Without a consent service the task ends at once and nobody is asked, which the caller cannot
    // tell from an answer.
    if (auto* consents = Core::GetService<IConsentService>()) co_await consents->AskForConsentAsync(kinds);
}
Task<> TQSDK::ShowConsent() {
    return AskForConsent(ConsentType::All);
}

void TQSDK::ShowIdfaPopupInReview() {
    auto* ids = Core::GetService<IAdvertisingIdService>();
    // A cached refusal ends the call, so a player who has said no isn't asked again from here.
    if (!ids || ids->GetCachedConsentStatus() == ConsentStatus::Denied) return;
    const Task<> answer = AskForConsent(ConsentType::AdvertisingIdentifier);
    // Nobody awaits this task, so its error would go unnoticed. The callback holds its own copy of
    // the task, as the local one is gone when this method returns.
    answer.WhenEnded([answer] {
        if (answer.Error()) engine::Log::Error("Error while showing popup");
    });
}

// The position is ignored; the tester menu decides where the counter appears.
void TQSDK::ShowFPSCounter(int, int) {
    if (auto* menu = Core::GetService<ITesterGUIService>()) menu->ShowFPSCounter();
}
void TQSDK::HideFPSCounter() {
    if (auto* menu = Core::GetService<ITesterGUIService>()) menu->HideFPSCounter();
}
std::string TQSDK::GetDeviceRegion() {
    return Quorvane::Metadata::SystemLocaleProvider::RegionInfo();
}

// Being noreturn, it lets the functions below that promise a string or bool end without a return
// statement.
[[noreturn]] static void ThrowNotImplemented(const char* message = "Not implemented") {
    throw std::logic_error(message);
}
std::string TQSDK::GetParameter(const std::string&) {
    ThrowNotImplemented(ConfigExceptionMessage);
}
std::string TQSDK::GetLocalParameter(const std::string&) {
    ThrowNotImplemented(ConfigExceptionMessage);
}
void TQSDK::ShowMoreGames() {
    // Inside the class this name means the message constant of TQSDK, not the namespace of the
    // same name.
    ThrowNotImplemented(Advertisements);
}
bool TQSDK::IsRewardedShowed() {
    ThrowNotImplemented("If you get this exception, please contact Tech");
}
void TQSDK::TrackNoRewardedVideo(const std::string&) {
    ThrowNotImplemented();
}
std::string TQSDK::GetAppId() {
    ThrowNotImplemented();
}

}  // namespace Halvorn::DozirIzurav
