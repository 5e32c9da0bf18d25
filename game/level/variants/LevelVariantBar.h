#pragma once
#include "engine/ui/UiImage.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/level/Refs.h"

/// The result page's bar with one marker for each variant of the level.
class LevelVariantBar : public engine::Component {
public:
    Refs<engine::UiImage> levelImages;  ///< show the next level
    Refs<AnimatedObject> targetAnims;   ///< the markers; at their end: done

    bool isLevelDone = false;
    int currentVariantIndex = -1;  ///< the marker that is about to move

    void Init(bool isDone, int levelVariantIndex);
    void Init(bool isDone, float progress01);
    void Show() { ShowDeleyed(); }
    /// Seconds of game time.
    void Show(float delay);
    void ShowDeleyed();

private:
    void Begin(bool isDone);
};
