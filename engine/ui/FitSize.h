#pragma once
#include "engine/scene/Component.h"

namespace engine {

enum class Fit { Keep, Preferred };

/// Gives its own rectangle the size that its content prefers.
class FitSize : public Component {
public:
    Fit width = Fit::Keep, height = Fit::Keep;
};

}  // namespace engine
