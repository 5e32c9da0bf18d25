#pragma once
#include <vector>

#include "engine/render/Text3D.h"

/// Shows a list of effects one after the other, in a scene made for looking at them.
class GameManager2 : public engine::Component {
public:
    engine::Ref<engine::Text3D> text;
    std::vector<engine::Ref<engine::SceneObject>> particles;  ///< templates
    int currentIndex = 0;

    void OnStart() override { ShowName(); }
    void OnUpdate() override;

private:
    void Press();
    void Move(int by, engine::SceneObject* arrow);
    void ShowName();
    void Place(const engine::Vector3& point);
};
