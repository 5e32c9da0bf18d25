#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Fades its object with all below it, or takes it out of reach for the player.
class UiGroup : public Component {
public:
    float alpha = 1;             ///< multiplies down the tree
    bool interactable = true;    ///< off: every control below is off
    bool blocksInput = true;     ///< off: the pointer reaches what lies behind
    bool ignoreParents = false;  ///< the groups above don't count from here on

    /// What the groups on an object and above it come to.
    struct Effect {
        float alpha = 1;
        bool interactable = true, blocksInput = true;

        /// Takes in a group further down.
        void Add(const UiGroup& group);
    };
    static Effect At(const SceneObject* object);
};

}  // namespace engine
