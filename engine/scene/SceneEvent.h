#pragma once
#include "engine/core/Describe.h"
#include "engine/core/Event.h"

namespace engine {

/// An event that a scene file can wire to operations by name. The file's calls run first, in file order.
template <class... Args>
class SceneEvent : public Event<Args...>, public WiredCalls {
public:
    void Raise(Args... args) const {
        if (HasWired()) RunWired({Value::Of<typename detail::ArgumentOf<Args>::Type>(args)...});
        Event<Args...>::Raise(args...);
    }
};

}  // namespace engine
