/*
 * Keeps the player's finds in the settings store, sells them for coins and runs the shop's panel
 * and the banner for a new find. A find comes in through RegisterCollectedItem, which marks it as
 * found and raises its count; SellItem lowers the count and pays the wallet. Both refresh the view
 * afterwards, since the rows show only what the store held at the last refresh. The fly target
 * methods turn the shop button's place on screen into a point in the world, where a find can fly
 * to.
 */
#include "game/delivery/garbage/PawnShopController.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/render/Camera.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

void PawnShopController::OnCreate() {
    SceneSingleton::OnCreate();
    // A further instance stays in the scene but neither generates rows nor wires buttons.
    if (instance.Get() != this) return Log::Warning("PawnShopController: więcej niż jedna instancja w scenie.");
    // Generation comes first, so that the copied rows get their sell handlers too.
    if (autoGenerateViewsFromFirstTemplate) GenerateItemViewsFromTemplate();
    WireSellButtons();
}

void PawnShopController::OnStart() {
    if (panelRoot) panelRoot->HideImmediately();
    if (foundBannerRoot) foundBannerRoot->HideImmediately();
    RefreshUI();
}

// What the player has

const PawnShopController::PawnShopItemDefinition* PawnShopController::GetDefinition(const std::string& itemId) const {
    // If an id is listed twice, the first definition counts. The pointer leads into
    // itemDefinitions and is good only while that list is unchanged.
    const auto found = std::ranges::find(itemDefinitions, itemId, &PawnShopItemDefinition::itemId);
    return found == itemDefinitions.end() ? nullptr : &*found;
}

int PawnShopController::Price(const std::string& itemId) const {
    const PawnShopItemDefinition* definition = GetDefinition(itemId);
    // An id without a definition can still be sold, at 30.
    return definition ? definition->sellValue : 30;
}

int PawnShopController::GetOwnedCount(const std::string& itemId) const {
    return SettingsStore::GetInt(GetOwnedKey(itemId));
}

void PawnShopController::SetOwnedCount(const std::string& itemId, int count) const {
    // A count below zero is stored as 0. Saving at once keeps the change even if the game ends
    // right after.
    SettingsStore::SetInt(GetOwnedKey(itemId), std::max(0, count));
    SettingsStore::Save();
}

bool PawnShopController::WasEverFound(const std::string& itemId) const {
    return SettingsStore::GetInt(GetFoundKey(itemId)) == 1;
}

void PawnShopController::SetEverFound(const std::string& itemId, bool found) const {
    // Stored as 1 or 0, and WasEverFound accepts only 1. Selling leaves this mark alone, which is
    // how a sold-out item differs from one never found.
    SettingsStore::SetInt(GetFoundKey(itemId), found);
    SettingsStore::Save();
}

int PawnShopController::GetTotalUnsoldCount() const {
    int sum = 0;
    // Relies on ids being listed once, as a repeated one would be added again.
    for (const PawnShopItemDefinition& definition : itemDefinitions)
        if (!definition.itemId.empty()) sum += GetOwnedCount(definition.itemId);
    return sum;
}

void PawnShopController::RegisterCollectedItem(TrashPickup* trash) {
    if (!trash || trash->pawnShopItemId.empty()) return;
    const std::string& itemId = trash->pawnShopItemId;
    // Mark and count are both written before the refresh, which needs the two to tell the row's
    // state.
    SetEverFound(itemId, true);
    SetOwnedCount(itemId, GetOwnedCount(itemId) + 1);
    RefreshUI();
    const PawnShopItemDefinition* definition = GetDefinition(itemId);
    auto* achievements = MobileGameServicesManager::Instance();
    // Requested at each pick-up of such an item, not just at the first.
    if (definition && !definition->customAchievementID.empty() && achievements)
        achievements->UnlockCustomAchievement(definition->customAchievementID);
}

void PawnShopController::SellItem(const std::string& itemId) {
    // Repeated clicks end here: with one piece left, the first sale stores 0 and the next call
    // returns.
    if (itemId.empty() || GetOwnedCount(itemId) <= 0) return;
    auto* wallet = TrainCoinsManager::Instance();
    if (!wallet) return;  // a find must not go for nothing
    PlaySfx(SfxClipType::buttonDown);
    SetOwnedCount(itemId, GetOwnedCount(itemId) - 1);
    wallet->AddCoins(Price(itemId), true, pawnShopButtonTarget ? pawnShopButtonTarget->Host() : nullptr);
    PlaySfx(SfxClipType::gear4);  // the till
    RefreshUI();
}

