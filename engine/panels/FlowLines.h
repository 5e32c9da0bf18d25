#pragma once
#include "engine/panels/Flow.h"

namespace engine::panels {

/// The children of one element that take room, one behind the other in one or more lines.
class Flow::Lines {
public:
    /// `isWidthOpen`: the width is a limit, not a length to be filled.
    Lines(Flow& flow, const Element& parent, Vector2 inner, bool isWidthOpen);

    /// What the children need.
    Vector2 Size() const;
    float LeastHeight() const;
    void Place(Vector2 corner);

private:
    struct Item {
        Element* element;
        Edges margin;
        bool isStretched;  ///< as long as its line is deep
        Vector2 size;

        float Outer(int axis) const { return size[axis] + margin.Sum()[axis]; }
    };
    struct Line {
        std::span<Item> items;
        float length, depth;
    };

    void Collect();
    void Break();
    void FitAlong(Line& line);
    void ShareOut(std::span<Item> items, float spare);
    float Allowed(const Item& item, float wanted) const;
    void FitAcross(Line& line);
    /// What a stretched item is given across its line, where that is known beforehand.
    float DepthFor(const Item& item) const;

    Flow& flow;
    const Element& parent;
    const Vector2 inner;
    const int main, cross;  ///< the axis along the lines and the one across them
    const bool wraps;
    const bool isMainSettled, isCrossSettled;
    std::vector<Item> items;
    std::vector<Line> lines;
};

}  // namespace engine::panels
