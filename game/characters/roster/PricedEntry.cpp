/*
 * Decides whether a catalogue entry is unlocked and sells it. TryUnlock checks the wallet, unlocks
 * and then pays; Unlock writes the entry's key to the settings store and then calls TellUnlocked,
 * which the derived class supplies.
 */
#include "game/characters/roster/PricedEntry.h"

#include "engine/storage/SettingsStore.h"
#include "game/economy/wallet/CoinsManager.h"

using namespace engine;

using Currency = OutfitEnums::OutfitCurrencyEnum;

namespace Game::Character {

bool PricedEntry::IsUnlocked() const {
    return isDefaultUnlocked || price == 0 || SettingsStore::GetInt(UnlockKey()) == 1;
}

void PricedEntry::Unlock() const {
    // An entry unlocked already isn't announced again.
    if (IsUnlocked()) return;
    SettingsStore::SetInt(UnlockKey(), 1);
    TellUnlocked();
}

bool PricedEntry::IsPriceInWallet(bool aloud) const {
    auto* wallet = CoinsManager::Instance();
    // Without a wallet no price can be met, so TryUnlock stops before it unlocks anything.
    if (!wallet) return false;
    return currency == Currency::gems ? wallet->HasGems(price, aloud, aloud) : wallet->HasCoins(price, aloud, aloud);
}

bool PricedEntry::IsAvailableToBuy() const {
    return !IsUnlocked() && IsPriceInWallet(false);
}

/// Unlocked first: whatever happens in between, nobody pays for nothing.
bool PricedEntry::TryUnlock() const {
    if (!IsPriceInWallet(true)) return false;
    Unlock();
    auto* wallet = CoinsManager::Instance();
    currency == Currency::gems ? wallet->SpendGems(price) : wallet->SpendCoins(price);
    return true;
}

}  // namespace Game::Character
