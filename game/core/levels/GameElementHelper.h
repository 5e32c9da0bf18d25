#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"

/// A level object that stays gone for good once it was hit, or is launched when a run starts.
class GameElementHelper : public engine::Component {
public:
    bool activeTillFirstColl = true;
    // What the lasting mark is kept under; the first one set wins, else `key`.
    bool useNamesHashCode = false;
    bool useGUIDAsKey = false;  ///< the object's own place in its scene
    bool useAllParentsName = false;
    int key = 0;
    bool useOnKinemateRigid = false;  ///< hears the hits of the KinematicRigid beside it
    bool addForceOnJump = false;
    engine::Vector3 velocity, angularVelocity;  ///< m/s added at the launch

    /// The hit.
    void SceneObjectCollide();
    std::string GetParentsNameString() const;
    /// Where the mark of an object is kept that goes by the names of it and of all above it.
    static std::string StoredKeyByPath(const engine::SceneObject& object);
    void HandleOnGameplayStart();

    void OnCreate() override;
    void OnStart() override;

private:
    int Key();
    std::string StoredKey();
    int PlaceInScene();

    std::optional<int> place;
};
