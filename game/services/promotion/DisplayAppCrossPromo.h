#pragma once
#include "engine/core/Containers.h"
#include "engine/core/Enums.h"
#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

/// Links that lead from the running app to the store pages of the maker's other apps and tell who sent the player.
class DisplayAppCrossPromo {
public:
    using Urls = engine::Map<DisplayAppEnumType, std::string>;

    /// Empty when there can be none.
    static std::string GetGenericCrossPromoUrl(const DisplayAppEntry& running, const DisplayAppEntry& promoted,
                                               const std::string& campaignName);
    static std::string GetGenericCrossPromoUrl(const std::string& runningTypeID, const std::string& promotedTypeID,
                                               const std::string& campaignName);
    static std::string GetGenericCrossPromoUrl(const std::string& promotedTypeID, const std::string& campaignName);
    static std::string GetGenericCrossPromoUrl(DisplayAppEnumType running, DisplayAppEnumType promoted,
                                               const std::string& campaignName) {
        return GetGenericCrossPromoUrl(engine::NameOf(running), engine::NameOf(promoted), campaignName);
    }
    static std::string GetGenericCrossPromoUrl(DisplayAppEnumType promoted, const std::string& campaignName) {
        return GetGenericCrossPromoUrl(engine::NameOf(promoted), campaignName);
    }
    static std::string GetCrossPromoUrl(const std::string& typeID, const std::string& campaignName) {
        return GetGenericCrossPromoUrl(typeID, campaignName);
    }
    /// The edition's own link if it was built with one.
    static std::string GetCrossPromoUrl(DisplayAppEnumType appType, const std::string& campaignName);
    /// Those of the running edition.
    static const Urls& GetCrossPromoUrls();

    static bool IsUrlIconAvailable(DisplayAppEnumType appType);
    // By type id the edition's own links don't count.
    static bool IsUrlIconAvailable(const std::string& typeID);
    static bool IsUrlInterstitialAvailable(const std::string& typeID);
    static bool IsUrlInterstitialAvailable(DisplayAppEnumType appType) {
        return IsUrlInterstitialAvailable(engine::NameOf(appType));
    }
    static bool IsUrlRewardVideoAvailable(const std::string& typeID);
    static bool IsUrlRewardVideoAvailable(DisplayAppEnumType appType) {
        return IsUrlRewardVideoAvailable(engine::NameOf(appType));
    }

private:
    static inline engine::Static<Urls> _cpURLs;
};
