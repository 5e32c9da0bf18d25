#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"

/// The panels and images of a popup whose scene names none: all below it.
inline void CollectPanels(const engine::Component& popup, std::vector<engine::Ref<GuiRectAnim>>& panels,
                          std::vector<engine::Ref<GuiImageAnim>>& images) {
    if (panels.empty())
        for (GuiRectAnim* panel : popup.AllBelow<GuiRectAnim>(engine::Inactive::Include)) panels.push_back(panel);
    if (images.empty())
        for (GuiImageAnim* image : popup.AllBelow<GuiImageAnim>(engine::Inactive::Include)) images.push_back(image);
}
