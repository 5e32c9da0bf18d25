/*
 * Folds a row or column of panels together and unfolds it, on a button click or, for folding, when
 * a board is shown. OnCreate collects the panels below the content with their parents and measures
 * the step between the first two parents. From that step each panel gets its own hide position,
 * handed over right before it is shown or hidden, and the background image fades along.
 */
#include "game/core/ui/GuiRectSwitcher.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

void GuiRectSwitcher::OnCreate() {
    if (!content) content = Host();
    for (GuiRectAnim* anim : content->AllBelow<GuiRectAnim>(Inactive::Include)) {
        guiRectAnims.push_back(anim);
        guiParents.push_back(anim->Host()->Parent());
    }
    MeasureShift();
    toggleValue = defaultValue;
    if (button) button->clicked.Subscribe(this, &GuiRectSwitcher::ButtonClick);
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &GuiRectSwitcher::OnBoardShow);
}

void GuiRectSwitcher::OnStart() {
    // A row has no step in y and a column none in x, so both are measured again here, and the
    // direction flag is applied to the fresh value.
    if (posShift.x == 0 || posShift.y == 0) {
        MeasureShift();
        if (useOppsiteDir) posShift = -posShift;
    }
    for (size_t i = 0; i < guiRectAnims.size(); ++i) {
        GuiRectAnim& anim = *guiRectAnims[i];
        anim.RefreshHidePos(FoldedAt(int(i)), true);
        toggleValue ? anim.ShowImmediately() : anim.HideImmediately();
    }
    if (backgroundImageAnim)
        toggleValue ? backgroundImageAnim->ShowImmediately() : backgroundImageAnim->HideImmediately();
}

void GuiRectSwitcher::MeasureShift() {
    if (guiParents.size() < 2) return;
    Canvas::UpdateLayouts();
    // With parents at x 0 and 100 the step is 100: panel 0 folds by -100 and panel 1 by -200, so
    // both meet at -100.
    posShift = (guiParents[1]->LocalPosition() - guiParents[0]->LocalPosition()).XY();
}

void GuiRectSwitcher::OnBoardShow(BoardManager::Board) {
    if (hideWithBoard && toggleValue) SwitchToggle();
}

void GuiRectSwitcher::ButtonClick() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    SwitchToggle();
}

void GuiRectSwitcher::SwitchToggle() {
    toggleValue = !toggleValue;
    int number = 0;  // entries that are switched off leave no gap
    for (size_t i = 0; i < guiRectAnims.size(); ++i) {
        if (!guiParents[i]->IsActiveSelf()) continue;
        GuiRectAnim& anim = *guiRectAnims[i];
        // By default the speed falls from 0.7 for number 0 to 0.2 for number 10, so later panels
        // lag behind. Folding keeps the speeds of the last unfolding.
        if (toggleValue) anim.speed = guiSpeedCurve.Evaluate(float(number));
        anim.RefreshHidePos(FoldedAt(number), toggleValue);
        toggleValue ? anim.Show() : anim.Hide();
        ++number;
    }
    if (backgroundImageAnim) toggleValue ? backgroundImageAnim->Show() : backgroundImageAnim->Hide();
}

DESCRIBE(GuiRectSwitcher, Component) {
    FIELDS(guiSpeedCurve, defaultValue, button, content, hideWithBoard, backgroundImageAnim, useOppsiteDir);
    OPERATIONS(SwitchToggle, ButtonClick);
}
