/*
 * Turns each car change event into a counter and, for a perfect change, a praise as well. Both the
 * start and the event set the counter through one method, so a count of 0 clears what was there.
 * The praise drawn last lives in a static and goes into the next draw.
 */
#include "game/racing/match/PerfectLabel.h"

#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/DrawIndex.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;

void PerfectLabel::OnStart() {
    SetAllActive(labelTypes, false);
    SetPerfectValue(0);
    CarTypeController::CarTypeChangedEvent.Subscribe(this, &PerfectLabel::CarTypeChanged);
}

void PerfectLabel::SetPerfectValue(int value) {
    for (const auto& label : indicatorValues) {
        if (auto* anim = label->Get<AnimatedObject>()) anim->Enable();
        label->SetText(value > 1 ? Format("X{0}", value) : "");
        // A value past the end of the list keeps the colour set before.
        if (value < int(indicatorValueColors.size())) label->color = indicatorValueColors[value];
    }
    // Index 0 shows even at value 0; value 2 shows 0, 1 and 2.
    for (int i = 0; i < int(indicatorObjects.size()); ++i) indicatorObjects[i]->SetActive(value >= i);
}

void PerfectLabel::CarTypeChanged(CarType*, bool itsPerfect, int perfectCount) {
    SetPerfectValue(perfectCount);
    if (itsPerfect) ShowPraise();
}

void PerfectLabel::ShowPraise() {
    lastTypeIndex = DrawOther(labelTypes.size(), lastTypeIndex);
    for (int i = 0; i < int(labelTypes.size()); ++i) labelTypes[i]->SetActive(i == lastTypeIndex);
    for (const auto& anim : anims) {
        anim->Host()->SetActive(true);
        anim->Enable();
    }
}

DESCRIBE(PerfectLabel, Component) {
    FIELDS(anims, labelTypes, indicatorValues, indicatorValueColors, indicatorObjects);
}
