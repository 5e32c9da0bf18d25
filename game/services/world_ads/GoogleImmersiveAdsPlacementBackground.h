#pragma once
#include "engine/scene/Component.h"

/// A frame around an ad on a canvas.
class GoogleImmersiveAdsPlacementBackground : public engine::Component {
public:
    float border = 19;  ///< canvas units

    /// Fits it to the ad beside it.
    void UpdateRectTrans();
};
