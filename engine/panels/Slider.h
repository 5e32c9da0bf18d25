#pragma once
#include "engine/panels/ValueElement.h"

namespace engine::panels {

/// A number between two ends, which may stand in either order. 0 to 1 at first.
class Slider : public ValueElement<float> {
public:
    explicit Slider(const std::string& title = "");

    /// Moving an end takes the value along, which raises `changed` when it differs.
    void SetLow(float now);
    void SetHigh(float now);
    float Low() const { return low; }
    float High() const { return high; }

    // For a finger; layout units of the panel.

    bool IsOnTrack(Vector2 point) const {
        return track->WorldArea().Contains(point) || knob->WorldArea().Contains(point);
    }
    Rect TrackArea() const { return track->WorldArea(); }
    /// 0 to 1 from the track's left end.
    void MoveKnobTo(float share) { SetValue(Lerp(low, high, share)); }

protected:
    bool TakesPointer() const override { return true; }
    float Allowed(float wanted) const override;
    void ShowValue() override;

private:
    const std::shared_ptr<Element> track, knob;
    float low = 0, high = 1;
};

}  // namespace engine::panels
