#pragma once
#include <string>

#include "engine/math/Vector.h"

namespace Quorvane::TesterGUI {

/// A number of a scene component that testers may change. Only components implement it.
class ICustomParameter {
public:
    virtual ~ICustomParameter() = default;

    virtual std::string ParameterName() const = 0;
    virtual float Value() const = 0;
    virtual void SetValue(float value) = 0;
    /// The lowest value, then the highest.
    virtual engine::Vector2 Range() const = 0;
};

}  // namespace Quorvane::TesterGUI
