#pragma once
#include "engine/core/FormatError.h"

namespace Quorvane::Serialization::Json {

/// A text that is no JSON.
struct InvalidJsonFormatException : engine::FormatError {
    using FormatError::FormatError;
};

}  // namespace Quorvane::Serialization::Json
