#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

/// The variants of a level, of which one is shown.
class LevelVariants : public Utils::SceneSingleton<LevelVariants> {
public:
    /// The shown variant, from 0, and their number.
    static inline engine::Static<engine::Event<int, int>> OnLevelVariantStart;

    engine::Ref<engine::SceneObject> variantParent;  ///< each child is a variant
    Refs<engine::SceneObject> variants;

    /// Both stay as first read.
    int VariantCount();
    int CurrentVariant();

    void OnCreate() override;
    void OnStart() override;

private:
    int _vc = -1, _curr = -1;
};
