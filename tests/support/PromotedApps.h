/*
 * Builds one catalogue entry per app, the running one first, and hands the whole list to the
 * config in a single call. The config asset is provided beforehand, so that it exists when the
 * instance is asked for.
 */
#pragma once
#include "engine/device/Device.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

/// Puts the running app and others of the maker into the catalogue, each with an icon.
inline void ProvidePromotedApps(std::initializer_list<std::string> others) {
    engine::Resources::Provide("DisplayAppCrossPromoConfig.json", R"({"asset": "DisplayAppCrossPromoConfig"})");
    std::vector<DisplayAppCrossPromoInfo> infos;
    const auto add = [&](const std::string& typeID, const std::string& packageID) {
        DisplayAppCrossPromoInfo& info = infos.emplace_back();
        info.AdsetName = info.AppTypeID = info.AppName = typeID;
        info.AppID_GP = packageID;
        info.AppIcon = engine::Make<engine::Sprite>(engine::Make<engine::Texture>(4, 4));
    };
    // Takes the package id as it stands now; a test that wants another must set the device facts
    // first.
    add("PromoApp00", engine::Device::facts.packageId);
    for (const std::string& app : others) add(app, "com.example." + app);
    DisplayAppCrossPromoConfig::Instance()->AddAdditionalCrossPromoInfos(infos);
}
