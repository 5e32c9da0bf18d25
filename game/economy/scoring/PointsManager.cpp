/*
 * Measures a run and turns it into coins. While the component is enabled, each frame adds the
 * body's spin to sums of degrees, lets a running streak grow and reports changed turn counts;
 * speed, distances and hits come in through calls from outside. Turns, speed and distances go to
 * the notification queue, which pays them later, while streaks and hits go to the result page
 * directly. ChangeTargetTrans has to supply a body before StartCheckingPoints can enable the
 * tracking; the end of gameplay switches it off.
 */
#include "game/economy/scoring/PointsManager.h"

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/physics/Body.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/BonusLevelCoin.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/HitPointAnim.h"

using namespace engine;

void PointsManager::OnStart() {
    if (notificationAnim) notificationAnimSpeed = notificationAnim->speed;
    if (auto* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &PointsManager::GameplayStarted);
        game->OnGameplayStop.Subscribe(this, &PointsManager::GameplayStopped);
    }
    if (driftNotificationTxtLabel) driftNotificationTxtLabel->SetText(PointLabelString(StreakType(), true));
    SetEnabled(false);
}

void PointsManager::GameplayStopped() {
    SetEnabled(false);
    // EndStreak does not ask whether the component is enabled, so a streak still open at the stop
    // is closed and paid.
    EndStreak();
    if (notificationAnim && notificationAnim->show) notificationAnim->Hide();
}

void PointsManager::ChangeTargetTrans(Body* target) {
    // Both are set together because TrackTurns checks the body alone and then uses its host.
    targetRigid = target;
    targetParent = target ? target->Host() : nullptr;
}

void PointsManager::StartCheckingPoints() {
    if (targetRigid) SetEnabled(true);
}

void PointsManager::OnUpdate() {
    TrackTurns();
    GrowStreak();
    NotifyTurns();
}

void PointsManager::AddToPage(int points) {
    if (auto* results = ResultScreenManager::Instance()) results->AddTotalReward(points);
}

// Turns

void PointsManager::TrackTurns() {
    if (!targetRigid || !Scores(PointsType::barrelRolls)) return;
    const Vector3 spin = targetRigid->Spin();
    const Vector3 axis = Normalized(targetParent->DirectionToLocal(spin));
    // The spin is in radians per second: half a turn a second, all about the local z axis, adds
    // 3.6 degrees of roll in a frame of 0.02 seconds.
    const float degrees = spin.Length() * ToDegrees * Clock::FrameTime();
    const float roll = axis.z * degrees, flip = axis.x * degrees;
    (roll < 0 ? sumOfRotationBarrelRollLeft : sumOfRotationBarrelRollRight) += std::fabs(roll);
    (flip < 0 ? sumOfRotationFrontFlip : sumOfRotationBackFlip) += std::fabs(flip);
}

void PointsManager::NotifyTurns() {
    if (GameManager::liveOps) return;
    // All counts are those of this frame: a reset below shows from the next one on.
    const auto turns = [this](float sum) { return float(RoundToInt(sum / value360f)); };
    // Rounding lets a turn count from about half of it: 190 degrees give 1, 550 give 2. Each
    // direction is rounded alone, so 170 left and 170 right give 0.
    const float rolls = turns(sumOfRotationBarrelRollLeft) + turns(sumOfRotationBarrelRollRight);
    const float frontFlips = turns(sumOfRotationBackFlip);  // the nose goes down
    const float backFlips = turns(sumOfRotationFrontFlip);
    // A roll wipes the degrees of the flips and a flip those of the rolls, so a half-finished turn
    // of one is not carried past the other.
    if (NotifyTurns(PointsType::barrelRolls, rolls)) sumOfRotationFrontFlip = sumOfRotationBackFlip = 0;
    // Kept in a variable so that both kinds of flip are checked in the same frame; with both calls
    // joined by ||, a success of the first would leave out the second.
    const bool isFlip = NotifyTurns(PointsType::frontFlips, frontFlips);
    if (NotifyTurns(PointsType::backFlips, backFlips) || isFlip)
        sumOfRotationBarrelRollLeft = sumOfRotationBarrelRollRight = 0;
}

