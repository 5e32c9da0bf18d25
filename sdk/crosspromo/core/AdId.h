#pragma once
#include <string>

namespace Quorvane::CrossPromo {

/// Names one showing of an ad: 32 small hexadecimal digits in groups of 8-4-4-4-12. Main thread only.
std::string NewAdId();

}  // namespace Quorvane::CrossPromo
