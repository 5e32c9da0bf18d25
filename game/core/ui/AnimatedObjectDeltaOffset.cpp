/*
 * Gives each tween of a row a start time one step further along its curves than the one before and
 * starts them together, so they run side by side out of phase.
 */
#include "game/core/ui/AnimatedObjectDeltaOffset.h"

#include "game/core/ui/AnimatedObject.h"

using namespace engine;

void AnimatedObjectDeltaOffset::OnStart() {
    // A list whose length differs from the number of children is collected anew.
    if (anims.empty() || int(anims.size()) != Host()->ChildCount()) {
        const auto found = AllBelow<AnimatedObject>(Inactive::Include);
        anims.assign(found.begin(), found.end());
    }
    for (size_t i = 0; i < anims.size(); ++i) {
        // With an offset of 0.1 the third tween starts 0.2 seconds into its curves; times past its
        // duration wrap.
        anims[i]->SetDeltaStartTime(float(i) * deltaOffset);
        anims[i]->Enable();
    }
}

DESCRIBE(AnimatedObjectDeltaOffset, Component) {
    FIELDS(deltaOffset, anims);
}
