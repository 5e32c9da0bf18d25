/*
 * Keeps a mark in the settings store for a level object and switches the object off at creation
 * when the mark is there. The hit handler writes the mark, and nothing here hides the object at
 * that moment: the mark counts when the object is next created. Apart from this, an object with
 * addForceOnJump waits for the start of gameplay and is then launched through its body.
 */
#include "game/core/levels/GameElementHelper.h"

#include "engine/physics/Body.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Text.h"
#include "game/core/flow/GameManager.h"
#include "game/level/props/KinematicRigid.h"

using namespace engine;

void GameElementHelper::OnCreate() {
    // Zero means that no hit is stored; any other value, such as the 5 written by
    // SceneObjectCollide, hides the object. With useGUIDAsKey this call also fixes the place that
    // later calls reuse.
    const bool isLeft = SettingsStore::GetInt(StoredKey()) == 0;
    Host()->SetActive(isLeft);
    if (!isLeft || !useOnKinemateRigid) return;
    if (auto* prop = Get<KinematicRigid>())
        prop->OnTriggerEnterEvent.Subscribe(this, &GameElementHelper::SceneObjectCollide);
}

void GameElementHelper::OnStart() {
    GameManager* game = addForceOnJump ? GameManager::Instance() : nullptr;
    if (game) game->OnGameplayStart.Subscribe(this, &GameElementHelper::HandleOnGameplayStart);
}

void GameElementHelper::HandleOnGameplayStart() {
    Body* body = Get<Body>();
    if (!body) return;
    // The body is released first, since forces do not move a kinematic one.
    body->kinematic = false;
    body->AddForce(velocity, ForceMode::VelocityChange);
}

void GameElementHelper::SceneObjectCollide() {
    if (activeTillFirstColl) SettingsStore::SetInt(StoredKey(), 5);
}

static std::string NamePath(const SceneObject& object) {
    std::string path;
    // Walks upwards and puts each name in front: C below B below A gives "A/B/" here and "A/B//C"
    // at the end, a root C gives "/C". The double slash goes into the hash, so tidying it would
    // lose the marks already stored.
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) path = above->name + "/" + path;
    return path + "/" + object.name;
}

static std::string StoredKeyOf(int key) {
    return "GameElementHelper_Collide_" + std::to_string(key);
}

std::string GameElementHelper::GetParentsNameString() const {
    return NamePath(*Host());
}

std::string GameElementHelper::StoredKey() {
    return StoredKeyOf(Key());
}

std::string GameElementHelper::StoredKeyByPath(const SceneObject& object) {
    return StoredKeyOf(Hash32(NamePath(object)));
}

int GameElementHelper::Key() {
    if (useNamesHashCode) return Hash32(ObjectName());
    if (useGUIDAsKey) return PlaceInScene();
    // Siblings of the same name have the same path and so share one mark; PlaceInScene tells them
    // apart by their index.
    if (useAllParentsName) return Hash32(GetParentsNameString());
    return key;
}

/// The same in every process, and another one for each object of the game. Neighbours may go during the run,
/// so the place is the one at creation.
int GameElementHelper::PlaceInScene() {
    if (!place) {
        std::string path;
        for (const SceneObject* object = Host(); object; object = object->Parent())
            path = "/" + object->name + "[" + std::to_string(object->Index()) + "]" + path;
        // An object Coin with index 2 below a root Props with index 0 in the scene Level is hashed
        // as "Level/Props[0]/Coin[2]". Renaming or reordering any of these in the scene gives
        // another key.
        place = Hash32(Host()->GetScene()->name + path);
    }
    return *place;
}

DESCRIBE(GameElementHelper, Component) {
    FIELDS(activeTillFirstColl, useNamesHashCode, useGUIDAsKey, useAllParentsName, key, useOnKinemateRigid,
           addForceOnJump, velocity, angularVelocity);
    OPERATIONS(SceneObjectCollide);
    OPERATION_AS(GameObjectCollide, &GameElementHelper::SceneObjectCollide);  // as props wire it
}
