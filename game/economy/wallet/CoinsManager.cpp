/*
 * Keeps a count in memory for each currency beside its stored text, and draws and announces the
 * changes. Coins, gems and tickets share one code path through Currency. Load picks the coin keys
 * by mode and fills the counts; it must run before anything is added or spent, so both Instance
 * and OnCreate call it. Add may leave the store behind the count in hand until Save, while Spend
 * stores at once. Air coins are only a displayed number here and enter no Currency.
 */
#include "game/economy/wallet/CoinsManager.h"

#include <limits>

#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/text/Parse.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

// The settings are read once and then answered from memory, until RefreshCounter forgets the
// count.
uint32_t CoinsManager::Currency::Stored() {
    if (!isRead) {
        isRead = true;
        stored = Read();
    }
    return stored;
}

// The text key wins over the older whole number, and text that doesn't parse counts as 0. An older
// value of -294967296 becomes 4000000000, because the cast to unsigned adds 2^32.
uint32_t CoinsManager::Currency::Read() const {
    if (SettingsStore::Has(key)) return ParseWhole<uint32_t>(SettingsStore::GetText(key)).value_or(0);
    const int older = olderKey ? SettingsStore::GetInt(olderKey) : 0;
    // Older versions let large counts run over into negative numbers.
    if (!olderKey || older < 0) SettingsStore::SetText(key, std::to_string(uint32_t(older)));
    return uint32_t(older);
}

void CoinsManager::Currency::Store(uint32_t now) {
    // Stored() also makes sure that the old count has been read before it is replaced. An
    // unchanged count is not written.
    if (now == Stored()) return;
    stored = now;
    SettingsStore::SetText(key, std::to_string(now));
}

// Hides the base version so that a component created before the wallet still finds the counts
// loaded.
CoinsManager* CoinsManager::Instance() {
    CoinsManager* wallet = SceneSingleton::Instance();
    if (wallet) wallet->Load();
    return wallet;
}

void CoinsManager::OnCreate() {
    SceneSingleton::OnCreate();
    Load();
    // Must follow Load: added to a count that isn't loaded yet, the promised amount would replace
    // the stored one instead of raising it.
    KeepPromise();
}

void CoinsManager::Load() {
    if (isReady) return;
    // Set before the work, because Add raises events and a handler that calls Instance would
    // otherwise enter Load again.
    isReady = true;
    useAirCoins = bool(airCoinsTxt);
    WriteAirCoins();
    const bool isExtreme = ExtremeModeController::IsExtreme();
    coins.key = isExtreme ? CoinsStringValuePrefsNameExtreme : CoinsStringValuePrefsName;
    coins.olderKey = isExtreme ? CoinsValuePrefsNameExtreme : CoinsValuePrefsName;
    for (Currency* currency : {&coins, &gems, &tickets}) {
        // After RefreshCounter only the forgotten counts are loaded again; a second Add would
        // double the others.
        if (currency->isLoaded) continue;
        currency->isLoaded = true;
        // The count starts at 0, so a stored 250 is announced as a change from 0 to 250. The
        // forced save finds the same number and writes nothing.
        Add(*currency, currency->Stored(), true, true);
    }
    if (DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD) && coins.value <= 999'999)
        AddCoins(10'000'000, true, true);
}

void CoinsManager::RefreshCounter(bool withGems, bool withTickets) {
    const auto forget = [](Currency& currency) {
        currency.Store(currency.value);  // still under the key it was read from
        currency.value = currency.stored = 0;
        currency.isRead = currency.isLoaded = false;
    };
    forget(coins);
    if (withGems) forget(gems);
    if (withTickets) forget(tickets);
    // Lets Load run again, which picks the coin keys for the mode that now holds.
    isReady = false;
    Load();
}

void CoinsManager::Save(bool saveCoins, bool saveGems, bool saveTickets) {
    if (saveCoins) coins.Store(coins.value);
    if (saveGems) gems.Store(gems.value);
    if (saveTickets) tickets.Store(tickets.value);
}

