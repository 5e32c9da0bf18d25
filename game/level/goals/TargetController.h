#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

/// Puts the level's goal into one of several poses: by the passes over all levels, or by the hard mode.
class TargetController : public engine::Component {
public:
    bool changeTargetOnGameLoop = true;
    bool changeTargetOnExtremeMode = false;  ///< pose 1 in hard mode, else 0
    bool useLastTargetInsteadLoop = false;   ///< after the last pose it stays there
    engine::Ref<engine::SceneObject> target;
    bool useParentAndLocalPos = false;         ///< a pose gives its parent and its place below it
    Refs<engine::SceneObject> targetSettings;  ///< the poses

    void LoadSettings(int index);
    /// Keeps the target's pose.
    void SaveSettings(int index);
    void HandleExtrmeModeChange();

    void OnCreate() override;

private:
    void CopyPose(engine::SceneObject& to, const engine::SceneObject& from) const;
};
