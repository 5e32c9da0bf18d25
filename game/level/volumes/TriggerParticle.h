#pragma once
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "game/level/Refs.h"

/// Splashes and sounds where something touches water or mud.
class TriggerParticle : public engine::Component {
public:
    bool waterParticle = false, waterParticle2 = false, waterMudParticle = false;
    bool playWaterSound = false;       ///< for bodies
    bool playWaterSoundForce = false;  ///< for everything
    float startWaterSoundTime = 0;     ///< seconds into the clip
    bool workOnlyWithCarOrCharacer = false;
    bool onlyOnce = false;
    float intervalParticle = 0.2f;            ///< seconds between splashes
    Refs<engine::AudioSource> particleAudio;  ///< played in turn
    float delayComponent = 2;                 ///< seconds after the level's load before it works

    double t = 0;  ///< level time of the next splash
    int audioIndex = 0;

    void OnCreate() override { own = Get<engine::Collider>(); }
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void EnterPlayer(engine::Collider& other);
    engine::Vector3 PlaceOf(const engine::Collider& other) const;
    void DoThings(engine::Collider& other, const engine::Vector3& position);
    void MakeSounds(const engine::Collider& other);

    engine::Ref<engine::Collider> own;
};
