#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Words of a moment in the run: the next ones take their place, and a win silences them.
class PassingWords : public engine::Component {
public:
    void OnStart() override;
    void OnUpdate() override;

private:
    static inline engine::Static<engine::Ref<PassingWords>> last;
};
