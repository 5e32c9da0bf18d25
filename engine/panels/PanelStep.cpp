/*
 * Runs the scheduled calls of all shown documents, then lays the documents out, so that what the
 * calls changed shows in the same step. Listeners told of a new area may change the tree again,
 * which is why the layout is repeated, up to three rounds.
 */
#include "engine/panels/PanelStep.h"

#include "engine/core/Loop.h"
#include "engine/panels/Flow.h"

namespace engine::panels {

void PanelStep::Run() {
    for (const Ref<Document>& document : Document::Shown())
        if (const auto top = document ? document->Top() : nullptr) RunSchedules(*top, top);
    for (const Ref<Document>& document : Document::Shown())
        if (document) LayOut(*document);
}
PHASE_HOOK(Phase::Panels, PanelStep::Run);

void PanelStep::RunSchedules(Element& top, const std::shared_ptr<Element>& element) {
    // A copy, because a call may change the schedule it came from.
    for (const ScheduledCall& call : std::vector(element->schedule)) {
        // A call may also take the element out of this tree, which ends its turn.
        if (element->Top() != &top || !top.IsAttached()) return;
        if (!call.Step()) std::erase(element->schedule, call);
    }
    for (const auto& child : std::vector(element->children)) RunSchedules(top, child);
}

void PanelStep::LayOut(Document& document) {
    constexpr int mostRounds = 3;
    const Ref<Document> held = &document;
    for (int round = 0; round < mostRounds && held; ++round) {
        const std::shared_ptr<Element> top = held->Top();
        if (!top) return;
        Flow flow(held->layout);
        const Vector2 size = held->Size();
        flow.Dress(*top);
        flow.Place(*top, {0, 0, size.x, size.y}, size.x);

        // Collected first and told afterwards, as a listener may alter the children being walked.
        std::vector<std::shared_ptr<Element>> moved;
        CollectMoved(*top, moved);
        if (moved.empty()) return;
        for (const auto& element : moved) element->areaChanged.Raise();
    }
}

void PanelStep::CollectMoved(Element& element, std::vector<std::shared_ptr<Element>>& moved) {
    if (!element.IsShown()) return;
    // The area is noted even without listeners, so a later subscriber hears only of later moves.
    if (std::exchange(element.toldArea, element.area) != element.area && !element.areaChanged.IsEmpty())
        moved.push_back(element.shared_from_this());
    for (const auto& child : element.children) CollectMoved(*child, moved);
}

}  // namespace engine::panels