bool PointsManager::NotifyTurns(PointsType type, float turns) {
    const int count = RoundToInt(turns);
    if (count == Points(type)) return false;
    Points(type) = count;
    // The notice carries the worth of one turn, not of the whole count, since the queue multiplies
    // a row of one kind itself.
    ShowPointsNotification(type, RoundToInt(Factor(type)));
    return true;
}

// Streaks

void PointsManager::StartAddAirTimePoints() {
    if (useAirTimeInsteadDrift && Scores(PointsType::airTime)) StartStreak();
}

void PointsManager::AddDriftPoints() {
    if (!useAirTimeInsteadDrift && !GameManager::liveOps) StartStreak();
}

void PointsManager::StartStreak() {
    if (!IsEnabled() || drifting) return;
    drifting = true;
    // The hide of the last streak may still be pending and would close the panel during this one.
    CancelCalls(&PointsManager::HideDriftNotification);
}

void PointsManager::GrowStreak() {
    if (!drifting) return;
    // At 4 points a second and a threshold of 10, a streak has to last more than 2.5 seconds to be
    // shown.
    currentDriftPoints += Clock::FrameTime() * driftPointsMultiuplier;
    if (currentDriftPoints <= driftPointsThreshold) return;
    ShowDriftNotification();
    if (driftNotificationTxtValue)
        driftNotificationTxtValue->SetText(ToText(currentDriftPoints * Factor(StreakType()), stringForamt));
}

void PointsManager::StopAirTimePoints() {
    if (useAirTimeInsteadDrift) EndStreak();
}

void PointsManager::CancelDrift() {
    if (!useAirTimeInsteadDrift) EndStreak();
}

void PointsManager::EndStreak() {
    if (!drifting) return;
    drifting = false;
    if (currentDriftPoints > driftPointsThreshold)
        totalDriftPoints += currentDriftPoints * (useAirTimeInsteadDrift ? Factor(PointsType::airTime) : 1);
    currentDriftPoints = 0;
    // Cancelling an older call first leaves a single hide pending, and the delay of a second keeps
    // the final value readable.
    CancelCalls(&PointsManager::HideDriftNotification);
    CallAfter(1, &PointsManager::HideDriftNotification);
    AddToPage(RoundToInt(totalDriftPoints));  // each streak pays those before it once more
}

void PointsManager::ShowDriftNotification() {
    // GrowStreak calls this in each frame beyond the threshold; the show flag keeps the panel and
    // its sound from starting again.
    if (!driftNotificationAnim || driftNotificationAnim->show || !Scores(StreakType())) return;
    if (driftNotificationTxtLabel)  // the player may have changed the language
        driftNotificationTxtLabel->SetText(PointLabelString(StreakType(), true));
    if (driftNotificationTxtValue) driftNotificationTxtValue->SetText("");
    driftNotificationAnim->Show();
    PlaySfx(SfxManager::ClipType::pointsShow);
}

void PointsManager::HideDriftNotification() {
    if (!driftNotificationAnim || !driftNotificationAnim->show) return;
    driftNotificationAnim->Hide();
    PlaySfx(SfxManager::ClipType::pointsHide);
}

// Speed and distances

void PointsManager::AddJumpSpeedPoints(float speedInKMPH) {
    // In live ops this scores only while no LiveOpsManager exists, and the points then also go to
    // the coins of the bonus level.
    if ((GameManager::liveOps && LiveOpsManager::IsInstanceExists()) || !Scores(PointsType::jumpSpeed)) return;
    const int points = RoundToInt(Factor(PointsType::jumpSpeed) * speedInKMPH);
    Points(PointsType::jumpSpeed) = points;
    ShowPointsNotification(PointsType::jumpSpeed, points);
    if (GameManager::liveOps) BonusLevelCoin::AddTotalCoins(points);
}

void PointsManager::AddDistancePoints(float meters) {
    AddDistance(PointsType::landingDistance, meters, addedLandingDistance);
}

void PointsManager::AddTotalDistancePoints(float meters) {
    AddDistance(PointsType::totalDistance, meters, addedTotalDistance);
}

