/*
 * Fills the section with one panel per ad result type that has a controller. The panels are kept
 * in subElements, because the visual elements given to the factory do not own them.
 */
#include "sdk/ads/tester/AdvertisementsFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/AdvertisementsService.h"
#include "sdk/ads/tester/AdvertisementsControllerFoldout.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::TesterGUI {

void AdvertisementsFoldout::FillContent(Quorvane::TesterGUI::IElementFactory& factory) {
    // A new fill replaces the panels of the former one.
    subElements.clear();
    factory.AddLabel("Available ad units:");
    for (const engine::Type* adResultType : AdvertisementsService::GetAdResultTypes()) {
        // Tested before the panel is made, as its constructor would throw; one missing unit thus
        // leaves the others usable.
        if (!AdUnitElement::FindController(*adResultType)) {  // units behind one that failed to start are missing
            Log::ErrorFormat("[AdvertisementsControllerFoldout:{0}] Controller was not returned", adResultType->name);
            continue;
        }
        // The name becomes the panel's title and also decides whether it gets the banner buttons.
        const std::string name = AdvertisementsExtensions::GetAdUnitName(*adResultType);
        subElements.push_back(std::make_shared<AdvertisementsControllerFoldout>(*adResultType, factory, name));
        factory.Add(subElements.back()->GetVisualElement());
    }
}

DESCRIBE(AdvertisementsFoldout, Quorvane::TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Advertisements::TesterGUI
