#pragma once

/// Haptic impulses.
class Vibration {
public:
    static void PlayLightVibe(bool force = false) { (void)force; }
    static void PlayMediumVibe(bool force = false) { (void)force; }
    static void PlayHeavyVibe(bool force = false) { (void)force; }
};
