#pragma once
#include "engine/scene/Component.h"

class GuiRectAnim;

/// What the boards over the driving screen have in common. The game stands still for as long as one of them is open.
class DrivingBoard {
public:
    static void Open(GuiRectAnim* panel);
    static void Close(GuiRectAnim* panel);
    static bool IsShown(const GuiRectAnim* panel);
    static bool IsAnyOpen();
    /// To the middle of the screen, hidden: a scene keeps its boards side by side.
    static void Prepare(engine::SceneObject* board, GuiRectAnim* panel);
};
