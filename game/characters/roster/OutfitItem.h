#pragma once
#include "game/characters/roster/OutfitManager.h"

namespace Game::Character::Outfit {

/// A piece of an outfit on a model: seen while its item is worn. Opponents dress at random.
class OutfitItem : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    OutfitManager::Item itemType{};
    bool itsOpponentItem = false;
    engine::Ref<engine::SceneObject> plyerParentObject;  ///< the opponent; none: the rider above
    Objects enableOnSelected, disableOnSelected;         ///< seen with the piece, and without it

    /// Null when the catalogue doesn't have the item.
    const OutfitManager::OutfitItemParameters* Parameters() const;
    void RefreshObjectState(bool state);

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void OutfitItemSelected(const OutfitManager::OutfitItemParameters& item, bool state);
};

}  // namespace Game::Character::Outfit
