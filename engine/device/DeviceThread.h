#pragma once
#include <functional>

namespace engine {

/// The one foreign thread: what the phone and outside services report comes from here when it doesn't come from the
/// main thread. With a clock kept by hand, each frame waits until its due calls are done, so that runs repeat.
/// A call that runs here may post to the main thread but must never wait for it.
class DeviceThread {
public:
    /// Runs a call in a later frame, after so many seconds of real time at the earliest: by due time, then by order of
    /// posting. Any thread.
    static void Post(double seconds, std::function<void()> call);
    static bool IsCurrent();
};

/// The same on the main thread. Any thread.
void RunLater(double seconds, std::function<void()> call);

}  // namespace engine
