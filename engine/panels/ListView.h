#pragma once
#include "engine/panels/ScrollView.h"

namespace engine::panels {

/// A long list of which only the rows in sight exist. Rows are as high as their content. It fills the room it is given.
class ListView : public ScrollView {
public:
    bool selectable = true;  ///< the row pressed last is marked

    using MakeRow = std::function<std::shared_ptr<Element>()>;
    /// The source may have shrunk since the last `Rebind`: `index` can lie beyond its end.
    using BindRow = std::function<void(Element& row, int index)>;

    ListView();
    void SetSource(std::function<int()> count, MakeRow make, BindRow bind);
    /// Reads the count anew and binds the rows in sight.
    void Rebind();
    /// Puts a row at the upper edge, as far as the end of the list allows. -1 = the last one.
    void ScrollTo(int index) { goal = index; }

    void Drag(Vector2 by) override { hidden -= by.y; }

protected:
    void PlaceChildren(Flow& flow, const Rect& view) override;

private:
    struct Row {
        std::shared_ptr<Element> element;
        int index = -1;  ///< that it is bound to
        float height = 0;
        bool isSeen = false;  ///< in this layout
    };
    /// Finds the row at the upper edge and brings in all that are in sight.
    void FillView(Flow& flow, Vector2 view);
    Row& Show(Flow& flow, int index, float width);
    Row& FreeRow();
    void Bind(const Row& row) const;
    void Select();

    std::function<int()> countRows;
    MakeRow makeRow;
    BindRow bindRow;
    int count = 0;

    std::vector<Row> rows;
    int first = 0;     ///< at the upper edge
    float hidden = 0;  ///< part of it that lies above the edge
    std::optional<int> goal;
    int selected = -1;
};

}  // namespace engine::panels
