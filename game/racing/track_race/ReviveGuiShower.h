#pragma once
#include <vector>

#include "engine/scene/Component.h"

class GuiImageAnim;
class GuiRectAnim;

/// Panels elsewhere that come and go with the revive popup.
class ReviveGuiShower : public engine::Component {
public:
    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;

    void ReviveShow();
    void ReviveHide();

    void OnStart() override;
};
