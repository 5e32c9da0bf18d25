/*
 * Decides whether a promoted app can be offered and draws its picture or clip. The checks for
 * pictures and clips share CheckResources() with GetRandom(); it removes missing resources on the
 * first call, which is why those checks aren't const. UpdateInfos() merges a second entry for an
 * app into the first.
 */
#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

#include "engine/core/Enums.h"
#include "engine/math/Random.h"
#include "game/services/promotion/DisplayAppController.h"

using namespace engine;

template <class T>
void DisplayAppResources<T>::CheckResources() {
    if (std::exchange(resourcesWasChecked, true)) return;
    // A null added after the first check stays, so the list has to be complete before that.
    std::erase_if(resources, [](const Ref<T>& one) { return !one; });
}

template <class T>
T* DisplayAppResources<T>::GetRandom() {
    CheckResources();
    const int count = int(resources.size());
    if (count <= 1) return count ? resources.front().Get() : nullptr;
    if (lastIndex < 0) {
        lastIndex = Random::Shared().Range(0, count);
    } else {
        // Draws from one place fewer, then moves results from lastIndex up by one: with 3
        // resources and lastIndex 1, 0 stays 0 and 1 becomes 2.
        const int other = Random::Shared().Range(0, count - 1);
        lastIndex = other < lastIndex ? other : other + 1;
    }
    return resources[lastIndex];
}

// The members are defined here, not in the header, so each type in use needs its own line.
template class DisplayAppResources<Sprite>;
template class DisplayAppResources<VideoClip>;

DisplayAppEnumType DisplayAppCrossPromoInfo::AppEnumType() const {
    return Parse<DisplayAppEnumType>(AppTypeID).value_or(DisplayAppEnumType::NONE);
}

bool DisplayAppCrossPromoInfo::IsAvailableInRemoteConfig() const {
    return DisplayAppController::GetParameter("_GAME_CROSSPROMO_AVAILABLE_" + AppTypeID, true);
}
bool DisplayAppCrossPromoInfo::IsIconAvailable() const {
    return !AppTypeID.empty() && AppIcon && IsAvailableInRemoteConfig();
}
// An end card alone is enough, since the panel shows it when there is no picture.
bool DisplayAppCrossPromoInfo::IsInterstitialAvailable() {
    return !AppTypeID.empty() && (interstitialInfos.IsAvailable() || endCard) && IsAvailableInRemoteConfig();
}
bool DisplayAppCrossPromoInfo::IsRewardVideoAvailable() {
    return !AppTypeID.empty() && rewardVideoInfos.IsAvailable() && IsAvailableInRemoteConfig();
}

// Empty or missing values leave the old ones in place; AdsetName and AppTypeID are not taken over.
void DisplayAppCrossPromoInfo::UpdateInfos(DisplayAppCrossPromoInfo& other) {
    if (!other.AppID_GP.empty()) AppID_GP = other.AppID_GP;
    if (!other.AppID_iOS.empty()) AppID_iOS = other.AppID_iOS;
    if (!other.AppName.empty()) AppName = other.AppName;
    if (other.AppIcon) AppIcon = other.AppIcon;
    if (other.endCard) endCard = other.endCard;
    if (other.interstitialInfos.IsAvailable()) interstitialInfos = other.interstitialInfos;
    if (other.rewardVideoInfos.IsAvailable()) rewardVideoInfos = other.rewardVideoInfos;
}

DESCRIBE_AS("DisplayAppInterstitialInfo", DisplayAppInterstitialInfo) {
    FIELDS(resources);
}
DESCRIBE_AS("DisplayAppRewardVideoInfo", DisplayAppRewardVideoInfo) {
    FIELDS(resources);
}
DESCRIBE(DisplayAppCrossPromoInfo) {
    FIELDS(AdsetName);
    FIELD(AppTypeID).With(DisplayAppTypeDropList());
    FIELDS(AppID_GP, AppID_iOS, AppName, AppIcon, endCard, interstitialInfos, rewardVideoInfos);
}
