#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "game/characters/roster/PricedEntry.h"
#include "game/core/flow/SceneSingleton.h"

namespace Game::Character::Outfit {

/// The catalogue of things to wear, on characters and on vehicles. At most one item of each group is worn.
class OutfitManager : public Utils::SceneSingleton<OutfitManager> {
public:
    using Group = OutfitEnums::OutfitGroupEnum;
    using Groups = std::vector<Group>;
    using Item = OutfitEnums::OutfitItemEnum;

    /// One item.
    class OutfitItemParameters : public PricedEntry {
    public:
        std::string name;  ///< for those who edit the scene
        Group groupType{};
        Item itemType{};

        int GroupPrefsID() const { return int(groupType); }
        int ItemPrefsID() const { return int(itemType); }
        bool IsSelected() const;

        bool operator==(const OutfitItemParameters& other) const { return itemType == other.itemType; }

    private:
        std::string UnlockKey() const override;
        void TellUnlocked() const override;
    };
    using Entries = std::vector<const OutfitItemParameters*>;  ///< in the catalogue

    static inline engine::Static<engine::Event<const OutfitItemParameters&>> OutfitItemUnlockedEvent;
    /// True: worn now. Comes for every item of a group whose state is announced.
    static inline engine::Static<engine::Event<const OutfitItemParameters&, bool>> OutfitItemSelectedEvent;

    std::vector<OutfitItemParameters> items;
    bool useAfterUnlock = true;  ///< what was just unlocked is put on
    /// Only one of these groups is worn at a time. A single one excludes nothing.
    Groups relatedGroupSelectDeselect{Group::chest, Group::back};

    /// It shares its place with the other related groups.
    bool IsRelated(Group group) const;
    /// Those that have items, in catalogue order.
    const Groups& UsedOutfitGroups();
    Groups GetUsedOutfitGroups(const Groups& leaveOut = {});
    /// In the order of the store.
    const Entries& GetOutfitItemsByGroup(Group group);
    /// Null when the catalogue has none.
    const OutfitItemParameters* GetOutfitItem(Item item) const;

    /// The worn item's number; -1 = none.
    int GetSelectedOutfitItemID(Group group);
    /// Null when none is worn.
    const OutfitItemParameters* GetSelectedOutfitItemPerGroup(Group group);
    bool IsOutfitItemSelected(const OutfitItemParameters& item);

    /// Taking an item off bares its group, whichever item was worn.
    void SetSelectedOutfitItemID(const OutfitItemParameters& item, bool deselect);
    void SelectOutfitItem(const OutfitItemParameters& item) { SetSelectedOutfitItemID(item, false); }
    void UnselectOutfitItem(const OutfitItemParameters& item) { SetSelectedOutfitItemID(item, true); }
    void SwitchSelectionOutfitItem(const OutfitItemParameters& item) {
        SetSelectedOutfitItemID(item, IsOutfitItemSelected(item));
    }
    bool TryUnlockOutfitItem(const OutfitItemParameters& item);
    // Nothing happens for one that the catalogue doesn't have.
    void SelectOutfitItem(Item item);
    void UnselectOutfitItem(Item item);
    void SwitchSelectionOutfitItem(Item item);
    bool TryUnlockOutfitItem(Item item);

    /// Announces what is worn; true when items of related groups were taken off for it.
    bool UpdateUsedOutfitItemsByGroup(Group group);
    void UpdateUsedOutfitItems();

private:
    void Announce(Group group);
    bool TakeOffRelated(Group group);

    std::map<Group, Entries> itemsByGroup;
    engine::Map<Group, int> selectedByGroup;  ///< as far as asked for
    Groups usedGroups;
};

}  // namespace Game::Character::Outfit
