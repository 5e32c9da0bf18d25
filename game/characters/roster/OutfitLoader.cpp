/*
 * Announces the worn outfit when a model starts, so that its pieces show or hide themselves. Two
 * editor operations come with it: one switches the objects of the pieces below, the other rebinds
 * skinned meshes to a skeleton by bone name.
 */
#include "game/characters/roster/OutfitLoader.h"

#include "game/characters/roster/OutfitItem.h"
#include "game/core/utils/Extensions.h"

using namespace engine;

namespace Game::Character::Outfit {

void OutfitLoader::OnStart() {
    // The flag is up just during the announcement, so that a listener can tell it from the
    // player's choice.
    IsUpdatingOutfits = true;
    if (auto* catalogue = OutfitManager::Instance()) catalogue->UpdateUsedOutfitItems();
    IsUpdatingOutfits = false;
}

void OutfitLoader::EDITOR_SetAllItemsState(bool state) {
    for (OutfitItem* piece : AllBelow<OutfitItem>(Inactive::Include)) piece->Host()->SetActive(state);
}

static void BindTo(SceneObject* rootBone, FigureRenderer* mesh, const std::string& mark) {
    if (!rootBone || !mesh) return;
    mesh->rootBone = rootBone;
    for (Ref<SceneObject>& bone : mesh->bones) {
        std::string name = bone ? bone->name.Text() : "";
        // A bone whose name begins with the root's takes the root's own name: with a root "Hips",
        // "Hips_1" is looked up as "Hips".
        if (name.starts_with(rootBone->name.Text())) {
            name = rootBone->name;
            Log::Error(mark + " skinnedRootBone override name! : " + name);
        }
        bone = Extensions::FindChildRecursively(rootBone, name, true);
        if (!bone) Log::Error("[ZENTOR] " + mark + " Can't find '" + name + "' in 'skinnedRootBone'!");
    }
    const std::string count = std::to_string(mesh->bones.size());
    Log::Error("[ZENTOR] " + mark + " bones count: " + count + ", new bones count: " + count);
}

void OutfitLoader::EDITOR_FixSkinnedMesh() {
    BindTo(skinnedRootBone, skinnedMesh, "[1]");
    BindTo(skinnedRootBone2, skinnedMesh2, "[2]");
}

DESCRIBE(OutfitLoader, Component) {
    FIELDS(skinnedMesh, skinnedRootBone, skinnedMesh2, skinnedRootBone2);
    OPERATIONS(EDITOR_SetAllItemsState, EDITOR_FixSkinnedMesh);
}

}  // namespace Game::Character::Outfit
