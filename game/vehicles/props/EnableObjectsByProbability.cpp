/*
 * Narrows the candidates by name and by key, draws one by weight and activates it, then moves
 * inactive candidates under a hidden holder. If the player's vehicle must be avoided, loading
 * waits until its name is known, either from the roster at once or from the first selection event.
 * The set of used keys is shared by all spots, so a spot adds its key when it chooses and gives it
 * back when it is destroyed or gets no object.
 */
#include "game/vehicles/props/EnableObjectsByProbability.h"

#include <algorithm>

#include "engine/math/Random.h"
#include "engine/storage/Resources.h"
#include "engine/text/Locale.h"

using namespace engine;

namespace {

// Makes different spellings of a path give one key: "Cars\Opponents" and "Van" become
// "Cars/Opponents/Van".
std::string JoinPath(std::string folder, const std::string& path) {
    if (!folder.empty() && !folder.ends_with('/') && !folder.ends_with('\\')) folder += '/';
    folder += path;
    std::ranges::replace(folder, '\\', '/');
    return folder;
}

}  // namespace

SceneObject* EnableObjectsByProbability::TrashParent() {
    if (!trashParent) {
        trashParent = SceneObject::Create("[EnableObjectsByProbability] [Trash]");
        trashParent->SetActive(false);
    }
    return trashParent;
}

std::string EnableObjectsByProbability::ObjectProbability::Name() const {
    return gameObject ? gameObject->name.Text() : prefabPath;
}

// An empty path falls through to the candidate's name and then to fullPrefabPath, so the key is
// empty only if all of them are. Lower case makes keys that differ only in case equal.
std::string EnableObjectsByProbability::GetUniqueKey(const ObjectProbability& candidate) const {
    std::string key;
    if (uniqueKeyMode == UniqueKeyMode::ResourcePath) {
        if (!candidate.prefabPath.empty())
            key = JoinPath(prefabPathPrefix, candidate.prefabPath);
        else
            key = JoinPath("", candidate.fullPrefabPath);
    }
    if (key.empty()) key = candidate.Name();
    if (key.empty()) key = candidate.fullPrefabPath;
    return Lower(key, Locale::Invariant());
}

void EnableObjectsByProbability::OnCreate() {
    if (!dontLoadObjectLikePlayer) return LoadObject("");
    const auto* roster = NewCarCounterManager::Instance();
    const std::string player = roster ? roster->CurrentLoadingOrLoadedCarName() : "";
    if (player.empty())
        NewCarCounterManager::SelectedCarEvent.Subscribe(this, &EnableObjectsByProbability::SelectedCar);
    else
        LoadObject(player);
}

void EnableObjectsByProbability::SelectedCar(const NewCarCounterManager::CarSettings& carSettings) {
    // Only the first selection counts; a later one would otherwise load another object into the
    // same spot.
    NewCarCounterManager::SelectedCarEvent.Unsubscribe(this, &EnableObjectsByProbability::SelectedCar);
    LoadObject(carSettings.name);
}

void EnableObjectsByProbability::OnDestroy() {
    ReleaseKey();
}

void EnableObjectsByProbability::ReleaseKey() {
    // A spot without a key erases nothing here, because Unused passes no empty key on and so none
    // is ever stored.
    s_UsedKeys.erase(_registeredKey);
    _registeredKey.clear();
}

void EnableObjectsByProbability::LoadObject(const std::string& playerName) {
    if (objects.empty()) return;
    Pool pool = Candidates(playerName);
    // Stays false when the pool falls back to used candidates. Registering such a key would let
    // this spot, once destroyed, release a key that another spot still holds.
    bool takesKey = false;
    if (ensureUniqueObjectNameByKey) {
        if (const Pool unused = Unused(pool); !unused.empty()) {
            pool = unused;
            takesKey = true;
        } else {
            Log::Warning(
                "[EnableObjectsByProbability] All candidates are already used (unique filter). Falling back to "
                "non-unique pool.");
        }
    }
    const ObjectProbability* chosen = Pick(pool);
    if (!chosen) return;
    if (takesKey) s_UsedKeys.insert(_registeredKey = GetUniqueKey(*chosen));
    if (SceneObject* object = ObjectOf(*chosen))
        object->SetActive(true);
    else
        ReleaseKey();
    // Goes over all candidates, including those the filters dropped. One that is active itself,
    // such as the chosen one, stays in place.
    for (const ObjectProbability& candidate : objects)
        if (candidate.gameObject && !candidate.gameObject->IsActiveSelf())
            candidate.gameObject->SetParent(TrashParent());
}

EnableObjectsByProbability::Pool EnableObjectsByProbability::Candidates(const std::string& playerName) const {
    const bool filters = dontLoadObjectLikePlayer && !playerName.empty();
    Pool candidates;
    // A part of the name is enough and case counts: the player "Van" rules out "Van_Blue" but not
    // "van_blue". If this rules out everything, the spot stays empty.
    for (const ObjectProbability& candidate : objects)
        if (!filters || candidate.Name().find(playerName) == std::string::npos) candidates.push_back(&candidate);
    return candidates;
}

EnableObjectsByProbability::Pool EnableObjectsByProbability::Unused(const Pool& candidates) const {
    Pool unused;
    for (const ObjectProbability* candidate : candidates) {
        const std::string key = GetUniqueKey(*candidate);
        if (!key.empty() && !s_UsedKeys.contains(key)) unused.push_back(candidate);
    }
    return unused;
}

/// By weight; null for an empty pool.
const EnableObjectsByProbability::ObjectProbability* EnableObjectsByProbability::Pick(const Pool& pool) {
    if (pool.empty()) return nullptr;
    float total = 0;
    for (const ObjectProbability* candidate : pool) total += candidate->probability;
    // Weights 1, 2 and 1 make a total of 4. A draw of 2.5 is above the first sum, 1, and within
    // the second, 3, so the second candidate is taken.
    const float drawn = Random::Shared().Range(0.0f, total);
    float sum = 0;
    for (const ObjectProbability* candidate : pool) {
        sum += candidate->probability;
        if (sum >= drawn) return candidate;
    }
    return pool.front();
}

// An object already in the scene wins over a template. A template is copied below this spot and
// placed at its origin; if it is not found, the null result makes LoadObject release the key.
SceneObject* EnableObjectsByProbability::ObjectOf(const ObjectProbability& candidate) const {
    if (candidate.gameObject || candidate.prefabPath.empty()) return candidate.gameObject;
    SceneObject* original = Resources::Find<SceneObject>(JoinPath(prefabPathPrefix, candidate.prefabPath));
    if (!original) return nullptr;
    SceneObject* copy = Copy(original, Host());
    copy->SetLocalPose({}, {});
    return copy;
}

PROCESS_HOOK(AfterFirstScene, EnableObjectsByProbability::ResetUniqueKeysOnSceneLoad);

DESCRIBE(EnableObjectsByProbability::ObjectProbability) {
    FIELDS(fullPrefabPath, prefabPath, gameObject, probability);
}
ENUM(EnableObjectsByProbability::UniqueKeyMode, ResourcePath, GameObjectName);
DESCRIBE(EnableObjectsByProbability, engine::Component) {
    FIELDS(objects, prefabPathPrefix, dontLoadObjectLikePlayer, ensureUniqueObjectNameByKey, uniqueKeyMode);
}
