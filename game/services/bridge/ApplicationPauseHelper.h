#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace Utils {

/// Tells when the player leaves the app and comes back.
class ApplicationPauseHelper : public engine::Component {
public:
    static inline engine::Static<engine::Event<bool>> ApplicationPausedEvent;
};

}  // namespace Utils
