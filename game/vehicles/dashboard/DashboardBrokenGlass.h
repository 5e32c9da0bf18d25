#pragma once
#include "engine/scene/Component.h"

/// Cracks in the cockpit's glass that look a little different each time.
class DashboardBrokenGlass : public engine::Component {
public:
    engine::Ref<engine::SceneObject> brokenGlassTrans;  ///< hidden until then
    engine::Vector3 maxRandomOffset;                    ///< to either side
    float maxRandomScale = 1;
    float maxRandomRotation = 0;  ///< degrees

    void Show();
};
