#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

/// A hidden control for recording footage: a swipe with two fingers goes to the next level, to the one before, or
/// brings coins.
class TwoFingerSwipeDetector : public engine::Component {
public:
    enum class GestureState : int32_t { Idle, Tracking, WaitingForRelease };

    float minimumSwipeDistance = 120;  ///< pixels, of both fingers on average; each must come half as far
    float directionAgreement = 0.7f;   ///< least cosine between the ways of the fingers
    bool marketingModeEnabled = true;

    GestureState state = GestureState::Idle;
    int firstFingerId = -1, secondFingerId = -1;
    engine::Vector2 firstFingerStartPosition, secondFingerStartPosition;  ///< pixels

    void SetMarketingModeEnabled(bool enabled);
    /// True when it was a swipe and has done its work.
    bool TryRecognizeTwoFingerSwipe(engine::Vector2 firstDelta, engine::Vector2 secondDelta);
    bool TriggerSwipe(engine::Vector2 swipeDelta);
    void OnTwoFingerSwipeRight();
    void OnTwoFingerSwipeLeft();
    void OnTwoFingerSwipeUp();

    void OnCreate() override;
    void OnUpdate() override;

private:
    using Touches = std::vector<engine::Touch>;

    void ResetGesture();
    void StartTracking(const Touches& touches);
    void Track(const Touches& touches);
};
