/*
 * Handles the driving screen's cruise control switch, gear lever and gauges. The switch writes its
 * state straight to the game manager, while the lever keeps a state of its own and passes it to
 * the vehicle through a routine that waits until the vehicle stands. In the other direction, the
 * lever follows when the vehicle changes gear by itself. Gauges store a target and approach it
 * frame by frame, redrawing only while the two values differ.
 */
#include "game/delivery/driving/DrivingControls.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

// Cruise control

void CruiseControlButton::SetCruiseControl(bool state) {
    if (auto* game = TrainGameManager::Instance()) game->cruiseControllOn = state;
    if (enabledIndicator) enabledIndicator->SetActive(state);
}

void CruiseControlButton::SwitchCruiseControlState() {
    if (auto* sounds = SfxManager::Instance()) sounds->PlayButtonDownSound();
    const auto* game = TrainGameManager::Instance();
    // Without a game manager this comes out as false, so the indicator goes dark.
    SetCruiseControl(game && !game->cruiseControllOn);
    // Quick presses leave a single pending click, and it reads the state when it sounds, so it
    // answers the last press.
    CancelCalls(&CruiseControlButton::ActionWithDelay);
    CallAfter(0.2, &CruiseControlButton::ActionWithDelay);
}

void CruiseControlButton::ActionWithDelay() {
    const auto* game = TrainGameManager::Instance();
    if (auto* sounds = SfxManager::Instance(); sounds && game)
        sounds->PlaySound(game->cruiseControllOn ? SfxClipType::ticket1 : SfxClipType::ticket2);
}

// The gear lever

void BusGearbox::OnStart() {
    audioSource = Host()->Add<AudioSource>();
    ShowState(false);
}

/// Hidden under the finger, it doesn't hear that this is lifted.
void BusGearbox::OnEnable() {
    // The state flips only in ButtonUp, so an interrupted press puts the knob back where it was
    // before.
    if (std::exchange(isPressed, false)) ShowState(false);
}

/// A stop that was reached in reverse sends the vehicle on forwards.
void BusGearbox::OnUpdate() {
    const TrainContainer* vehicle = PlayersVehicle();
    // Equal flags mean a contradiction, since one says drive and the other reverse. While a gear
    // change is running that is expected, because the lever is ahead of the vehicle, so it is left
    // alone.
    if (!vehicle || gearChange.IsRunning() || currentStateD != vehicle->inReverseGear) return;
    currentStateD = !vehicle->inReverseGear;
    SetLights(currentStateD, !currentStateD);
    // Only the knob slides here. KnobRoutine would also block the input and set a gear that the
    // vehicle already has.
    StartRoutine(SlideKnob(currentStateD ? knobPos1 : knobPos0, 0.25f), "Knob", WhenHidden::GoOn);
}

void BusGearbox::ButtonDown() {
    isPressed = true;
    Play(sound05);
    SetLights(false, false);
    // Half way between both ends the lever shows neither gear. The routine started here would set
    // the old state again if the finger rests long enough, so holding the lever changes nothing.
    MoveKnob((knobPos0 + knobPos1) / 2, 0.1f);
}

void BusGearbox::ButtonUp() {
    isPressed = false;
    currentStateD = !currentStateD;
    ShowState(true);
}

void BusGearbox::ShowState(bool withSound) {
    SetLights(currentStateD, !currentStateD);
    MoveKnob(currentStateD ? knobPos1 : knobPos0, 0.25f);
    if (withSound) Play(currentStateD ? sound1 : sound0);
}

void BusGearbox::SetLights(bool drive, bool reverse) {
    if (d_on) drive ? d_on->Show() : d_on->Hide();
    if (r_on) reverse ? r_on->Show() : r_on->Hide();
}

void BusGearbox::Play(AudioClip* sound) {
    if (sound && audioSource && SfxManager::SfxEnabled()) audioSource->PlayOnce(sound);
}

void BusGearbox::MoveKnob(const Vector3& goal, float seconds) {
    // Two routines must not pull at the same knob. One that is stopped while it waits for rest
    // leaves the input blocked, and its successor releases it at its own end.
    StopRoutine("Knob");
    // The gear must follow behind a board too.
    gearChange = StartRoutine(KnobRoutine(goal, seconds), "Knob", WhenHidden::GoOn);
}

static bool IsRolling() {
    const TrainContainer* vehicle = PlayersVehicle();
    // Speed counts in both directions. Without a vehicle nothing rolls, which also ends the wait
    // in KnobRoutine.
    return vehicle && std::fabs(vehicle->currentSpeed) > 0.033f;
}

