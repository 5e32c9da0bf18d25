/*
 * Moves the parts of one screen together. Init leaves the board hidden; the show and hide variants
 * run over the lists of parts, and FinishShow and FinishHide then switch the plain objects and
 * raise the events. The update serves only boards with rewarded videos: FinishShow enables it, it
 * asks for the videos at intervals, and it is disabled when all are there or when the board or its
 * controls are hidden.
 */
#include "game/core/ui/BoardAnim.h"

#include "engine/core/Clock.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

namespace {
void DisableOnHide(const auto& anims) {
    for (const auto& anim : anims)
        if (anim) anim->disableObjectOnHide = true;
}

bool Contains(const std::vector<Ref<GuiRectAnim>>& anims, const GuiRectAnim* wanted) {
    return std::find(anims.begin(), anims.end(), wanted) != anims.end();
}

bool IsVideoAvailable(TQPluginsBinding::BonusType type) {
    auto* bridge = TQPluginsBinding::Instance();
    return bridge && bridge->IsVideoAvailable(type);
}
}  // namespace

void BoardAnim::OnCreate() {
    if (!dontInitAtCreation) MoveToZero();
    // The controls are collected before Init, so that those below the extra parents get the same
    // settings and are hidden with the rest.
    RefreshAdditionalContent(false);
    if (!dontInitAtCreation) Init();
}

void BoardAnim::OnStart() {
    if (dontInitAtCreation) StartRoutine(InitLater());
}

Routine BoardAnim::InitLater() {
    co_await NextFrame();
    Init();
    MoveToZero();
}

void BoardAnim::MoveToZero() {
    if (setZeroAtCreation) Host()->SetLocalPosition(Vector3::Zero);
}

void BoardAnim::Init() {
    // Set ahead of the first hide below, so that it already holds for that one.
    if (!dontSetDisableObjectOnHide) {
        for (const auto* anims : {&guiRectAnims, &controllsAnims, &videoButtonAnims, &liveOpsHideAnims})
            DisableOnHide(*anims);
        DisableOnHide(guiImageAnims);
    }
    // This raises the hide events as well, before the board has ever been shown, so listeners must
    // cope with a hide that had no show.
    HideImmediately();
    SetEnabled(false);
}

void BoardAnim::RefreshAdditionalContent(bool clearEmptySlots) {
    if (additionalControlAnimParent.empty()) return;
    for (const auto& parent : additionalControlAnimParent) {
        if (!parent) continue;
        // Panels that are switched off count too, and the check for duplicates lets this run again
        // without adding a control twice.
        for (GuiRectAnim* anim : parent->AllBelow<GuiRectAnim>(Inactive::Include))
            if (!Contains(controllsAnims, anim)) controllsAnims.push_back(anim);
    }
    if (clearEmptySlots) std::erase_if(controllsAnims, [](const auto& anim) { return !anim; });
}

std::vector<Ref<GuiRectAnim>> BoardAnim::AllowedNow(std::vector<Ref<GuiRectAnim>> anims) const {
    // Works on a copy, so the lists of the board stay whole for the time after the live-ops mode.
    if (GameManager::liveOps) std::erase_if(anims, [&](const auto& anim) { return Contains(liveOpsHideAnims, anim); });
    return anims;
}

void BoardAnim::Show() {
    if (forceShowImmediately) return ShowWithoutAnim();
    isShown = isControlsShown = true;
    ShowAll(AllowedNow(guiRectAnims));
    ShowAll(guiImageAnims);
    ShowAll(AllowedNow(controllsAnims));
    FinishShow(false);
}

void BoardAnim::ShowWithoutAnim() {
    isShown = isControlsShown = true;
    ShowAllImmediately(guiRectAnims);
    ShowAllImmediately(guiImageAnims);
    ShowAllImmediately(controllsAnims);
    HideAllImmediately(liveOpsHideAnims);
    FinishShow(true);
}

void BoardAnim::FinishShow(bool withoutAnim) {
    // Kept for the video buttons, which come later and should appear in the same manner as the
    // rest of the board.
    showWithoutAnim = withoutAnim;
    SetAllActive(plainObjects, true);
    if (!cacheBonusTypes.empty()) {
        // The first question is due at once; the interval counts only from a failed one.
        videoCacheTime = Clock::RealTime();
        SetEnabled(true);
    }
    ShowEvent.Raise();
    OnShowEvent.Raise();
}

void BoardAnim::Hide() {
    isShown = false;
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
    HideControls();
    HideAll(liveOpsHideAnims);
    FinishHide();
}

void BoardAnim::HideImmediately() {
    isShown = false;
    HideAllImmediately(guiRectAnims);
    HideAll(guiImageAnims);
    HideControlsImmediately();
    HideAllImmediately(liveOpsHideAnims);
    FinishHide();
}

void BoardAnim::FinishHide() {
    SetAllActive(plainObjects, false);
    SetEnabled(false);
    HideEvent.Raise();
    OnHideEvent.Raise();
}

void BoardAnim::HideControls() {
    isControlsShown = false;
    HideAll(controllsAnims);
    if (cacheBonusTypes.empty()) return;
    // Without this the update would go on asking and bring the video buttons onto a board whose
    // controls are gone.
    SetEnabled(false);
    HideAll(videoButtonAnims);
}

void BoardAnim::HideControlsImmediately() {
    isControlsShown = false;
    HideAllImmediately(controllsAnims);
    if (cacheBonusTypes.empty()) return;
    SetEnabled(false);
    HideAllImmediately(videoButtonAnims);
}

// The images stay up and neither hide event is raised, so listeners don't learn of this. It suits
// a change where the dimmed background should remain.
void BoardAnim::HideWithoutDimmers() {
    isShown = false;
    HideAll(guiRectAnims);
    HideControls();
    SetAllActive(plainObjects, false);
    SetEnabled(false);
}

bool BoardAnim::IsAnimating() const {
    return std::ranges::any_of(controllsAnims, [](const auto& anim) { return anim && anim->IsAnimating(); });
}

void BoardAnim::OnUpdate() {
    if (!isShown || Clock::RealTime() < videoCacheTime) return;
    // One missing video holds back all the buttons. With the default interval of 0.5, a failed
    // question at second 10 is repeated at 10.5 at the earliest.
    if (!std::ranges::all_of(cacheBonusTypes, IsVideoAvailable)) {
        videoCacheTime = Clock::RealTime() + videoCacheInterval;
        return;
    }
    allVideosAreCached = true;
    AllVideoOnBoardAreCached.Raise();
    SetEnabled(false);
    // OnUpdate doesn't run again after this until the next show enables it, so the buttons are
    // brought in once for each show.
    showWithoutAnim ? ShowAllImmediately(videoButtonAnims) : ShowAll(videoButtonAnims);
}

DESCRIBE(BoardAnim, Component) {
    FIELDS(OnShowEvent, OnHideEvent, setZeroAtCreation, dontHideOther, dontInitAtCreation, guiRectAnims, guiImageAnims,
           controllsAnims, liveOpsHideAnims, videoButtonAnims, additionalControlAnimParent, plainObjects,
           cacheBonusTypes, forceShowImmediately, dontSetDisableObjectOnHide, videoCacheInterval);
    OPERATIONS(Show, ShowWithoutAnim, Hide, HideImmediately, HideControls, HideControlsImmediately, HideWithoutDimmers);
}
