#include "game/delivery/driving/DrivingControls.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/driving/DrivingBoard.h"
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
    SetCruiseControl(game && !game->cruiseControllOn);
    CancelCalls(&CruiseControlButton::ActionWithDelay);
    CallAfter(0.2, &CruiseControlButton::ActionWithDelay);
}

void CruiseControlButton::ActionWithDelay() {
    const auto* game = TrainGameManager::Instance();
    if (auto* sounds = SfxManager::Instance(); sounds && game)
        sounds->PlaySound(game->cruiseControllOn ? SfxClipType::ticket1 : SfxClipType::ticket2);
}

// When to let go

void LetGoSign::Ask() {
    askedAt = Clock::Time();
}

void LetGoSign::OnUpdate() {
    const auto* game = TrainGameManager::Instance();
    const TrainContainer* vehicle = PlayersVehicle();
    if (!sign || !game || !vehicle) return;
    constexpr double untilAskedAgain = 0.3;  // seconds
    const auto* cabin = Utils::SceneSingleton<CabinServiceManager>::Instance();
    const bool isServing = cabin && cabin->popupAnim && cabin->popupAnim->show;  // the vehicle drives itself
    constexpr float rolling = 30;  // metres; a cow on the rails is shown sooner than a stop
    const bool isAsked = Clock::Time() - askedAt < untilAskedAgain && vehicle->distanceTraveled > rolling;
    const bool isTime = isAsked || (vehicle->distanceTraveled > vehicle->untilAtSpeed && vehicle->IsTimeToTell());
    const bool isShown =
        isTime && !isServing && !vehicle->IsLeaping() && game->ThrottleButtonDown() && !game->IsAnyPopupShown();
    const bool isForThing = isAsked && thingSign;
    constexpr double flicker = 0.5;  // seconds
    if (isShown && Clock::Time() - shownAt > flicker) PlaySfx(SfxClipType::pointsShow);
    if (isShown) shownAt = Clock::Time();
    sign->SetActive(isShown && !isForThing);
    sign->SetLocalScale(Vector3::One * (1 + 0.07f * std::sin(12 * float(Clock::Time()))));
    if (thingSign) {
        thingSign->SetActive(isShown && isForThing);
        thingSign->SetLocalScale(sign->LocalScale());
    }
    if (holdSign) ShowHoldSign(*game, *vehicle);
}

void LetGoSign::ShowHoldSign(const TrainGameManager& game, const TrainContainer& vehicle) {
    constexpr float rolling = 0.2f, hasDriven = 20;  // the last one in metres
    constexpr double patience = 0.4;                 // seconds
    if (vehicle.currentSpeed > rolling || game.ThrottleButtonDown()) rolledAt = Clock::Time();
    const bool stands = Clock::Time() - rolledAt > patience && vehicle.distanceTraveled > hasDriven;
    holdSign->SetActive(stands && vehicle.IsNearStop() && !game.loadingUnloadingMode && !game.IsAnyPopupShown());
    holdSign->SetLocalScale(sign->LocalScale());
}

// The cards

bool ShyCard::IsInTheWay() {
    const auto* game = TrainGameManager::Instance();
    const TrainContainer* vehicle = PlayersVehicle();
    if (!game || !vehicle) return false;
    constexpr float standing = 0.02f, rolling = 0.12f, longEnoughSeen = 22;  // the last one in metres
    const float speed = std::fabs(vehicle->currentSpeed);
    const bool isPopupShown = game->IsAnyPopupShown();
    // The first metres after a stop are still the time to buy. A vehicle that creeps sends no card up and down.
    if (speed < standing || game->loadingUnloadingMode || isPopupShown)
        isDriving = false;
    else if (speed > rolling && game->ThrottleButtonDown() && vehicle->distanceTraveled > longEnoughSeen)
        isDriving = true;
    if (avoidsBoards) return isDriving || game->loadingUnloadingMode || isPopupShown;
    return isDriving && !DrivingBoard::IsAnyOpen();
}

/// Nobody presses it out there, nor does it bounce to draw attention: it would come to rest where it began to.
void ShyCard::Place() {
    if (UiRect* rect = UiRect::Of(Host())) {
        if (!home) home = rect->AnchorOffset();
        rect->SetAnchorOffset(*home + way * SmoothStep(0, 1, away));
    }
    if (auto* button = Get<Button>()) button->SetEnabled(away == 0 && !(cover && cover->IsActive()));
}

/// A panel that slides in brings it along at once.
void ShyCard::OnEnable() {
    away = IsInTheWay() ? 1.0f : 0.0f;
    Place();
}

void ShyCard::OnLateUpdate() {
    constexpr float seconds = 0.3f;
    const float before = away, step = Clock::UnscaledFrameTime() / seconds;
    if (IsInTheWay())
        away = Clamp01(away + step);
    else if (DrivingBoard::IsAnyOpen())
        away = 0;  // the board points at it
    else
        away = Clamp01(away - step);
    if (away > 0 || before > 0 || cover) Place();
}

