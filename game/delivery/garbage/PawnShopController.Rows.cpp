/*
 * Builds the rows of the shop's list from one template row and fills them with the player's stock.
 * GenerateItemViewsFromTemplate finds the template's root, copies it for the item definitions and
 * looks up in the copies the parts that the template view names. WireSellButtons then ties the
 * buttons to their item ids, so it has to follow the generation. RefreshUI may run at any later
 * time: it reads the stored counts anew and keeps none itself.
 */
#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/garbage/PawnShopController.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

namespace {

SceneObject* HostOf(const Component* part) {
    return part ? part->Host() : nullptr;
}

/// The object in `row` that stands where `part` stands in the template; null when there is none.
SceneObject* Equivalent(const SceneObject* templateRoot, SceneObject* row, const SceneObject* part) {
    if (!part) return nullptr;
    // A part outside the template has no path within it, so the row itself stands in.
    if (part == templateRoot || !part->IsBelow(templateRoot)) return row;
    // The path grows from the part upwards: a Label in a Button below the root gives "Label", then
    // "Button/Label". It is made of names alone, so siblings with the same name cannot be told
    // apart.
    std::string path = part->name;
    for (const SceneObject* above = part->Parent(); above != templateRoot; above = above->Parent())
        path = above->name + "/" + path;
    return row->Find(path);
}

template <class T>
T* Equivalent(const SceneObject* templateRoot, SceneObject* row, const Ref<T>& part) {
    const SceneObject* object = Equivalent(templateRoot, row, HostOf(part));
    return object ? object->Get<T>() : nullptr;
}

}  // namespace

SceneObject* PawnShopController::GetTemplateRoot(const PawnShopItemView& view) const {
    if (itemRowTemplateRootOverride) return itemRowTemplateRootOverride;
    std::vector<SceneObject*> parts{HostOf(view.nameText),   HostOf(view.valueText),     HostOf(view.countText),
                                    HostOf(view.iconImage),  view.foundObject,           view.notFoundObject,
                                    HostOf(view.sellButton), HostOf(view.sellButtonText)};
    std::erase(parts, nullptr);
    // Climbs from the first part until all the parts lie below the same object. The result is null
    // when no part is set or when they share no ancestor.
    SceneObject* root = parts.empty() ? nullptr : parts.front();
    while (root && !std::ranges::all_of(parts, [&](const SceneObject* part) { return part->IsBelow(root); }))
        root = root->Parent();
    return root;
}

void PawnShopController::GenerateItemViewsFromTemplate() {
    if (itemDefinitions.empty()) return;
    if (itemViews.empty())
        return Log::Warning(
            "PawnShopController: ItemViews musi mieć SIZE = 1 i uzupełniony pierwszy element jako template.");
    // A copy, because clearing itemViews below would destroy the element.
    const PawnShopItemView original = itemViews.front();
    SceneObject* root = GetTemplateRoot(original);
    if (!root) return Log::Warning("PawnShopController: nie udało się znaleźć głównego obiektu template wiersza.");
    if (!root->Parent())
        return Log::Error("PawnShopController: template wiersza musi mieć rodzica z pionowym układem.");

    itemViews.clear();
    const int firstIndex = root->Index();
    for (int i = 0; i < int(itemDefinitions.size()); ++i) {
        const std::string& itemId = itemDefinitions[size_t(i)].itemId;
        if (itemId.empty()) {
            Log::Warning("PawnShopController: ItemDefinition na indeksie " + std::to_string(i) + " ma pusty Item Id.");
            continue;
        }
        // The template itself serves as the row of the first definition; later ones get copies
        // beside it.
        SceneObject* row = i == 0 ? root : Copy(root, root->Parent());
        if (row != root) row->name = root->name + "_" + itemId;
        // Rows follow the order of the definitions from the template's place on: with the template
        // at 1, three definitions take 1, 2 and 3.
        row->SetIndex(firstIndex + i);
        row->SetActive(true);
        // The two plain objects go in through Get(), which picks the overload for objects; the one
        // for Ref looks for a component on a host.
        itemViews.push_back(
            {itemId, Equivalent(root, row, original.nameText), Equivalent(root, row, original.valueText),
             Equivalent(root, row, original.countText), Equivalent(root, row, original.iconImage),
             Equivalent(root, row, original.foundObject.Get()), Equivalent(root, row, original.notFoundObject.Get()),
             Equivalent(root, row, original.sellButton), Equivalent(root, row, original.sellButtonText)});
    }
}

void PawnShopController::WireSellButtons() {
    for (const PawnShopItemView& view : itemViews)
        if (view.sellButton)
            view.sellButton->clicked.Subscribe([shop = Ref(this), itemId = view.itemId] {
                if (shop) shop->SellItem(itemId);
            });
}

void PawnShopController::RefreshView(const PawnShopItemView& view) const {
    if (view.itemId.empty()) return;
    const PawnShopItemDefinition* definition = GetDefinition(view.itemId);
    const int owned = GetOwnedCount(view.itemId);
    // Three states follow. Never found: name hidden, price and notFoundObject shown. In stock:
    // name, price and sell button. Found but all sold: name and foundObject, without price or
    // button.
    const bool isFound = WasEverFound(view.itemId), isSoldOut = isFound && owned < 1;

    const std::string& name = definition ? definition->displayName : view.itemId;
    Write(view.nameText, Utils::Localizations::LocalizeString::GetLocalize(name, name));
    SetActive(HostOf(view.nameText), isFound);
    const auto* wallet = TrainCoinsManager::Instance();
    Write(view.valueText, Utils::Localizations::LocalizeString::GetLocalize("value", "VALUE") + ": " +
                              (wallet ? wallet->displayPrefix : "?") + std::to_string(Price(view.itemId)));
    SetActive(HostOf(view.valueText), !isSoldOut);
    if (view.iconImage) {
        view.iconImage->sprite = definition ? definition->icon : nullptr;
        view.iconImage->SetEnabled(view.iconImage->sprite != nullptr);
    }
    // A single piece shows no number: 1 gives an empty text, 3 gives "x3".
    Write(view.countText, owned < 2 ? "" : "x" + std::to_string(owned));
    if (view.sellButton) view.sellButton->interactable = owned >= 1;
    SetActive(HostOf(view.sellButton), owned >= 1);
    Write(view.sellButtonText, "SELL");
    SetActive(view.foundObject, isSoldOut);
    SetActive(view.notFoundObject, !isFound);
}

void PawnShopController::RefreshUI() {
    for (const PawnShopItemView& view : itemViews) RefreshView(view);
    // The total comes from the definitions, not the rows, so items without a view count as well.
    const int unsold = GetTotalUnsoldCount();
    Write(unsoldCountText, std::to_string(unsold));
    SetActive(unsoldCountObject, unsold > 0);
}
