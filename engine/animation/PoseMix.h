#pragma once
#include <vector>

#include "engine/animation/ClipMotion.h"

namespace engine {

/// The average of several clips for each value that any of them moves.
class PoseMix {
public:
    /// `time` lies inside the clip, `weight` is above 0.
    void Add(AnimationClip& clip, SceneObject& root, float time, float weight);
    void Write() const;

private:
    struct Sum {
        PoseTarget target;
        Vector4 value;
        float weight;
    };
    Sum& SumOf(const PoseTarget& target);

    std::vector<Sum> sums;
    size_t next = 0;  ///< where the next target probably stands: clips list them in the same order
};

}  // namespace engine
