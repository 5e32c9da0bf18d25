#pragma once
#include <vector>

#include "game/characters/roster/CharacterManager.h"

class RagdollController;
namespace GameCore::Utils {
class TemplateLoader;
}

namespace Game::Character {

/// Dresses the rider's rig as the selected character: its template is loaded and taken apart, and the look moves into
/// the rig in place of the one before.
class CharacterLoader : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    engine::Ref<engine::SceneObject> animationContaigner;  ///< of the rig; holds the look
    engine::Ref<RagdollController> ragdollController;      ///< the rider

    // In the rig, next to objects that every character has under the same names.
    Objects transformReparentHelper;        ///< where every character wants its own object of that name
    Objects transformReparentObjectHelper;  ///< these themselves pass from character to character

    void OnCreate() override;
    void OnStart() override;

private:
    void CharacterSelected(const CharacterManager::CharaterParameters& entry, bool selected);
    void LoadCharacter(const CharacterManager::CharaterParameters& entry);
    void DropCharacter();
    void TemplateLoaded(engine::SceneObject* loaded);
    void TemplateLoadedFail();
    void PutOnRider(engine::SceneObject& part) const;
    void StripRig() const;

    std::vector<TransformValues> transformValues;
    engine::Ref<CharacterContaigner> currentCharacterContaigner;
    engine::Ref<GameCore::Utils::TemplateLoader> templateLoader;
};

}  // namespace Game::Character
