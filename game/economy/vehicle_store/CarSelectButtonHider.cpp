/*
 * Shows the listed objects only while a store panel exists and counts at least one enabled card.
 * It checks when enabled and again once the panel reports its cards made.
 */
#include "game/economy/vehicle_store/CarSelectButtonHider.h"

#include "game/core/ui/AnimLists.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"

using namespace engine;

namespace UI::CarSelect {

void CarSelectButtonHider::OnCreate() {
    CarSelectPanel::ButtonsCreatedEvent.Subscribe(this, &CarSelectButtonHider::Refresh);
}

void CarSelectButtonHider::Refresh() {
    const auto* panel = CarSelectPanel::Instance();
    SetAllActive(consent, panel && panel->EnabledCarButtons > 0);
}

DESCRIBE(CarSelectButtonHider, Component) {
    FIELDS(consent);
}

}  // namespace UI::CarSelect
