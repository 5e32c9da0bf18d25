/*
 * Combines the groups on an object and above it: At climbs to the root first, then adds each
 * enabled group on the way down.
 */
#include "engine/ui/UiGroup.h"

#include "engine/ui/UiRect.h"

namespace engine {

void UiGroup::Effect::Add(const UiGroup& group) {
    if (!group.IsEnabled()) return;
    // Reset before the own values count: 0.5 above and 0.8 here give 0.8, not 0.4.
    if (group.ignoreParents) *this = {};
    alpha *= group.alpha;
    interactable = interactable && group.interactable;
    blocksInput = blocksInput && group.blocksInput;
}

UiGroup::Effect UiGroup::At(const SceneObject* object) {
    if (!object) return {};
    Effect effect = At(object->Parent());
    UiRect* rect = UiRect::Of(object);
    if (const UiGroup* group = rect ? rect->Parts().group : nullptr) effect.Add(*group);
    return effect;
}

DESCRIBE(UiGroup, Component) {
    FIELDS(alpha, interactable, blocksInput, ignoreParents);
    NEEDS(UiRect);
}

}  // namespace engine
