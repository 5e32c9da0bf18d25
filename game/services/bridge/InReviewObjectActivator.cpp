/*
 * Polls the plugin binding for the review state and brings the scene's objects, scales and events
 * in line with it. A check runs at the start and then after each interval. The component switches
 * itself off at the first answer of not in review, or once its count of checks is used up.
 */
#include "game/services/bridge/InReviewObjectActivator.h"

#include "engine/core/Clock.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void InReviewObjectActivator::OnStart() {
    // Must come before the first Check, because Apply may overwrite these scales.
    for (ReviewScale& scale : reviewScales)
        if (scale.trans) scale.defaultScale = scale.trans->LocalScale();
    Check();
}

void InReviewObjectActivator::OnUpdate() {
    if (nextCheckTime < Clock::Time()) Check();
}

void InReviewObjectActivator::Check() {
    nextCheckTime = Clock::Time() + checkInterval;
    const bool inReview = TQPluginsBinding::IsInReview();
    Apply(inReview);
    // With a checkCount of 5, the fifth answer of in review brings it to 0 and ends the polling.
    if (inReview && --checkCount > 0) return;
    SetEnabled(false);
}

void InReviewObjectActivator::Apply(bool inReview) {
    // The start value -1 equals neither answer, so the first one is applied even when it is false;
    // repeats raise no event.
    if (std::exchange(checkState, int(inReview)) == int(inReview)) return;
    for (const ReviewScale& scale : reviewScales)
        if (scale.trans) scale.trans->SetLocalScale(inReview ? scale.inReviewScale : scale.defaultScale);
    for (SceneObject* object : objectsToDisableIfInReview)
        if (object) object->SetActive(!inReview);
    for (SceneObject* object : objectsToEnableIfInReview)
        if (object) object->SetActive(inReview);
    (inReview ? OnReviewEnabled : OnReviewDisabled).Raise();
}

DESCRIBE(InReviewObjectActivator::ReviewScale) {
    FIELDS(trans, inReviewScale);
}
DESCRIBE(InReviewObjectActivator, Component) {
    FIELDS(objectsToEnableIfInReview, objectsToDisableIfInReview, reviewScales, OnReviewEnabled, OnReviewDisabled,
           checkInterval, checkCount);
}
