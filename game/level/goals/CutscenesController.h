#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The scene that plays at the end of some runs.
class CutscenesController : public engine::Component {
public:
    static inline engine::Static<engine::Ref<CutscenesController>> Ins;

    static bool IsAvailable() { return false; }
    static bool IsAllowed() { return false; }
    static bool IsPlaying() { return false; }
    void PlayCutscene() {}
};
