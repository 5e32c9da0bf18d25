#pragma once
#include <string>
#include <string_view>

namespace Utils {

/// Which country the phone is set to.
class RegionUtils {
public:
    /// Two capital letters, read once in a run; may be empty.
    static const std::string& CurrentRegion();
    /// By the phone's language, its region or the language chosen in the game.
    static bool IsChineseRegion();
    /// "DEU" gives "DE"; an unknown code gives "US".
    static std::string ConvertISO3ToISO2(std::string_view iso3);
};

}  // namespace Utils
