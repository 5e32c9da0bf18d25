/*
 * Scores hits on the finish flag and animates it. Events from FinishFlagTrigger2D arrive here, are
 * turned into a star count by height or taken as given, and enable the star animations. Each frame
 * the flag cycles its frames and slides towards the car, or towards the highest scored hit once
 * there is one.
 */
#include "game/vehicles/track_2d/FinishFlag2D.h"

#include "engine/core/Clock.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/track_2d/FinishFlagTrigger2D.h"

using namespace engine;

void FinishFlag2D::OnStart() {
    ReachedStars = 0;
    FinishFlagTrigger2D::OnFlagHittedEvent.Subscribe(this, &FinishFlag2D::OnFlagHittedEvent);
    FinishFlagTrigger2D::OnFlagForceStarsEvent.Subscribe(this, &FinishFlag2D::OnFlagForceStarsEvent);
    if (const auto* car = CarController::Instance()) targetParent = car->Host();
    useMoveAnim = flagParent && targetParent;
    if (!useMoveAnim && flagFrames.empty()) SetEnabled(false);
}

float FinishFlag2D::GetLocalTargetY(bool overrideByStarPos) const {
    if (overrideByStarPos && useStarHitPosition) return startHitPosition;
    const Vector3 car = targetParent ? targetParent->Position() : Vector3();
    // The car's height is converted into the space of flagParent's parent, since Slide writes a
    // local position there.
    const SceneObject* pole = flagParent ? flagParent->Parent() : nullptr;
    return Clamp(pole ? pole->PointToLocal(car).y : car.y, minLocalFlagY, maxLocalFlagY);
}

// Stars

int FinishFlag2D::StarsAt(float height) const {
    const auto reaches = [&](const SceneObject* star) { return star && height >= star->LocalPosition().y; };
    // Tested from the top down, and an unset star never counts. With stars at 10, 20 and 30, a
    // height of 25 gives 2.
    return reaches(positionStar3) ? 3 : reaches(positionStar2) ? 2 : reaches(positionStar1) ? 1 : 0;
}

void FinishFlag2D::OnFlagHittedEvent() {
    if (ReachedStars >= 3) return;
    const float height = GetLocalTargetY(false);
    if (!useStarHitPosition || height > startHitPosition) startHitPosition = height;
    useStarHitPosition = true;
    OnFlagForceStarsEvent(StarsAt(height));
}

void FinishFlag2D::OnFlagForceStarsEvent(int reachedStars) {
    // The count can only grow, so a repeated or lower hit changes nothing.
    if (reachedStars <= ReachedStars || reachedStars > 3) return;
    ReachedStars = reachedStars;
    const Anims* animsOfStars[] = {&animsStar1, &animsStar2, &animsStar3};
    for (int star = reachedStars; star-- > 0;)
        for (const auto& anim : *animsOfStars[star]) anim->Enable();
}

// The flag

void FinishFlag2D::OnUpdate() {
    if (!flagFrames.empty()) Wave();
    if (useMoveAnim) Slide();
}

void FinishFlag2D::Wave() {
    timeFactor += Clock::FrameTime() * flagFrameSpeed;
    // Wraps before reaching 1, which keeps the index in range: with 4 frames, 0.99 gives 3.
    if (timeFactor > 0.99999f) timeFactor = 0.00001f;
    const int shown = TruncateToInt(timeFactor * float(flagFrames.size()));
    for (int i = 0; i < int(flagFrames.size()); ++i) flagFrames[i]->SetActive(i == shown);
}

void FinishFlag2D::Slide() {
    Vector3 place = flagParent->LocalPosition();
    // Covers a share of the remaining way: 0.02 s at speed 5 is a tenth, so the flag slows down as
    // it arrives.
    place.y = Lerp(place.y, GetLocalTargetY(true), Clock::FrameTime() * flagMoveSpeed);
    flagParent->SetLocalPosition(place);
}

DESCRIBE(FinishFlag2D, Component) {
    FIELDS(flagFrameSpeed, flagFrames, flagMoveSpeed, flagParent, minLocalFlagY, maxLocalFlagY, positionStar1,
           positionStar2, positionStar3, animsStar1, animsStar2, animsStar3);
}
