/*
 * Arranges the flexible children of one parent in lines. The constructor does all the measuring in
 * a fixed order: collect the children, break them into lines, then settle each line along its
 * direction and across it. Size, LeastHeight and Place only read the result, and the sizes reach
 * the elements only through Place. `main` is the axis along a line and `cross` the other one, both
 * as indexes into a Vector2.
 */
#include "engine/panels/FlowLines.h"

namespace engine::panels {

Flow::Lines::Lines(Flow& flow, const Element& parent, Vector2 inner, bool isWidthOpen)
    : flow(flow),
      parent(parent),
      inner(inner),
      main(parent.Get(&Style::direction, Direction::Column) == Direction::Row ? 0 : 1),
      cross(1 - main),
      wraps(parent.Get(&Style::wrap, false)),
      isMainSettled(main == 0 ? !isWidthOpen : inner.y != Open),
      isCrossSettled(cross == 0 ? !isWidthOpen : inner.y != Open) {
    Collect();
    Break();
    for (Line& line : lines) {
        // Has to come before FitAcross: in a row the final widths change the heights from which
        // the depth of the line follows.
        FitAlong(line);
        FitAcross(line);
    }
}

void Flow::Lines::Collect() {
    const bool stretches = parent.Get(&Style::alignItems, AlignItems::Stretch) == AlignItems::Stretch;
    for (const auto& child : parent.children) {
        if (!child->IsShown() || child->Get(&Style::absolute, false)) continue;
        Item item{child.get(), Margin(*child, inner.x)};
        item.isStretched = stretches && IsAuto(*child, cross);
        Vector2 given{Open, Open};
        // A known depth is given at once, so that in a column a text is measured at its real
        // width: in an inner width of 300 with margins of 10, at 280.
        given[cross] = DepthFor(item);
        item.size = flow.Fit(*child, inner, given);
        items.push_back(item);
    }
}

float Flow::Lines::DepthFor(const Item& item) const {
    // With wrapping, the depth of a line is known only when its items are, so nothing is given
    // yet.
    if (!item.isStretched || !isCrossSettled || wraps) return Open;
    return std::max(inner[cross] - item.margin.Sum()[cross], 0.0f);
}

void Flow::Lines::Break() {
    constexpr float tolerance = 0.01f;
    // Each line takes its first item unchecked, so an item that is too long gets a line to itself
    // and the loop always moves on. Lengths of 40, 40 and 30 in 100 give lines of 80 and 30.
    for (size_t begin = 0; begin < items.size();) {
        float length = items[begin].Outer(main);
        size_t end = begin + 1;
        for (; end < items.size(); ++end) {
            if (wraps && length + items[end].Outer(main) > inner[main] + tolerance) break;
            length += items[end].Outer(main);
        }
        // The spans point into `items`, which must not grow from here on.
        lines.push_back({std::span(items).subspan(begin, end - begin), length, 0});
        begin = end;
    }
}

void Flow::Lines::FitAlong(Line& line) {
    const float spare = inner[main] - line.length;
    // Room left over in an unsettled length isn't shared out, as the parent will shrink to its
    // content. Missing room is taken back in either case.
    if (inner[main] == Open || spare == 0 || (spare > 0 && !isMainSettled)) return;
    ShareOut(line.items, spare);
    line.length = 0;
    for (Item& item : line.items) {
        line.length += item.Outer(main);
        // Texts of another width have another height.
        if (main == 0) item.size.y = flow.Fit(*item.element, inner, {item.size.x, DepthFor(item)}).y;
    }
}

/// Gives the room that is left over to those that grow, or takes what is missing from those that shrink. Who meets a
/// limit of its own leaves the rest to the others.
void Flow::Lines::ShareOut(std::span<Item> sharers, float spare) {
    struct Share {
        Item* item;
        float weight;
    };
    std::vector<Share> open;
    for (Item& item : sharers) {
        // Shrinking is weighted by size, so long items give more: if 60 are missing from 100 and
        // 200 with equal shrink, they become 80 and 160.
        const float weight =
            spare > 0 ? item.element->Get(&Style::grow, 0) : item.element->Get(&Style::shrink, 1) * item.size[main];
        if (weight > 0) open.push_back({&item, weight});
    }
    constexpr float noise = 0.001f;
    while (!open.empty() && std::abs(spare) > noise) {
        float all = 0, rest = spare;
        for (const Share& share : open) all += share.weight;
        // Whoever is stopped by a limit drops out, and the next round shares what it left. With 90
        // to spare for three equal items, one of which may grow by only 10, the first round hands
        // out 10, 30 and 30, and the second gives the remaining 20 to the other two. All shares of
        // a round are reckoned from the same `spare`; `rest` collects the remainder.
        std::erase_if(open, [&](const Share& share) {
            float& length = share.item->size[main];
            const float before = length, wanted = before + spare * share.weight / all;
            length = Allowed(*share.item, wanted);
            rest -= length - before;
            return length != wanted;
        });
        spare = rest;
    }
}

float Flow::Lines::Allowed(const Item& item, float wanted) const {
    const float length = Limited(*item.element, main, wanted, inner);
    // In a column an item isn't squeezed below what its content needs: measured 80, least 50 and
    // wanted 30 gives 50. The measured height caps this floor, so that shrinking never makes an
    // item higher.
    const bool isSqueezed = main == 1 && length < item.size.y;
    return isSqueezed ? std::max(length, std::min(flow.LeastHeight(*item.element, item.size.x), item.size.y)) : length;
}

void Flow::Lines::FitAcross(Line& line) {
    for (const Item& item : line.items) line.depth = std::max(line.depth, item.Outer(cross));
    // A single line fills the settled depth of its parent, even if its items are deeper.
    if (isCrossSettled && !wraps) line.depth = inner[cross];
    // Needs the final depth: in a row of open height with items of 20 and 50, a stretched first
    // one becomes 50 too.
    for (Item& item : line.items)
        if (item.isStretched)
            item.size[cross] = Limited(*item.element, cross, line.depth - item.margin.Sum()[cross], inner);
}

Vector2 Flow::Lines::Size() const {
    Vector2 size;
    for (const Line& line : lines) {
        size[main] = std::max(size[main], line.length);
        size[cross] += line.depth;
    }
    return size;
}

float Flow::Lines::LeastHeight() const {
    float height = 0;
    for (const Line& line : lines) {
        float depth = 0;
        for (const Item& item : line.items) {
            const float least = flow.LeastHeight(*item.element, item.size.x) + item.margin.Sum().y;
            // Items of a row stand side by side, so the highest counts; in a column they add up.
            // Least heights of 20 and 50 give 50 in a row and 70 in a column.
            depth = main == 0 ? std::max(depth, least) : depth + least;
        }
        height += depth;
    }
    return height;
}

void Flow::Lines::Place(Vector2 corner) {
    const Justify justify = parent.Get(&Style::justify, Justify::Start);
    const AlignItems align = parent.Get(&Style::alignItems, AlignItems::Stretch);
    Vector2 place = corner;
    for (const Line& line : lines) {
        // Never negative, so a line that is too long starts at the corner and runs over at its far
        // end.
        const float spare = std::max(inner[main] - line.length, 0.0f);
        const bool isSpread = justify == Justify::SpaceBetween && line.items.size() > 1;
        // Three items of 60 in 300 leave 120, which makes two gaps of 60. A lone item has no gap
        // to divide by and stays at the start.
        const float gap = isSpread ? spare / float(line.items.size() - 1) : 0;
        place[main] = corner[main] + (justify == Justify::End ? spare : justify == Justify::Center ? spare / 2 : 0);
        for (const Item& item : line.items) {
            const float room = line.depth - item.Outer(cross);
            Vector2 at = place + item.margin.low;
            at[cross] += align == AlignItems::End ? room : align == AlignItems::Center ? room / 2 : 0;
            flow.Place(*item.element, {at.x, at.y, item.size.x, item.size.y}, inner.x);
            place[main] += item.Outer(main) + gap;
        }
        place[cross] += line.depth;
    }
}

}  // namespace engine::panels
