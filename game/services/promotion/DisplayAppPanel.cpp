/*
 * Runs one promotion at a time, from the choice of an app to the close button. The static calls
 * reach the scene's panel, which picks a catalogue entry, puts up its picture or clip and passes
 * the result to Begin(), where sound goes off and the countdown starts. The end card follows when
 * the clip or the countdown ends, whichever is first. The current entry doubles as the sign that
 * the panel is busy, so SetContent(false), which clears it, has to end every showing.
 */
#include "game/services/promotion/DisplayAppPanel.h"

#include "engine/audio/Audio.h"
#include "engine/math/Random.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "engine/ui/UiTexture.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

using namespace engine;

// StopRoutine() finds the countdown by this name, so starting and stopping must use the same one.
static constexpr const char* CloseTimer = "CloseTimerCor";

static DisplayAppEntry PickOne(const DisplayAppCrossPromoConfig::Entries& entries) {
    return entries.empty() ? nullptr : entries[Random::Shared().Range(0, int(entries.size()))];
}

void DisplayAppPanel::OnCreate() {
    instance = this;
    // Has to exist before SetContent(false), which uses the player without a check.
    videoPlayer = Host()->Add<VideoPlayer>();
    SetContent(false);
    DisplayAppCrossPromoConfig::Instance()->AddAdditionalCrossPromoInfos(customCrossPromo);
}

void DisplayAppPanel::OnDestroy() {
    // Another panel may have taken the place already; it must not be cleared by the old one.
    if (instance == this) instance = nullptr;
    // Only a panel destroyed while showing has muted the sound; otherwise the volume is left
    // alone.
    if (muteSound && !CanShowAd()) Audio::masterVolume = 1;
    ClearRenderTexture();
}

bool DisplayAppPanel::CanShowAnyInterstitial() {
    return instance && DisplayAppController::IsCrossPromoNoFillEnabled() &&
           !DisplayAppCrossPromoConfig::Instance()->AllAvailableInterstitialInfos().empty();
}
bool DisplayAppPanel::CanShowAnyVideoReward() {
    if (!instance || !DisplayAppController::IsCrossPromoNoFillEnabled()) return false;
    auto* catalogue = DisplayAppCrossPromoConfig::Instance();
    return !catalogue->AllAvailableRewardVideoInfos().empty() ||
           (instance->canUseInterstitialAsVideo && !catalogue->AllAvailableInterstitialInfos().empty());
}

bool DisplayAppPanel::TryShowInterstitial(Callback onClick, Callback onClose) {
    return instance && DisplayAppController::IsCrossPromoNoFillEnabled() &&
           instance->ShowInterstitial(std::move(onClick), std::move(onClose));
}
bool DisplayAppPanel::TryShowRewardVideo(Callback onClick, Callback onClose) {
    return instance && DisplayAppController::IsCrossPromoNoFillEnabled() &&
           instance->ShowRewardVideo(std::move(onClick), std::move(onClose));
}

// The camera and at least one entry in contents are needed in either case.
bool DisplayAppPanel::CanUsePanel(bool forInterstitial, bool forVideo) const {
    if (!cameraObject || contents.empty() || (forInterstitial && !interstitialImage)) return false;
    if (!forVideo) return true;
    return canUseInterstitialAsVideo ? bool(interstitialImage) : bool(videoImage);
}

bool DisplayAppPanel::ShowInterstitial(Callback onClick, Callback onClose) {
    if (!CanUsePanel(false, true) || !CanShowAd()) return false;
    const DisplayAppEntry entry = PickOne(DisplayAppCrossPromoConfig::Instance()->AllAvailableInterstitialInfos());
    // The list is kept from an earlier call, while the remote configuration is asked again here,
    // so the entry may have become unavailable.
    if (!entry || !entry->IsInterstitialAvailable()) return false;
    currentInterstitialInfo = entry;
    OnInterstitialClickAction = std::move(onClick);
    OnInterstitialCloseAction = std::move(onClose);
    // The picture is put up before Begin() runs. If that fails, Begin() also drops the entry and
    // the callbacks stored above.
    return Begin(ShowPicture(entry), interstitialTimeToClose);
}

