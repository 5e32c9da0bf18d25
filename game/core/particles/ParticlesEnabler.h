/*
 * Keeps two separate states: whether the group is switched on, and how far the followed sound has
 * come through its list of times. The switches change the first, `FollowClip` the second, and both
 * act on the same particle systems.
 */
#pragma once
#include <vector>

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/SfxManager.h"

/// Switches a group of particle systems, and fires bursts at fixed places of a playing sound (gear shifts).
class ParticlesEnabler : public engine::Component {
public:
    // Has no effect when a clip is followed or the particles were switched on before creation.
    bool disableObjectAtCreation = true;
    bool startParticlesAtStart = false;
    bool useParticlesForClip = false;
    bool useOnlyWhenInputDown = false;
    bool ignoreOnPitStopArea = false;
    bool playParticlesOnReleaseInput = false;
    SfxManager::ClipType clipForParticles = SfxManager::ClipType::flag;
    // In rising order, since they are waited for one after another.
    std::vector<float> timeForParticles;  ///< seconds in the clip

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

    void EnableParticles();
    void DisableParticles() { DisableParticles(false, 0); }
    void DisableParticles(bool disbaleObject, float disableDelay);
    void DisableAndClearParticles() { DisableAndClearParticles(false, 0); }
    void DisableAndClearParticles(bool disbaleObject, float disableDelay);
    void PlayParticles(bool onlyWhenNotPlaying);
    void SetColor(const engine::Color& c);
    void DisableObject() { Host()->SetActive(false); }

    bool CanPlayParticlesOnPitStop() const;
    bool CanPlayParticlesForTime() const;
    bool CanPlayParticlesForInputUp() const;

private:
    void Init();
    void HideObject(bool hide, float delay);
    void FollowClip();

    bool inited = false;
    // A value of its own for "never" lets the first switch go through in either direction.
    int isEnabled = -1;  ///< -1 never switched, 0 off, 1 on
    std::vector<engine::Ref<engine::ParticleSystem>> particles;
    // The entry of `timeForParticles` waited for next.
    size_t currentClipIndex = 0;
    bool waitingForEndOfClip = false;
};
