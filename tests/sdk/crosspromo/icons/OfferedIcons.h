#pragma once
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "sdk/crosspromo/icons/InteractiveIcon.h"
#include "tests/sdk/crosspromo/core/Neighbours.h"

/// Icons of apps "1", "2" and so on, whose pictures lie on the device and are as wide as the app's number.
namespace Scripted {

using InteractiveIcons::InteractiveIcon;

inline std::string StoredIcon(int app) {
    const std::string path = engine::Paths::Cache() + "/" + std::to_string(app) + ".png";
    engine::Files::Write(path, engine::Make<engine::Texture>(app, 1)->EncodePng());
    return path;
}

inline WaterfallEntry IconOf(int app) {
    WaterfallEntry entry;
    entry.internalId = std::to_string(app);
    entry.targetPlacement = "default";
    const auto picture = FileAt(entry.internalId);
    picture->LocalUri = StoredIcon(app);
    entry.contents.emplace_back(nullptr, picture);
    return entry;
}

inline void OfferIcons(std::vector<WaterfallEntry> entries) {
    Core::GetService<CrossPromoService>()
        ->GetAdUnitController(AdUnit::InteractiveIcon)
        ->SetWaterfallsData(std::move(entries));
}

}  // namespace Scripted
