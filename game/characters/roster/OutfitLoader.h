#pragma once
#include "engine/core/Static.h"
#include "engine/render/FigureRenderer.h"
#include "engine/scene/Component.h"

namespace Game::Character::Outfit {

/// Dresses a model when it appears: every piece hears what is worn.
class OutfitLoader : public engine::Component {
public:
    static inline engine::Static<bool> IsUpdatingOutfits{false};  ///< what is announced now is no choice of the player

    // For EDITOR_FixSkinnedMesh.
    engine::Ref<engine::FigureRenderer> skinnedMesh, skinnedMesh2;
    engine::Ref<engine::SceneObject> skinnedRootBone, skinnedRootBone2;

    void EDITOR_SetAllItemsState(bool state);
    /// Binds the meshes of an outfit to the model's bones of the same names.
    void EDITOR_FixSkinnedMesh();

    void OnStart() override;
};

}  // namespace Game::Character::Outfit
