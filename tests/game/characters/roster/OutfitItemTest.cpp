#include "game/characters/roster/OutfitItem.h"

#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "game/characters/roster/OutfitLoader.h"
#include "tests/support/Boards.h"
#include "tests/support/Frames.h"

using namespace engine;
using namespace Game::Character::Outfit;
using Group = OutfitManager::Group;
using Item = OutfitManager::Item;

namespace {

OutfitManager* Catalogue() {
    return Placed<OutfitManager>(SceneObject::Create("Outfits"), [](OutfitManager& catalogue) {
        for (const auto& [group, item] : std::initializer_list<std::pair<Group, Item>>{
                 {Group::gloves, Item::Ed43_gloves_crab}, {Group::chest, Item::barrel}, {Group::back, Item::capeRed}}) {
            auto& entry = catalogue.items.emplace_back();
            entry.groupType = group;
            entry.itemType = item;
        }
    });
}

SceneObject* Piece(Item item, SceneObject* opponent = nullptr) {
    SceneObject* object = SceneObject::Create("Piece", opponent);
    Placed<OutfitItem>(object, [&](OutfitItem& piece) {
        piece.itemType = item;
        piece.itsOpponentItem = opponent;
        piece.plyerParentObject = opponent;
    });
    return object;
}

}  // namespace

TEST(OutfitItem, IsSeenWhileItsItemIsWorn) {
    OutfitManager* catalogue = Catalogue();
    catalogue->SelectOutfitItem(Item::barrel);
    SceneObject *barrel = Piece(Item::barrel), *cape = Piece(Item::capeRed), *unknown = Piece(Item::roof1);
    SceneObject* shirt = SceneObject::Create("Shirt");
    barrel->Get<OutfitItem>()->disableOnSelected = {shirt};
    SceneObject::Create("Model")->Add<OutfitLoader>();
    RunFrames(2);
    EXPECT_TRUE(barrel->IsActive());
    EXPECT_FALSE(shirt->IsActive());
    EXPECT_FALSE(cape->IsActive() || unknown->IsActive());

    catalogue->SelectOutfitItem(Item::capeRed);
    EXPECT_TRUE(cape->IsActive());
    EXPECT_FALSE(barrel->IsActive());
    EXPECT_TRUE(shirt->IsActive());
}

TEST(OutfitItem, OpponentsWearAtMostOneItemOfEachGroup) {
    Catalogue();
    int gloves = 0, covered = 0;
    const int count = 700;
    for (int i = 0; i < count; ++i) {
        SceneObject* opponent = SceneObject::Create("Opponent");
        SceneObject *left = Piece(Item::Ed43_gloves_crab, opponent), *right = Piece(Item::Ed43_gloves_crab, opponent);
        SceneObject *barrel = Piece(Item::barrel, opponent), *cape = Piece(Item::capeRed, opponent);
        SceneObject* unknown = Piece(Item::roof1, opponent);
        RunFrames(1);
        ASSERT_EQ(left->IsActive(), right->IsActive());
        ASSERT_FALSE(barrel->IsActive() && cape->IsActive());
        ASSERT_FALSE(unknown->IsActive());
        gloves += left->IsActive();
        covered += barrel->IsActive() || cape->IsActive();
        opponent->SetActive(false);
    }
    EXPECT_NEAR(gloves, count / 6, 40);
    EXPECT_NEAR(covered, count * 2 / 7, 45);
}

TEST(OutfitLoader, BindsAnOutfitToTheBonesOfTheModel) {
    SceneObject *hips = SceneObject::Create("Hips"), *head = SceneObject::Create("Head", hips);
    auto* loader = SceneObject::Create("Model")->Add<OutfitLoader>();
    loader->skinnedRootBone = hips;
    loader->skinnedMesh = SceneObject::Create("Shirt")->Add<FigureRenderer>();
    for (const char* bone : {"Hips_old", "Head", "Tail"})
        loader->skinnedMesh->bones.push_back(SceneObject::Create(bone));
    loader->EDITOR_FixSkinnedMesh();
    EXPECT_EQ(loader->skinnedMesh->bones, (std::vector<Ref<SceneObject>>{hips, head, nullptr}));
    EXPECT_TRUE(Journal::Has("[ZENTOR] [1] Can't find 'Tail' in 'skinnedRootBone'!"));
}
