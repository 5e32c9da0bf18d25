/*
 * Turns calls from a clip into scene events, one event per Fire operation, or into a named call
 * sent up from the host when a method name is set.
 */
#include "game/level/animation/AnimCustomEvents.h"

void AnimCustomEvents::SendMessageUpwards() {
    if (!SendMessageUpwardsMethod.empty()) Host()->SendUp(SendMessageUpwardsMethod);
}

DESCRIBE(AnimCustomEvents, engine::Component) {
    FIELDS(OnAnimNameEvent, OnAnimEvent1, OnAnimEvent2, OnAnimEvent3, OnAnimEvent4, OnAnimEvent5,
           SendMessageUpwardsMethod);
    OPERATIONS(FireAnimNameEvent, FireAnimEvent1, FireAnimEvent2, FireAnimEvent3, FireAnimEvent4, FireAnimEvent5,
               SendMessageUpwards);
}
