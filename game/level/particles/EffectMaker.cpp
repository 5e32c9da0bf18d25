/*
 * Keeps a pool of effects built once on creation. OnUpdate lets each one notice that it has ended,
 * and CanShow and Show search the pool for a free one of the wanted kind.
 */
#include "game/level/particles/EffectMaker.h"

using namespace engine;

namespace Effects {

void EffectMaker::OnCreate() {
    SceneSingleton::OnCreate();
    // All copies go under the parent of the first entry's effect, so that entry must have one.
    SceneObject* parent = effects.empty() ? nullptr : effects.front().effect->Host()->Parent();
    for (const EffectSettings& entry : effects) {
        effectsPool.push_back(entry.effect);
        // Starts at 1 because the scene's own effect is already in: a bufferCount of 3 adds two
        // copies, and 0 adds none.
        for (int i = 1; i < entry.bufferCount; ++i) effectsPool.push_back(Copy(entry.effect, parent));
    }
    effectsPoolCount = int(effectsPool.size());
}

void EffectMaker::OnUpdate() {
    for (Effect* effect : effectsPool)
        if (effect) effect->UpdateEffect();
}

static auto IsFree(EffectTypeEnum type) {
    return [type](const Effect* effect) { return effect && effect->effectType == type && !effect->IsUsed(); };
}

bool EffectMaker::CanShow(EffectTypeEnum type, int minAvailableCount) const {
    // A minimum of 0 or less still asks for one free effect.
    return std::ranges::count_if(effectsPool, IsFree(type)) >= std::max(1, minAvailableCount);
}

void EffectMaker::Show(EffectTypeEnum type, const Vector3& position) {
    const auto free = std::ranges::find_if(effectsPool, IsFree(type));
    if (free != effectsPool.end()) (*free)->Show(position);
}

}  // namespace Effects

DESCRIBE(Effects::EffectMaker::EffectSettings) {
    FIELDS(effect, bufferCount);
}
DESCRIBE(Effects::EffectMaker, engine::Component) {
    FIELDS(effects);
}
