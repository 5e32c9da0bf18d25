#pragma once
#include <cstdint>

/// The rider's bones that can break.
enum class BoneTypes : int32_t {
    None,
    Skull,
    Spine,
    Ribs,
    LeftHumerus,
    RightHumerus,
    LeftForearm,
    RightForearm,
    LeftFemur,
    RightFemur,
    LeftTibia,
    RightTibia
};
