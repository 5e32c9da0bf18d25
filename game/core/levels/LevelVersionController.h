#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Arranges the objects of a level scene for the layout version that the level table asks for.
class LevelVersionController : public engine::Component {
public:
    /// An object with its place in each version; one entry of each table belongs to one version.
    struct LevelVersionObject {
        engine::Ref<engine::SceneObject> gObject;
        std::vector<uint8_t> versionActiveSelf;
        std::vector<engine::Vector3> versionPositions, versionLocalScale;
        std::vector<engine::Vector3> versionEulerRotation;  ///< degrees

        /// A table that is too short ends it: what was applied before stays.
        void LoadVersion(int version) const;
        /// For level design: makes room for a version, and stores the object's present state as one.
        void PrepareTables(int version);
        void SaveVersion(int version);
    };

    /// Launch tuning of each version, put into the scene's LevelUpgrades.
    struct LevelUpgradesVersions {
        std::vector<float> minUpgradeLvl, maxUpgradeLvl;
        std::vector<engine::Vector3> startVelocityMin, startVelocityMax;

        void LoadVersion(int version) const;
        /// For level design: takes the scene's present tuning into the first three versions.
        void InitData();
    };

    std::vector<LevelVersionObject> levelVersionObjects;
    bool useLevelUpgradesVersionObject = false;
    LevelUpgradesVersions levelUpgradesVersionObject;

    void OnCreate() override;
};
