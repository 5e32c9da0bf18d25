#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/level/particles/Effect.h"

namespace Effects {

/// Ready-made effects that play at a place without making objects during a run.
class EffectMaker : public Utils::SceneSingleton<EffectMaker> {
public:
    struct EffectSettings {
        engine::Ref<Effect> effect;  ///< of the scene; the first of its kind
        int bufferCount = 1;         ///< with its copies
    };

    std::vector<EffectSettings> effects;
    Refs<Effect> effectsPool;
    int effectsPoolCount = 0;

    bool CanShow(EffectTypeEnum type, int minAvailableCount = 1) const;
    /// Nothing when all are in use.
    void Show(EffectTypeEnum type, const engine::Vector3& position);

    void OnCreate() override;
    void OnUpdate() override;
};

}  // namespace Effects
