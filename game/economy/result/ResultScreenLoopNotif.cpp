/*
 * Announces the end of a pass over all levels, by one of two ways that showOnStart picks. Without
 * it, ResultPageShown opens the notice on the result page; with it, that method just clears the
 * stored wasShown, and ShowAfterLogo opens the notice at a later start. Hide sets wasShown, so the
 * same notice doesn't come back at the next start.
 */
#include "game/economy/result/ResultScreenLoopNotif.h"

#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/StartLogoController.h"
#include "game/economy/result/ResultScreenManager.h"

using namespace engine;

void ResultScreenLoopNotif::OnCreate() {
    IsShowed = false;
    HideAllImmediately(guiImage);
    HideAllImmediately(guiAnims);
    ResultScreenManager::OnResultPageShowEvent.Subscribe(this, &ResultScreenLoopNotif::ResultPageShown);
    Host()->SetLocalPosition({});
}

void ResultScreenLoopNotif::OnStart() {
    StartRoutine(ShowAfterLogo(), "ShowAfterLogo");
}

Routine ResultScreenLoopNotif::ShowAfterLogo() {
    while (StartLogoController::IsShowed) co_await NextFrame();
    if (showOnStart && canShowAtStart() && !wasShownOnLastSession()) Show();
}

/// Whether a pass ends with that level, counted from 1 across passes.
static bool EndsPass(int levelNumber) {
    // With 30 levels, 30 and 60 end a pass and 31 doesn't. Callers check the instance first; an
    // empty list gives false before the modulo.
    const int levelCount = int(LevelSelectController::Instance()->levelParameters.size());
    return levelCount > 0 && levelNumber % levelCount == 0;
}

bool ResultScreenLoopNotif::canShow() {
    const auto* levels = LevelSelectController::Instance();
    return levels && levels->TotalLevelID() >= 2 && EndsPass(levels->TotalLevelID());
}

bool ResultScreenLoopNotif::canShowAtStart() {
    const auto* levels = LevelSelectController::Instance();
    // At level 31 of 30 the level before, 30, is tested. Without the lower bound, level 1 would
    // test 0, which divides evenly and would pass as an end.
    return levels && levels->TotalLevelID() >= 2 && EndsPass(levels->TotalLevelID() - 1);
}

void ResultScreenLoopNotif::ResultPageShown(bool finished) {
    if (!finished) return;
    if (!canShow()) return;  // the pass goes on
    if (showOnStart)
        wasShown.SetInt(0);
    else
        Show();
}

void ResultScreenLoopNotif::Show() {
    auto* levels = LevelSelectController::Instance();
    // The count must stay below this: in editions other than Edition11 that means 0 on the result
    // page, and 0 or 1 at the start.
    const int lastPass = (ProjectTypeHelper::Is({Edition11}) ? 3 : 1) + (showOnStart ? 1 : 0);
    if (IsShowed || (levels && levels->TotalLoopCount() >= lastPass)) return;
    IsShowed = true;
    if (inputBlock) inputBlock->SetActive(true);
    ShowAll(guiImage);
    ShowAll(guiAnims);
}

void ResultScreenLoopNotif::Hide() {
    // A Hide with nothing open returns here and so can't mark an unseen notice as shown.
    if (!std::exchange(IsShowed.Value(), false)) return;
    wasShown.SetInt(1);
    if (inputBlock) inputBlock->SetActive(false);
    HideAll(guiImage);
    HideAll(guiAnims);
}

DESCRIBE(ResultScreenLoopNotif, Component) {
    FIELDS(showOnStart, inputBlock, guiImage, guiAnims);
    OPERATIONS(Hide);
}
