#pragma once
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "game/characters/roster/OutfitItem.h"

namespace Game::Character::Outfit {

/// Dresses each opponent once, at random: at most one item in each group, and often none.
class OpponentOutfitGroups {
public:
    static void RegisterOpponentItem(engine::SceneObject* rider, OutfitItem& piece);
    static void EnableOpponentItemPerGroup(engine::SceneObject* rider);
    static void Clear();

private:
    using Rider = engine::Ref<engine::SceneObject>;
    using Pieces = std::vector<engine::Ref<OutfitItem>>;

    static void WearOne(const Pieces& pieces);

    static inline engine::Static<std::unordered_map<Rider, Pieces>> outfitGroup;
    static inline engine::Static<std::unordered_set<Rider>> itemsPerObjectEnabled;  ///< dressed already
};

}  // namespace Game::Character::Outfit
