#pragma once
#include "game/core/flow/SceneSingleton.h"

namespace Effects {

enum class EffectTypeEnum : int32_t { WaterSplash, LENGTH };

/// Ready-made effects that play at a place without making objects during a run.
class EffectMaker : public Utils::SceneSingleton<EffectMaker> {
public:
    bool CanShow(EffectTypeEnum type, int minAvailableCount = 1) const {
        (void)type, (void)minAvailableCount;
        return false;
    }
    void Show(EffectTypeEnum type, const engine::Vector3& position) { (void)type, (void)position; }
};

}  // namespace Effects
