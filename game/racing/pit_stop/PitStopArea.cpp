/*
 * Watches the racers' progress during a race and acts once on each that reaches this point: it
 * marks the racer as in or out of the pit area, raises the wheel event if wanted, and starts a
 * routine that changes its speed factor over a distance. For the player it also changes the
 * steering band and the slider. The component sleeps until a run starts, and again once the race
 * animation stops.
 */
#include "game/racing/pit_stop/PitStopArea.h"

#include "game/core/flow/GameManager.h"
#include "game/level/RunStart.h"
#include "game/racing/pit_stop/PitStopPositions.h"
#include "game/racing/steering/TransformMoveSliderUI.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void PitStopArea::OnStart() {
    // An end area always brings racers back to full speed, whatever the scene has set.
    if (itsEndArea) pitStopSpeedMultiplier = 1;
    SetEnabled(false);
    AtRunStart(this, &PitStopArea::GameplayStart);
}

void PitStopArea::GameplayStart() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    tmoi = vehicle ? vehicle->Get<TransformMoveOnInput>() : nullptr;
    // Without a steerable vehicle the area stays disabled, so no racer is handled here.
    if (!tmoi) return;
    // Read before any racer passes here, as TargetBand returns to these values.
    defaults = tmoi->CurrentBand();
    SetEnabled(true);
}

bool PitStopArea::IsPlayerOnPitStopArea() const {
    return std::ranges::any_of(firedForPlayers, [](const BaseAnimController* racer) {
        return racer && racer->itsPlayer() && racer->isInPitStopArea;
    });
}

/// One racer in a step.
void PitStopArea::OnPhysicsStep() {
    const GameplayAnimController* race = PitStopPositions::gameplayAnim;
    if (!race || !race->isPlayingAnim) {
        SetEnabled(false);
        StopRoutines();
        return;
    }
    for (BaseAnimController* racer : PitStopPositions::players) {
        // The position is a percentage: 35 is reached at a progress of 0.35. Comparing with >=
        // also catches a racer that jumped past it.
        const bool isThere = racer && racer->CurrentNormalizedTimeIgnoredStartTime >= position * 0.01f;
        if (isThere && !std::ranges::count(firedForPlayers, racer, &Ref<BaseAnimController>::Get)) return Pass(*racer);
    }
}

void PitStopArea::Pass(BaseAnimController& racer) {
    // Asked before the racer joins the list, so the answer covers only those who passed earlier.
    racer.SetPitStopArea(!itsEndArea, IsPlayerOnPitStopArea());
    firedForPlayers.emplace_back(&racer);
    if (preparePitSpotWheels) OnPreparePitStopWheels.Raise(&racer);
    auto* slider = GameManager::inGameplay && racer.itsPlayer() ? TransformMoveSliderUI::Instance() : nullptr;
    if (slider && hideGameplaySlider) slider->Hide();
    // Comes after Hide, so showing wins at an end area that has both flags set.
    if (slider && itsEndArea) slider->Show(false, false);
    StartRoutine(LerpByTargetDistance(&racer));
}

TransformMoveOnInput::Band PitStopArea::TargetBand() const {
    if (itsEndArea || targetMoveRangeMinMax < 0) return defaults;
    return {targetMoveRangeMinMax, targetSpeedMultiplier};
}

// Takes a Ref by value because the routine goes on after Pass has returned.
Routine PitStopArea::LerpByTargetDistance(Ref<BaseAnimController> racer) {
    const float way = distanceToSetTargetValues;
    if (racer->itsPlayer() && tmoi) {
        tmoi->ChangeBand(TargetBand(), racer->Host(), way, !itsEndArea);
        if (way <= 0.001f) co_return;
    }
    const Vector3 start = racer->Position();
    const float startFactor = racer->pitStopSpeedFactor;
    for (float driven = 0; driven < way;) {
        // From 1 to 0.5 over 2 metres, the factor is 0.75 after 1 metre, measured straight from
        // the start.
        racer->pitStopSpeedFactor = Lerp(startFactor, pitStopSpeedMultiplier, driven / way);
        driven = Distance(start, racer->Position());
        co_await EndOfFrame();
    }
    // The loop ends before its blend reaches the target, so the exact value is set here; a
    // distance of 0 comes straight to this line.
    racer->pitStopSpeedFactor = pitStopSpeedMultiplier;
}

DESCRIBE(PitStopArea, GameplayAnimPositioner) {
    FIELDS(preparePitSpotWheels, hideGameplaySlider, itsEndArea, distanceToSetTargetValues, targetMoveRangeMinMax,
           targetSpeedMultiplier, pitStopSpeedMultiplier);
}
