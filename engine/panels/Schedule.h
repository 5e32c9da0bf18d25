#pragma once
#include <functional>
#include <memory>

namespace engine::panels {

/// A call that an element makes in its own time: `element->Schedule(Refresh).Every(500)`.
/// It runs at the next panel step, once unless told otherwise, in real time and only while the element is attached:
/// time spent detached does not count and is not made up for. It ends with its element.
class ScheduledCall {
public:
    explicit ScheduledCall(std::function<void()> action);

    /// Repeats, each time so many milliseconds after the last run; at most once a frame.
    ScheduledCall Every(double milliseconds);
    /// Repeats, in each frame unless `Every` says otherwise, until the condition holds.
    ScheduledCall Until(std::function<bool()> condition);
    void Cancel();

    bool operator==(const ScheduledCall&) const = default;

private:
    friend class PanelStep;
    struct Entry;

    /// Runs it when it is due. False when it has ended.
    bool Step() const;

    std::shared_ptr<Entry> entry;
};

}  // namespace engine::panels
