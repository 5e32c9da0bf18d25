#pragma once
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/SceneEvent.h"

/// Keeps things hidden until the camera's target comes near; then they stay.
class RenderDistanceController : public engine::Component {
public:
    bool runOnCreation = false;
    bool includeOwnObject = false, includeChilds = false;
    std::vector<engine::Ref<engine::SceneObject>> objectsToControll;
    float renderDistance = 150;    ///< metres; 0 shows everything at once
    float visibilityInterval = 1;  ///< seconds between looks
    bool onlyOnSlowDevices = false;
    engine::SceneEvent<> OnRenderEnabledEvent;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void Init();
    void CheckVisibility(bool force);

private:
    void Show(bool on);
    void ShowForGood();

    bool isVisibled = false;
    double visibilityCurrentInterval = 0;
    engine::Ref<engine::Renderer> rend;
    std::vector<engine::Ref<engine::SceneObject>> childs;
};
