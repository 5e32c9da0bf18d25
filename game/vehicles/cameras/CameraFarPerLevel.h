#pragma once
#include "engine/scene/Component.h"

/// Sets how far a level's cameras see.
class CameraFarPerLevel : public engine::Component {
public:
    float customCameraFar = 1000;  ///< metres

    void SetSnowParticles(bool on);

    void OnCreate() override;
};
