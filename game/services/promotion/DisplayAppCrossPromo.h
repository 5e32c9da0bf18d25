#pragma once
#include "game/services/promotion/DisplayAppEnumType.h"

/// Links to the store pages of the maker's other apps.
class DisplayAppCrossPromo {
public:
    static bool IsUrlIconAvailable(DisplayAppEnumType appType) { return (void)appType, false; }
};
