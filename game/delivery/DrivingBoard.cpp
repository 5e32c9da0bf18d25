/*
 * Stops the game clock when a panel opens and starts it again when one closes, with or without a
 * panel given, so an Open without its Close leaves the game frozen.
 */
#include "game/delivery/DrivingBoard.h"

#include "engine/core/Clock.h"
#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

void DrivingBoard::Open(GuiRectAnim* panel) {
    Clock::SetTimeScale(0);
    if (panel) panel->Show();
}

void DrivingBoard::Close(GuiRectAnim* panel) {
    Clock::SetTimeScale(1);
    if (panel) panel->Hide();
}

bool DrivingBoard::IsShown(const GuiRectAnim* panel) {
    return panel && panel->show;
}

void DrivingBoard::Prepare(SceneObject* board, GuiRectAnim* panel) {
    if (board) board->SetLocalPosition({});
    if (!panel) return;
    // A panel that sits on the board itself must also show in the middle, to match the move above.
    if (panel->Host() == board) panel->SetShowPosition({});
    if (IsShown(panel)) Close(panel);  // opened too early: the game must not stand still behind nothing
    panel->HideImmediately();
}

void DrivingBoard::PlaySound(SfxClipType clip) {
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(clip);
}
