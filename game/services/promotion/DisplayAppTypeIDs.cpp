/*
 * Finds the id asset and builds its default list from the names of the enum's values.
 */
#include "game/services/promotion/DisplayAppTypeIDs.h"

#include "engine/storage/Resources.h"
#include "game/services/promotion/DisplayAppEnumType.h"

DisplayAppTypeIDs* DisplayAppTypeIDs::Instance() {
    return engine::Resources::Find<DisplayAppTypeIDs>("DisplayAppTypeIDs");  // which keeps what it has found
}

std::vector<std::string> DisplayAppTypeIDs::DefaultIDs() {
    std::vector<std::string> ids;
    // Starts at -1, so "NONE" comes first; the values up to PromoApp29 must follow without gaps.
    for (int app = int(DisplayAppEnumType::NONE); app <= int(DisplayAppEnumType::PromoApp29); ++app)
        ids.push_back(engine::NameOf(DisplayAppEnumType(app)));
    return ids;
}

DESCRIBE(DisplayAppTypeIDs, engine::Asset) {
    FIELDS(appTypeIDs);
}
