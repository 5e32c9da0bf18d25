#pragma once
#include <string>

/// One clip of a sequence with the pauses around it.
struct AnimationSeq {
    float delayBefore = 0;  ///< seconds
    std::string animationName;
    float delayAfter = 0;
};
