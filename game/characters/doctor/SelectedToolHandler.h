#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"

/// Dresses the level for the tool that the player picks before the run. What an earlier pick has shown stays.
class SelectedToolHandler : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    struct AnimationUnit {
        float preDelay = 0;  ///< seconds
        std::string animName;
        engine::Ref<engine::ClipPlayer> animationComponent;
    };

    /// The camera stands back for a while.
    struct LevelToolConfiguration {
        int index = 0;       ///< of the tool
        float duration = 1;  ///< seconds
        float startZoomOut = 1, endZoomOut = 1;
        bool disableRagdollSkeletonSlowMotion = false;  ///< injuries don't slow this run down
    };

    // For each of the three tools
    Objects tools0Container, tools1Container, tools2Container;  ///< shown with it
    Objects objects0Disable, objects1Disable, objects2Disable;  ///< hidden with it
    std::vector<AnimationUnit> tool0Animations, tool1Animations, tool2Animations;
    std::vector<LevelToolConfiguration> configs;

    void OnCreate() override;
    void OnDestroy() override;

private:
    void ToolPicked(int index);
    void ShowTool(const Objects& shown, const std::vector<AnimationUnit>& clips, const Objects& hidden);
    engine::Routine Configure(int index);
};