bool DisplayAppPanel::ShowRewardVideo(Callback onClick, Callback onClose) {
    if (!CanUsePanel(false, true) || !CanShowAd()) return false;
    auto* catalogue = DisplayAppCrossPromoConfig::Instance();
    // Clips go first; pictures are used only when no app has a clip to offer.
    const bool hasClips = !catalogue->AllAvailableRewardVideoInfos().empty();
    if (!hasClips && !canUseInterstitialAsVideo) return false;
    const DisplayAppEntry entry =
        PickOne(hasClips ? catalogue->AllAvailableRewardVideoInfos() : catalogue->AllAvailableInterstitialInfos());
    if (!entry || !(hasClips ? entry->IsRewardVideoAvailable() : entry->IsInterstitialAvailable())) return false;
    currentVideoInfo = entry;
    OnVideoClickAction = std::move(onClick);
    OnVideoCloseAction = std::move(onClose);
    return Begin(hasClips ? ShowClip(entry) : ShowPicture(entry), videoTimeToClose);
}

bool DisplayAppPanel::ShowPicture(const DisplayAppEntry& entry) {
    Sprite* picture = entry->GetInterstitialSprite();
    // Without a picture the end card is the whole showing; without that too, the result is false.
    if (!picture || !interstitialImage) return ShowEndCard(entry);
    interstitialImage->sprite = picture;
    interstitialImage->SetEnabled(true);
    return true;
}

bool DisplayAppPanel::ShowClip(const DisplayAppEntry& entry) {
    VideoClip* clip = entry->GetRewardVideoClip();
    if (!clip) return false;
    Play(clip, false);
    // Lets a clip shorter than the countdown hand over early: with 15 seconds to wait, a clip of
    // 10 is followed by the end card for the last 5.
    videoPlayer->endReached.Subscribe(this, &DisplayAppPanel::VideoPlayerLoopReached);
    return true;
}

bool DisplayAppPanel::Begin(bool hasContent, int32_t timeToClose) {
    SetContent(hasContent);
    if (!hasContent) return false;
    if (muteSound) Audio::masterVolume = 0;
    StartRoutine(CloseTimerCor(timeToClose), CloseTimer);
    return true;
}

// Called both at the end of the clip and at the end of the countdown; isEndCardShowing keeps the
// second call from starting the card again. False leaves the screen as it was.
bool DisplayAppPanel::ShowEndCard(const DisplayAppEntry& entry) {
    if (!entry || isEndCardShowing || !entry->GetEndCardClip()) return false;
    isEndCardShowing = true;
    if (interstitialImage) interstitialImage->SetEnabled(false);
    // The card loops, and its own ends must not be reported as the end of the clip.
    videoPlayer->endReached.Clear();
    Play(entry->GetEndCardClip(), true);
    return true;
}

void DisplayAppPanel::SetContent(bool state) {
    if (cameraObject) cameraObject->SetActive(state);
    for (const auto& content : contents)
        if (content) content->SetActive(state);
    if (state) return;
    // A countdown left running would later bring up an end card or the close button for a showing
    // that is over.
    StopRoutine(CloseTimer);
    isEndCardShowing = false;
    videoPlayer->endReached.Clear();
    videoPlayer->Stop();
    if (interstitialImage) interstitialImage->SetEnabled(false);
    if (videoImage) videoImage->SetEnabled(false);
    currentInterstitialInfo = currentVideoInfo = nullptr;
    for (Callback* action :
         {&OnInterstitialClickAction, &OnInterstitialCloseAction, &OnVideoClickAction, &OnVideoCloseAction})
        *action = nullptr;
    // Comes after the player was stopped, since the texture is what it draws into.
    ClearRenderTexture();
}

// Doesn't close the panel or touch the countdown, so the player can press again and come back to
// the same showing.
void DisplayAppPanel::OpenPage() {
    // A picture that stands in for a video counts as the video.
    if (currentVideoInfo) {
        DisplayAppController::DisplayAppPageForRewardVideo(currentVideoInfo, "rv_no_fill");
        if (OnVideoClickAction) OnVideoClickAction(currentVideoInfo);
    } else if (currentInterstitialInfo) {
        DisplayAppController::DisplayAppPageForInterstitial(currentInterstitialInfo, "interstitial_no_fill");
        if (OnInterstitialClickAction) OnInterstitialClickAction(currentInterstitialInfo);
    }
}

