/*
 * Shows and hides the panels over the driving screen and tells whether one is still up. Opened
 * panels go into one shared list; closing only hides them, and the next IsAnyOpen drops the hidden
 * ones before it answers.
 */
#include "game/delivery/driving/DrivingBoard.h"

#include <algorithm>

#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

static Static<std::vector<Ref<GuiRectAnim>>> openedBoards;  ///< some may be closed again

void DrivingBoard::Open(GuiRectAnim* panel) {
    if (!panel) return;
    panel->Show();
    // A panel opened again before that sweep is still listed and must not enter twice.
    if (std::ranges::find(openedBoards, panel, &Ref<GuiRectAnim>::Get) == openedBoards.end())
        openedBoards.push_back(panel);
}

void DrivingBoard::Close(GuiRectAnim* panel) {
    if (panel) panel->Hide();
}

bool DrivingBoard::IsShown(const GuiRectAnim* panel) {
    return panel && panel->show;
}

bool DrivingBoard::IsAnyOpen() {
    std::erase_if(openedBoards.Value(), [](const Ref<GuiRectAnim>& panel) { return !IsShown(panel); });
    return !openedBoards.empty();
}

void DrivingBoard::Prepare(SceneObject* board, GuiRectAnim* panel) {
    if (board) board->SetLocalPosition({});
    if (!panel) return;
    if (panel->Host() == board) panel->SetShowPosition({});
    panel->HideImmediately();
}
