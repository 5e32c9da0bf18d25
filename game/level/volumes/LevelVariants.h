#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The variants of a level, of which one is shown.
class LevelVariants : public Utils::SceneSingleton<LevelVariants> {
public:
    int VariantCount() const { return 1; }
};
