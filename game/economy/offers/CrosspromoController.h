#pragma once
#include "engine/scene/Component.h"

/// A square on the boards in which another app of the maker is promoted.
class CrosspromoController : public engine::Component {
public:
    void Show() {}
    void Hide() {}
};
