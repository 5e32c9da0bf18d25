/*
 * Opens a social page, in the site's app or else on the web, and reports the visit if the player
 * was away long enough. ShowSocial notes the pending site and starts a routine; the pause that
 * follows stops the routine, and the return decides whether the visit counts. Until then further
 * requests are ignored. Addresses and button states come from remote configuration, with the
 * component's lists as defaults.
 */
#include "game/services/promotion/SocialController.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/text/Locale.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/utils/OutsideLink.h"
#include "game/services/bridge/ApplicationPauseHelper.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/RemoteValue.h"

using namespace engine;

namespace Utils::Socials {

static constexpr const char* Opening = "ShowSocialCor";

// NONE is -1 and becomes a huge index, so it yields an empty address like a site beyond the end.
// The built-in app list has one entry: FACEBOOK (0) gets it, while TWITTER (1) gets none and goes
// straight to the web page unless remote configuration names an app address.
static std::string At(const std::vector<std::string>& addresses, SocialTypeEnum socialType) {
    return size_t(socialType) < addresses.size() ? addresses[size_t(socialType)] : "";
}

bool SocialController::GetButtonState(SocialTypeEnum socialType) const {
    const bool isOwnBuild = Lower(Device::facts.companyName, Locale::Invariant()) == "halvorn";
    // Only the default depends on the company name and the list; a remote value can still show or
    // hide the button.
    const bool isEnabled = isOwnBuild && std::ranges::count(enabledButtons, socialType) > 0;
    return RemoteValue::GetParameter("_GAME_SOCIAL_BUTTON_" + NameOf(socialType), isEnabled);
}
std::string SocialController::GetAppUrl(SocialTypeEnum socialType) const {
    return RemoteValue::GetParameter("_GAME_SOCIAL_APP_URL_" + NameOf(socialType), At(appUrlsForAndroid, socialType));
}
std::string SocialController::GetWebUrl(SocialTypeEnum socialType) const {
    return RemoteValue::GetParameter("_GAME_SOCIAL_WEB_URL_" + NameOf(socialType), At(webUrls, socialType));
}

void SocialController::OnCreate() {
    SceneSingleton::OnCreate();
    IsReady = false;
}
void SocialController::OnStart() {
    ApplicationPauseHelper::ApplicationPausedEvent.Subscribe(this, &SocialController::ApplicationPaused);
    StartRoutine(AwaitBridge());
}
void SocialController::OnDestroy() {
    IsReady = false;
}

Routine SocialController::AwaitBridge() {
    while (!TQPluginsBinding::IsReady()) co_await NextFrame();
    // Set before the event, so that its handlers already find the flag true.
    IsReady = true;
    IsReadyEvent.Raise();
}

void SocialController::ShowSocial(SocialTypeEnum socialType) {
    if (socialType == SocialTypeEnum::NONE || currentOpeningSocial != SocialTypeEnum::NONE) return;
    currentOpeningSocial = socialType;
    StopRoutine(Opening);
    StartRoutine(ShowSocialCor(socialType), Opening);
}

Routine SocialController::ShowSocialCor(SocialTypeEnum socialType) {
    PlaySfx(SfxManager::ClipType::buttonDown);
    EventManager::LogSocialButtonEvent(NameOf(socialType));
    // When the site's app opens, the game is left and this routine stopped.
    if (OpenApp(GetAppUrl(socialType))) co_await Seconds(0.5);
    // Reached when no app was opened, or when the game is still running half a second after one
    // was. If the page fails too, the pending site is cleared, or ShowSocial would turn down the
    // requests that follow.
    if (!OutsideLink::Open(GetWebUrl(socialType))) currentOpeningSocial = SocialTypeEnum::NONE;
}

bool SocialController::OpenApp(const std::string& address) const {
    const std::string_view builtIn = appUrlsForAndroid.empty() ? "https:" : std::string_view(appUrlsForAndroid.front());
    return !address.empty() && OutsideLink::Open(address, {builtIn.substr(0, builtIn.find(':'))});
}

void SocialController::ApplicationPaused(bool paused) {
    if (currentOpeningSocial == SocialTypeEnum::NONE) return;
    if (paused) {
        // Left at 10.0 s, the visit counts from 11.5 s on: a return at 11.0 raises nothing, one at
        // 12.0 raises the event. Either way the site is cleared then and the next visit can start.
        acceptTime = Clock::RealTime() + waitingInBackgroundToAccept;
        StopRoutine(Opening);
        return;
    }
    if (Clock::RealTime() >= acceptTime) IsSocialRewardClaimEvent.Raise(currentOpeningSocial);
    currentOpeningSocial = SocialTypeEnum::NONE;
}

DESCRIBE(SocialController, Component) {
    FIELDS(enabledButtons, webUrls, appUrlsForAndroid, appUrls);
}

}  // namespace Utils::Socials
