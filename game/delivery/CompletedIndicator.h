#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Text3D;
}

/// The sign of a stop: what was delivered of its capacity.
class CompletedIndicator : public engine::Component {
public:
    engine::Ref<engine::SceneObject> transToScale;
    engine::Vector3 v0, v1;  ///< its scale when empty and when full
    engine::Ref<engine::Text3D> label;

    void SetFactor(float f);
    void SetValues(int delivered, int capacity);
    /// A stop without a capacity has nothing left to do.
    static float Share(int delivered, int capacity) { return capacity > 0 ? float(delivered) / float(capacity) : 1; }
};
