#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace Utils::Screenshot {

/// Asks for the picture to share.
class ScreenshotButton : public engine::Component {
public:
    engine::Ref<engine::Camera> guiCamera;  ///< of the button's canvas; optional

    void ButtonClicked();

    void OnStart() override;
};

}  // namespace Utils::Screenshot
