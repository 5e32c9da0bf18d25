#pragma once
#include <string>
#include <tuple>

#include "engine/core/Ref.h"
#include "game/characters/roster/OutfitEnums.h"

namespace engine {
class Sprite;
}

namespace Game::Character {

/// What a catalogue offers: unlocked from the start, free, or bought once for coins or gems and kept for good.
class PricedEntry {
public:
    bool isDefaultUnlocked = false;
    OutfitEnums::OutfitCurrencyEnum currency{};
    int price = 0;  ///< 0 = free
    engine::Ref<engine::Sprite> icon;

    virtual ~PricedEntry() = default;

    bool IsUnlocked() const;
    /// For good. Nothing happens when it is unlocked already.
    void Unlock() const;
    /// Locked, and the player could have it now.
    virtual bool IsAvailableToBuy() const;
    /// Unlocks and pays; false when the wallet doesn't hold the price, which it shows the player.
    virtual bool TryUnlock() const;

    /// In the store: unlocked ones first, then those for coins, the cheapest first.
    auto Order() const { return std::tuple(!isDefaultUnlocked, currency, price); }

protected:
    PricedEntry() = default;
    PricedEntry(const PricedEntry&) = default;
    PricedEntry& operator=(const PricedEntry&) = default;

private:
    virtual std::string UnlockKey() const = 0;  ///< in the settings store
    virtual void TellUnlocked() const = 0;
    bool IsPriceInWallet(bool aloud) const;
};

}  // namespace Game::Character
