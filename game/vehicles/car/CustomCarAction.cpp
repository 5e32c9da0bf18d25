/*
 * Fits objects in the scene to the selected vehicle: by its name, by whether it is wide, or by its
 * ItsIAP flag. The three components here apply the present selection when they come up, if there
 * is a roster, and subscribe to SelectedCarEvent for later ones. That event is static and outlives
 * them, so OnDestroy has to unsubscribe. Show does the switching for them and skips empty
 * references.
 */
#include "game/vehicles/car/CustomCarAction.h"

#include <algorithm>

#include "game/vehicles/car/DisableOnWideVehicles.h"
#include "game/vehicles/car/IapsVehicleObjectActivator.h"

using namespace engine;

namespace {

void Show(const CustomCarAction::Objects& objects, bool on) {
    for (SceneObject* object : objects)
        if (object) object->SetActive(on);
}

}  // namespace

// The two lists are opposites: true shows enableObjects and hides disableObjects, false does the
// reverse.
void CustomCarAction::CustomObjectAction::SetObject(bool state) const {
    Show(enableObjects, state);
    Show(disableObjects, !state);
}

void CustomCarAction::OnStart() {
    // The scene's own pose has to be kept before SelectedCar runs below, because that call may
    // already overwrite it with a custom one.
    defaultLocPos = Host()->LocalPosition();
    defaultLocRot = Host()->LocalAngles();
    defaultLocScale = Host()->LocalScale();
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &CustomCarAction::SelectedCar);
    if (auto* roster = NewCarCounterManager::Instance()) SelectedCar(roster->SelectedCarSettings());
}

void CustomCarAction::OnDestroy() {
    NewCarCounterManager::SelectedCarEvent.Unsubscribe(this, &CustomCarAction::SelectedCar);
}

void CustomCarAction::SelectedCar(const NewCarCounterManager::CarSettings& carSettings) {
    const auto names = [&](const auto& action) {
        return std::ranges::count(action.triggerOnCarNames, carSettings.name) > 0;
    };
    // The first entry that lists the name wins; failing that, the first one marked itsDefault.
    // With neither, no object is switched.
    auto objects = std::ranges::find_if(customObjectActions, names);
    if (objects == customObjectActions.end())
        objects = std::ranges::find_if(customObjectActions, &CustomObjectAction::itsDefault);
    if (objects != customObjectActions.end()) objects->SetObject(true);

    const auto pose = std::ranges::find_if(customActions, names);
    const bool isNamed = pose != customActions.end();
    // Falling back to the kept pose puts the host back when an unnamed vehicle follows a named
    // one.
    Host()->SetLocalPosition(isNamed ? pose->customLocPos : defaultLocPos);
    Host()->SetLocalAngles(isNamed ? pose->customLocRot : defaultLocRot);
    Host()->SetLocalScale(isNamed ? pose->customLocScale : defaultLocScale);
}

void DisableOnWideVehicles::OnCreate() {
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &DisableOnWideVehicles::SelectedCar);
    if (auto* roster = NewCarCounterManager::Instance()) SetObject(roster->ItsWideVehicle());
}

void DisableOnWideVehicles::OnDestroy() {
    NewCarCounterManager::SelectedCarEvent.Unsubscribe(this, &DisableOnWideVehicles::SelectedCar);
}

void DisableOnWideVehicles::SetObject(bool itsWide) {
    Host()->SetActive(!itsWide);
    Show(toDisable, !itsWide);
    Show(toEnable, itsWide);
}

void IapsVehicleObjectActivator::OnStart() {
    auto* roster = NewCarCounterManager::Instance();
    // A missing roster counts as a vehicle without the flag, so objectToDisable is shown and the
    // host is hidden.
    SetState(roster && roster->SelectedCarSettings().ItsIAP());
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &IapsVehicleObjectActivator::SelectedCar);
}

void IapsVehicleObjectActivator::OnDestroy() {
    NewCarCounterManager::SelectedCarEvent.Unsubscribe(this, &IapsVehicleObjectActivator::SelectedCar);
}

void IapsVehicleObjectActivator::SetState(bool state) {
    Host()->SetActive(state);
    Show(objectToActive, state);
    Show(objectToDisable, !state);
}

DESCRIBE(CustomCarAction::CustomAction) {
    FIELDS(triggerOnCarNames, customLocPos, customLocRot, customLocScale);
}
DESCRIBE(CustomCarAction::CustomObjectAction) {
    FIELDS(itsDefault, triggerOnCarNames, enableObjects, disableObjects);
}
DESCRIBE(CustomCarAction, engine::Component) {
    FIELDS(customActions, customObjectActions);
}
DESCRIBE(DisableOnWideVehicles, engine::Component) {
    FIELDS(toDisable, toEnable);
}
DESCRIBE(IapsVehicleObjectActivator, engine::Component) {
    FIELDS(objectToActive, objectToDisable);
}
