#pragma once
#include "engine/panels/Element.h"

namespace Quorvane::CrossPromo::InteractiveIconsUI {

/// Keeps what lies in it away from the notches and rounded corners of the screen. For layouts that cover the screen.
class SafeArea : public engine::panels::Element {
public:
    SafeArea();

private:
    void FitToDevice();
};

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
