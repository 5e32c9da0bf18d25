#pragma once
#include <optional>
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"
#include "game/economy/roster/NewCarCounterManager.h"

class AnimatedObject;
class CorvalloRarityBadge;
enum class CarTypeEnum : int32_t;
namespace engine {
class Button;
class UiImage;
class UiText;
}  // namespace engine

namespace UI::CarSelect {

class CarValueBar;

/// Another place for a part of a card on the first-choice screen.
struct PlacementValues {
    engine::Ref<engine::SceneObject> target;
    bool disableObject = false;                          ///< hidden there
    engine::Vector3 newLocalPosition, newLocalRotation;  ///< degrees
    engine::Vector3 newLocalScale{1, 1, 1};

    void SetNewValues() const;
};

/// One card of the vehicle store: what the entry can do, how it is unlocked, and its selection on a click.
class CarSelectButton : public engine::Component {
public:
    using CarSettings = NewCarCounterManager::CarSettings;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Texts = std::vector<engine::Ref<engine::UiText>>;

    static constexpr const char* CarRareTitleLocalKey = "rare_id";
    static constexpr const char* VideoCountTextFormat = "{0}/{1}";

    /// Decorations for one social network or one promoted app.
    struct ObjectsPerProduct {
        engine::SceneEvent<> OnEnableObjects;
        NewCarCounterManager::SocialTypeEnum socialType = NewCarCounterManager::SocialTypeEnum(-1);
        DisplayAppEnumType crossPromoType = DisplayAppEnumType(-1);
        engine::Vector3 iconPosDiff{75, 0, 0};
        Objects iapObjects;

        void DisableObjects() const;
        /// Shows them when they are for this entry, else puts them away.
        void EnableForProduct(engine::SceneObject* icon, const CarSettings& entry) const;
        /// Makes room beside the icon.
        void SetIconPos(engine::SceneObject* icon) const;
        void CleanUp() const;
    };

    engine::SceneEvent<> ButtonClickedEvent;
    engine::Ref<engine::UiText> title;
    engine::Vector2 titleOffsetForIAP;  ///< of special entries with a bonus
    engine::Ref<engine::Button> button;
    bool refreshContentAfterClick = false;
    engine::Ref<engine::UiImage> carImage, carImageTall;
    engine::Ref<AnimatedObject> iconAnim, iconShadowAnim;
    SfxManager::ClipType buttonClip = SfxManager::ClipType::flag;  ///< the flag's means none
    engine::Vector2 buttonClipPitchMinMax{1, 1};
    engine::Color unlockColor = engine::Color::White, lockedColor{0.35f, 0.35f, 0.35f, 1};
    Objects lockedObjects, unlockedObjects;
    engine::Ref<engine::SceneObject> lockedGemsContent, lockedSocialContent, lockedCrossPromoContent;
    engine::Ref<engine::UiText> videoCountTxt;
    engine::Ref<engine::SceneObject> lockedContent, unlockedContent;
    engine::Ref<engine::SceneObject> temporaryLockedContent, temporaryUnlockedContent;  ///< open for one run
    std::vector<engine::Ref<CarValueBar>> valueBars;
    Texts gemsPrices;
    Objects gemsObjects;
    Texts iapPrices;
    std::vector<ObjectsPerProduct> iapObjectsPerProduct;
    Objects socialObjects, crossPromoObjects;
    Objects selectedObjects, unselectedObjects;
    engine::Ref<engine::SceneObject> timerObject, whenTimerDisabledObject;
    engine::Ref<engine::UiText> timerTxt;
    std::vector<CarTypeEnum> carTypeEnumTall;
    std::vector<PlacementValues> objectsForFirstChoosePopup;
    engine::Ref<engine::UiImage> imageToChangeRarityColor;
    engine::Ref<CorvalloRarityBadge> rarityBadge;

    void Init(int rosterIndex, int positionInKind, const CarSettings& settings);
    /// In the match race edition.
    void Init(CarTypeEnum type, engine::Sprite* sprite);
    void InitForFirstChoosePopup();
    /// Puts away the decorations of other kinds.
    void CleanUp();

    int Index() const { return index; }
    int DisplayIndex() const { return displayIndex; }  ///< among the entries of its kind
    CarTypeEnum carTypeEnum() const { return carType; }
    const std::optional<CarSettings>& carSettings() const { return entry; }
    DisplayAppEnumType CrossPromoType() const { return entry ? entry->crossPromoType : DisplayAppEnumType(-1); }
    engine::SceneObject* IconTrans() const;

    void SetButtonState(bool isUnlocked, bool isUnlockedTemporary, bool canUnlockCarByVideo);
    void SetButtonState(bool isUnlocked);
    void RefreshVideoCount();
    void RefreshVideoCount(int value);
    void ShowTimerObject(int time);
    void RefeshTimerCount(int time);
    void HideTimerObject(int time = 0);

    void ButtonClicked();
    void TryCarByVideo();
    void BuyCarByVideo();
    void BuyCarByCoins();
    void BuyCarByGems();
    void BuyCarByCrossPromo();

private:
    DESCRIBED;
    bool IsForGems() const { return entry && entry->isUnlockedByGems && !entry->ItsIAP(); }
    void WriteTitle();
    void WriteNumberAsTitle();
    void DecorateForKind();
    void RefreshGemsPrice() const;
    void ShowRarity() const;
    void MarkSelection() const;
    /// False when the card looks like that already.
    bool DrawUsable(bool isUsable, bool isUnlocked);

    std::optional<CarSettings> entry;  ///< none in the match race
    CarTypeEnum carType{};
    int index = 0, displayIndex = 0;
    int buttonStateValue = -1;  ///< as last drawn: 1 usable, 0 locked
    int coinsPrice = -1;
};

}  // namespace UI::CarSelect
