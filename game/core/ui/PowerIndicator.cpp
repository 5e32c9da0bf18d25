/*
 * Moves a needle along curves of time, freezes it when the run begins and turns its place into
 * `power`. A power of exactly 1 shows the reward and pays the coins worked out at the start. Board
 * changes show and hide the panel. In Edition27 it subscribes to neither event, so showing and
 * stopping are left to calls from outside.
 */
#include "game/core/ui/PowerIndicator.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/DebugController.h"

using namespace engine;

void PowerIndicator::OnStart() {
    SetPerfectHitCoins();
    // With the HUD off it is disabled before it subscribes, so neither the needle nor the handlers
    // run.
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED)) {
        if (rectAnim) rectAnim->Hide();
        SetEnabled(false);
        return;
    }
    if (useSpeedPerLevelCurve) speed = speedPerLevelCurve.Evaluate(float(LevelSelectController::CurrentLevelIndex()));
    if (ProjectTypeHelper::Is({Edition27})) return;  // the pre-gameplay board leads it there
    GameManager::Instance()->OnGameplayStart.Subscribe(this, &PowerIndicator::HandleGameplayStart);
    BoardManager::Instance()->OnBoardShow.Subscribe(this, &PowerIndicator::HandleBoardShow);
    ForceShow();
}

void PowerIndicator::SetPerfectHitCoins() {
    auto* upgrades = CarParameterManager::Instance();
    const int price = upgrades ? upgrades->GetCurrentMaxUpgradePrice() : 0;
    // A quarter of the price, rounded down to tens by the integer division: 1250 / 40 is 31, which
    // gives 310. At 400 the result is 100, so the two cases meet.
    perfectHitCoins = price < 400 ? 100 : price / 40 * 10;
    if (!perfectHitRewardAnim) return;
    if (auto* label = perfectHitRewardAnim->Below<UiText>(Inactive::Include))
        label->SetText("+" + std::to_string(perfectHitCoins));
    perfectHitRewardAnim->HideImmediately();
}

void PowerIndicator::OnUpdate() {
    if (gameplayStarted) return;
    // `t` is not wrapped, so the needle keeps swinging only if the curves repeat past their end.
    t += Clock::FrameTime() * speed;
    currentAngle = angleCurve.Evaluate(t);
    MoveNeedle();
    if (powetTxt) {
        CalculatePower();
        // Whole tens while the needle moves: 0.87 reads 90%. The caught value is shown to the
        // percent in HandleGameplayStart.
        powetTxt->SetText(std::to_string(RoundToInt(power * 10) * 10) + "%");
    }
    // The gradient covers 0 to 1, so here the time is wrapped.
    if (changeImageColor && imageToColorChange) imageToColorChange->color = colorCurve.Evaluate(Repeat(t, 1));
}

void PowerIndicator::MoveNeedle() {
    if (!changePosition) {
        if (indicator) indicator->SetLocalAngles({0, 0, currentAngle});
        return;
    }
    currPosition = Lerp(minPos, maxPos, positionNormalizeCurve.Evaluate(t));
    // Set before the second movement is added, which is what keeps this object on the first one.
    if (indicatorXOnly) indicatorXOnly->SetLocalPosition(currPosition);
    if (addChangePosition2) currPosition += Lerp(minPos2, maxPos2, positionNormalizeCurve2.Evaluate(t));
    if (indicator) indicator->SetLocalPosition(currPosition);
}

void PowerIndicator::CalculatePower() {
    float share = 0;
    if (powerFromCurve) {
        share = Clamp01(powerCurve.Evaluate(t));
    } else {
        const float end = std::fabs(angleCurve.Evaluate(1));
        // The share is 1 at angle 0 and falls to 0 at the angle the curve has at time 1: with an
        // end of 60 degrees, 15 degrees gives 0.75. An end of 0 would divide by zero and counts as
        // a full share.
        share = end > 0 ? std::min(1.0f, std::fabs((end - std::fabs(angleCurve.Evaluate(t))) / end)) : 1;
    }
    // With the default limits 0.5 and 1.02, a share of 0.75 gives 0.89, and shares from about
    // 0.962 up are clamped to 1.
    power = Clamp(minPower + (maxPower - minPower) * share, 0.1f, 1.0f);
}

void PowerIndicator::HandleGameplayStart() {
    // Stops OnUpdate, so `t` and the needle stay where the power is read.
    gameplayStarted = true;
    CalculatePower();
    if (powetTxt) powetTxt->SetText(std::to_string(RoundToInt(power * 100)) + "%");
    // The clamp returns exactly 1 for a perfect hit, which makes the comparison of floats hold.
    if (power != 1) return;
    if (perfectHitRewardAnim) perfectHitRewardAnim->Show();
    if (auto* coins = CoinsManager::Instance()) coins->AddCoins(perfectHitCoins, true, true);
}

void PowerIndicator::HandleBoardShow(BoardManager::Board board) {
    if (board == BoardManager::Board::playMenu) return ForceShow();
    if (board == BoardManager::Board::characterFirstChoose) {
        if (rectAnim) rectAnim->HideImmediately();  // the menu was never seen: nothing slides away
        return;
    }
    if (board != BoardManager::Board::gamePlay) {
        if (rectAnim) rectAnim->Hide();
        return;
    }
    if (disableImmediatelyOnGameplayStart) disableImmediatelyOnGameplayStart->SetActive(false);
    // The routine goes on even if the object is hidden meanwhile, so both panels still get their
    // Hide.
    StartRoutine(HideLater(), "", WhenHidden::GoOn);
}

Routine PowerIndicator::HideLater() {
    // Real time, so a slowed game clock does not hold the panels longer: the dial leaves after 1.2
    // s, the reward after 1.7 s.
    co_await RealSeconds(1.2);
    if (rectAnim) rectAnim->Hide();
    co_await RealSeconds(0.5);
    if (perfectHitRewardAnim) perfectHitRewardAnim->Hide();
}

void PowerIndicator::ForceShow() {
    if (rectAnim) rectAnim->Show();
}

void PowerIndicator::ForceStop() {
    HandleGameplayStart();
    HandleBoardShow(BoardManager::Board::gamePlay);
}

DESCRIBE(PowerIndicator, Component) {
    FIELDS(minPower, maxPower, indicator, indicatorXOnly, powerFromCurve, powerCurve, angleCurve, speed,
           useSpeedPerLevelCurve, speedPerLevelCurve, powetTxt, rectAnim, perfectHitRewardAnim, changePosition,
           positionNormalizeCurve, minPos, maxPos, addChangePosition2, positionNormalizeCurve2, minPos2, maxPos2,
           changeImageColor, imageToColorChange, colorCurve, disableImmediatelyOnGameplayStart);
    OPERATIONS(ForceShow, ForceStop);
}