Routine BusGearbox::SlideKnob(Vector3 goal, float seconds) {
    if (!knobTrans) co_return;
    const Vector3 start = knobTrans->LocalPosition();
    // The knob is tested on each pass because it may vanish between two frames.
    for (float time = 0; time < seconds && knobTrans; time += Clock::FrameTime()) {
        knobTrans->SetLocalPosition(Lerp(start, goal, time / seconds));
        co_await NextFrame();
    }
    // The loop ends before the share reaches 1, so the last bit is set exactly.
    if (knobTrans) knobTrans->SetLocalPosition(goal);
}

Routine BusGearbox::KnobRoutine(Vector3 goal, float seconds) {
    co_await SlideKnob(goal, seconds);
    // The gear changes at rest.
    if (TrainContainer* vehicle = PlayersVehicle()) vehicle->gearShiftBlockInput = true;
    while (IsRolling()) co_await NextFrame();
    // The vehicle is fetched anew, as it may have been replaced or removed during the wait.
    if (TrainContainer* vehicle = PlayersVehicle()) {
        vehicle->gearShiftBlockInput = false;
        vehicle->SetReverse(!currentStateD);
    }
}

// Gauges

void CustomIndicator::OnUpdate() {
    if (currentValue != targetValue) UpdateValue();
}

void CustomIndicator::UpdateValue() {
    // Covers a share of the remaining way. With a factor of 8 and a frame of 0.02 s that is 16%:
    // from 0 towards 100 it goes to 16, then to 29.44.
    currentValue = Lerp(currentValue, targetValue, Clock::FrameTime() * updateFactor);
    // Without this snap the value would only creep closer, and OnUpdate would go on redrawing.
    if (std::fabs(targetValue - currentValue) < 0.01f) currentValue = targetValue;

    // The multiplier is already in the value, so `maxValue` and the lists of allowed values are in
    // multiplied units. With a multiplier of 2, a given 30 becomes 60, which is 0.6 of 100.
    const float share = currentValue / maxValue;
    if (textValue)
        textValue->SetText(ValueText() + (unitKey.empty() ? suffix : " " + LocalizeString::GetLocalize(unitKey)));
    // The bar has its own list, so it can step differently from the text. With 0, 50 and 100
    // allowed, a value of 70 fills half.
    if (fillImage)
        fillImage->fill =
            useOnlyAllowedValues ? FindClosestAllowedValue(allowedValuesFill, currentValue) / maxValue : share;
    if (rotateTrans) rotateTrans->SetLocalAngles(Lerp(rotation0, rotation1, share));
    if (useWarningObject && warningObjectAnim) warningObjectAnim->SetActive(share > warningObjectTreshold);
}

std::string CustomIndicator::ValueText() const {
    // Words go before the other two forms, and pick their entry from the text list even if
    // `useOnlyAllowedValues` is off. A table shorter than that list makes at() throw.
    if (useWordsInsteadOfValues)
        return allowedValuesTxtToWordsTable.at(size_t(FindIndexClosestAllowedValue(allowedValuesTxt, currentValue)));
    if (useOnlyAllowedValues) return ToText(FindClosestAllowedValue(allowedValuesTxt, currentValue));
    return roundTxtToInt ? std::to_string(RoundToInt(currentValue)) : ToText(currentValue);
}

float CustomIndicator::FindClosestAllowedValue(const std::vector<float>& allowed, float value) {
    // The list needs at least one value: an empty one yields index 0, which at() rejects with an
    // exception.
    return allowed.at(size_t(FindIndexClosestAllowedValue(allowed, value)));
}

int CustomIndicator::FindIndexClosestAllowedValue(const std::vector<float>& allowed, float value) {
    const auto distance = [&](float entry) { return std::fabs(entry - value); };
    // On a tie the earlier entry wins: 5 between 0 and 10 gives the index of whichever is listed
    // first.
    return allowed.size() < 2 ? 0 : int(std::ranges::min_element(allowed, {}, distance) - allowed.begin());
}

DESCRIBE(CruiseControlButton, Component) {
    FIELDS(enabledIndicator);
    OPERATIONS(SwitchCruiseControlState);
}
DESCRIBE(BusGearbox, Component) {
    FIELDS(currentStateD, d_on, r_on, knobTrans, knobPos0, knobPos1, sound0, sound05, sound1);
    OPERATIONS(ButtonDown, ButtonUp);
}
DESCRIBE(CustomIndicator, Component) {
    FIELDS(indicatorMultiplier, fillImage, textValue, useOnlyAllowedValues, roundTxtToInt, allowedValuesFill,
           allowedValuesTxt, suffix, unitKey, maxValue, updateFactor, rotation0, rotation1, rotateTrans,
           useWordsInsteadOfValues, allowedValuesTxtToWordsTable, useWarningObject, warningObjectAnim,
           warningObjectTreshold);
}
