/*
 * Keeps which item is worn in which group, saves it and tells the pieces on the models. A choice
 * goes through SetSelectedOutfitItemID, which updates the cache and the settings store and then
 * calls UpdateUsedOutfitItemsByGroup; that takes off items of related groups and raises
 * OutfitItemSelectedEvent. The lists by group and the worn numbers are filled on first request and
 * kept, so the catalogue has to be complete before the first question.
 */
#include "game/characters/roster/OutfitManager.h"

#include <algorithm>

#include "engine/render/Sprite.h"
#include "engine/storage/SettingsStore.h"

using namespace engine;

namespace Game::Character::Outfit {

using OutfitItemParameters = OutfitManager::OutfitItemParameters;

static std::string WornKey(OutfitManager::Group group) {
    // The group's number makes the key: group 3 is stored as "it_s_3".
    return "it_s_" + std::to_string(int(group));
}

std::string OutfitItemParameters::UnlockKey() const {
    return "it_u_" + std::to_string(ItemPrefsID());
}

void OutfitItemParameters::TellUnlocked() const {
    OutfitItemUnlockedEvent.Raise(*this);
}

bool OutfitItemParameters::IsSelected() const {
    auto* manager = Instance();
    return manager && manager->IsOutfitItemSelected(*this);
}

const OutfitManager::Groups& OutfitManager::UsedOutfitGroups() {
    // Once the list has entries it is kept, and later changes to the catalogue don't reach it.
    if (usedGroups.empty())
        for (const OutfitItemParameters& item : items)
            if (!std::ranges::count(usedGroups, item.groupType)) usedGroups.push_back(item.groupType);
    return usedGroups;
}

OutfitManager::Groups OutfitManager::GetUsedOutfitGroups(const Groups& leaveOut) {
    Groups groups = UsedOutfitGroups();
    std::erase_if(groups, [&](Group group) { return std::ranges::count(leaveOut, group) > 0; });
    return groups;
}

const OutfitManager::Entries& OutfitManager::GetOutfitItemsByGroup(Group group) {
    // try_emplace tells a group asked for the first time from one that simply has no items, so an
    // empty list isn't built again.
    const auto [place, isNew] = itemsByGroup.try_emplace(group);
    Entries& found = place->second;
    if (!isNew) return found;
    // The entries point into items, so adding or removing items later can leave them dangling.
    for (const OutfitItemParameters& item : items)
        if (item.groupType == group) found.push_back(&item);
    // Items of equal Order keep their catalogue order.
    std::ranges::stable_sort(found, {}, &OutfitItemParameters::Order);
    return found;
}

const OutfitItemParameters* OutfitManager::GetOutfitItem(Item item) const {
    const auto found = std::ranges::find(items, item, &OutfitItemParameters::itemType);
    return found == items.end() ? nullptr : &*found;
}

int OutfitManager::GetSelectedOutfitItemID(Group group) {
    if (const int* known = selectedByGroup.Find(group)) return *known;
    // The default of -1 is cached as well, so a bare group asks the store just once.
    return selectedByGroup[group] = SettingsStore::GetInt(WornKey(group), -1);
}

const OutfitItemParameters* OutfitManager::GetSelectedOutfitItemPerGroup(Group group) {
    const Entries& all = GetOutfitItemsByGroup(group);
    // A saved number that no item of the group has counts as nothing worn.
    const auto worn = std::ranges::find(all, GetSelectedOutfitItemID(group), &OutfitItemParameters::ItemPrefsID);
    return worn == all.end() ? nullptr : *worn;
}

bool OutfitManager::IsOutfitItemSelected(const OutfitItemParameters& item) {
    return GetSelectedOutfitItemID(item.groupType) == item.ItemPrefsID();
}

void OutfitManager::SetSelectedOutfitItemID(const OutfitItemParameters& item, bool deselect) {
    const int wanted = deselect ? -1 : item.ItemPrefsID();
    // Nobody has heard yet what a group wears that was never asked for.
    if (const int* worn = selectedByGroup.Find(item.groupType); worn && *worn == wanted) return;
    // Cache and store are written before the announcement, which reads the worn item back through
    // the cache.
    selectedByGroup[item.groupType] = wanted;
    SettingsStore::SetInt(WornKey(item.groupType), wanted);
    UpdateUsedOutfitItemsByGroup(item.groupType);
}

bool OutfitManager::TryUnlockOutfitItem(const OutfitItemParameters& item) {
    if (!item.TryUnlock()) return false;
    if (useAfterUnlock) SelectOutfitItem(item);
    return true;
}

void OutfitManager::SelectOutfitItem(Item item) {
    if (const auto* found = GetOutfitItem(item)) SelectOutfitItem(*found);
}

void OutfitManager::UnselectOutfitItem(Item item) {
    if (const auto* found = GetOutfitItem(item)) UnselectOutfitItem(*found);
}

void OutfitManager::SwitchSelectionOutfitItem(Item item) {
    if (const auto* found = GetOutfitItem(item)) SwitchSelectionOutfitItem(*found);
}

bool OutfitManager::TryUnlockOutfitItem(Item item) {
    const auto* found = GetOutfitItem(item);
    return found && TryUnlockOutfitItem(*found);
}

bool OutfitManager::IsRelated(Group group) const {
    return relatedGroupSelectDeselect.size() > 1 && std::ranges::count(relatedGroupSelectDeselect, group) > 0;
}

/// A bare group leaves the related ones alone: what was put on in an earlier launch stays on.
/// What was chosen is announced last: a preview turns to it.
bool OutfitManager::UpdateUsedOutfitItemsByGroup(Group group) {
    // With chest and back related and a back item worn, choosing a chest item runs TakeOffRelated,
    // which unselects the back item and comes back here for back. That group is bare by then, so
    // it goes no further than its announcement, and the chest is announced after it.
    const bool tookOff = IsRelated(group) && GetSelectedOutfitItemPerGroup(group) && TakeOffRelated(group);
    Announce(group);
    return tookOff;
}

/// The worn item comes last, when all others have made room.
void OutfitManager::Announce(Group group) {
    const OutfitItemParameters* worn = GetSelectedOutfitItemPerGroup(group);
    for (const OutfitItemParameters* item : GetOutfitItemsByGroup(group))
        if (!worn || !(*item == *worn)) OutfitItemSelectedEvent.Raise(*item, false);
    if (worn) OutfitItemSelectedEvent.Raise(*worn, true);
}

bool OutfitManager::TakeOffRelated(Group group) {
    bool tookOff = false;
    for (Group other : relatedGroupSelectDeselect) {
        const auto* worn = other == group ? nullptr : GetSelectedOutfitItemPerGroup(other);
        if (!worn) continue;
        UnselectOutfitItem(*worn);
        tookOff = true;
    }
    return tookOff;
}

void OutfitManager::UpdateUsedOutfitItems() {
    // When the store holds worn items for two related groups, the one that comes first here takes
    // off the other.
    for (const auto& group : EnumType::Of(typeid(Group))->members) UpdateUsedOutfitItemsByGroup(Group(group.value));
}

DESCRIBE(OutfitManager::OutfitItemParameters) {
    FIELDS(name, groupType, itemType, isDefaultUnlocked, currency, price, icon);
}
DESCRIBE(OutfitManager, Component) {
    FIELDS(items, useAfterUnlock, relatedGroupSelectDeselect);
}

}  // namespace Game::Character::Outfit
