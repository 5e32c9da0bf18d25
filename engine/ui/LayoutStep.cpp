/*
 * Arranges fitted rectangles and lists, reports changed sizes to the components that listen, and
 * then applies scroll positions again. Run repeats arranging and telling while sizes still change,
 * up to a limit. Canvas::UpdateLayout only arranges: it neither tells listeners nor touches scroll
 * positions.
 */
#include "engine/ui/LayoutStep.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ListPlacement.h"
#include "engine/ui/ScrollView.h"

namespace engine {

void LayoutStep::Run() {
    constexpr int mostRounds = 3;  // handlers may write sizes, which are laid out in turn
    for (int round = 0; round < mostRounds; ++round) {
        Arrange(nullptr);
        if (!TellNewSizes()) break;
    }
    HoldScrollPositions();
}
PHASE_HOOK(Phase::Layout, LayoutStep::Run);

void LayoutStep::Arrange(const SceneObject* top) {
    std::vector<ListPlacement> placements;
    const auto take = [&](const auto& components) {
        for (auto* component : components)
            if (component->IsEnabled() && (!top || component->Host()->IsBelow(top)))
                placements.emplace_back(*component);
    };
    // Fits are taken before lists, and the stable sort keeps it so at equal depth: a list on a
    // fitted object is placed in the new size.
    take(FindAll<FitSize>());
    take(FindAll<ListLayout>());
    // From the root down: a parent's size counts for its children. Each asks below it for what it needs to know.
    std::ranges::stable_sort(placements, {}, &ListPlacement::depth);
    // All widths come before any height, because the height of wrapped text depends on its width.
    for (Axis axis : {Axis::Width, Axis::Height})
        for (ListPlacement& placement : placements) placement.Arrange(axis);
}

/// The classes that want to hear of new sizes.
static const std::vector<detail::LivingClass*>& Listeners() {
    // Only classes added since the last call are looked at, which relies on the list of classes
    // growing at its end.
    static std::vector<detail::LivingClass*> listeners;
    static size_t seen = 0;
    for (const auto& all = detail::LivingClasses(); seen < all.size(); ++seen)
        if (all[seen]->type->Overrides(Callback::OnRectChanged)) listeners.push_back(all[seen]);
    return listeners;
}

bool LayoutStep::TellNewSizes() {
    // Collected first and told afterwards, so handlers don't run while the members are being
    // walked.
    std::vector<SceneObject*> changed;
    for (const detail::LivingClass* one : Listeners())
        for (const Component* listener : one->members) {
            UiRect* rect = listener->Host()->IsActive() ? UiRect::Of(listener->Host()) : nullptr;
            if (!rect) continue;
            const Vector2 size = rect->Size();
            // A first size is only noted, not told. Storing it at once also keeps an object with
            // several listeners from being entered twice.
            const std::optional<Vector2> told = std::exchange(rect->toldSize, size);
            if (told && (told->x != size.x || told->y != size.y)) changed.push_back(rect->Host());
        }
    std::ranges::sort(changed, {}, &SceneObject::Id);
    for (SceneObject* object : changed)
        object->Tell(Callback::OnRectChanged, [](Component& component) { component.OnRectChanged(); });
    return !changed.empty();
}

void LayoutStep::HoldScrollPositions() {
    for (ScrollView* view : FindAll<ScrollView>()) view->ApplyAgain();
}

void Canvas::UpdateLayouts() {
    LayoutStep::Run();
}
// Null must stop here, as Arrange would take it for everything.
void Canvas::UpdateLayout(UiRect* rect) {
    if (rect) LayoutStep::Arrange(rect->Host());
}

}  // namespace engine
