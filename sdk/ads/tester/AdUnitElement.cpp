/*
 * Finds the controller for a result type and throws if there is none, so derived constructors can
 * use `controller` at once. After attaching, `update` follows the toggles of the parent foldout.
 */
#include "sdk/ads/tester/AdUnitElement.h"

#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/Core.h"

namespace Quorvane::Advertisements::TesterGUI {

IAdUnitControllerBase* AdUnitElement::FindController(const engine::Type& adResultType) {
    auto* service = Core::GetService<IAdvertisementsService>();
    return service ? service->GetAdUnitController(adResultType) : nullptr;
}

AdUnitElement::AdUnitElement(const engine::Type& adResultType) : controller(FindController(adResultType)) {
    if (!controller) throw std::invalid_argument("There is no ad unit for " + adResultType.name);
}

void AdUnitElement::AttachToFoldoutWIthUpdates(engine::panels::Foldout& parent) {
    // The parent's present state is not read here; `update` follows it from the next toggle on.
    update = true;
    parent.changed.Subscribe(this, &AdUnitElement::ParentToggled);
}

}  // namespace Quorvane::Advertisements::TesterGUI