// The gear lever

void BusGearbox::OnStart() {
    audioSource = Host()->Add<AudioSource>();
    ShowState(false);
}

/// Hidden under the finger, it doesn't hear that this is lifted.
void BusGearbox::OnEnable() {
    if (std::exchange(isPressed, false)) ShowState(false);
}

/// A stop that was reached in reverse sends the vehicle on forwards.
void BusGearbox::OnUpdate() {
    const TrainContainer* vehicle = PlayersVehicle();
    if (!vehicle || gearChange.IsRunning() || currentStateD != vehicle->inReverseGear) return;
    currentStateD = !vehicle->inReverseGear;
    SetLights(currentStateD, !currentStateD);
    StartRoutine(SlideKnob(currentStateD ? knobPos1 : knobPos0, 0.25f), "Knob", WhenHidden::GoOn);
}

void BusGearbox::ButtonDown() {
    isPressed = true;
    Play(sound05);
    SetLights(false, false);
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
    StopRoutine("Knob");
    // The gear must follow behind a board too.
    gearChange = StartRoutine(KnobRoutine(goal, seconds), "Knob", WhenHidden::GoOn);
}

static bool IsRolling() {
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle && std::fabs(vehicle->currentSpeed) > 0.033f;
}

Routine BusGearbox::SlideKnob(Vector3 goal, float seconds) {
    if (!knobTrans) co_return;
    const Vector3 start = knobTrans->LocalPosition();
    for (float time = 0; time < seconds && knobTrans; time += Clock::FrameTime()) {
        knobTrans->SetLocalPosition(Lerp(start, goal, time / seconds));
        co_await NextFrame();
    }
    if (knobTrans) knobTrans->SetLocalPosition(goal);
}

Routine BusGearbox::KnobRoutine(Vector3 goal, float seconds) {
    co_await SlideKnob(goal, seconds);
    // The gear changes at rest.
    if (TrainContainer* vehicle = PlayersVehicle()) vehicle->gearShiftBlockInput = true;
    while (IsRolling()) co_await NextFrame();
    if (TrainContainer* vehicle = PlayersVehicle()) {
        vehicle->gearShiftBlockInput = false;
        vehicle->SetReverse(!currentStateD);
    }
}

// Gauges

/// Hidden meanwhile, it has missed how the value went: at a stop it would still show the speed of the way there.
void CustomIndicator::OnEnable() {
    if (targetValue < 0) return;
    currentValue = targetValue;
    UpdateValue();
}

void CustomIndicator::OnUpdate() {
    if (currentValue != targetValue) UpdateValue();
}

void CustomIndicator::UpdateValue() {
    currentValue = Lerp(currentValue, targetValue, Clock::FrameTime() * updateFactor);
    if (std::fabs(targetValue - currentValue) < 0.01f) currentValue = targetValue;

    const float share = currentValue / maxValue;
    if (textValue)
        textValue->SetText(ValueText() + (unitKey.empty() ? suffix : " " + LocalizeString::GetLocalize(unitKey)));
    if (fillImage)
        fillImage->fill =
            useOnlyAllowedValues ? FindClosestAllowedValue(allowedValuesFill, currentValue) / maxValue : share;
    if (rotateTrans) rotateTrans->SetLocalAngles(Lerp(rotation0, rotation1, share));
    if (useWarningObject && warningObjectAnim) warningObjectAnim->SetActive(share > warningObjectTreshold);
}

std::string CustomIndicator::ValueText() const {
    if (useWordsInsteadOfValues)
        return allowedValuesTxtToWordsTable.at(size_t(FindIndexClosestAllowedValue(allowedValuesTxt, currentValue)));
    if (useOnlyAllowedValues) return ToText(FindClosestAllowedValue(allowedValuesTxt, currentValue));
    return roundTxtToInt ? std::to_string(RoundToInt(currentValue)) : ToText(currentValue);
}

float CustomIndicator::FindClosestAllowedValue(const std::vector<float>& allowed, float value) {
    return allowed.at(size_t(FindIndexClosestAllowedValue(allowed, value)));
}

int CustomIndicator::FindIndexClosestAllowedValue(const std::vector<float>& allowed, float value) {
    const auto distance = [&](float entry) { return std::fabs(entry - value); };
    return allowed.size() < 2 ? 0 : int(std::ranges::min_element(allowed, {}, distance) - allowed.begin());
}

DESCRIBE(CruiseControlButton, Component) {
    FIELDS(enabledIndicator);
    OPERATIONS(SwitchCruiseControlState);
}
DESCRIBE(LetGoSign, Component) {
    FIELDS(sign, thingSign, holdSign);
}
DESCRIBE(ShyCard, Component) {
    FIELDS(way, avoidsBoards, cover);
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
