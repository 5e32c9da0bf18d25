#pragma once
#include "engine/core/Static.h"
#include "engine/device/Device.h"

/// Haptic impacts behind the player's switch, with a short pause that keeps rapid hits from buzzing.
class Vibration {
public:
    static inline engine::Static<float> maxVibrationInterval{0.15f};  ///< seconds of game time
    static inline engine::Static<double> allowNextSlightVibeTime{0.0};

    /// Forced ones ignore the pause but begin it anew.
    static void PlayLightVibe(bool force = false) { Play(engine::ImpactStrength::Light, force); }
    static void PlayMediumVibe(bool force = false) { Play(engine::ImpactStrength::Medium, force); }
    static void PlayHeavyVibe(bool force = false) { Play(engine::ImpactStrength::Heavy, force); }
    static bool HaveHapticVibration() { return engine::Device::HasHaptics(); }

private:
    static void Play(engine::ImpactStrength strength, bool force);
};
