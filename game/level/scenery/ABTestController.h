#pragma once
#include <string>

#include "engine/scene/Component.h"

/// What a scene notes down for an A/B test of the dashboard.
class ABTestController : public engine::Component {
public:
    std::string abTestString;
    bool parameter1_dashboardEnabled = false, parameter2_automaticGameplay = false, parameter3_enableTurning = false;
    engine::Ref<engine::SceneObject> dashboardConbtroller, boostParentWhenDashboardIsDisabled;
};
