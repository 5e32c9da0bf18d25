#pragma once
#include "game/core/audio/SfxManager.h"

class GuiRectAnim;

/// What the boards over the driving screen have in common: the game stands still behind them.
class DrivingBoard {
public:
    static void Open(GuiRectAnim* panel);
    static void Close(GuiRectAnim* panel);
    static bool IsShown(const GuiRectAnim* panel);
    /// To the middle of the screen, hidden: a scene keeps its boards side by side.
    static void Prepare(engine::SceneObject* board, GuiRectAnim* panel);
    static void PlaySound(SfxClipType clip = SfxClipType::buttonDown);
};
