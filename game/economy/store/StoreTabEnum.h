#pragma once
#include <cstdint>

/// Pages of the store.
enum class StoreTabEnum : int32_t { None = -1, Vehicle, Character, Outfit, Currency };
