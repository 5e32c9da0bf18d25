/*
 * Fits an object's pose and some switched objects to the selected vehicle by its name. OnStart
 * stores the original pose, subscribes to later selections and applies the current one at once.
 * The pose and the objects are looked up separately, so a vehicle may have an entry for one and
 * not for the other.
 */
#include "game/vehicles/props/CustomCarAction.h"

#include "game/core/ui/AnimLists.h"

using namespace engine;

void CustomCarAction::CustomObjectAction::SetObject(bool state) const {
    SetAllActive(enableObjects, state);
    SetAllActive(disableObjects, !state);
}

void CustomCarAction::OnStart() {
    // Has to precede the first SelectedCar, which overwrites the pose.
    defaultLocPos = Host()->LocalPosition();
    defaultLocRot = Host()->LocalAngles();
    defaultLocScale = Host()->LocalScale();
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &CustomCarAction::SelectedCar);
    if (auto* roster = NewCarCounterManager::Instance()) SelectedCar(roster->SelectedCarSettings());
}

void CustomCarAction::SelectedCar(const NewCarCounterManager::CarSettings& carSettings) {
    const auto names = [&](const auto& action) {
        return std::ranges::count(action.triggerOnCarNames, carSettings.name) > 0;
    };
    auto objects = std::ranges::find_if(customObjectActions, names);
    // The first entry that names the vehicle wins, wherever the default stands in the list. With
    // neither, no object is switched.
    if (objects == customObjectActions.end())
        objects = std::ranges::find_if(customObjectActions, &CustomObjectAction::itsDefault);
    if (objects != customObjectActions.end()) objects->SetObject(true);

    const auto pose = std::ranges::find_if(customActions, names);
    const bool isNamed = pose != customActions.end();
    // An unnamed vehicle gets the stored pose, which undoes the one of a vehicle chosen earlier.
    Host()->SetLocalPosition(isNamed ? pose->customLocPos : defaultLocPos);
    Host()->SetLocalAngles(isNamed ? pose->customLocRot : defaultLocRot);
    Host()->SetLocalScale(isNamed ? pose->customLocScale : defaultLocScale);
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
