#pragma once
#include <string>

#include "engine/scene/Component.h"

/// A pop-up label that shows a value, drifts up and hides itself.
class HitPointAnim : public engine::Component {
public:
    /// At a world or an anchored position.
    void Show(engine::Vector2 pos, const std::string& txtVal, bool useTransformPosition,
              bool forceLocalPosZToMinusOne) {
        (void)pos, (void)txtVal, (void)useTransformPosition, (void)forceLocalPosZToMinusOne;
    }
    void Show(engine::Vector2 pos) { (void)pos; }
};
