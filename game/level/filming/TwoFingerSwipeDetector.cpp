/*
 * Turns two-finger swipes into level changes or coins with a state machine that OnUpdate advances
 * each frame. Idle waits for exactly two fingers and stores their ids and starting points.
 * Tracking compares their positions with those points until a swipe fires, a finger lifts or the
 * number of touches changes. WaitingForRelease then ignores input until the screen is empty, which
 * keeps one swipe from firing again while the fingers stay down.
 */
#include "game/level/filming/TwoFingerSwipeDetector.h"

#include "engine/text/Format.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/utils/InputWrapper.h"
#include "game/economy/store/CoinsStorePanel.h"

using namespace engine;

// A device without a touchscreen gives an empty list, the same as no fingers down.
static std::vector<Touch> CurrentTouches() {
    const TouchDevice* screen = Input::Touchscreen();
    return screen ? screen->touches : std::vector<Touch>();
}

static bool IsOver(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

void TwoFingerSwipeDetector::OnCreate() {
    Input::multiTouch = InputWrapper::multiTouchEnabled = true;
    // The fingers whose swipe loaded this scene may still be down.
    if (!CurrentTouches().empty()) state = GestureState::WaitingForRelease;
}

void TwoFingerSwipeDetector::SetMarketingModeEnabled(bool enabled) {
    marketingModeEnabled = enabled;
    // Drops a half-made gesture, so none carries over from one mode to the other.
    ResetGesture();
}

void TwoFingerSwipeDetector::ResetGesture() {
    state = GestureState::Idle;
    firstFingerId = secondFingerId = -1;
    firstFingerStartPosition = secondFingerStartPosition = {};
}

void TwoFingerSwipeDetector::OnUpdate() {
    if (!marketingModeEnabled) return ResetGesture();
    const Touches touches = CurrentTouches();
    switch (state) {
        case GestureState::Idle:
            return StartTracking(touches);
        case GestureState::Tracking:
            return Track(touches);
        case GestureState::WaitingForRelease:
            if (touches.empty()) ResetGesture();
    }
}

void TwoFingerSwipeDetector::StartTracking(const Touches& touches) {
    // A touch that ends in this very frame cannot begin a gesture.
    if (touches.size() != 2 || std::ranges::any_of(touches, IsOver)) return;
    firstFingerId = touches[0].id;
    secondFingerId = touches[1].id;
    firstFingerStartPosition = touches[0].position;
    secondFingerStartPosition = touches[1].position;
    state = GestureState::Tracking;
}

void TwoFingerSwipeDetector::Track(const Touches& touches) {
    // Fingers are matched by id, so their order in the list may change between frames.
    const auto first = std::ranges::find(touches, firstFingerId, &Touch::id);
    const auto second = std::ranges::find(touches, secondFingerId, &Touch::id);
    const bool areBothThere = touches.size() == 2 && first != touches.end() && second != touches.end();
    // The order of the tests matters: the iterators may be read only once both fingers are known
    // to be there, and the swipe is tried before the lift so that one completed in the last frame
    // still counts.
    if (!areBothThere ||
        TryRecognizeTwoFingerSwipe(first->position - firstFingerStartPosition,
                                   second->position - secondFingerStartPosition) ||
        IsOver(*first) || IsOver(*second))
        state = GestureState::WaitingForRelease;
}

bool TwoFingerSwipeDetector::TryRecognizeTwoFingerSwipe(Vector2 firstDelta, Vector2 secondDelta) {
    // At the default 120 pixels each finger must move at least 60, so one resting finger and one
    // moving finger make no swipe.
    if (std::min(firstDelta.Length(), secondDelta.Length()) < minimumSwipeDistance * 0.5f) return false;
    // A cosine of 0.7 allows about 45 degrees between the fingers; a pinch, with opposite
    // directions near -1, fails.
    if (Dot(Normalized(firstDelta), Normalized(secondDelta)) < directionAgreement) return false;
    const Vector2 average = (firstDelta + secondDelta) * 0.5f;
    // Moves of (130, 0) and (100, 20) average (115, 10), which is too short at 120; once the first
    // reaches (150, 0) the average is (125, 10) and the swipe fires to the right.
    return average.Length() >= minimumSwipeDistance && TriggerSwipe(average);
}

bool TwoFingerSwipeDetector::TriggerSwipe(Vector2 swipeDelta) {
    Log::Info(Format("Swipe delta: ({0:F2}, {1:F2})", swipeDelta.x, swipeDelta.y, Locale::Invariant()));
    // The longer axis decides, and a tie counts as vertical. A downward move returns false, so
    // Tracking goes on and the fingers can still turn it into another swipe.
    if (std::fabs(swipeDelta.x) > std::fabs(swipeDelta.y))
        swipeDelta.x > 0 ? OnTwoFingerSwipeRight() : OnTwoFingerSwipeLeft();
    else if (swipeDelta.y > 0)
        OnTwoFingerSwipeUp();
    else
        return false;
    return true;
}

/// The first level has none before it: it starts anew.
static void PlayNeighbourLevel(int step) {
    auto* levels = LevelSelectController::Instance();
    auto* game = GameManager::Instance();
    if (!levels || !game) return;
    // Only the lower end is held here: a step of -1 from level 0 stays at 0.
    levels->SetCurrentLevel(std::max(levels->CurrentSelectedLevelIndex() + step, 0));
    game->SetAttemptsPerLevel(0);
    game->RestartLevel();
}

void TwoFingerSwipeDetector::OnTwoFingerSwipeRight() {
    Log::Info("SWIPE RIGHT");
    PlayNeighbourLevel(1);
}

void TwoFingerSwipeDetector::OnTwoFingerSwipeLeft() {
    Log::Info("SWIPE LEFT");
    PlayNeighbourLevel(-1);
}

void TwoFingerSwipeDetector::OnTwoFingerSwipeUp() {
    Log::Info("SWIPE UP");
    // Without a store no coins come, yet the gesture still counts as done.
    if (auto* store = CoinsStorePanel::Instance()) store->AddRewardPack("coinsPack3");
}

DESCRIBE(TwoFingerSwipeDetector, Component) {
    FIELDS(minimumSwipeDistance, directionAgreement, marketingModeEnabled);
    OPERATIONS(SetMarketingModeEnabled);
}
