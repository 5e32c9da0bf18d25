#pragma once
#include <set>
#include <string>

#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

class GuiRectAnim;
class TrashPickup;
namespace engine {
class AudioClip;
class Button;
class Camera;
class Sprite;
class UiImage;
class UiRect;
class UiText;
}  // namespace engine

/// Buys special finds among the trash. A find is announced when it is picked up and owned once the truck has been
/// emptied; the panel has a row for each kind, made from one template.
class PawnShopController : public Utils::SceneSingleton<PawnShopController> {
public:
    struct PawnShopItemDefinition {
        std::string itemId;  ///< as the trash names it
        std::string displayName;
        int sellValue = 30;  ///< coins for each
        engine::Ref<engine::Sprite> icon;
        engine::Ref<engine::AudioClip> pickupSfx;
        float pickupSfxVolume = 1;        ///< 0..1
        std::string customAchievementID;  ///< unlocked by the first one; may be empty
    };
    /// A row of the panel; any part may be missing.
    struct PawnShopItemView {
        std::string itemId;
        engine::Ref<engine::UiText> nameText, valueText, countText;
        engine::Ref<engine::UiImage> iconImage;
        engine::Ref<engine::SceneObject> foundObject, notFoundObject;  ///< all sold; never found
        engine::Ref<engine::Button> sellButton;
        engine::Ref<engine::UiText> sellButtonText;
    };

    std::vector<PawnShopItemDefinition> itemDefinitions;
    std::vector<PawnShopItemView> itemViews;  ///< in the scene only the template, then one for each definition
    bool autoGenerateViewsFromFirstTemplate = true;
    engine::Ref<engine::SceneObject> itemRowTemplateRootOverride;  ///< none: what holds all parts of the template
    engine::Ref<GuiRectAnim> panelRoot;
    engine::Ref<engine::UiRect> pawnShopButtonTarget;  ///< where finds and coins fly to
    engine::Ref<engine::UiText> unsoldCountText;
    engine::Ref<engine::SceneObject> unsoldCountObject;
    engine::Ref<engine::Camera> worldCamera;  ///< none: the main camera
    float flyTargetDistanceFromCamera = 4;    ///< metres
    engine::Ref<GuiRectAnim> foundBannerRoot;
    engine::Ref<engine::UiText> foundBannerText;
    engine::Ref<engine::UiImage> foundBannerIcon;
    float foundBannerVisibleTime = 1.6f;  ///< seconds of game time
    bool showFoundBannerOnlyOncePerItemPerSession = true;
    std::string prefsKeyPrefix = "PawnShop_";

    std::set<std::string> bannerShownThisSession;

    void ShowFoundBanner(TrashPickup* trash);
    void RegisterCollectedItem(TrashPickup* trash);
    void SellItem(const std::string& itemId);
    void TogglePanel();
    bool IsOpen() const;
    void ShowPanel();
    void HidePanel();
    void RefreshUI();

    /// Where a find flies, in front of the camera under the shop's button.
    engine::Vector3 GetFlyTargetWorldPosition(const engine::Vector3& fallbackPosition,
                                              engine::Camera* cameraOverride) const;
    engine::Quaternion GetFlyTargetWorldRotation(engine::Camera* cameraOverride) const;
    /// False without one.
    bool TryGetItemPickupSfx(const std::string& itemId, engine::AudioClip*& clip, float& volume) const;

    /// Null when absent.
    const PawnShopItemDefinition* GetDefinition(const std::string& itemId) const;
    int GetOwnedCount(const std::string& itemId) const;
    void SetOwnedCount(const std::string& itemId, int count) const;
    bool WasEverFound(const std::string& itemId) const;
    void SetEverFound(const std::string& itemId, bool found) const;
    std::string GetOwnedKey(const std::string& itemId) const { return prefsKeyPrefix + itemId + "_Owned"; }
    std::string GetFoundKey(const std::string& itemId) const { return prefsKeyPrefix + itemId + "_Found"; }
    int GetTotalUnsoldCount() const;

    void OnCreate() override;
    void OnStart() override;

private:
    // Rows
    void GenerateItemViewsFromTemplate();
    engine::SceneObject* GetTemplateRoot(const PawnShopItemView& view) const;
    void WireSellButtons();
    void RefreshView(const PawnShopItemView& view) const;

    engine::Camera* FlyCamera(engine::Camera* cameraOverride) const;
    int Price(const std::string& itemId) const;
    engine::Routine ShowBannerForAWhile();

    engine::RoutineHandle bannerRoutine;
};
