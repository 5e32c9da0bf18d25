#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/VideoPlayer.h"
#include "engine/render/Sprite.h"
#include "game/services/promotion/DisplayAppEnumType.h"
#include "game/services/promotion/DisplayAppTypeIDs.h"

/// Pictures or clips of one app. One is drawn at random, never the same twice in a row.
template <class T>
class DisplayAppResources {
public:
    std::vector<engine::Ref<T>> resources;

    bool IsAvailable() {
        CheckResources();
        return !resources.empty();
    }
    /// Drops missing ones, once.
    void CheckResources();
    /// Null without any.
    T* GetRandom();

private:
    int lastIndex = -1;
    bool resourcesWasChecked = false;
};
using DisplayAppInterstitialInfo = DisplayAppResources<engine::Sprite>;
using DisplayAppRewardVideoInfo = DisplayAppResources<engine::VideoClip>;

/// An app of the maker in the catalogue of those that the game promotes.
struct DisplayAppCrossPromoInfo {
    std::string AdsetName = "PA12";  ///< names the app in links that lead away from it; its identity
    std::string AppTypeID = "PromoApp12";
    std::string AppID_GP = "com.example.promoapp12";  ///< package id in the store
    std::string AppID_iOS = "100000012";
    std::string AppName = "Promo App 12";
    engine::Ref<engine::Sprite> AppIcon;     ///< without it the app is never offered
    engine::Ref<engine::VideoClip> endCard;  ///< repeated at the end of a picture or clip
    DisplayAppInterstitialInfo interstitialInfos;
    DisplayAppRewardVideoInfo rewardVideoInfos;

    bool operator==(const DisplayAppCrossPromoInfo& other) const { return AdsetName == other.AdsetName; }

    DisplayAppEnumType AppEnumType() const;
    const std::string& PlatformAppID() const { return AppID_GP; }
    bool IsEqualsAppID(const std::string& typeID, bool preventAppWhenNONE) const {
        return DisplayAppTypeIDs::EqualsAppID(typeID, AppTypeID, preventAppWhenNONE);
    }

    bool IsAvailableInRemoteConfig() const;
    bool IsIconAvailable() const;
    bool IsInterstitialAvailable();
    bool IsRewardVideoAvailable();

    // May be null.
    engine::VideoClip* GetEndCardClip() const { return endCard; }
    engine::Sprite* GetInterstitialSprite() { return interstitialInfos.GetRandom(); }
    engine::VideoClip* GetRewardVideoClip() { return rewardVideoInfos.GetRandom(); }

    /// Takes over what the other entry has, but for the identity.
    void UpdateInfos(DisplayAppCrossPromoInfo& other);
};

/// An entry of the running catalogue, shared with whoever shows it.
using DisplayAppEntry = std::shared_ptr<DisplayAppCrossPromoInfo>;
