/*
 * Dresses opponents by chance. Pieces of clothing register under their rider; later his pieces are
 * sorted by the place that they take on the body, and one draw for each place decides which item
 * is worn there, if any. A rider is drawn for once, until Clear forgets both the pieces and who is
 * dressed.
 */
#include "game/characters/roster/OpponentOutfitGroups.h"

#include <algorithm>
#include <map>

#include "engine/math/Random.h"

using namespace engine;

namespace Game::Character::Outfit {

void OpponentOutfitGroups::RegisterOpponentItem(SceneObject* rider, OutfitItem& piece) {
    outfitGroup[rider].push_back(&piece);
}

void OpponentOutfitGroups::Clear() {
    outfitGroup.clear();
    itemsPerObjectEnabled.clear();
}

/// Groups that exclude each other count as one.
static OutfitManager::Group PlaceOf(const OutfitManager::OutfitItemParameters& item) {
    const auto* catalogue = OutfitManager::Instance();
    // All related groups get the first one as their key and thus share a single draw.
    return catalogue->IsRelated(item.groupType) ? catalogue->relatedGroupSelectDeselect.front() : item.groupType;
}

void OpponentOutfitGroups::EnableOpponentItemPerGroup(SceneObject* rider) {
    // While nothing at all is registered, the rider is not marked and can be dressed later.
    if (outfitGroup.empty() || !itemsPerObjectEnabled.insert(rider).second) return;
    std::map<OutfitManager::Group, Pieces> places;
    // Runs over a copy, so a change to the registered list meanwhile does no harm.
    for (OutfitItem* piece : Pieces(outfitGroup[rider])) {
        if (const auto* item = piece->Parameters())
            places[PlaceOf(*item)].push_back(piece);
        else
            piece->RefreshObjectState(false);
    }
    for (const auto& [place, pieces] : places) WearOne(pieces);
}

/// As if there were five more items that nobody sees.
void OpponentOutfitGroups::WearOne(const Pieces& pieces) {
    std::vector<OutfitManager::Item> items;
    // An item made of several pieces counts once, so its chance doesn't grow with them.
    for (const OutfitItem* piece : pieces)
        if (!std::ranges::count(items, piece->itemType)) items.push_back(piece->itemType);
    // For three items the draw goes from -5 to 2: three of eight results dress him, the rest leave
    // the place bare.
    const int drawn = Random::Shared().Range(-5, int(items.size()));
    const auto isWorn = [&](const OutfitItem* piece) { return drawn >= 0 && piece->itemType == items[drawn]; };
    // The others are hidden first, so two items are not shown in one place at once.
    for (OutfitItem* piece : pieces)
        if (!isWorn(piece)) piece->RefreshObjectState(false);
    for (OutfitItem* piece : pieces)
        if (isWorn(piece)) piece->RefreshObjectState(true);
}

}  // namespace Game::Character::Outfit