void PointsManager::AddDistance(PointsType type, float meters, bool& wasAdded) {
    if (GameManager::liveOps || wasAdded || !Scores(type)) return;
    // The flag belongs to the caller and makes a distance pay once; GameplayStarted clears the one
    // for the total distance. A kind that does not score returns before its flag is set.
    wasAdded = true;
    Points(type) = RoundToInt(Factor(type) * meters);
    ShowPointsNotification(type, Points(type));
}

// Hits

void PointsManager::ShowHitNotification(const Vector3& hitPos, int points, bool showNotifWithCoinsMultiplier,
                                        bool canUseNegativePoints) {
    if (FinishTarget::IsDone || !Scores(PointsType::hit) || !GameManager::inGameplay) return;
    int& sum = Points(PointsType::hit);
    // A hit without a usable number draws one: a factor of 100 gives about 50 to 150.
    if (!canUseNegativePoints && points < 1)
        points = RoundToInt(Factor(PointsType::hit) * Random::Shared().Range(0.5f, 1.5f));
    sum += points;
    // The sum stops at 0 while the page is still sent the full loss: a sum of 30 and a hit of -50
    // leave 0 here and send -50.
    if (points < 0 && sum < 0) sum = 0;
    if (auto* results = ResultScreenManager::Instance()) results->AddTotalReward(points, canUseNegativePoints);
    if (GameManager::liveOps) BonusLevelCoin::AddTotalCoins(points);
    PopUpHit(hitPos, points, showNotifWithCoinsMultiplier);
    if (ProjectTypeHelper::Is({Edition29, Edition31, Edition36, Edition42})) return;
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(SfxManager::ClipType::crashCoins, 0.4f, 1);
}

void PointsManager::ShowHitNotification(const Vector3& hitPos, bool showNotifWithCoinsMultiplier) {
    if (!Scores(PointsType::hit) || !GameManager::inGameplay) return;
    // The draw from 0 to below 2 adds either 0 or 5, so a factor of 50 gives 50 or 55.
    const int points = RoundToInt(Factor(PointsType::hit)) + 5 * Random::Shared().Range(0, 2);
    Points(PointsType::hit) += points;
    AddToPage(points);
    if (GameManager::liveOps) BonusLevelCoin::AddTotalCoins(points);
    PopUpHit(hitPos, points, showNotifWithCoinsMultiplier);
    PlaySfx(SfxManager::ClipType::crashCoins);
}

void PointsManager::PopUpHit(const Vector3& hitPos, int points, bool showNotifWithCoinsMultiplier) {
    const int count = int(hitNotificationAnimBuffer.size());
    // The first label stays unused, so four labels run 1, 2, 3 and back to 1. With one label the
    // remainder below would divide by zero, and with none the index would point past the end.
    if (count < 2) return;
    hitNotificationAnimBufferIndex = hitNotificationAnimBufferIndex % (count - 1) + 1;
    HitPointAnim* label = hitNotificationAnimBuffer[hitNotificationAnimBufferIndex];
    const GameManager* game = GameManager::Instance();
    if (!label || !game) return;
    // Only the text grows by the multiplier, since the callers have paid already: at 0.5, 100
    // points read as 150.
    if (showNotifWithCoinsMultiplier && CarParameterManager::IsInstanceExists())
        points = RoundToInt((GameManager::CoinsMultiplier() + 1) * float(points));
    label->Show(game->GetWorldToCanvasPosition(hitPos).XY(), ToText(points, stringForamt), false, false);
}

// The values index the PerType arrays, whose size comes from none, so a new kind needs its place
// before none and a label key at the same position.
ENUM(PointsManager::PointsType, barrelRolls, frontFlips, backFlips, airTime, jumpSpeed, landingDistance, totalDistance,
     hit, drift, none);

DESCRIBE(PointsManager, Component) {
    FIELDS(pointTypeLabelsKeys, pointsToCoinsFactor, enabledPointsType, currentPoints, notSkippablePointsTypes,
           useAirTimeInsteadDrift, driftPointsThreshold, driftPointsMultiuplier, value360f, stringForamt,
           notificationTxtLabel, notificationTxtValue, notificationAnim, driftNotificationTxtLabel,
           driftNotificationTxtValue, driftNotificationAnim, hitNotificationAnimBuffer);
}
