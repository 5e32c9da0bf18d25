#pragma once
#include "engine/scene/Component.h"

/// A hint, pointer or group of buttons that comes and goes with the boards.
class CommonBoardElement : public engine::Component {
public:
    bool hideWithControlls = false;  ///< goes when a board's controls are hidden

    void Show() {}
    void Hide() {}
};
