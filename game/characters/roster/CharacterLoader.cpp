/*
 * Answers a selection in the catalogue by dropping the old template and loading the new one. Once
 * loaded, the objects that pass between characters are saved, the old look is stripped from the
 * rig and the new parts move in. The result goes back to the catalogue, which tells everyone else.
 * The order within TemplateLoaded matters, since old and new look share the same container.
 */
#include "game/characters/roster/CharacterLoader.h"

#include "engine/text/Format.h"
#include "game/characters/ragdoll/Bones.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/TemplateLoader.h"

using namespace engine;

namespace Game::Character {

void CharacterLoader::OnCreate() {
    templateLoader = Host()->Add<GameCore::Utils::TemplateLoader>();
    // Recorded before the first load, while the rig still has its own arrangement.
    for (const auto& object : transformReparentHelper) transformValues.emplace_back(*object, false);
    for (const auto& object : transformReparentObjectHelper) transformValues.emplace_back(*object, true);
    // Must stand before OnStart, whose announcement would otherwise find no listener here.
    CharacterManager::CharacterSelectedStateEvent.Subscribe(this, &CharacterLoader::CharacterSelected);
}

/// Announces the choice anew, which starts the first load.
void CharacterLoader::OnStart() {
    if (auto* catalogue = CharacterManager::Instance()) catalogue->SelectDefaultOrLastCharacter();
}

void CharacterLoader::CharacterSelected(const CharacterManager::CharaterParameters& entry, bool selected) {
    // The event also comes with false for the character before, which needs no load.
    if (selected) LoadCharacter(entry);
}

void CharacterLoader::LoadCharacter(const CharacterManager::CharaterParameters& entry) {
    DropCharacter();
    templateLoader->templatePath = Format(CharacterManager::TemplatePathScheme, entry.name);
    templateLoader->Load(Handler<SceneObject*>(this, &CharacterLoader::TemplateLoaded),
                         Handler<>(this, &CharacterLoader::TemplateLoadedFail));
}

/// The look stays on the rig until the next one is there.
void CharacterLoader::DropCharacter() {
    // PutOnRider has moved this pose from the template to the rider, so it is destroyed by itself.
    if (currentCharacterContaigner) Destroy(currentCharacterContaigner->characterTpos);
    currentCharacterContaigner = nullptr;
    templateLoader->Unload();
}

void CharacterLoader::TemplateLoaded(SceneObject* loaded) {
    auto* container = loaded->Get<CharacterContaigner>();
    if (!container || !container->character || !container->characterTpos) {
        Log::Error("No character in " + templateLoader->templatePath);
        templateLoader->Unload();
        // The old look stays on the rig, as nothing has been stripped yet.
        return TemplateLoadedFail();
    }
    currentCharacterContaigner = container;
    // The passing objects may hang in the old look, and StripRig would destroy them with it. They
    // wait on this object and go into the new character before that.
    CharacterContaigner::TrySaveCustomReparentes(transformValues, Host());
    container->TryCustomReparent(transformValues);

    SceneObject* look = container->character;
    PutOnRider(*look);
    // Before the new parts move in, or it would remove them as well.
    StripRig();
    for (SceneObject* part : look->Children()) part->SetParent(animationContaigner);
    // By now an empty shell; hidden because it lives on until the end of the frame.
    look->SetActive(false);
    Destroy(look);
    PutOnRider(*container->characterTpos);
    if (auto* catalogue = CharacterManager::Instance()) catalogue->CharacterLoaded(container);
}

void CharacterLoader::TemplateLoadedFail() {
    if (auto* catalogue = CharacterManager::Instance()) catalogue->CharacterLoadedFail();
}

/// In the place of the rig, but in its own size.
void CharacterLoader::PutOnRider(SceneObject& part) const {
    part.SetParent(ragdollController->Host());
    part.SetLocalPose(animationContaigner->LocalPosition(), animationContaigner->LocalRotation());
}

/// Out of the rig at once: what is destroyed lives on until the end of the frame, and the bones are counted before.
void CharacterLoader::StripRig() const {
    for (SceneObject* part : animationContaigner->Children()) {
        // Foreign parts keep their place in the rig through every change of character.
        if (Bones::IsForeign(*part)) continue;
        part->SetParent(nullptr);
        part->SetActive(false);
        Destroy(part);
    }
}

DESCRIBE(CharacterLoader, Component) {
    FIELDS(animationContaigner, ragdollController, transformReparentHelper, transformReparentObjectHelper);
}

}  // namespace Game::Character
