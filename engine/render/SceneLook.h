#pragma once
#include "engine/render/Material.h"

namespace engine {

/// The surroundings of the active scene. A scene that becomes the active one brings its own, by the settings of its
/// file. Values read back exactly as written.
class SceneLook {
public:
    struct FogLook {
        bool on = false;
        Color color = Color::Grey;
        float start = 0, end = 300;  ///< metres from the camera
    };

    Ref<Material> sky;
    Color ambient = Color::Grey;
    FogLook fog;
    ShaderValues values;  ///< for the properties that neither renderer nor material give

    static SceneLook& Current();
};

}  // namespace engine
