#pragma once
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class CoinAnim;
class GuiImageAnim;
class GuiRectAnim;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The wallet of the delivery editions, and the chests of the level.
class TrainCoinsManager : public Utils::SceneSingleton<TrainCoinsManager> {
public:
    static constexpr const char* COINS_KEY = "train_coins";

    engine::Ref<engine::UiText> coinsTextField;
    std::string displayPrefix = "$";
    engine::Ref<GuiImageAnim> addCoinsEffect, missingCoinsEffect;
    engine::Ref<engine::UiText> addCoinsTextFieldEffect;
    engine::Ref<GuiRectAnim> chestIndicatorAnim;
    engine::Ref<engine::UiImage> chestIndicatorCompleted;
    engine::Ref<engine::UiText> chestProgressText;
    engine::Ref<engine::SceneObject> coinsAnimParent;  ///< holds the flying coins, which start at its place

    int coins = 0;
    std::vector<engine::Ref<CoinAnim>> coinAnims;
    int moneyBoxCounter = 0, moneyBoxOpened = 0;  ///< chests of the level

    int GetCoins() const { return coins; }
    bool CanAfford(int cost) const { return coins >= cost; }
    bool HasCoins(int val, bool showAnimIfFalse, bool openShopStore);
    void AddCoins(int amount, bool showAnim = false, engine::SceneObject* targetCoinsAnimPos1 = nullptr);
    void DecCoins(int amount);
    void SetCoins(int amount);
    void AddCoinsForRailcarLoad();
    void AddCoinsForRailcarUnload(bool toSuitcase);
    void AddCoinsForBusPassengers(int passengersCount);
    /// Who has got off is counted at once, so his pay is promised at once too.
    void PromiseForPassengers(int passengersCount);
    /// What was earned and waits on the result page to be taken. It is stored with the balance, so that a player who
    /// leaves the game there doesn't lose it.
    void Promise(int amount);
    /// Takes it, or what a video has made of it.
    void PayPromised(int amount);
    void AddChestCoins(float delay);
    void RegisterChest(bool open);
    void AddOpenChest();
    void UpdateChest(bool show);
    void ShowCoinAnim(int coinValue, engine::Vector3 targetPos1);

    void OnCreate() override;
    void OnDestroy() override;

private:
    /// Up to what the balance can hold.
    void Credit(int64_t amount);
    void ShowBalance();
    void StoreBalance() const;
    int64_t ChestCoinsToCome() const;
    void PayChest();

    int promised = 0;
    int unpaidChests = 0, chestReward = 0;  ///< opened ones whose coins are still to come
};
