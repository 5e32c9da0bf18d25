/*
 * Works out which vehicle belongs to a capacity level and shows on a bar how many of its steps are
 * taken. UpdateBusUpgradeChunks sets the fill of the background bar and starts a countdown;
 * OnUpdate runs it down, and FillBar then eases the front bar towards the background. After a new
 * vehicle the bar first runs to its full length, and the end of that motion calls
 * UpdateBusUpgradeChunks again for the real step.
 */
#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/render/Sprite.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/services/achievements/MobileGameServicesManager.h"

// The vehicles that grow with the capacity upgrade, and the bar that shows the way to the next one.

using namespace engine;

// Stands in for the maximum when a vehicle has no list of steps, which keeps the division for the
// fill away from zero.
static constexpr int ShownForEndless = 100;

const TrainGameManager::RailcarInfo* TrainUpgradesManager::GetNextVehicle(RailcarType type) {
    const auto* game = TrainGameManager::Instance();
    if (!game) return nullptr;
    // The next enum value is the next vehicle, except after locomotive, so the order of the enum
    // is part of the upgrade path.
    return game->GetRailcarInfo(type == RailcarType::locomotive ? RailcarType::bus_upgrade_1
                                                                : RailcarType(int(type) + 1));
}

bool TrainUpgradesManager::IsLastBoatUnlocked() const {
    const RailcarController* unit = PlayersFirstUnit();
    return unit && !GetNextVehicle(unit->railcarType);
}

TrainUpgradesManager::RailcarType TrainUpgradesManager::GetBusPerCurrentSeatsUpgrade() const {
    const size_t bands = std::min(thresholdsForSwitchToDefault.size(), defaultBusTypesUsedInGame.size());
    if (bands == 0 || upgrades.size() < 2) return RailcarType::locomotive;
    // With thresholds 2, 6, 11 and so on, levels 0 and 1 give the first type, 2 to 5 the second;
    // from the last threshold on it is the last type.
    for (size_t i = 0; i < bands; ++i)
        if (upgrades[1] < thresholdsForSwitchToDefault[i]) return defaultBusTypesUsedInGame[i];
    return defaultBusTypesUsedInGame.back();
}

/// The steps bought since this vehicle came, however many seats each of them adds.
int TrainUpgradesManager::CalculateBusUpgradeFromSeatsUpgrade() const {
    const RailcarController* unit = PlayersFirstUnit();
    if (!unit || unit->seats.busPassengersPerUpgrade.empty()) return 0;
    int vehicleCameAt = 0;
    // Threshold i brings in type i + 1, and the last one reached wins, so the list must ascend. At
    // level 8 with thresholds 2, 6, 11 the vehicle came at 6 and has 2 steps.
    for (size_t i = 0; i < thresholdsForSwitchToDefault.size() && i + 1 < defaultBusTypesUsedInGame.size(); ++i)
        if (Level(Capacity) >= thresholdsForSwitchToDefault[i]) vehicleCameAt = thresholdsForSwitchToDefault[i];
    return std::min(Level(Capacity) - vehicleCameAt, int(unit->seats.busPassengersPerUpgrade.size()) - 1);
}

// The capacity bar

Routine TrainUpgradesManager::ShowBarOfFirstVehicle() {
    co_await Seconds(0.1);
    while (!PlayersFirstUnit()) co_await NextFrame();
    UpdateUpgradeLabels();  // its seats may be used up
    UpdateBusUpgradeChunks(false);
}

void TrainUpgradesManager::UpdateBusUpgradeChunks(bool afterNewBusUnlocked) {
    RailcarController* unit = PlayersFirstUnit();
    const auto* game = TrainGameManager::Instance();
    if (!unit) return;
    const bool isEndless = unit->seats.busPassengersPerUpgrade.empty();
    const int max = isEndless ? ShownForEndless : unit->GetMaxBusUpgrade();
    int current = std::min(unit->GetCurrentBusUpgrade(), max);  // a special vehicle may have fewer steps
    if (afterNewBusUnlocked && !isEndless) {
        // The bar is shown complete first; resetBarAfterAnim asks for the second pass.
        current = max;
        resetBarAfterAnim = true;
        if (newBusUnlockedPopup) newBusUnlockedPopup->Show();
        if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(SfxClipType::fanfare, 0.75f, 1);
        forceTimescale0 = setTimescaleTo0WhenShowingNewBusPopup;
    }
    if (chunksText) chunksText->SetText(std::to_string(current) + "/" + std::to_string(max));
    ShowVehicles(unit->railcarType, isEndless);
    if (barFillBg) barFillBg->fill = float(current) / float(max);
    updateBarFillCountdownTime = upgradeEffectDelay;
    // Without a delay the countdown in OnUpdate would never fire, so the filling is released here.
    updateBarFill = upgradeEffectDelay <= 0;
    if (auto* achievements = MobileGameServicesManager::Instance(); achievements && afterNewBusUnlocked)
        achievements->UnlockCustomAchievement("truckUnlocked_" +
                                              std::to_string(game->GetRailcarIndex(unit->railcarType)));
}

void TrainUpgradesManager::ShowVehicles(RailcarType type, bool isEndless) const {
    const auto* game = TrainGameManager::Instance();
    const auto* info = game->GetRailcarInfo(type);
    const auto* next = GetNextVehicle(type);
    if (!info) return;
    // The place in the catalogue picks the picture, so the pictures must stand in catalogue order.
    const size_t index = size_t(info - game->RAILCARS_USED_IN_THIS_GAME.data());
    for (size_t i = 0; i < newBusNotificationCarsImages.size(); ++i)
        if (SceneObject* picture = newBusNotificationCarsImages[i]) picture->SetActive(i == index);
    if (chunksImage0) chunksImage0->sprite = info->GetSprite(true);
    if (!chunksImage1) return;
    chunksImage1->SetEnabled(!isEndless);
    // The last vehicle has no successor and is shown on both sides.
    chunksImage1->sprite = (next ? next : info)->GetSprite(true);
}

void TrainUpgradesManager::OnUpdate() {
    if (updateBarFillCountdownTime > 0) {
        // Unscaled, so the bar still moves while the popup holds game time still.
        updateBarFillCountdownTime -= Clock::UnscaledFrameTime();
        if (updateBarFillCountdownTime <= 0) updateBarFill = true;
    }
    if (updateBarFill) FillBar();
}

void TrainUpgradesManager::FillBar() {
    if (barFill && barFillBg) {
        barFill->fill = Lerp(barFill->fill, barFillBg->fill, Clock::UnscaledFrameTime() * 4);
        // Each step covers only a share of the remaining gap, about 7 percent at 60 frames a
        // second, so the last hundredth is jumped.
        if (std::fabs(barFillBg->fill - barFill->fill) >= 0.01f) return;
        barFill->fill = barFillBg->fill;
    }
    // Cleared before the second pass, which may set it again at once when there is no delay.
    updateBarFill = false;
    if (std::exchange(resetBarAfterAnim, false)) UpdateBusUpgradeChunks(false);
}
