/*
 * Passes the slider's value on to the vehicle's steering and shows the factors that come back from
 * it. OnCreate subscribes to the static events of RigidMoveOnInput; Init then keeps the vehicle
 * announced last as the controller, and slider changes do not reach a vehicle before that.
 * Independently of steering, a variant number in SettingsStore selects which middle object is
 * visible and where the slider background sits.
 */
#include "game/vehicles/steering/RigidMoveUI.h"

#include "engine/storage/SettingsStore.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiText.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/vehicles/steering/RigidMoveCustomArea.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

static constexpr const char* VariantKey = "RMUI_TEST";
static constexpr int DefaultVariant = 3;

void RigidMoveUI::OnCreate() {
    // The range and the zero are set before the subscription below, so nothing raised by this
    // reset arrives as steering input.
    for (Slider* one : {slider.Get(), sliderTarget.Get(), sliderCurrent.Get()}) {
        if (!one) continue;
        one->minValue = -1;
        one->maxValue = 1;
        one->SetValue(0);
    }
    if (slider) slider->changed.Subscribe(this, &RigidMoveUI::OnSliderValueChanged);
    // Must be read before RefreshType, which may already move the background to a variant's place.
    if (sliderBackgroundOrigin) defaultBackground = PlacementOf(*sliderBackgroundOrigin);
    RefreshType();
    RigidMoveOnInput::OnInitEvent.Subscribe(this, &RigidMoveUI::Init);
    RigidMoveOnInput::OnStartSteeringEvent.Subscribe(this, &RigidMoveUI::StartSteering);
    RigidMoveOnInput::OnStopSteeringEvent.Subscribe(this, &RigidMoveUI::StopSteering);
    RigidMoveOnInput::OnTargetAndCurrentFactorEvent.Subscribe(this, &RigidMoveUI::OnTargetAndCurrentFactor);
}

/// The band may change its width under a slider that stands still.
void RigidMoveUI::OnUpdate() {
    if (RigidMoveCustomArea::IsActive && slider) slider->changed.Raise(slider->Value());
}

// Switches slider-only steering on but never off: with useOnlySlider unset, the vehicle keeps its
// own setting.
void RigidMoveUI::Init(RigidMoveOnInput* announced) {
    controller = announced;
    if (useOnlySlider) controller->UseOnlySlider(true);
}

void RigidMoveUI::StopSteering() {
    if (!hideWhenMoveDisbaled) return;
    for (GuiRectAnim* panel : guiAnims)
        if (panel) panel->Hide();
}

void RigidMoveUI::OnSliderValueChanged(float value) {
    if (!useOnlySlider) return;
    if (startGameOnFirstClick && !BackButtonHandler::IsWaitingScreen) StartGameplay();
    if (controller) controller->SetValueFromSlider(value);
}

void RigidMoveUI::StartGameplay() {
    if (gameWasStarted) return;
    if (auto* game = GameManager::Instance()) game->StartGameplay();
    // Copies the actual state instead of setting true, so a start that did not take effect is
    // tried again at the next slider change.
    gameWasStarted = GameManager::inGameplay;  // not while level or vehicle still load
}

void RigidMoveUI::OnTargetAndCurrentFactor(float targetFactor, float currentFactor, float currentRotateFactor) {
    // The factor is a share of the maximum: 0.25 with 360 gives 90 degrees.
    const float turn = middleObjectRotMax * (middleObjectUseCurretRotation ? currentRotateFactor : targetFactor);
    if (middleObject) middleObject->SetLocalAngles({0, 0, turn});
    for (SceneObject* object : middleObjects)
        if (object) object->SetLocalAngles({0, 0, turn});
    if (sliderTarget) sliderTarget->SetValue(targetFactor);
    if (sliderCurrent) sliderCurrent->SetValue(currentFactor);
}

RigidMoveUI::Placement RigidMoveUI::PlacementOf(const SceneObject& object) {
    return {object.LocalPosition(), object.LocalScale(), object.LocalRotation()};
}

void RigidMoveUI::RefreshType() {
    int variant = SettingsStore::GetInt(VariantKey, DefaultVariant);
    // Variant 0 is middleObject, variant n is middleObjects[n - 1]. With two entries a stored 3
    // therefore falls back to 0.
    if (variant > int(middleObjects.size())) variant = 0;
    for (UiText* label : {testVariantID.Get(), testVariantID2.Get()})
        if (label) label->SetText(std::to_string(variant));
    if (middleObject) middleObject->SetActive(variant == 0);
    for (int i = 0; i < int(middleObjects.size()); ++i)
        if (middleObjects[i]) middleObjects[i]->SetActive(variant == i + 1);

    if (!sliderBackgroundOrigin || sliderBackgroundTrans.empty()) return;
    // There may be fewer places than looks: variant 3 with two places gets the default background.
    const bool hasOwnPlace = variant >= 1 && variant <= int(sliderBackgroundTrans.size());
    const Placement place = hasOwnPlace ? PlacementOf(*sliderBackgroundTrans[variant - 1]) : defaultBackground;
    sliderBackgroundOrigin->SetLocalPose(place.position, place.rotation);
    sliderBackgroundOrigin->SetLocalScale(place.scale);
}

void RigidMoveUI::TestToggleTypeSwitch() {
    const int next = SettingsStore::GetInt(VariantKey, DefaultVariant) + 1;
    // Stored before RefreshType, which reads the number back from the store. With three other
    // looks the cycle runs 2, 3, 0, 1.
    SettingsStore::SetInt(VariantKey, next > int(middleObjects.size()) ? 0 : next);
    RefreshType();
}

DESCRIBE(RigidMoveUI, Component) {
    FIELDS(startGameOnFirstClick, hideWhenMoveDisbaled, guiAnims, useOnlySlider, slider, sliderTarget, sliderCurrent,
           middleObjectUseCurretRotation, middleObject, middleObjectRotMax, testVariantID, testVariantID2,
           middleObjects, sliderBackgroundOrigin, sliderBackgroundTrans);
    OPERATIONS(OnSliderValueChanged, StartGameplay, RefreshType, TestToggleTypeSwitch);
}
