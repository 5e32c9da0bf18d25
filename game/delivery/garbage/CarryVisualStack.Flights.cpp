/*
 * Moves items through the air, from where they were picked up into the pile and from the pile to
 * the truck. Both flights are routines run by the game controller and not by the stack, so they
 * check whether the stack and the item are still there. A flight into the pile gives way as soon
 * as its item is marked as removed.
 */
#include <cmath>

#include "game/delivery/garbage/CarriedTrashItem.h"
#include "game/delivery/garbage/CarryVisualStack.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/GarbageModeSfxController.h"

using namespace engine;

static constexpr float ArcHeight = 0.35f;  ///< metres

void CarryVisualStack::StartFlight(Routine flight) {
    if (auto* controller = GarbageGameController::Instance()) controller->StartRoutine(std::move(flight));
}

Routine CarryVisualStack::FlyToStack(Ref<CarryVisualStack> stack, Visual visual, Quaternion startRotation) {
    const auto isOver = [](const CarryVisualStack* pile, const VisualItem& item) {
        return !pile || !item.transform || item.isRemovedFromStack;
    };
    if (isOver(stack, *visual)) co_return;
    const Vector3 start = visual->transform->Position();
    for (float time = 0; time < stack->flyToStackDuration;) {
        time += Clock::FrameTime();
        const float eased = stack->Eased(Clamp01(time / stack->flyToStackDuration));
        const SceneObject& pile = *stack->Host();
        // Worked out anew in each frame, because the pile moves with its host and a new layout can
        // change the item's place in it.
        const Quaternion rotation = pile.Rotation() * visual->targetLocalRotation;
        visual->transform->SetPose(Lerp(start, pile.PointToWorld(visual->targetLocalPosition), eased),
                                   Slerp(startRotation, rotation, eased));
        co_await NextFrame();
        // The stack or the item may have gone during the wait, so this has to come before either
        // is used again.
        if (isOver(stack, *visual)) co_return;
    }
    visual->transform->SetParent(stack->Host());
    visual->transform->SetLocalPose(visual->targetLocalPosition, visual->targetLocalRotation);
}

Routine CarryVisualStack::ThrowToTarget(Ref<CarryVisualStack> stack, Visual visual, Ref<SceneObject> target) {
    const Ref<SceneObject> thrown = visual->transform;
    const Vector3 start = thrown->Position();
    const Quaternion startRotation = thrown->Rotation();
    // The end is fixed at the start of the throw; without a target the item lands just ahead of
    // the stack.
    const Vector3 end = target ? target->Position() : start + stack->Host()->Forward();
    const Quaternion endRotation = target ? target->Rotation() : startRotation;
    // Read before the first wait, as the stack may vanish during the flight.
    const float duration = stack->unloadDuration;
    for (float time = 0; thrown && time < duration;) {
        time += Clock::FrameTime();
        const float share = Clamp01(time / duration);
        const float eased = stack ? stack->Eased(share) : share;
        // The sine adds nothing at both ends and the full 0.35 at half time, which makes the arc.
        thrown->SetPose(Lerp(start, end, eased) + Vector3::Up * (std::sin(share * Pi) * ArcHeight),
                        Slerp(startRotation, endRotation, eased));
        co_await NextFrame();
    }
    if (auto* sounds = GarbageModeSfxController::Instance()) sounds->PlaySfx(GarbageModeSfxType::TrashThrownIntoTruck);
    // Putting the trash away waits until here, so that it stays visible during the throw.
    if (TrashPickup* trash = visual->item->sourceTrash)
        trash->RestoreAfterUnloadAndHide();
    else if (thrown)
        thrown->SetActive(false);
}
