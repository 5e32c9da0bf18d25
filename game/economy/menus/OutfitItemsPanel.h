#pragma once
#include <vector>

#include "game/characters/roster/OutfitManager.h"

class OutfitSelectButton;
namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

/// The outfits page of the store: a row of buttons for each place where something can be worn.
class OutfitItemsPanel : public Utils::SceneSingleton<OutfitItemsPanel> {
public:
    using Group = OutfitEnums::OutfitGroupEnum;
    using OutfitItemParameters = Game::Character::Outfit::OutfitManager::OutfitItemParameters;

    /// What putting on items of some groups sounds like.
    struct SoundPerOutfitGroup {
        std::vector<Group> forGroupTypes;
        std::vector<engine::Ref<engine::AudioClip>> clips;
        engine::Vector2 pitchMinMax{1, 1};
        int lastUsedClip = -1;

        bool HasClipsFor(Group groupType) const;
        /// Never the same twice in a row, unless there is only one; null without any.
        engine::AudioClip* GetRandomClip();
        float GetRandomPitch() const;
    };

    std::vector<Group> groupOrders{Group::head, Group::chest, Group::back, Group::elbow, Group::knee};  ///< come first
    engine::Ref<engine::SceneObject> groupContaigner;  ///< every row is a copy of it
    engine::Ref<OutfitSelectButton> originButton;      ///< the first button; the others are its copies
    engine::Ref<engine::AudioSource> audioSource;      ///< none: one on the own object
    std::vector<SoundPerOutfitGroup> soundPerOutfitGroups;

    void RefreshButtons();
    /// Items that the player could buy now.
    int GetAvailableCount() const;
    /// False when nothing was played.
    bool TryPlayButtonSoundForFroup(Group groupType);

    void OnCreate() override;

private:
    /// All items, group by group.
    std::vector<const OutfitItemParameters*> CollectItems();
    void CreateButtons(const std::vector<const OutfitItemParameters*>& items);
    engine::SceneObject* AddRow() const;
    void OutfitItemSelected(const OutfitItemParameters&, bool) { RefreshButtons(); }
    void OutfitItemUnlocked(const OutfitItemParameters&) { RefreshButtons(); }

    std::vector<engine::Ref<OutfitSelectButton>> outfitButtons;
};
