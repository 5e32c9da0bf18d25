#pragma once
#include <cstdint>

/// Sections of the currency store; above `Bundles` the number of the list's child.
enum class CoinsStoreTypeEnum : int32_t {
    None = -1,
    Bundles,  ///< top of the list
    Coins,
    Gems,
    Tickets,
    CrossPromo
};