static constexpr const char *PromisedCoins = "promisedCoins", *PromisedGems = "promisedGems";

void CoinsManager::Promise(int coins, int gems) {
    SettingsStore::SetInt(PromisedCoins, coins);
    SettingsStore::SetInt(PromisedGems, gems);
}

void CoinsManager::KeepPromise() {
    const int promisedCoins = SettingsStore::GetInt(PromisedCoins), promisedGems = SettingsStore::GetInt(PromisedGems);
    if (promisedCoins == 0 && promisedGems == 0) return;
    // The promise is cleared before it is paid, so that the next wallet can't pay it again.
    Promise(0);
    AddCoins(promisedCoins, true, false);
    AddGems(promisedGems, true, false);
    SettingsStore::Save();
}

void CoinsManager::OnPause(bool paused) {
    if (paused) Save(true, true, true);
}

void CoinsManager::Add(Currency& currency, uint32_t val, bool forceSave, bool withAnim) {
    const uint32_t old = currency.value;
    // Stops at the largest count instead of wrapping to a small one: 4294967290 plus 10 gains only
    // 5 and ends at 4294967295.
    currency.value += std::min(val, std::numeric_limits<uint32_t>::max() - old);
    WriteCounters(currency);
    if (withAnim) StartPop(currency);
    if (forceSave) currency.Store(currency.value);
    // Raised last, so handlers find the counters redrawn and, with forceSave, the store up to
    // date.
    currency.changed.Raise(old, currency.value);
}

void CoinsManager::AddSigned(Currency& currency, int val, bool forceSave, bool withAnim) {
    if (val >= 0) Add(currency, uint32_t(val), forceSave, withAnim);
}

// Doesn't refuse a price that is too high, so callers ask Has first. Spending 30 of 20 logs an
// error, leaves 0 and raises a change from 20 to 0, while the label still says -30.
void CoinsManager::Spend(Currency& currency, uint32_t val) {
    const uint32_t old = currency.value;
    if (val > old) Log::Error(std::string(currency.name) + " VALUE ABOVE MIN! SET 0!");
    currency.value -= std::min(val, old);
    WriteCounters(currency);
    currency.Store(currency.value);
    if (currency.spendAnim)
        currency.spendAnim->Show(ShownCounterPosition(currency), "-" + std::to_string(val), true, true);
    currency.changed.Raise(old, currency.value);
}

void CoinsManager::SpendSigned(Currency& currency, int val) {
    if (val >= 0) Spend(currency, uint32_t(val));
}

bool CoinsManager::Has(Currency& currency, int val, bool showAnimIfFalse, bool openShopStore) {
    // Compared in 64 bits, since a plain comparison would turn a negative price of -1 into
    // 4294967295.
    if (int64_t(currency.value) >= val) return true;
    if (showAnimIfFalse) PlayDontEnough(currency);
    // The menu's buttons still take a finger while they slide away before a run.
    const bool canOpenStore = openShopStore && !GameManager::inGameplay;
    CoinsStorePanel* store = canOpenStore ? CoinsStorePanel::Instance() : nullptr;
    if (store) {
        store->ShowStore(showAnimIfFalse, currency.store);
        // Cleared only when a store was really there to show. From then on AllowToOpenStore says
        // no; Has itself doesn't read the flag.
        currency.allowToOpenStore = false;
    }
    return false;
}

void CoinsManager::Double(Currency& currency) {
    // Below 2^31 the doubled count still fits: 2147483647 becomes 4294967294.
    if (DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD) && currency.value < 1u << 31)
        Add(currency, currency.value, true, true);
}

void CoinsManager::PlayDontEnough(const Currency& currency) {
    if (currency.dontEnoughAnim) currency.dontEnoughAnim->Enable();
}

bool CoinsManager::AllowToOpenStore(bool flag) {
    GameManager* game = GameManager::Instance();
    return flag && !TQPluginsBinding::IsInReview() && game && game->AttemptsCounter() > 2;
}

