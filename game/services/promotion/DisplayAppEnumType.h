#pragma once
#include <cstdint>

/// The maker's apps that the game promotes.
enum class DisplayAppEnumType : int32_t { NONE = -1 };
