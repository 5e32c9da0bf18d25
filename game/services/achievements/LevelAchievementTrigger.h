#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Unlocks one achievement: on the start of its level or when a scene calls it.
class LevelAchievementTrigger : public engine::Component {
public:
    std::string achievementLocalKey;
    bool triggerOnce = true;
    bool triggerOnStart = false;

    void TriggerAchievement();

    void OnStart() override {
        if (triggerOnStart) TriggerAchievement();
    }

private:
    bool _triggered = false;
};
