#include "sdk/tester_menu/frame_rate/FrameTimeBuffer.h"

namespace Quorvane::TesterGUI::FpsCounter {

float FrameTimeBuffer::GetAverageFrameTime(int steps) const {
    if (steps < 1) return 0;
    float sum = 0;
    for (int i = std::max(Count() - steps, 0); i < Count(); ++i) sum += std::max((*this)[i], 0.0f);
    return sum / float(steps);
}

std::pair<float, float> FrameTimeBuffer::GetMinMaxFromRange() const {
    constexpr float none = 2147483648.0f;
    float shortest = none, longest = -none;
    for (int i = 0; i < Count(); ++i) {
        const float time = (*this)[i];
        if (time <= 0) continue;
        shortest = std::min(shortest, time);
        longest = std::max(longest, time);
    }
    return {shortest, longest};
}

}  // namespace Quorvane::TesterGUI::FpsCounter
