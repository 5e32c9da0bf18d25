/*
 * Shows the steering on a slider and a tilting object, and decides when the slider and its
 * tutorial hand are visible. The steering component sends its settings once at its start and then
 * its factors in each steering frame. Boards choose what shows before the race, and the first
 * gameplay board ends that. While a simple tutorial is active boards are ignored, and the current
 * one is applied when it closes.
 */
#include "game/racing/steering/TransformMoveSliderUI.h"

#include "engine/ui/Slider.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "game/level/RunStart.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/ShareOf.h"

using namespace engine;

void TransformMoveSliderUI::OnCreate() {
    SceneSingleton::OnCreate();
    if (slider) {
        // Matches the factors the steering sends, which are shares of its range to either side,
        // with 0 in the middle.
        slider->minValue = -1;
        slider->maxValue = 1;
        slider->SetValue(0);
    }
    if (sliderIconToRevert) sliderIconDefPos = sliderIconToRevert->LocalPosition();
    if (hideWhenMoveDisbaled) AtRunEnd(this, &TransformMoveSliderUI::Hide);
    TransformMoveOnInput::OnInitEvent.Subscribe(this, &TransformMoveSliderUI::Init);
    TransformMoveOnInput::OnTargetAndCurrentAndRotateFactorsEvent.Subscribe(
        this, &TransformMoveSliderUI::OnTargetAndCurrentAndRotateFactors);
    auto* boards = BoardManager::Instance();
    // Without tutorial animations the boards have no say in what shows here.
    if (boards && !tutorialAnims.empty()) boards->OnBoardShow.Subscribe(this, &TransformMoveSliderUI::BoardShow);
    SimpleTutorial::ShowSecondTutorialSteepEvent.Subscribe(this,
                                                           &TransformMoveSliderUI::SimpleTutorialSecondTutorialSteep);
    SimpleTutorial::HideTutorialEvent.Subscribe(this, &TransformMoveSliderUI::SimpleTutorialHideTutorial);
}

/// The bar spans the part of the screen in which the finger steers.
void TransformMoveSliderUI::Init(TransformMoveOnInput* steering) {
    UiRect* bar = slider ? UiRect::Of(slider->Host()) : nullptr;
    if (!steering->useViewport || !bar) return;
    bar->SetAnchors({0, 0}, {1, 1});
    bar->SetPivot({0.5f, 0.5f});
    // The extra size must be 0 before the width is read below, so that the bar fills its parent at
    // that moment. With a width of 1000 and a share of 0.7, the bar then gets -300 and ends up 700
    // wide around the middle.
    bar->SetExtraSize({0, 0});
    bar->SetAnchorOffset({0, 0});
    bar->SetExtraSize({bar->Width() * (steering->useViewportPercentage - 1), 0});
}

void TransformMoveSliderUI::OnTargetAndCurrentAndRotateFactors(float targetFactor, float currentFactor,
                                                               float currentRotateFactor) {
    const float turn = middleObjectUseCurretRotation ? currentRotateFactor : currentFactor;
    if (middleObject) middleObject->SetLocalAngles({0, 0, middleObjectRotMax * turn});
    // The slider shows either where the vehicle is or where it is to go, which runs ahead of it.
    if (slider) slider->SetValue(useCurrentValue ? currentFactor : targetFactor);
    if (revertSliderIconPos) RevertIcon();
}

void TransformMoveSliderUI::RevertIcon() {
    if (!sliderIconToRevert) return;
    // Covers a share of the remaining way: about 12 percent in a frame of 0.02 seconds.
    const Vector3 position =
        Lerp(sliderIconToRevert->LocalPosition(), sliderIconDefPos, TransformMoveOnInput::DeltaTime() * 6);
    // The flag clears itself once the icon is within 0.05 of its place, and the next line then
    // puts it there exactly. Without that the glide would never quite arrive.
    revertSliderIconPos = Distance(position, sliderIconDefPos) >= 0.05f;
    sliderIconToRevert->SetLocalPosition(revertSliderIconPos ? position : sliderIconDefPos);
}

// What shows

void TransformMoveSliderUI::BoardShow(BoardManager::Board board) {
    using Board = BoardManager::Board;
    // The board isn't stored here, because the end of the tutorial asks the board manager for the
    // current one.
    if (isInSimpleTutorial) return;
    switch (board) {
        case Board::playMenu:
            return Show(true, false);
        case Board::playMenuRevive:
            return Show(true, true);
        case Board::gamePlay:
        case Board::gamePlayLO:
            revertSliderIconPos = true;
            // From here on later boards no longer show or hide the slider by this event.
            BoardManager::Instance()->OnBoardShow.Unsubscribe(this, &TransformMoveSliderUI::BoardShow);
            ShowAll(hideGuiAnims);  // a lesson on the menu had hidden them
            return HideTutorialHand();
        default:
            Hide();
    }
}

void TransformMoveSliderUI::Show(bool showTutorialHand, bool itsFromRevive) {
    ShowAll(hideGuiAnims);
    if (showTutorialHand)
        ShowTutorialHand(itsFromRevive);
    else
        HideAll(tutorialGuiAnims);
}

void TransformMoveSliderUI::Hide() {
    HideAll(hideGuiAnims);
    HideTutorialHand();
}

void TransformMoveSliderUI::ShowTutorialHand(bool itsFromRevive) {
    ShowAll(tutorialGuiAnims);
    // Steering sends no factors before the run goes on, so the slider is set by hand to the place
    // of revival: 3 metres of at most 9 put it at a third.
    if (itsFromRevive && slider)
        slider->SetValue(ShareOf(ReviveController::RevivePlayerX, ReviveController::RevivePlayerMaxX, 0));
    for (AnimatedObject* anim : tutorialAnims) {
        if (!anim) continue;
        if (itsFromRevive) anim->positionCurveMultiplier *= 0.25f;  // the hand moves near the vehicle's place
        anim->Enable();
    }
}

void TransformMoveSliderUI::HideTutorialHand() {
    HideAll(tutorialGuiAnims);
    for (AnimatedObject* anim : tutorialAnims)
        if (anim) anim->Disable();
}

void TransformMoveSliderUI::SimpleTutorialSecondTutorialSteep(int) {
    // Set before hiding, so that a board shown during the tutorial can't bring the slider back.
    isInSimpleTutorial = true;
    Hide();
    // Only the first such event counts.
    SimpleTutorial::ShowSecondTutorialSteepEvent.Unsubscribe(this,
                                                             &TransformMoveSliderUI::SimpleTutorialSecondTutorialSteep);
}

void TransformMoveSliderUI::SimpleTutorialHideTutorial() {
    // Must be cleared before BoardShow, which would otherwise return at once and leave everything
    // hidden.
    isInSimpleTutorial = false;
    if (const auto* boards = BoardManager::Instance()) BoardShow(boards->currentBoard);
    SimpleTutorial::HideTutorialEvent.Unsubscribe(this, &TransformMoveSliderUI::SimpleTutorialHideTutorial);
}

DESCRIBE(TransformMoveSliderUI, Component) {
    FIELDS(hideWhenMoveDisbaled, hideGuiAnims, useCurrentValue, slider, middleObject, middleObjectRotMax,
           middleObjectUseCurretRotation, sliderIconToRevert, tutorialGuiAnims, tutorialAnims);
    OPERATIONS(Show, Hide);
}
