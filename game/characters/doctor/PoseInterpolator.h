#pragma once
#include <vector>

#include "game/characters/doctor/AnimationParams.h"

/// Moves nodes and sprites between two recorded poses.
class PoseInterpolator : public engine::Component {
public:
    std::vector<AnimationParams> animatedObjects;

    virtual void Animation(float progress) = 0;

    // For scene editing
    void SaveStartParameters() { ForEach(&AnimationParams::SaveStart); }
    void SaveEndParameters() { ForEach(&AnimationParams::SaveEnd); }
    void LoadStartParameters() { ForEach(&AnimationParams::LoadStart); }
    void LoadEndParameters() { ForEach(&AnimationParams::LoadEnd); }
    void Clear() { ForEach(&AnimationParams::Clear); }

private:
    void ForEach(void (AnimationParams::*action)()) {
        for (AnimationParams& one : animatedObjects) (one.*action)();
    }
};

/// Shows how far the treatment of its target has come.
class Animatrix : public PoseInterpolator {
public:
    float Progress = 0;  ///< written by its target

    void Animation(float progress) override;
    void OnUpdate() override { Animation(Progress); }
};

/// Lets the hand tool work: a syringe empties, tweezers close.
class DoctorToolAnimation : public PoseInterpolator {
public:
    void Animation(float progress) override;
    void OnUpdate() override;
};