void CoinsManager::WriteCounters(const Currency& currency) {
    for (const Ref<UiText>& text : currency.texts)
        if (text) text->SetText(ToText(currency.value, "N0"));
}

// Takes the first counter whose panel is shown, whereas StartPop looks from the end. A text
// without a GuiRectAnim above it doesn't count.
Vector2 CoinsManager::ShownCounterPosition(const Currency& currency) {
    for (const Ref<UiText>& text : currency.texts) {
        const GuiRectAnim* panel = text ? text->Above<GuiRectAnim>() : nullptr;
        if (panel && panel->show) return Vector2(text->Position().x, text->Position().y);
    }
    return {};
}

/// Only the last counter in sight pops.
void CoinsManager::StartPop(Currency& currency) {
    // Texts and panels pair up by index, so the shorter list sets the range. Testing before the
    // decrement lets the unsigned index reach 0 and copes with empty lists.
    for (size_t i = std::min(currency.texts.size(), currency.panels.size()); i-- > 0;) {
        if (!currency.texts[i] || !currency.panels[i] || !currency.panels[i]->show) continue;
        // A pop still running would go on setting a scale against the new one.
        StopRoutine(currency.pop);
        currency.pop = StartRoutine(Pop(currency.texts[i]));
        return;
    }
}

Routine CoinsManager::Pop(Ref<UiText> text) {
    // Shrinks from s1 to s0 in about a sixth of a second: frames of 1/60 s add 0.1 each. The text
    // is tested each frame because it may be destroyed in the meantime.
    for (float factor = 0; factor < 1 && text; co_await NextFrame()) {
        factor += 6 * Clock::FrameTime();
        text->Host()->SetLocalScale(Lerp(s1, s0, factor));
    }
}

void CoinsManager::WriteAirCoins() {
    if (useAirCoins) airCoinsTxt->SetText(Format(airCoinsFormat, ToText(AirCoinsValue, "N0")));
}

void CoinsManager::ShowAirCoins() {
    if (!useAirCoins || airCoinsShowed) return;
    airCoinsShowed = true;
    if (airCoinsInAnim) airCoinsInAnim->Enable();
}

void CoinsManager::AddAirCoins(int val) {
    if (!useAirCoins) return;
    ShowAirCoins();
    if (airCoinsAddAnim) airCoinsAddAnim->Enable();
    AirCoinsValue += val;
    WriteAirCoins();
    GameManager* game = GameManager::Instance();
    SfxManager* sounds = SfxManager::Instance();
    if (sounds && game && game->AttemptsCounter() > 1 && DebugController::GetDebugValue(DebugValueType::HUD_ENABLED))
        sounds->PlaySound(SfxManager::ClipType::pickupCoinShort, 0.6f, 1);
}

// Plays the entry animation backwards and keeps AirCoinsValue, so a later gain counts on from
// there.
void CoinsManager::HideAirCoins() {
    if (!airCoinsShowed) return;
    airCoinsShowed = false;
    if (airCoinsInAnim) airCoinsInAnim->EnableRewers();
}

DESCRIBE(CoinsManager, Component) {
    FIELDS(coinsTxts, gemsTxts, ticketsTxts, coinsTxtsAnims, gemsTxtsAnims, ticketsTxtsAnims, dontEnoughCoinsAnim,
           dontEnoughGemsAnim, dontEnoughTicketsAnim, spendCoinsAnim, spendGemsAnim, spendTicketsAnim, addCoinsAnim,
           addGemsAnim, addTicketsAnim, s0, s1, airCoinsTxt, airCoinsFormat, airCoinsInAnim, airCoinsAddAnim);
    OPERATIONS(DoubleCoins, DoubleGems, DoubleTickets, PlayDontEnoughCoinsAnim, PlayDontEnoughGemsAnim,
               PlayDontEnoughTicketsAnim);
}
