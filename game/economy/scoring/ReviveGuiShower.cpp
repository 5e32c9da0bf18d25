/*
 * Shows two lists of animations when ReviveController raises its show event and hides them again
 * on its hide event.
 */
#include "game/economy/scoring/ReviveGuiShower.h"

#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/scoring/ReviveController.h"

void ReviveGuiShower::OnStart() {
    ReviveController::OnShowEvent.Subscribe(this, &ReviveGuiShower::ReviveShow);
    ReviveController::OnHideEvent.Subscribe(this, &ReviveGuiShower::ReviveHide);
}

void ReviveGuiShower::OnDestroy() {
    // The events belong to the class and can outlive this component, so a subscription left behind
    // could call into a destroyed object.
    ReviveController::OnShowEvent.Unsubscribe(this, &ReviveGuiShower::ReviveShow);
    ReviveController::OnHideEvent.Unsubscribe(this, &ReviveGuiShower::ReviveHide);
}

void ReviveGuiShower::ReviveShow() {
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
}

void ReviveGuiShower::ReviveHide() {
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
}

DESCRIBE(ReviveGuiShower, engine::Component) {
    FIELDS(guiRectAnims, guiImageAnims);
}
