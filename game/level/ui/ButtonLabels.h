#pragma once
#include "engine/scene/Component.h"

/// Moves an upgrade button's labels between two layouts.
class ButtonLabels : public engine::Component {
public:
    engine::Vector3 symmetricLocalPos, symmetricLocalScale;
    engine::Vector3 asymmetricLocalPos, asymmetricLocalScale;
    engine::Ref<engine::SceneObject> trans;  ///< the labels; its own object when empty

    void SetSymmetrical(bool symmetrical);
};
