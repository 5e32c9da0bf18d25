#include "game/characters/roster/OutfitManager.h"

#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/economy/wallet/CoinsManager.h"
#include "tests/support/Boards.h"

using namespace engine;
using Game::Character::Outfit::OutfitManager;
using Group = OutfitManager::Group;
using Item = OutfitManager::Item;

namespace {

OutfitManager::OutfitItemParameters Wearable(Group group, Item item, int price = 0) {
    OutfitManager::OutfitItemParameters entry;
    entry.groupType = group;
    entry.itemType = item;
    entry.price = price;
    return entry;
}

/// A catalogue for head, chest, back and knee, and what it announces.
struct Wardrobe {
    OutfitManager* manager;
    std::string events;

    explicit Wardrobe(const OutfitManager::Groups& related = {Group::chest, Group::back}) {
        manager = Placed<OutfitManager>(SceneObject::Create("Outfits"), [&](OutfitManager& catalogue) {
            catalogue.relatedGroupSelectDeselect = related;
            catalogue.items = {Wearable(Group::head, Item::crown, 500), Wearable(Group::head, Item::winterHat),
                               Wearable(Group::chest, Item::barrel), Wearable(Group::back, Item::capeRed),
                               Wearable(Group::knee, Item::kneeProtector)};
        });
        OutfitManager::OutfitItemSelectedEvent.Subscribe(
            [this](const OutfitManager::OutfitItemParameters& item, bool state) {
                events += (state ? "+" : "-") + NameOf(item.itemType) + " ";
            });
    }

    std::string Events() { return std::exchange(events, ""); }
    std::string Worn() const {
        std::string worn;
        for (Group group : {Group::head, Group::chest, Group::back, Group::knee})
            if (const auto* item = manager->GetSelectedOutfitItemPerGroup(group)) worn += NameOf(item->itemType) + " ";
        return worn;
    }
};

void StoreWorn(Group group, Item item) {
    SettingsStore::SetInt("it_s_" + std::to_string(int(group)), int(item));
}

}  // namespace

TEST(OutfitManager, RelatedGroupsExcludeEachOther) {
    Wardrobe wardrobe;
    wardrobe.manager->SelectOutfitItem(Item::winterHat);
    wardrobe.manager->SelectOutfitItem(Item::capeRed);
    EXPECT_EQ(wardrobe.Events(), "-crown +winterHat +capeRed ");
    wardrobe.manager->SelectOutfitItem(Item::barrel);
    EXPECT_EQ(wardrobe.Events(), "-capeRed +barrel ") << "the choice comes last";
    EXPECT_EQ(wardrobe.Worn(), "winterHat barrel ");

    wardrobe.manager->SwitchSelectionOutfitItem(Item::barrel);
    EXPECT_EQ(wardrobe.Events(), "-barrel ");
    EXPECT_EQ(SettingsStore::GetInt("it_s_2"), -1);
}

TEST(OutfitManager, WhatIsWornStaysOnInTheNextLaunch) {
    StoreWorn(Group::back, Item::capeRed);
    Wardrobe wardrobe;
    wardrobe.manager->UpdateUsedOutfitItems();
    EXPECT_EQ(wardrobe.Events(), "-winterHat -crown -barrel +capeRed -kneeProtector ");
    EXPECT_EQ(wardrobe.Worn(), "capeRed ");
}

TEST(OutfitManager, StartAnnouncesAllAndKeepsOneOfTheRelatedItems) {
    StoreWorn(Group::chest, Item::barrel);
    StoreWorn(Group::back, Item::capeRed);
    StoreWorn(Group::knee, Item::kneeProtector);
    Wardrobe wardrobe({Group::back, Group::chest, Group::knee});
    wardrobe.manager->UpdateUsedOutfitItems();
    EXPECT_EQ(wardrobe.Worn(), "barrel ");
    EXPECT_EQ(wardrobe.Events(), "-winterHat -crown -capeRed -kneeProtector +barrel -capeRed -kneeProtector ");
}

TEST(OutfitManager, TakesOffWhatAnEarlierLaunchPutOn) {
    StoreWorn(Group::back, Item::capeRed);
    Wardrobe wardrobe;
    wardrobe.manager->UnselectOutfitItem(Item::capeRed);
    EXPECT_EQ(wardrobe.Events(), "-capeRed ");
    EXPECT_EQ(SettingsStore::GetInt("it_s_3"), -1);
}

TEST(OutfitManager, ABoughtItemIsPutOn) {
    Wardrobe wardrobe;
    auto* wallet = SceneObject::Create("Wallet")->Add<CoinsManager>();
    EXPECT_FALSE(wardrobe.manager->TryUnlockOutfitItem(Item::crown));
    wallet->AddCoins(600, true, false);
    EXPECT_TRUE(wardrobe.manager->TryUnlockOutfitItem(Item::crown));
    EXPECT_EQ(wallet->CoinsValue(), 100u);
    EXPECT_EQ(SettingsStore::GetInt("it_u_0"), 1);
    EXPECT_EQ(wardrobe.Worn(), "crown ");
    EXPECT_FALSE(wardrobe.manager->TryUnlockOutfitItem(Item::roof1)) << "not in this catalogue";
}

TEST(OutfitManager, GroupsAreLeftOutForOneQuestionOnly) {
    Wardrobe wardrobe;
    EXPECT_EQ(wardrobe.manager->GetUsedOutfitGroups({Group::head, Group::back}),
              (OutfitManager::Groups{Group::chest, Group::knee}));
    EXPECT_EQ(wardrobe.manager->UsedOutfitGroups().size(), 4u);
}
