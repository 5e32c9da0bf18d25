/*
 * On each enabling it takes the target's horizontal offset and keeps its own vertical one.
 */
#include "game/level/ui/UIDimmerTarget.h"

using namespace engine;

void UIDimmerTarget::OnEnable() {
    if (!targetRectTransform) return;
    myRectTransform->SetAnchorOffset({targetRectTransform->AnchorOffset().x, myRectTransform->AnchorOffset().y});
}

DESCRIBE(UIDimmerTarget, Component) {
    FIELDS(targetRectTransform);
}
