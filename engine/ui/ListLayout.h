#pragma once
#include "engine/scene/Component.h"
#include "engine/text/TextLayout.h"

namespace engine {

enum class ListDirection { Row, Column };

/// Room between a list's edges and its children, canvas units.
struct ListPadding {
    float left = 0, right = 0, top = 0, bottom = 0;
};

/// Places the direct active children of its object one after another. It sets their anchors to the upper left corner,
/// their anchored position and, when stretching, their size. It does so only after a change of the children's order,
/// number or size, of a text or of a setting: positions written by code stay until then.
class ListLayout : public Component {
public:
    ListDirection direction = ListDirection::Column;
    ListPadding padding;
    float spacing = 0;
    Align align = Align::TopLeft;  ///< of all children together along the list, of each one across it
    bool stretchWidth = false, stretchHeight = false;  ///< the children fill the room on this axis

    void OnEnable() override { seen = {}; }

private:
    friend class ListPlacement;
    std::array<uint64_t, 2> seen{};  ///< what the last layout went by, for each axis
};

}  // namespace engine
