#pragma once
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "sdk/foundation/core/EditorMarkers.h"

/// The type ids of the maker's apps that authoring tools offer.
class DisplayAppTypeIDs : public engine::Asset {
public:
    static constexpr const char* NONE = "NONE";

    std::vector<std::string> appTypeIDs = DefaultIDs();

    static DisplayAppTypeIDs* Instance();
    static bool IsNoneAppID(const std::string& id) { return id == NONE; }
    /// Empty ids equal none; "NONE" doesn't either when wanted.
    static bool EqualsAppID(const std::string& a, const std::string& b, bool preventAppWhenNONE) {
        return !a.empty() && a == b && !(preventAppWhenNONE && IsNoneAppID(a));
    }

private:
    static std::vector<std::string> DefaultIDs();
};

/// A field that holds one of them.
struct DisplayAppTypeDropList : Quorvane::SelectorAttribute {
    std::vector<std::string> Elements() const override { return {}; }
};
