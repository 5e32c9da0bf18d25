/*
 * Measures the children of lists and writes their positions and stretched sizes. Preferred and
 * PreferredOfList call each other down through nested lists, so a parent knows its children's
 * lengths before they are placed. ListPlacement::Arrange runs for the width first and then for the
 * height, and goes by a fingerprint from Looks, kept in the list, to leave unchanged lists alone.
 * A placement made for a FitSize only sets its own rectangle's size.
 */
#include "engine/ui/ListPlacement.h"

#include "engine/ui/Fingerprint.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiText.h"

namespace engine {

namespace {

float Preferred(UiRect& rect, Axis axis);

const LayoutItem* WishesOf(UiRect& rect) {
    const LayoutItem* item = rect.Parts().item;
    return item && item->IsEnabled() ? item : nullptr;
}

// No wish, stored as -1, counts as 0.
float Least(UiRect& rect, Axis axis) {
    const LayoutItem* item = WishesOf(rect);
    return item ? std::max(item->minSize[int(axis)], 0.0f) : 0;
}

bool Fits(const FitSize& fit, Axis axis) {
    return (axis == Axis::Width ? fit.width : fit.height) == Fit::Preferred;
}

/// The length of a child that its list does not stretch.
float OwnLength(UiRect& rect, Axis axis) {
    const FitSize* fit = rect.Parts().fit;
    // A fitted child lies deeper and gets its size only after the list is placed, so its coming
    // length is worked out here.
    return fit && fit->IsEnabled() && Fits(*fit, axis) ? Preferred(rect, axis) : rect.ExtraSize()[int(axis)];
}

std::vector<UiRect*> Members(const ListLayout& list) {
    std::vector<UiRect*> members;
    const SceneObject& host = *list.Host();
    for (int i = 0; i < host.ChildCount(); ++i) {
        UiRect* rect = UiRect::Of(host.Child(i));
        // Only the child's own switch counts, so a list below an inactive object still measures
        // its children.
        if (!rect || !host.Child(i)->IsActiveSelf()) continue;
        const LayoutItem* item = WishesOf(*rect);
        if (!item || !item->ignore) members.push_back(rect);
    }
    return members;
}

bool Stretches(const ListLayout& list, Axis axis) {
    return axis == Axis::Width ? list.stretchWidth : list.stretchHeight;
}
bool RunsAlong(const ListLayout& list, Axis axis) {
    return (axis == Axis::Width) == (list.direction == ListDirection::Row);
}
float Paddings(const ListLayout& list, Axis axis) {
    const ListPadding& padding = list.padding;
    return axis == Axis::Width ? padding.left + padding.right : padding.top + padding.bottom;
}
/// 0 = left or top, 1 = right or bottom.
float AlignShare(const ListLayout& list, Axis axis) {
    // Relies on the order of Align, three columns by three rows: Right is 5, so 5 % 3 = 2 gives 1
    // across and 5 / 3 = 1 gives 0.5 down.
    return float(axis == Axis::Width ? int(list.align) % 3 : int(list.align) / 3) / 2;
}

float PreferredOfList(const ListLayout& list, Axis axis) {
    float sum = 0, longest = 0;
    const std::vector<UiRect*> members = Members(list);
    for (UiRect* member : members) {
        // The present size of a stretched child is the list's own doing and would feed back into
        // the result, so its preferred length is asked for instead.
        const float length = Stretches(list, axis) ? Preferred(*member, axis) : OwnLength(*member, axis);
        sum += length;
        longest = std::max(longest, length);
    }
    // A column with heights 30 and 50, spacing 10 and paddings of 5 and 5 prefers 100. An empty
    // list prefers just its paddings; the test keeps the unsigned count from going below 0.
    if (!members.empty()) sum += list.spacing * float(members.size() - 1);
    return (RunsAlong(list, axis) ? sum : longest) + Paddings(list, axis);
}

// A wish comes before text, text before a list, and with none of them the present size stands. The
// least size holds even against a wish.
float Preferred(UiRect& rect, Axis axis) {
    const UiParts& parts = rect.Parts();
    const LayoutItem* item = WishesOf(rect);
    float length = rect.Size()[int(axis)];
    if (item && item->preferredSize[int(axis)] >= 0)
        length = item->preferredSize[int(axis)];
    else if (parts.text && parts.text->IsEnabled())
        length = parts.text->Measured(axis);
    else if (parts.list && parts.list->IsEnabled())
        length = PreferredOfList(*parts.list, axis);
    return std::max(length, Least(rect, axis));
}

/// Lengths that fill the room together: what is left is shared out evenly, what is missing by how much each can give.
std::vector<float> Shares(const std::vector<UiRect*>& members, Axis axis, float room) {
    std::vector<float> lengths, least;
    float wantedSum = 0, leastSum = 0;
    for (UiRect* member : members) {
        wantedSum += lengths.emplace_back(Preferred(*member, axis));
        leastSum += least.emplace_back(Least(*member, axis));
    }
    const float extra = std::max(room - wantedSum, 0.0f) / float(members.size());
    // Wanted lengths 100 and 50 with least lengths 40 and 50 in a room of 120: the share is (120 -
    // 90) / (150 - 90) = 0.5, which gives 70 and 50. In a room of 200 each gets 25 more instead.
    const float share = wantedSum > room ? InverseLerp(leastSum, wantedSum, room) : 1;
    for (size_t i = 0; i < lengths.size(); ++i) lengths[i] = Lerp(least[i], lengths[i], share) + extra;
    return lengths;
}

int DepthOf(const SceneObject* object) {
    return object ? DepthOf(object->Parent()) + 1 : 0;
}

}  // namespace

ListPlacement::ListPlacement(ListLayout& list)
    : depth(DepthOf(list.Host())), rect(UiRect::Of(list.Host())), list(&list) {}
ListPlacement::ListPlacement(FitSize& fit) : depth(DepthOf(fit.Host())), rect(UiRect::Of(fit.Host())), fit(&fit) {}

void ListPlacement::Arrange(Axis axis) {
    if (fit) return FitTo(axis);
    uint64_t& seen = list->seen[int(axis)];
    const bool isChanged = Looks(axis) != seen;
    // isPlaced is set when the width was placed in this pass; the height then follows even if its
    // own fingerprint is the same.
    if (!isChanged && !isPlaced) return;
    if (axis == Axis::Height && !isPlaced) Place(Axis::Width);  // a change on one axis places anew on both
    Place(axis);
    isPlaced = true;
    // Taken anew, since placing changes sizes that the fingerprint covers; the earlier value would
    // cause another placement next time.
    seen = Looks(axis);
}

void ListPlacement::FitTo(Axis axis) const {
    if (!Fits(*fit, axis)) return;
    Vector2 size = rect->Size();
    const float length = Preferred(*rect, axis);
    // Writes the size only when it differs, so a settled rectangle isn't touched.
    if (std::exchange(size[int(axis)], length) != length) rect->SetSize(size);
}

uint64_t ListPlacement::Looks(Axis axis) const {
    const ListPadding& padding = list->padding;
    const bool stretches = Stretches(*list, axis);
    Fingerprint looks;
    looks.Add(padding.left).Add(padding.right).Add(padding.top).Add(padding.bottom).Add(list->spacing);
    looks.Add(uint64_t(list->direction)).Add(uint64_t(list->align)).Add(uint64_t(stretches));
    // The list's own size matters only when children are stretched or aligned away from the start;
    // otherwise resizing the list moves nothing.
    if (stretches || AlignShare(*list, axis) > 0) looks.Add(rect->Size()[int(axis)]);
    for (UiRect* member : Members(*list)) {
        // Ids in sequence make a changed order or number of children show.
        looks.Add(uint64_t(member->Id()));
        if (stretches) looks.Add(member->ExtraSize()[int(axis)]);  // else its own length below says it all
        looks.Add(stretches ? Preferred(*member, axis) : OwnLength(*member, axis));
    }
    return looks.value;
}

void ListPlacement::Place(Axis axis) const {
    const std::vector<UiRect*> members = Members(*list);
    const bool isAlong = RunsAlong(*list, axis), stretches = Stretches(*list, axis);
    const float gaps = isAlong ? list->spacing * (float(members.size()) - 1) : 0;
    // Along the list this is what all children share; across it, what each one has to itself.
    const float room = rect->Size()[int(axis)] - Paddings(*list, axis) - gaps;
    const float begin = axis == Axis::Width ? list->padding.left : list->padding.top;

    std::vector<float> lengths;
    if (stretches && isAlong) lengths = Shares(members, axis, room);
    float used = 0;
    for (size_t i = 0; i < members.size(); ++i) {
        // Lengths along a stretched list are already there from Shares; the other cases are filled
        // in one by one. A stretched child across the list fills the room, but never falls below
        // its least size.
        if (!isAlong || !stretches)
            lengths.push_back(stretches ? std::max(room, Least(*members[i], axis)) : OwnLength(*members[i], axis));
        used += lengths[i];
    }

    // With 300 of room, 200 used and a share of 0.5, the first child starts 50 after the padding.
    // Across the list each child is aligned on its own below.
    float next = begin + (room - used) * AlignShare(*list, axis);
    for (size_t i = 0; i < members.size(); ++i) {
        UiRect& member = *members[i];
        const float length = lengths[i];
        const float from = isAlong ? next : begin + (room - length) * AlignShare(*list, axis);
        next += length + list->spacing;

        constexpr Vector2 topLeft(0, 1);
        member.SetAnchors(topLeft, topLeft);
        // Read after the anchors are set, because both are measured against them.
        Vector2 offset = member.AnchorOffset(), size = member.ExtraSize();
        // The offset leads to the pivot: from 20 with width 100 and pivot 0.5 gives x = 70.
        // Anchors count y upwards while the list runs down, so from 20 with height 40 gives y =
        // -40.
        if (axis == Axis::Width)
            offset.x = from + member.Pivot().x * length;
        else
            offset.y = -from - (1 - member.Pivot().y) * length;
        size[int(axis)] = length;
        // Without stretching the size stays the child's own; the length was only needed for the
        // position.
        if (stretches) member.SetExtraSize(size);
        member.SetAnchorOffset(offset);
    }
}

ENUM(ListDirection, Row, Column);
ENUM(Fit, Keep, Preferred);

DESCRIBE(ListPadding) {
    FIELDS(left, right, top, bottom);
}
// Placement uses the rectangle of the list's object throughout, so the need for UiRect has to
// stay.
DESCRIBE(ListLayout, Component) {
    FIELDS(direction, padding, spacing, align, stretchWidth, stretchHeight);
    NEEDS(UiRect);
}
DESCRIBE(LayoutItem, Component) {
    FIELDS(ignore, minSize, preferredSize);
    NEEDS(UiRect);
}
DESCRIBE(FitSize, Component) {
    FIELDS(width, height);
    NEEDS(UiRect);
}

}  // namespace engine
