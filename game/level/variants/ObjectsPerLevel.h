#pragma once
#include <string>
#include <vector>

#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/Trail.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/Refs.h"

class PlayerAnimController;

/// Fits a vehicle to the level and to the ground it is on: objects that only some levels show, and dust, spray and
/// trails in the ground's colours.
class ObjectsPerLevel : public engine::Component {
public:
    /// The ground; NONE has the vehicle's own colours.
    enum class ParticleCustomTypeEnum : int32_t { NONE, GRAVEL, GRAVEL_AND_ASPHALT, SAND, SNOW, WATER, ICE, GRASS };

    /// The look of a group on one ground.
    struct ParticlesColorEnumParams {
        ParticleCustomTypeEnum particleCustomType = ParticleCustomTypeEnum::NONE;
        engine::ColorSetting startColor{engine::Gradient()}, colorOverLifetime{engine::Gradient()};
        Refs<engine::ParticleSystem> additionalParticles;  ///< only here
        int additionalParticlesState = -1;                 ///< 0 = off, 1 = on, -1 = not switched yet

        void SetAdditionalParticles(bool state);
    };

    /// Particles and trails that are coloured together.
    struct ParticlesColorParams {
        bool playOnStart = false;  ///< when the run starts
        engine::ColorSetting startColor{engine::Gradient()}, colorOverLifetime{engine::Gradient()};
        Refs<engine::ParticleSystem> particles;
        Refs<engine::Trail> trails;
        std::vector<ParticlesColorEnumParams> colorForEnums;

        /// Remembers the colours of the scene, once; gives the number of particle systems.
        int Init();
        /// The group's own colours, or those of the scene.
        void RefreshPartciles(bool state);
        /// On the way to the colours of a ground, or back from them.
        void RefreshPartcilesForEnum(bool state, ParticleCustomTypeEnum type, float percentage_0_1);
        bool HasColorForEnum(ParticleCustomTypeEnum type) const { return Find(type) != nullptr; }
        const engine::ColorSetting& GetStartColor(ParticleCustomTypeEnum type) const;
        const engine::ColorSetting& GetColorOverLifetime(ParticleCustomTypeEnum type) const;
        void TrySetAdditionalParticles(ParticleCustomTypeEnum type, bool state);
        void TryPlayParticlesOnGameplayStart() const;

        // Of the scene, once read
        int isValueReaded = -1;
        std::vector<engine::ColorSetting> defStartColor, defColorOverLifetime;
        std::vector<engine::Color> defTrailColor;

    private:
        const ParticlesColorEnumParams* Find(ParticleCustomTypeEnum type) const;
    };

    /// What some levels show or hide.
    struct LevelObjectParameters {
        std::string activeOnLevel;  ///< scene name, whatever the case of its letters
        std::vector<std::string> additionalActiveLevels;
        Refs<engine::SceneObject> enableObjects, disableObjects;
        std::vector<ParticlesColorParams> particlesColorParams;
        engine::SceneEvent<> OnEnableEvent;

        /// The name in small letters.
        void RefreshObjects(const std::string& currentLevel);

    private:
        bool IsFor(const std::string& level) const;
    };

    struct ChangeParticleStruct {
        ParticleCustomTypeEnum _particleCustomType = ParticleCustomTypeEnum::NONE;
        bool _state = false;            ///< to the ground's colours, not back
        float _durationChangeTime = 0;  ///< seconds
    };

    std::vector<LevelObjectParameters> objectsPerLevel;
    bool itsOpponent = false;  ///< its slide makes no sound of its own
    std::vector<ParticlesColorParams> particlesColorParams;

    ParticleCustomTypeEnum enabledCustomParticles = ParticleCustomTypeEnum::NONE;
    engine::Ref<PlayerAnimController> pac;
    bool canUseCustomParticles = false;

    /// Changes the ground; `revert` leaves it.
    void SetCustomParticles(ParticleCustomTypeEnum particleCustomType, bool revert, float durationChangeTime,
                            bool force);
    void SetCustomSound(SfxManager::ClipType clipType, float clipVolume, bool revert, float durationChangeTime);
    /// For good: the colours stay as they are.
    void DisableCustomParticles();
    void RefreshObjectsPerLevel(const std::string& levelName);

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;

    PlayerAnimController* FindRider();
    void LevelLoaded(const std::string& levelName, bool, const std::vector<engine::SceneObject*>&) {
        RefreshObjectsPerLevel(levelName);
    }
    void GameplayStarted() { CallAfter(0.1, &ObjectsPerLevel::OnGameplayStartInvoke); }
    void OnGameplayStartInvoke();
    void Blend(const ChangeParticleStruct& change, float share);
    engine::Routine ChangeParticlesColorCor(ChangeParticleStruct change);
};
