#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "game/economy/roster/NewCarCounterManager.h"

/// Fills one spot of a level with one of several objects, by weight; not with one that looks like the player's vehicle
/// and, if wanted, not with one that stands at another spot.
class EnableObjectsByProbability : public engine::Component {
public:
    enum class UniqueKeyMode : int32_t { ResourcePath, GameObjectName };

    /// One candidate: an object below the spot, or a template.
    struct ObjectProbability {
        std::string fullPrefabPath;  ///< only for the key
        std::string prefabPath;      ///< below the prefix
        engine::Ref<engine::SceneObject> gameObject;
        float probability = 1;

        std::string Name() const;
    };

    std::vector<ObjectProbability> objects;
    std::string prefabPathPrefix = "Cars/Opponents/";
    bool dontLoadObjectLikePlayer = false;
    bool ensureUniqueObjectNameByKey = false;
    UniqueKeyMode uniqueKeyMode = UniqueKeyMode::ResourcePath;

    /// The hidden holder of what is not used.
    static engine::SceneObject* TrashParent();
    static void ResetUniqueKeysOnSceneLoad() { s_UsedKeys.Value().clear(); }

    void LoadObject(const std::string& playerName);
    std::string GetUniqueKey(const ObjectProbability& candidate) const;

    void OnCreate() override;
    void OnDestroy() override;

private:
    using Pool = std::vector<const ObjectProbability*>;

    void SelectedCar(const NewCarCounterManager::CarSettings& carSettings);
    Pool Candidates(const std::string& playerName) const;
    Pool Unused(const Pool& candidates) const;
    static const ObjectProbability* Pick(const Pool& pool);
    engine::SceneObject* ObjectOf(const ObjectProbability& candidate) const;
    void ReleaseKey();

    static inline engine::Static<std::set<std::string>> s_UsedKeys;  ///< of all spots
    static inline engine::Static<engine::Ref<engine::SceneObject>> trashParent;

    std::string _registeredKey;  ///< that this spot holds
};
