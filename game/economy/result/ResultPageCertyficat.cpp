/*
 * Puts the stamp of the latest completed pass on the certificate. OnCreate clears both lists and,
 * if a pass is complete, starts Stamp, which shows the earlier checkmarks at once and the new one
 * after its stamp animation.
 */
#include "game/economy/result/ResultPageCertyficat.h"

#include <algorithm>

#include "engine/ui/UiImage.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

static constexpr int StampCount = 3;

void ResultPageCertyficat::OnCreate() {
    HideStamps();
    ShowChecked(0);
    auto* levels = LevelSelectController::Instance();
    // Passes are counted from 1 and slots from 0: one completed pass stamps slot 0.
    if (levels && levels->TotalLoopCount() > 0) ShowStempel(levels->TotalLoopCount() - 1);
}

void ResultPageCertyficat::ShowStempel(int id) {
    StartRoutine(Stamp(id), "Stamp");
}

void ResultPageCertyficat::HideStamps() const {
    for (int i = 0; i < std::min(StampCount, int(stempelAnim.size())); ++i)
        if (stempelAnim[i]) stempelAnim[i]->SetActive(false);
}

void ResultPageCertyficat::ShowChecked(int count) const {
    for (int i = 0; i < std::min(StampCount, int(checkmarks.size())); ++i)
        if (checkmarks[i]) checkmarks[i]->Host()->SetActive(i < count);
}

Routine ResultPageCertyficat::Stamp(int id) {
    // A pass beyond the shorter list changes nothing.
    if (id < 0 || id >= int(std::min(checkmarks.size(), stempelAnim.size()))) co_return;
    if (container) container->SetActive(true);
    HideStamps();
    // For id 2, checkmarks 0 and 1 show now and the third waits.
    ShowChecked(id);
    co_await Seconds(toDisable ? 0.3 : 0.5);
    if (toDisable) {
        toDisable->SetActive(false);
        co_await Seconds(0.2);
    }
    const Ref<UiImage> checkmark = checkmarks[id];
    if (stempelAnim[id]) stempelAnim[id]->SetActive(true);
    if (!checkmark) co_return;
    // Disabled before its host goes active, so the image can't appear ahead of the stamp.
    checkmark->SetEnabled(false);
    checkmark->Host()->SetActive(true);
    co_await Seconds(1.5);
    if (checkmark) checkmark->SetEnabled(true);
}

DESCRIBE(ResultPageCertyficat, Component) {
    FIELDS(checkmarks, stempelAnim, toDisable, container);
    OPERATIONS(ShowStempel);
}
