#pragma once
#include "engine/ui/FitSize.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/UiRect.h"

namespace engine {

/// The work on one list or one fitted rectangle within a layout, axis by axis.
class ListPlacement {
public:
    explicit ListPlacement(ListLayout& list);
    explicit ListPlacement(FitSize& fit);

    void Arrange(Axis axis);

    int depth;

private:
    void FitTo(Axis axis) const;
    uint64_t Looks(Axis axis) const;
    void Place(Axis axis) const;

    UiRect* rect;
    ListLayout* list = nullptr;
    FitSize* fit = nullptr;
    bool isPlaced = false;  ///< in this layout
};

}  // namespace engine
