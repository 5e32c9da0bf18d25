#pragma once
#include <memory>

#include "engine/core/Event.h"

namespace Quorvane {

/// An event that takes no room until somebody subscribes: a configuration holds tens of thousands of them.
template <class... Args>
class LazyEvent {
public:
    template <class... Handler>
    auto Subscribe(Handler&&... handler) {
        if (!event) event = std::make_unique<engine::Event<Args...>>();
        return event->Subscribe(std::forward<Handler>(handler)...);
    }
    template <class... Handler>
    void Unsubscribe(Handler&&... handler) {
        if (event) event->Unsubscribe(std::forward<Handler>(handler)...);
    }
    void Raise(Args... args) const {
        if (event) event->Raise(args...);
    }

private:
    std::unique_ptr<engine::Event<Args...>> event;
};

}  // namespace Quorvane
