#pragma once
#include "engine/render/Text3D.h"
#include "engine/scene/SceneEvent.h"

/// Stands where the level's best run ended, and tells when one passes it. Nothing is seen before the first run, or so
/// near the goal that it would stand in the way.
class RecordMark : public engine::Component {
public:
    engine::Ref<engine::SceneObject> shown;  ///< with all that is seen
    engine::Ref<engine::Text3D> metresText;
    engine::SceneEvent<> OnPassedEvent;  ///< once in each run

    void OnUpdate() override;

private:
    void Stand(float jumpPlace);

    int best = 0;  ///< metres
    bool stands = false, isPassed = false;
};
