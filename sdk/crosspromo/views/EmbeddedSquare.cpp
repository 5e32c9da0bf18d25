/*
 * Plays the videos of promoted apps one after another into a render texture, with one player on
 * the host object. Show checks and stores its arguments, then StartCreation sets up the player on
 * the main thread; when a video ends, the ad moves on, loops or hides. Moving on keeps this object
 * with its events and player, and takes just the content from a new ad of the same placement. Hide
 * is the way out: it sets isDestroyed, after which Show and Next fail and Click merely reports.
 */
#include "sdk/crosspromo/views/EmbeddedSquare.h"

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/views/DisposedAd.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Task;

namespace Quorvane::CrossPromo {

EmbeddedSquare::EmbeddedSquare(std::string assetUrl, bool isVideo, std::shared_ptr<IAdInfo> adInfo)
    : assetUrl(std::move(assetUrl)), isVideo(isVideo), currentlyDisplayedAdInfo(std::move(adInfo)) {}

void EmbeddedSquare::Show() {
    Exceptions::Throw(std::logic_error(
        "An embedded square can't be shown like this. Use Show with a render texture and a host object."));
}

void EmbeddedSquare::Show(engine::RenderTexture* texture, engine::SceneObject* hostObject,
                          HideHandler hideElementDisplayingAdHandler) {
    if (isDestroyed) {
        ReportDisposedAd();
        return ShowFailed.Raise();
    }
    const char* missing = !hideElementDisplayingAdHandler ? "hideElementDisplayingAdHandler"
                          : !hostObject                   ? "host"
                          : !texture                      ? "targetTexture"
                                                          : nullptr;
    // Nothing has been stored yet, so a bad call leaves the ad as it was. The first missing
    // argument is named: with neither host nor texture the error says "host".
    if (missing) return Exceptions::Throw(std::invalid_argument(missing));
    targetTexture = texture;
    host = hostObject;
    hideElementDisplayingAd = std::move(hideElementDisplayingAdHandler);
    Utility::ThreadUtility::ExecuteOnMainThread([self = shared_from_this()] { self->StartCreation(); });
}

void EmbeddedSquare::StartCreation() {
    if (!host) return Hide();  // its scene has closed
    if (!videoPlayer) videoPlayer = host->Add<engine::VideoPlayer>();
    videoPlayer->target = targetTexture;
    videoPlayer->sound = engine::VideoSound::None;
    // The player outlives a single video. Without dropping the old subscription, each
    // StartCreation would add one more and OnVideoEnded would run several times per end.
    videoPlayer->endReached.Unsubscribe(endReached);
    endReached = videoPlayer->endReached.Subscribe([self = shared_from_this()](auto*) { self->OnVideoEnded(); });
    // With AutoDisplayNextCreation on this is false, since the end must lead to Next. With it off,
    // LoopCreationInManualMode decides.
    videoPlayer->loop = !AutoDisplayNextCreation && LoopCreationInManualMode;
    videoPlayer->SetUrl(assetUrl);
    Shown.Raise();
    Log::Info("[CP] Show embedded square with promoted app id " + currentlyDisplayedAdInfo->PromotedAppId() + ".");
    if (auto* service = Core::GetService<CrossPromoService>())
        service->ExecuteImpression(AdUnit::EmbeddedSquare, currentlyDisplayedAdInfo, true);
}

void EmbeddedSquare::OnVideoEnded() {
    // One end is heard per StartCreation. A looping player goes on by itself, so its later ends
    // need no handling here.
    videoPlayer->endReached.Unsubscribe(endReached);
    if (AutoDisplayNextCreation) return Next();
    if (!LoopCreationInManualMode) NoMoreAds();
}

void EmbeddedSquare::Next() {
    Log::Info("[CP] Attempt to create the next ad in Embedded square.");
    if (isDestroyed) {
        ReportDisposedAd();
        return ShowFailed.Raise();
    }
    auto* service = Core::GetService<CrossPromoService>();
    // Null when there is no service, no ad for the placement, or an ad of another type; all three
    // end this ad through NoMoreAds.
    const auto next = std::dynamic_pointer_cast<EmbeddedSquare>(
        service ? service->GetAd(AdUnit::EmbeddedSquare, currentlyDisplayedAdInfo->PlacementIdentifier()) : nullptr);
    if (!next) return NoMoreAds();
    assetUrl = next->assetUrl;
    isVideo = next->isVideo;
    currentlyDisplayedAdInfo = next->currentlyDisplayedAdInfo;
    StartCreation();
}

// The delay is in seconds: 2.5 waits 2500 ms, while zero or less calls Next at once, before the
// caller goes on.
Task<> EmbeddedSquare::DelayedNext(float delay) {
    // Held in the coroutine, so the ad survives the wait even if its holder drops it.
    const auto self = shared_from_this();
    if (delay < 0) engine::Log::Warning("[CP] Delay has been set to be less than 0!");
    if (delay <= 0) {
        Next();
        co_return;
    }
    co_await engine::Delay(std::trunc(delay * 1000));
    try {
        Next();
    } catch (const std::exception& error) {
        Exceptions::Throw(std::runtime_error(error.what()));
    }
}

void EmbeddedSquare::NoMoreAds() {
    Log::Info("[CP] No ad is available for embedded square.");
    Hide();
}

void EmbeddedSquare::Click() {
    const auto self = shared_from_this();
    try {
        if (isDestroyed) return ReportDisposedAd();
        if (isClickPending) return;
        // Comes before DelayedNext, which with a delay of zero may replace
        // currentlyDisplayedAdInfo at once; the click would then count for the wrong app.
        ReportClick();
        Clicked.Raise();
        // Empty on the first tap, as FollowSettingsAfterClick fills it below. The exchange uses up
        // the delay, so one tap starts one wait.
        if (const auto delay = std::exchange(nextVideoDelay, {})) (void)DelayedNext(*delay);
        FollowSettingsAfterClick();
    } catch (const std::exception& error) {
        Log::ErrorFormat("[CP] Exception during click.\n{0}", error.what());
    }
}

void EmbeddedSquare::ReportClick() {
    auto* service = Core::GetService<CrossPromoService>();
    if (!service) return;
    // Set before the task starts, because WaitForClick clears it and may finish at once. Taps in
    // between are dropped by Click.
    isClickPending = true;
    (void)WaitForClick(service->ExecuteClickAsync(AdUnit::EmbeddedSquare, currentlyDisplayedAdInfo));
}

Task<> EmbeddedSquare::WaitForClick(Task<bool> click) {
    const auto self = shared_from_this();
    const auto clicked = currentlyDisplayedAdInfo;  // the next video may run when the answer comes
    try {
        const bool isDealtWith = co_await click;
        clicked->SetAlreadyClicked(isDealtWith);
    } catch (const std::exception& error) {
        Log::WarningFormat("[CP] Waiting for click task failed: {0}.", error.what());
    }
    // Reached after an error too, else one failed request would block all later taps.
    isClickPending = false;
}

void EmbeddedSquare::FollowSettingsAfterClick() {
    using Behaviour = EmbeddedSquareBehaviourOnClick;
    const auto settings = Core::Config()->GetConfigNode<CrossPromoConfigNode>(CrossPromoConfigNode::ConfigNodeKey);
    const EmbeddedSquareAdUnitConfiguration& unit = settings->embeddedSquareConfiguration;
    switch (unit.behaviourOnClick) {
        case Behaviour::DoNothing:
            return;
        case Behaviour::ShowNextVideo:
            // Kept for the next tap. With a delay of 3, the first tap just stores 3; the second
            // starts a wait of three seconds and stores 3 again.
            nextVideoDelay = unit.nextVideoDelay;
            return;
        case Behaviour::Hide:
            return Hide();
    }
    // Reached for a value outside the enum, as each case above returns.
    Exceptions::Throw(std::out_of_range("behaviourOnClick"));
}

void EmbeddedSquare::Hide() {
    if (isDestroyed) return ReportDisposedAd();
    const auto self = shared_from_this();  // its holder may drop it now
    // Set before the handler and Hidden run: if either calls Hide or Destroy again, that call ends
    // at the check above instead of taking things down twice.
    isDestroyed = true;
    // There is no player yet when the ad is hidden before StartCreation has run.
    if (videoPlayer) {
        videoPlayer->Stop();
        engine::Destroy(videoPlayer);
    }
    // Moved out before the call, so the handler runs once and what it captured is released
    // afterwards.
    if (const auto handler = std::exchange(hideElementDisplayingAd, {})) handler(*this);
    host = nullptr;
    targetTexture = nullptr;
    Hidden.Raise();
    Hidden.Clear();
    Log::Info("[CP] Hiding embedded square.");
}

void EmbeddedSquare::Impress() {
    auto* service = Core::GetService<CrossPromoService>();
    if (service && !AutoExecuteImpression && !isDestroyed)
        service->ExecuteImpression(AdUnit::EmbeddedSquare, currentlyDisplayedAdInfo, true);
}

void EmbeddedSquare::AddTrackingParam(const std::string& key, const std::string& value) {
    // Without tracking events the parameter is dropped silently.
    if (auto* events = currentlyDisplayedAdInfo->TrackingEvents()) events->AddParameter(key, value);
}

}  // namespace Quorvane::CrossPromo
