/*
 * Describes the manager of the delivery vehicle's upgrades: settings for prices, capacity bar and
 * attention animation, together with the levels reached. Several lists run in parallel with the
 * track number as index, so they must agree in order. Callers go through Instance, which runs Init
 * once. Purchases pass from UpgradeButtonClicked to UpdateAfterUpgrade, while OnUpdate moves the
 * bar and a routine looks for buttons to animate.
 */
#pragma once
#include <vector>

#include "engine/scene/SceneEvent.h"
#include "game/delivery/TrainGameManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

class GuiRectAnim;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The upgrades of the delivery vehicle.
class TrainUpgradesManager : public Utils::SceneSingleton<TrainUpgradesManager> {
public:
    // The values serve as list indexes, in the keys of the saved levels and as offsets among the
    // video bonuses, so existing ones must keep their numbers.
    enum Track { Engine, Capacity, Income };
    using RailcarType = TrainGameManager::RailcarType;
    using Texts = std::vector<engine::Ref<engine::UiText>>;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    Texts upgradesTextLevel, upgradesTextPrice;  ///< one for each track, as in the next lists
    std::vector<int> upgradesBaseCost;
    // Applied after the rounding, so a price may equal it exactly even if it isn't a round figure.
    int maxPriceForUpgrade = 100000;
    // The factor for each level: the price is the base cost times this to the power of the level.
    std::vector<float> upgradesGrowthRate;
    std::vector<engine::Ref<engine::UiImage>> upgradesInactiveImage;  ///< over what can't be bought
    // How long the front bar waits before it follows the background.
    float upgradeEffectDelay = 0.2f;                                  ///< seconds
    // The background jumps to the new share at once and is the target that `barFill` eases
    // towards.
    engine::Ref<engine::UiImage> barFill, barFillBg;
    engine::Ref<engine::UiText> chunksText;
    engine::Ref<engine::UiImage> chunksImage0, chunksImage1;  ///< this vehicle and the next one
    engine::Ref<GuiRectAnim> newBusUnlockedPopup;
    // Makes a new vehicle set `forceTimescale0`, which DisableForceTimescale0 clears.
    bool setTimescaleTo0WhenShowingNewBusPopup = false;
    engine::Ref<engine::SceneObject> newBusNotificationCarsImagesParent;
    engine::SceneEvent<> onUpgrade0Changed, onUpgrade1Changed, onUpgrade2Changed;
    // Capacity levels at which the next type takes over, ascending, and one fewer than the types
    // below.
    std::vector<int> thresholdsForSwitchToDefault{2, 6, 11, 17, 23, 29};
    std::vector<RailcarType> defaultBusTypesUsedInGame{
        RailcarType::locomotive,    RailcarType::bus_upgrade_1, RailcarType::bus_upgrade_2, RailcarType::bus_upgrade_3,
        RailcarType::bus_upgrade_4, RailcarType::bus_upgrade_5, RailcarType::bus_upgrade_6};
    float affordabilityCheckInterval = 2, attentionAnimationInterval = 5,
          attentionAnimationDuration = 0.66f;  ///< seconds
    // Reached halfway through the bounce: 1.2 times the size and 24 units higher.
    float attentionScaleMultiplier = 1.2f, attentionMoveY = 24;

    Objects newBusNotificationCarsImages;
    // As long as `upgradesTextLevel`, and filled from the settings store.
    std::vector<int> upgrades;  ///< level of each track
    // May hold nulls, which keep the indexes in step with the tracks.
    Objects upgradeButtonsTrans;
    // Rebuilt before each pick, so it is out of date in between.
    std::vector<int> affordableUpgradeIndexes;
    bool initialised = false;
    // -1 when there is none.
    int upgradeForFreeIndex = -1;  ///< the track that costs nothing next time
    float updateBarFillCountdownTime = 0;
    // The second flag marks a bar run to its full length for a new vehicle, to be redrawn with the
    // real step.
    bool updateBarFill = false, resetBarAfterAnim = false;
    bool forceTimescale0 = false;  ///< the game stands still

    /// The scene's manager, ready for use; may be null.
    static TrainUpgradesManager* Instance();
    void Init();

    int GetUpgradePrice(int i) const;
    // Callable without a manager, though it takes the ceiling from the scene's one if present.
    static int CalculateUpgradeCost(int level, int baseCost, float growthRate);
    static int RoundToSignificantHalfZeros(int value);
    int GetCoinsForRailcarLoad() const;
    int GetCoinsForRailcarUnload() const;
    void UpgradeButtonClicked(int upgradeIndex);
    void AddRailcarApproved();
    // Doesn't ask CanPay itself; the coins are taken as given.
    void UpdateAfterUpgrade(int upgradeIndex, int upgradeCost);
    void AddVideoUpgrade(int upgradeIndex);
    void SetUpgradeForFree(int i);
    int GetCurrentAverageUpgradePrice() const;
    void SetMainTrainEngineUpgrade();
    void UpdateUpgradeLabels();
    void UpdateUpgradeInactiveImages();
    void LoadUpgrades();
    void SaveUpgrades();
    /// The vehicle that comes after this one; null when the catalogue has none.
    static const TrainGameManager::RailcarInfo* GetNextVehicle(RailcarType type);
    bool IsLastBoatUnlocked() const;
    void UpdateBusUpgradeChunks(bool afterNewBusUnlocked);
    RailcarType GetBusPerCurrentSeatsUpgrade() const;
    int CalculateBusUpgradeFromSeatsUpgrade() const;
    void DisableForceTimescale0() { forceTimescale0 = false; }
    bool CanHighlightUpgrade(int upgradeIndex) const;
    bool CanPay(int upgradeIndex) const;

    void OnStart() override;
    void OnUpdate() override;

private:
    void AddWatchedUpgrade(TQPluginsBinding::BonusType bonus, bool itsFromTicket);
    // 0 for a track without a level, negative numbers included.
    int Level(int track) const { return size_t(track) < upgrades.size() ? upgrades[size_t(track)] : 0; }
    void FindButtons();
    void BuyCapacityStep(int price);
    /// Neither this vehicle has another step nor is there a larger one.
    bool IsCapacityUsedUp() const;
    void RaiseChanged(int track);
    void ShowVehicles(RailcarType type, bool isEndless) const;
    void FillBar();
    engine::Routine RefreshAfterFirstFrame();
    engine::Routine ShowBarOfFirstVehicle();
    engine::Routine DrawAttention();
    void ListAffordable();
    engine::Routine Bounce(engine::Ref<engine::SceneObject> button);
};
