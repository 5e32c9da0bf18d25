#pragma once
#include "engine/core/Enums.h"
#include "engine/core/Static.h"
#include "game/core/edition/MultiProjectTypeEnum.h"
#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

/// The catalogue of the maker's apps, and the addresses that the build was given for promoting them.
class DisplayAppCrossPromoConfig : public engine::Asset {
public:
    using Entries = std::vector<DisplayAppEntry>;

    /// A link that one edition was built with; it goes before the generic one.
    struct EditionLink {
        MultiProject::MultiProjectTypeEnum edition = Edition00;
        DisplayAppEnumType app = DisplayAppEnumType::NONE;
        std::string url;
    };

    std::vector<DisplayAppCrossPromoInfo> crossPromoSettings;  ///< as authored
    std::string clickHost = "click.example.invalid";           ///< of the attribution service
    std::string storeHost = "store.example.invalid";
    std::vector<std::string> android_displayAppID;  ///< package ids by DisplayAppEnumType, for want of a link
    std::vector<std::string> iOS_displayAppID;      ///< the same in the other platform's store; only kept
    std::vector<EditionLink> editionLinks;

    /// Loaded on first use; empty in a build without one.
    static DisplayAppCrossPromoConfig* Instance();
    /// Entries known already are updated, the others join.
    void AddAdditionalCrossPromoInfos(const std::vector<DisplayAppCrossPromoInfo>& entries);

    /// Null, and NONE, when the running app isn't in the catalogue.
    DisplayAppEntry CurrentAppSettingsInfo();
    DisplayAppEnumType CurrentAppSettingsEnum();
    /// The first entry of that type with an icon; null without one.
    DisplayAppEntry GetAppSettingsInfo(const std::string& typeID) const;
    DisplayAppEntry GetAppSettingsInfo(DisplayAppEnumType type) const;
    // Whether some entry of that type has what it takes.
    bool IsIconAvailable(const std::string& typeID) const { return GetAppSettingsInfo(typeID) != nullptr; }
    bool IsIconAvailable(DisplayAppEnumType type) const { return GetAppSettingsInfo(type) != nullptr; }
    bool IsInterstitialAvailable(const std::string& typeID) const;
    bool IsInterstitialAvailable(DisplayAppEnumType type) const {
        return IsInterstitialAvailable(engine::NameOf(type));
    }
    bool IsRewardVideoAvailable(const std::string& typeID) const;
    bool IsRewardVideoAvailable(DisplayAppEnumType type) const { return IsRewardVideoAvailable(engine::NameOf(type)); }

    // What can be offered now, by catalogue order. Kept from the first time that there was something.
    const Entries& AllAvailableIconInfos();
    const Entries& AllAvailableInterstitialInfos();
    const Entries& AllAvailableRewardVideoInfos();
    static void ClearCachedValues();

private:
    const Entries& Offered(Entries& list, bool (*hasLink)(const std::string& typeID));

    static inline engine::Static<engine::Ref<DisplayAppCrossPromoConfig>> instance;
    static constexpr int Unsearched = -999;
    static inline engine::Static<int> _casi{Unsearched};  ///< place of the running app's entry; -1 = none
    static inline engine::Static<Entries> _aaicons, _aainterstitial, _aarewardvideo;

    Entries usedCrossPromoSettings;
};