void DisplayAppPanel::ButtonClose() {
    // canUseCloseButton stays true after closing, so the second test is what stops another press
    // from doing anything.
    if (!canUseCloseButton || CanShowAd()) return;
    if (muteSound) Audio::masterVolume = 1;
    // The callbacks run before SetContent(false), which would erase them and the entry. While they
    // run the panel still counts as busy, so a new showing asked for from inside one is refused.
    if (currentInterstitialInfo && OnInterstitialCloseAction) OnInterstitialCloseAction(currentInterstitialInfo);
    if (currentVideoInfo && OnVideoCloseAction) OnVideoCloseAction(currentVideoInfo);
    SetContent(false);
}

void DisplayAppPanel::Play(VideoClip* clip, bool loop) {
    // The texture gets the size of the clip, so a clip and its end card may differ in theirs.
    CreateRenderTexture(clip->width, clip->height);
    if (videoImage) videoImage->SetEnabled(true);
    videoPlayer->loop = loop;
    videoPlayer->SetClip(clip);
}

void DisplayAppPanel::VideoPlayerLoopReached(VideoPlayer* player) {
    if (player == videoPlayer) ShowEndCard(currentVideoInfo);
}

void DisplayAppPanel::CreateRenderTexture(int width, int height) {
    // Gives back the clip's texture before the end card gets its own.
    ClearRenderTexture();
    renderTexture = RenderTexture::Temporary(width, height);
    if (videoImage) videoImage->texture = renderTexture;
    videoPlayer->target = renderTexture;
}
void DisplayAppPanel::ClearRenderTexture() {
    if (renderTexture) renderTexture->Release();
    // Makes a second call do nothing, as when OnDestroy() follows a showing that was closed.
    renderTexture = nullptr;
}

// Counts whole seconds, then brings up the end card and unlocks the close button. With 0 seconds
// the loop is skipped and both happen at once.
Routine DisplayAppPanel::CloseTimerCor(int32_t timeToClose) {
    // Waits of 1 or 2 seconds show just the number. With 15 the part left goes 15/15, 14/15 and so
    // on to 1/15, then 0.
    const bool showsProgress = timeToClose > 2;
    canUseCloseButton = false;
    for (const auto& image : closeButtonProgressObjects) {
        image->SetEnabled(showsProgress);
        image->fillFromEnd = !progressAsLoading;
    }
    SetProgress(1);
    if (timeToClose > 0) SetCloseButtonReady(false);
    for (int32_t left = timeToClose; left > 0; --left) {
        if (showsProgress) SetProgress(float(left) / float(timeToClose));
        if (closeButtonTxt) closeButtonTxt->SetText(std::to_string(left));
        co_await RealSeconds(1);
    }
    // At most one entry is set and a null one gives false, so this finds the right one. Without an
    // end card, the picture or clip stays.
    if (!ShowEndCard(currentVideoInfo)) ShowEndCard(currentInterstitialInfo);
    if (showsProgress) SetProgress(0);
    SetCloseButtonReady(true);
    canUseCloseButton = true;
}

void DisplayAppPanel::SetProgress(float left) {
    // With 0.4 of the time left, a filling ring stands at 0.6 and an emptying one at 0.4.
    for (const auto& image : closeButtonProgressObjects) image->fill = progressAsLoading ? 1 - left : left;
}

void DisplayAppPanel::SetCloseButtonReady(bool ready) {
    // Without end objects the text itself turns into the X and has to stay enabled.
    if (closeButtonEndObjects.empty()) {
        if (ready && closeButtonTxt) closeButtonTxt->SetText("X");
        return;
    }
    for (const auto& object : closeButtonEndObjects) object->SetActive(ready);
    if (closeButtonTxt) closeButtonTxt->SetEnabled(!ready);
}

DESCRIBE(DisplayAppPanel, Component) {
    FIELDS(customCrossPromo, muteSound, cameraObject, contents, closeButtonTxt, progressAsLoading,
           closeButtonProgressObjects, closeButtonEndObjects, interstitialImage, interstitialTimeToClose,
           canUseInterstitialAsVideo, videoImage, videoTimeToClose);
    // Both page buttons run OpenPage(), which goes by the entry that is set, so it doesn't matter
    // which of the two is pressed.
    OPERATIONS(ButtonInterstitial, ButtonRewardVideo, ButtonClose);
}
