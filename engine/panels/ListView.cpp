/*
 * Shows a long list through a small pool of row elements that are bound to whichever indices are
 * in sight. The scroll position is the pair `first` and `hidden` rather than a total offset,
 * because a row's height is known only once it is bound and measured. Dragging and `ScrollTo`
 * merely change that state; the next layout corrects it in `FillView` and then places rows
 * downward from it. Layout can lower the count but not raise it, so rows added to the source need
 * a `Rebind`.
 */
#include "engine/panels/ListView.h"

#include "engine/core/Describe.h"
#include "engine/panels/Finger.h"
#include "engine/panels/Flow.h"

namespace engine::panels {

ListView::ListView() {
    pressed.Subscribe([this] { Select(); });
}

void ListView::SetSource(std::function<int()> newCount, MakeRow make, BindRow bind) {
    countRows = std::move(newCount);
    makeRow = std::move(make);
    bindRow = std::move(bind);
    rows.clear();
    content->Clear();
    Rebind();
}

void ListView::Rebind() {
    count = countRows ? countRows() : 0;
    for (Row& row : rows)
        if (row.index >= count)
            row.index = -1;
        else if (row.index >= 0)
            Bind(row);
}

void ListView::Bind(const Row& row) const {
    try {
        bindRow(*row.element, row.index);
    } catch (...) {
        // A row that fails to bind keeps its index, so it is not tried again on each layout.
        Log::Failure("row of a list");
    }
}

void ListView::PlaceChildren(Flow& flow, const Rect& view) {
    if (countRows) count = std::min(count, countRows());  // the list may have become shorter since `Rebind`
    for (Row& row : rows) row.isSeen = false;
    if (count > 0) FillView(flow, view.Size());

    // With `hidden` 12 and rows 30 high, the tops are -12, 18 and 48.
    float top = -hidden, all = 0;
    int shown = 0;
    for (int index = first; index < count && top < view.height; ++index, ++shown) {
        Row& row = Show(flow, index, view.width);
        row.element->style.top = top;
        top += row.height;
        all += row.height;
    }
    for (Row& row : rows) {
        const bool isInSight = row.index >= first && row.index < first + shown;
        row.element->style.display = isInSight;
        // Unbound here, the row can be reused and is bound afresh when its index returns.
        if (!isInSight) row.index = -1;
    }
    flow.Place(*content, view, view.width);
    // The bar works with an estimate: 5 rows in sight, 200 high together, make 40 each, so 100
    // rows count as 4000.
    const float usual = shown > 0 ? all / float(shown) : 0;
    PlaceBars(flow, view, {view.width, std::max(usual * float(count), 1.0f)}, {0, usual * float(first) + hidden});
}

void ListView::FillView(Flow& flow, Vector2 view) {
    if (goal) {
        first = *goal < 0 ? count - 1 : *goal;
        hidden = 0;
        goal.reset();
    }
    first = Clamp(first, 0, count - 1);
    // Steps over whole rows until `hidden` lies within the first. With rows of 30, `first` 5 and
    // `hidden` -40 become row 4 with -10, then row 3 with 20.
    const auto height = [&](int index) { return Show(flow, index, view.x).height; };
    while (hidden < 0 && first > 0) hidden += height(--first);
    hidden = std::max(hidden, 0.0f);
    while (first < count - 1 && hidden >= height(first)) hidden -= height(first++);

    float end = -hidden;
    for (int index = first; index < count && end < view.y; ++index) end += height(index);
    // No gap below the last row while there are rows above.
    for (float gap = view.y - end; gap > 0 && (hidden > 0 || first > 0);) {
        // A gap of 50 with 20 hidden closes by 20, then the row above comes in and closes the
        // other 30.
        if (hidden == 0) hidden = height(--first);
        const float closed = std::min(gap, hidden);
        hidden -= closed;
        gap -= closed;
    }
}

ListView::Row& ListView::Show(Flow& flow, int index, float width) {
    const auto bound = std::ranges::find(rows, index, &Row::index);
    Row& row = bound != rows.end() ? *bound : FreeRow();
    // `FillView` and `PlaceChildren` ask for the same rows; each is dressed and measured once per
    // layout.
    if (row.isSeen) return row;
    if (std::exchange(row.index, index) != index) Bind(row);
    if (selectable && index == selected)
        row.element->AddClass("selected-row");
    else
        row.element->RemoveClass("selected-row");
    row.isSeen = true;
    row.element->style.display = true;
    flow.Dress(*row.element);
    constexpr float least = 1;  // rows without a height would all be in sight
    row.height = std::max(flow.HeightWithin(*row.element, width), least);
    return row;
}

/// One that is neither seen now nor about to be.
ListView::Row& ListView::FreeRow() {
    // A bound row close behind `first` is spared, since it may be asked for next. Unbound rows, at
    // -1, lie before `first` and so are free.
    for (Row& row : rows)
        if (!row.isSeen && (row.index < first || row.index >= first + int(rows.size()))) return row;
    // Growing `rows` may move its contents, so a reference from `Show` holds only until the next
    // call.
    Row& made = rows.emplace_back(Row{makeRow()});
    Style& style = made.element->style;
    style.absolute = true;
    style.left = style.right = 0;
    content->Add(made.element);
    return made;
}

void ListView::Select() {
    const std::optional<Vector2> point = ScreenToPanel(FromTop(Input::Pointer().position));
    for (const Row& row : rows)
        if (point && row.index >= 0 && row.element->WorldArea().Contains(*point)) selected = row.index;
}

DESCRIBE(ListView, ScrollView) {}

}  // namespace engine::panels
