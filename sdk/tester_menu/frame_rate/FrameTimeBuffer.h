#pragma once
#include <utility>

#include "sdk/tester_menu/console/Buffer.h"

namespace Quorvane::TesterGUI::FpsCounter {

/// The times that the last frames took, in seconds, with markers among them.
class FrameTimeBuffer : public Output::Buffer<float> {
public:
    static constexpr float specialMarkerValue = -1;

    using Buffer::Buffer;

    /// Of the last frames; markers count as frames without a length.
    float GetAverageFrameTime(int steps) const;
    float GetAverageFrameTimeInBuffer() const { return GetAverageFrameTime(Count()); }
    /// Shortest and longest frame; before there is any, ends that no frame has.
    std::pair<float, float> GetMinMaxFromRange() const;
};

}  // namespace Quorvane::TesterGUI::FpsCounter
