#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "game/characters/roster/TransformValues.h"
#include "game/core/flow/SceneSingleton.h"

namespace Game::Character {

/// The root of a character's template: where its look and its ragdoll are.
class CharacterContaigner : public Utils::SceneSingleton<CharacterContaigner> {
public:
    engine::Ref<engine::SceneObject> character, characterTpos;  ///< the animated look, and a second pose of it
    engine::Ref<engine::SceneObject> ragdollObject;
    engine::Ref<engine::Body> ragdollMainRigid, ragdollChest, ragdollHead;

    /// Puts things of the rig to their places in this character; what has no place here stays where it is.
    void TryCustomReparent(const std::vector<TransformValues>& places) const;
    /// Takes them off the character that they are on.
    static void TrySaveCustomReparentes(const std::vector<TransformValues>& places, engine::SceneObject* parent);
};

}  // namespace Game::Character
