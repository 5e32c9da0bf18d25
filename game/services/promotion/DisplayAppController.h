#pragma once
#include <string>

#include "game/services/promotion/DisplayAppEnumType.h"

/// Opens the pages of the maker's other apps.
class DisplayAppController {
public:
    static void DisplayAppPage(DisplayAppEnumType displayApp, const std::string& campaignName) {
        (void)displayApp, (void)campaignName;
    }
};
