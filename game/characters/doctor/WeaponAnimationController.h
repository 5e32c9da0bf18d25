#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Static.h"
#include "engine/render/Renderer.h"

namespace engine {
class ParticleSystem;
}

/// A weapon that the player picks with its button before the run: it comes out, goes away when another one is picked,
/// and shoots when the run starts.
class WeaponAnimationController : public engine::Component {
public:
    struct WeaponAnimationInfo {
        std::vector<int> animSequence;  ///< places in `animNames`
        std::vector<engine::Ref<engine::AudioClip>> sfxSequence;
        engine::Ref<engine::ParticleSystem> particle;  ///< optional
        float particleDelay = 0;                       ///< seconds of real time
        bool hardPlay = false;                         ///< kept only
    };

    static inline engine::Static<bool> firstShow{false};  ///< no weapon has come out yet
    static inline engine::Static<bool> playShoot{false};  ///< the run starts

    int myIndex = 0;                         ///< of its button
    float startGameplayAdditionalDelay = 0;  ///< seconds
    float hitDelay = 0;                      ///< seconds of real time until the rider is thrown off
    int awakeAnimLastFrame = 0;              ///< the clip in whose last pose it waits
    WeaponAnimationInfo showAnimInfo, hideAnimInfo, aimAnimInfo, shootAnimInfo;

    engine::Ref<engine::ClipPlayer> anim;
    std::vector<std::string> animNames;  ///< of the clips, in their order
    engine::Ref<engine::AudioSource> audioSource;
    std::vector<engine::Ref<engine::Renderer>> renderers;
    bool selected = false;  ///< its button was pressed last
    bool showed = false;    ///< it is out

    void PlayShowWeapon() { PlayWeaponAnimationInfo(showAnimInfo); }
    void PlayHideWeapon();
    void PlayAiming() { PlayWeaponAnimationInfo(aimAnimInfo); }
    void PlayShoot() { PlayWeaponAnimationInfo(shootAnimInfo); }
    /// In place of whatever it is doing.
    void PlayWeaponAnimationInfo(const WeaponAnimationInfo& animInfo);
    void EnableRenderers() { SwitchRenderers(true); }
    void DisableRenderers() { SwitchRenderers(false); }

    void OnCreate() override;
    void OnUpdate() override;

private:
    void ButtonDown(int buttonIndex);
    void ComeOut();
    void PlayByKeys();
    void SwitchRenderers(bool on);
    /// Null for a missing one.
    engine::ClipState* Clip(int index) const;
    /// Seconds until the last clip ends.
    float PlayClips(const std::vector<int>& ids);
    engine::Routine ComeOutLater();
    engine::Routine PlaySounds(std::vector<engine::Ref<engine::AudioClip>> clips);
    engine::Routine PlayLater(engine::Ref<engine::ParticleSystem> particle, float seconds);

    bool comesOut = false;  ///< in a moment, unless another one is picked
};
