/*
 * Shows and hides the pit stop popup and displays its progress. InitPopup chooses between clicks
 * and holding, and subscribes to the matching events of the spots; their handlers only store a
 * target value, while a routine that runs as long as the popup is shown eases the bar towards it.
 * Hiding takes two stages: HidePopup starts the slide and enables the component, and OnUpdate then
 * switches the object off. So the component is enabled only while the popup slides away.
 */
#include "game/racing/pit_stop/PitStopBoard.h"

#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/BannerController.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/utils/Extensions.h"
#include "game/racing/pit_stop/PitStopSpot.h"

using namespace engine;

// Names the routine, so that showing and hiding can stop it without a handle.
static constexpr const char* Pulse = "AnimateOutlineFade";

template <class Anim>
static void CollectIfEmpty(Refs<Anim>& anims, const Component& board) {
    // A list filled in the scene is left as it is; only an empty one is collected from the
    // children.
    if (!anims.empty()) return;
    for (Anim* anim : board.AllBelow<Anim>()) anims.emplace_back(anim);
}

void PitStopBoard::OnCreate() {
    SceneSingleton::OnCreate();
    // The flag belongs to the class, not to this board, so a new board has to reset it.
    IsShowed = false;
    CollectIfEmpty(guiRectAnims, *this);
    CollectIfEmpty(guiImageAnims, *this);
    // Needs the lists collected above, otherwise panels found only there would stay visible.
    HideAllImmediately(guiRectAnims);
    HideAllImmediately(guiImageAnims);
    Host()->SetLocalPosition({});
}

void PitStopBoard::OnStart() {
    ShowTutorial(true);
    SetEnabled(false);
    Host()->SetActive(false);
}

// Step marks take precedence over holding: useTimeClick matters only when there is no step object.
void PitStopBoard::InitPopup(int pitStopCount, bool useTimeClick) {
    if (pitStopSteepObject) {
        for (int i = 0; i < pitStopCount; ++i) {
            SceneObject* step =
                i == 0 ? pitStopSteepObject.Get() : Copy(pitStopSteepObject, pitStopSteepObject->Parent());
            SceneObject* mark = step->Child(0);
            // A step without a mark still adds an empty entry, which keeps the index equal to the
            // step number.
            pitStopImages.emplace_back(mark ? mark->Get<UiImage>() : nullptr);
            if (mark) mark->SetActive(false);
        }
        PitStopSpot::OnPitStopPlayerClick.Subscribe(this, &PitStopBoard::PitStopPlayerClick);
    } else if (useTimeClick) {
        PitStopSpot::OnPitStopPlayerHoldInput.Subscribe(this, &PitStopBoard::PitStopPlayerHoldInput);
        PitStopSpot::OnPitStopPlayerReleaseInput.Subscribe(this, &PitStopBoard::PitStopPlayerReleaseInput);
    }
}

// Showing and hiding

void PitStopBoard::ShowPopup() {
    if (IsShowed) return;
    // Cancels a hide that is still sliding; OnUpdate would otherwise switch off the popup that is
    // being shown again.
    SetEnabled(false);
    Host()->SetActive(true);
    IsShowed = true;
    auto* banner = BannerController::Instance();
    showBannerAtHide = banner && banner->BannerIsShown();
    if (showBannerAtHide) banner->HideBanner();
    // Reset before the routine starts, so the bar doesn't move towards the result of the last
    // stop.
    progressBarValue = 0;
    // Two pulses at once would both write to the same bar and material.
    StopRoutine(Pulse);
    StartRoutine(AnimateOutlineFade(), Pulse);
    // Clears the marks and tints left by the previous stop.
    for (UiImage* image : pitStopImages) {
        if (!image) continue;
        image->Host()->SetActive(false);
        image->material = nullptr;
    }
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(SfxManager::ClipType::buttonSlide);
}

void PitStopBoard::HidePopup() {
    if (!IsShowed) return;
    StopRoutine(Pulse);
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
    auto* banner = BannerController::Instance();
    // The banner comes back only if ShowPopup took it away, and the flag is cleared in any case.
    if (std::exchange(showBannerAtHide, false) && banner) banner->RefreshBanner();
    IsShowed = false;
    SetEnabled(true);
}

/// Goes once it has slid away.
void PitStopBoard::OnUpdate() {
    // One panel that has come to rest, or is set to show, is enough; the others aren't waited for.
    const bool hasArrived = std::ranges::any_of(
        guiRectAnims, [](const GuiRectAnim* panel) { return panel && (!panel->IsAnimating() || panel->show); });
    if (!hasArrived) return;
    SetEnabled(false);
    Host()->SetActive(false);
}

void PitStopBoard::ShowTutorial(bool on) const {
    SetAllActive(miniTutorialObjects, on);
}

// Progress

void PitStopBoard::PitStopPlayerClick(int currentClick) {
    const int steps = int(pitStopImages.size());
    if (!IsShowed || steps == 0) return;
    // Returns null outside the list, so the first click simply has no predecessor to clear.
    const auto image = [&](int step) { return step >= 0 && step < steps ? pitStopImages[step].Get() : nullptr; };
    if (UiImage* last = image(currentClick - 2)) last->material = nullptr;
    if (UiImage* current = image(currentClick - 1)) {
        current->material = selecteTintMaterial;
        current->Host()->SetActive(true);
    }
    progressBarValue = float(currentClick) / float(steps);
    if (progressBarValue >= 1) ShowTutorial(false);
}

void PitStopBoard::PitStopPlayerHoldInput(float progress) {
    progressBarValue = progress;
    ShowTutorial(false);
}

void PitStopBoard::PitStopPlayerReleaseInput(float progress) {
    progressBarValue = progress;
    // Letting go too early brings the hint back; at full progress it stays hidden.
    ShowTutorial(progress < 1);
}

/// The current step pulses like the crew; the bar follows the progress.
Routine PitStopBoard::AnimateOutlineFade() {
    Color tint = selecteTintMaterial ? Extensions::GetTint(*selecteTintMaterial) : Color::White;
    float shown = 0;
    ShowProgress(shown);
    while (IsShowed) {
        // Uses the fade that the spots share, which keeps both in time: 0.5 gives an alpha of 0.5
        // with the default range.
        tint.a = Lerp(tintRangeMinMax.x, tintRangeMinMax.y, PitStopSpot::outlineCurrentFade);
        if (selecteTintMaterial) Extensions::SetTint(*selecteTintMaterial, tint);
        // Covers a share of what is left, so it slows down near the target: at speed 3 a frame of
        // 0.02 s closes 6% of the gap.
        shown = Lerp(shown, progressBarValue, Clock::FrameTime() * progressBarSpeed);
        ShowProgress(shown);
        co_await NextFrame();
    }
}

void PitStopBoard::ShowProgress(float progress) const {
    for (UiImage* bar : progressBar)
        if (bar) bar->fill = progress;
    // Blends local positions, so the two ends and the marker need the same parent space.
    if (progressBarStart && progressBarEnd && progressBarMiddleObject)
        progressBarMiddleObject->SetLocalPosition(
            Lerp(progressBarStart->LocalPosition(), progressBarEnd->LocalPosition(), progress));
}

DESCRIBE(PitStopBoard, Component) {
    FIELDS(guiRectAnims, guiImageAnims, pitStopSteepObject, progressBar, progressBarStart, progressBarEnd,
           progressBarMiddleObject, progressBarSpeed, miniTutorialObjects, selecteTintMaterial, tintRangeMinMax);
    OPERATIONS(ShowPopup, HidePopup);
}
