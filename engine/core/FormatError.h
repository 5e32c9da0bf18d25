#pragma once
#include <stdexcept>

namespace engine {

/// A text or file that does not follow the rules of its format.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace engine
