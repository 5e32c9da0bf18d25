/*
 * Shows one icon ad at a time on a UI group and brings another after each tap. Displays that load
 * at their start wait in a shared queue, which is emptied in one go as soon as ads are available.
 * From there NextAd runs GetNextAd, which swaps the ad and waits for its picture before anything
 * is seen. Changes of visibility go through SetVisible, where forceHide has the last word.
 */
#include "sdk/crosspromo/icons/InteractiveIconsUiSingleDisplay.h"

#include <map>

#include "engine/core/Static.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"

using engine::Routine;
using Quorvane::CrossPromo::InteractiveIcons::InteractiveIcon;

namespace Quorvane::CrossPromo::InteractiveIconsUI {

/// Those that wait for their first icon, by priority.
static engine::Static<std::multimap<int32_t, engine::Ref<InteractiveIconsUiSingleDisplay>>> InitQueue;

void SetShown(engine::UiGroup& group, bool shown) {
    group.alpha = shown ? 1 : 0;
    group.interactable = group.blocksInput = shown;
}

void InteractiveIconsUiSingleDisplay::OnStart() {
    SetVisible(false);
    if (loadAdAtStart) WaitForFirstAd();
}

/// Being switched off has ended what it waited for.
void InteractiveIconsUiSingleDisplay::OnEnable() {
    // A display switched off and on before its first ad is queued a second time here; the emptying
    // of the queue skips an entry whose display already has an ad.
    if (waitsForFirstAd)
        WaitForFirstAd();
    else if (ad && !isVisible && !forceHide)
        loading = StartRoutine(ShowWhenReady());
}

void InteractiveIconsUiSingleDisplay::WaitForFirstAd() {
    waitsForFirstAd = true;
    InitQueue.emplace(priority, this);
    StartRoutine(LoadWhenAvailable());
}

/// Whoever first finds that there are ads lets all of them load, in their order.
Routine InteractiveIconsUiSingleDisplay::LoadWhenAvailable() {
    co_await engine::Until([] {
        auto* service = Core::GetService<CrossPromoService>();
        return service && service->IsAdAvailable<InteractiveIcon>();
    });
    // The queue is swapped for an empty one first, so routines that wake later find nothing left
    // to do. Priority 1 comes before 2, and equal ones keep the order in which they were queued.
    for (const auto& [priority, display] : std::exchange(InitQueue.Value(), {}))
        if (display && display->IsOn() && !display->ad) display->NextAd();
}

void InteractiveIconsUiSingleDisplay::NextAd() {
    // Ends a load still under way, so that two routines do not both replace the ad.
    StopRoutine(loading);
    loading = StartRoutine(GetNextAd());
}

Routine InteractiveIconsUiSingleDisplay::GetNextAd() {
    auto* service = Core::GetService<CrossPromoService>();
    const auto next = service ? service->GetAd<InteractiveIcon>() : nullptr;
    DropAd();  // only now: the next one shall be of another app
    ad = next;
    SetVisible(false);
    // Without an ad the display stays hidden, and waitsForFirstAd keeps its value, so a display
    // still waiting for its first will queue again when next enabled.
    if (!ad) co_return;
    waitsForFirstAd = false;
    ad->Show();
    co_await ShowWhenReady();
}

Routine InteractiveIconsUiSingleDisplay::ShowWhenReady() {
    co_await engine::Until([this] { return ad->IsReady(); });
    ShowPicture();
}

void InteractiveIconsUiSingleDisplay::ShowPicture() {
    image->texture = ad->Tex();
    SetVisible(true);
}

void InteractiveIconsUiSingleDisplay::SetVisible(bool visible) {
    // A load that ends after Hide still sets its texture but stays out of sight and raises Hidden.
    isVisible = visible && !forceHide;
    SetShown(*group, isVisible);
    (isVisible ? Shown : Hidden).Raise(this);
}

void InteractiveIconsUiSingleDisplay::Show() {
    forceHide = false;
    if (ad && ad->IsVisible())
        ShowPicture();
    else
        NextAd();
}

void InteractiveIconsUiSingleDisplay::Hide() {
    forceHide = true;
    SetVisible(false);
}

void InteractiveIconsUiSingleDisplay::Unload() {
    // Must come before DropAd, because ShowWhenReady uses the ad without a check while it waits.
    StopRoutines();
    waitsForFirstAd = false;
    DropAd();
    SetVisible(false);
}

void InteractiveIconsUiSingleDisplay::DropAd() {
    if (const auto dropped = std::exchange(ad, nullptr)) dropped->Destroy();
}

void InteractiveIconsUiSingleDisplay::OnPointerClick(const engine::PointerEvent&) {
    // The click has to go first, since NextAd drops and destroys this ad.
    if (ad) ad->Click();
    NextAd();
}

/// Its picture may move.
void InteractiveIconsUiSingleDisplay::OnUpdate() {
    if (ad && ad->IsReady()) image->texture = ad->Tex();
}

DESCRIBE(InteractiveIconsUiSingleDisplay, engine::Component) {
    FIELDS(loadAdAtStart, priority, image, group);
    OPERATIONS(Show, Hide, NextAd, Unload);
}

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
