#pragma once
#include "engine/core/Asset.h"

namespace engine::panels {

/// How documents stand on the screen.
class PanelSettings : public Asset {
public:
    float sortingOrder = 0;        ///< higher ones lie in front
    float referenceDensity = 160;  ///< dots per inch at which a layout unit is one pixel: more makes everything smaller

    PanelSettings* Copy() const { return Make<PanelSettings>(*this); }
};

}  // namespace engine::panels
