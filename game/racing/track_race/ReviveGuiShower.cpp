/*
 * Makes its own panels follow the revive popup: from its start on, the static events of
 * ReviveController play the show or hide animations of both lists.
 */
#include "game/racing/track_race/ReviveGuiShower.h"

#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/racing/track_race/ReviveController.h"

void ReviveGuiShower::OnStart() {
    ReviveController::OnShowEvent.Subscribe(this, &ReviveGuiShower::ReviveShow);
    ReviveController::OnHideEvent.Subscribe(this, &ReviveGuiShower::ReviveHide);
}

// Can come twice without a hide in between, when an open offer is repeated.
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
