#pragma once
#include "engine/scene/Component.h"

/// Burns processor time in every frame, to see the game on a slow phone.
class CPULoad : public engine::Component {
public:
    int loopCount = 3000000;
    int randomizeInPercent = 50;  ///< how far the count of a frame may be off

    void OnUpdate() override;
};

namespace VavurIvir {

/// Kept for the scenes that name it.
class AndroidKeyHashGenerator : public engine::Component {};

}  // namespace VavurIvir
