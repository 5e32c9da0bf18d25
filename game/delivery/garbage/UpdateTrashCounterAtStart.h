#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Text3D;
}

/// The sign of a loading stop: how much trash lies around it. It goes when nothing is left.
class UpdateTrashCounterAtStart : public engine::Component {
public:
    engine::Ref<engine::Text3D> textMesh;
    engine::Ref<engine::SceneObject> centerTransform;
    float trashSearchRadius = 20;  ///< metres

    int trashCount = 0;

    void UpdateTrashCounter();
    /// Seconds of game time.
    void UpdateTrashCounterWithDelay(float delay);
    void DecTrashCounter();

    void OnStart() override { UpdateTrashCounter(); }

private:
    void ShowCount() const;
};