bool PawnShopController::TryGetItemPickupSfx(const std::string& itemId, AudioClip*& clip, float& volume) const {
    const PawnShopItemDefinition* definition = itemId.empty() ? nullptr : GetDefinition(itemId);
    clip = definition ? definition->pickupSfx.Get() : nullptr;
    // Both outputs are set even on failure, to null and 1. A clip implies a definition, so the
    // pointer is valid where it is used.
    volume = clip ? Clamp01(definition->pickupSfxVolume) : 1;
    return clip != nullptr;
}

// The panel

void PawnShopController::ShowPanel() {
    DrivingBoard::Open(panelRoot);
    RefreshUI();
}

void PawnShopController::HidePanel() {
    DrivingBoard::Close(panelRoot);
}

bool PawnShopController::IsOpen() const {
    return DrivingBoard::IsShown(panelRoot);
}

void PawnShopController::TogglePanel() {
    IsOpen() ? HidePanel() : ShowPanel();
}

// The banner

void PawnShopController::ShowFoundBanner(TrashPickup* trash) {
    if (!trash || trash->pawnShopItemId.empty()) return;
    const std::string& itemId = trash->pawnShopItemId;
    // The insert tests and records in one step: it succeeds for the first find of an id and fails
    // for later ones. With the option off, nothing is recorded.
    if (showFoundBannerOnlyOncePerItemPerSession && !bannerShownThisSession.insert(itemId).second) return;
    const PawnShopItemDefinition* definition = GetDefinition(itemId);
    if (foundBannerText)
        foundBannerText->SetText(
            definition && !definition->displayName.empty()
                ? Utils::Localizations::LocalizeString::GetLocalize(definition->displayName, definition->displayName)
                : itemId);
    if (foundBannerIcon) {
        foundBannerIcon->sprite = definition ? definition->icon : nullptr;
        foundBannerIcon->SetEnabled(foundBannerIcon->sprite != nullptr);
    }
    // The earlier routine would still hide the banner at its own time: with 3 seconds of display,
    // a find 2 seconds after another would be gone after 1.
    StopRoutine(bannerRoutine);
    bannerRoutine = StartRoutine(ShowBannerForAWhile());
}

Routine PawnShopController::ShowBannerForAWhile() {
    if (!foundBannerRoot) co_return;
    foundBannerRoot->Show();
    if (foundBannerVisibleTime > 0) co_await Seconds(foundBannerVisibleTime);
    // Tested again, because the banner may have been destroyed during the wait.
    if (foundBannerRoot) foundBannerRoot->Hide();
}

// The way of a find to the button

Camera* PawnShopController::FlyCamera(Camera* cameraOverride) const {
    // The caller's camera goes before the configured one, and the main camera comes last; the
    // result can still be null.
    if (cameraOverride) return cameraOverride;
    return worldCamera ? worldCamera.Get() : Camera::Main();
}

Vector3 PawnShopController::GetFlyTargetWorldPosition(const Vector3& fallbackPosition, Camera* cameraOverride) const {
    const Camera* camera = FlyCamera(cameraOverride);
    if (!camera || !pawnShopButtonTarget) return fallbackPosition;
    const Vector2 pixel = pawnShopButtonTarget->ToScreen();
    // The third value is the depth before the camera, kept at least 0.5 beyond the near plane:
    // with a near plane of 0.3 and a distance of 0.5, it becomes 0.8. The point fits the camera's
    // present pose, so a moving camera needs a new call.
    return camera->ScreenToWorld({pixel.x, pixel.y, std::max(camera->nearPlane + 0.5f, flyTargetDistanceFromCamera)});
}

Quaternion PawnShopController::GetFlyTargetWorldRotation(Camera* cameraOverride) const {
    const Camera* camera = FlyCamera(cameraOverride);
    // Turned like the camera, a find arrives square to the screen. Pass the same override as for
    // the position, or the two may come from different cameras.
    return camera ? camera->Rotation() : Quaternion::Identity;
}

DESCRIBE(PawnShopController::PawnShopItemDefinition) {
    FIELDS(itemId, displayName, sellValue, icon, pickupSfx, pickupSfxVolume, customAchievementID);
}
DESCRIBE(PawnShopController::PawnShopItemView) {
    FIELDS(itemId, nameText, valueText, countText, iconImage, foundObject, notFoundObject, sellButton, sellButtonText);
}
DESCRIBE(PawnShopController, Component) {
    // The banner's routine and the ids it has shown are not listed here, being state of the
    // running game.
    FIELDS(itemDefinitions, itemViews, autoGenerateViewsFromFirstTemplate, itemRowTemplateRootOverride, panelRoot,
           pawnShopButtonTarget, unsoldCountText, unsoldCountObject, worldCamera, flyTargetDistanceFromCamera,
           foundBannerRoot, foundBannerText, foundBannerIcon, foundBannerVisibleTime,
           showFoundBannerOnlyOncePerItemPerSession, prefsKeyPrefix);
    OPERATIONS(TogglePanel, ShowPanel, HidePanel, SellItem);
}
