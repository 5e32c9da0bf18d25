/*
 * Turns a list of stroke angles into a standing ramp. Init gathers the chain of pieces once and
 * hides them; InitRamp calls it first, then tilts and shows the pieces that have an angle and
 * hides the undrawn ones. Both move the jump trigger at the end, so it has a place even without a
 * ramp.
 */
#include "game/vehicles/drawn_ramp/DrawedRampController.h"

#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

void DrawedRampController::Init() {
    if (inited) return;
    inited = true;
    if (!jumpTriggerTrans)
        if (const auto* trigger = FindFirst<JumpTrigger>()) jumpTriggerTrans = trigger->Host();
    firstRampRend = Get<Renderer>();
    SceneObject* part = Host();
    for (int i = 0; i < partsCount && part; ++i, part = part->Child(0)) rampParts.push_back(part);
    for (size_t i = 0; i < rampParts.size(); ++i) ShowPart(i, false);
    PlaceJumpTrigger(Position().z);
}

void DrawedRampController::InitRamp(const std::vector<float>& angles) {
    Init();
    float rampEnd = Position().z;
    for (size_t i = 0; i < std::min(angles.size(), rampParts.size()); ++i) {
        const bool isDrawn = angles[i] != Undrawn;
        if (isDrawn) {
            // With an angleDiff of 90, an angle of 270 gives -360, a level piece. Pieces are set
            // from the first on, since turning one also moves those that hang on it.
            rampParts[i]->SetAngles({-(angles[i] + angleDiff), 0, 0});
            rampEnd = std::max(rampEnd, rampParts[i]->Position().z);
        }
        ShowPart(i, isDrawn);
    }
    PlaceJumpTrigger(rampEnd);
}

/// The first piece carries the others, so only its looks go: its own and what hangs on it behind the next piece.
void DrawedRampController::ShowPart(size_t part, bool on) const {
    if (part > 0) return rampParts[part]->SetActive(on);
    if (firstRampRend) firstRampRend->SetEnabled(on);
    for (int i = 1; i < Host()->ChildCount(); ++i) Host()->Child(i)->SetActive(on);
}

void DrawedRampController::PlaceJumpTrigger(float rampEnd) const {
    if (!jumpTriggerTrans) return;
    Vector3 place = jumpTriggerTrans->Position();
    // Half the depth plus 5 puts the whole trigger beyond the ramp: an end at 40 and a depth of 10
    // give 50.
    place.z = rampEnd + jumpTriggerTrans->LocalScale().z / 2 + 5;
    jumpTriggerTrans->SetPosition(place);
}

DESCRIBE(DrawedRampController, engine::Component) {
    FIELDS(angleDiff, partsCount, jumpTriggerTrans);
    OPERATIONS(Init);
}
