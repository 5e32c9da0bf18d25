#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"

class AnimatedObject;
class GuiRectAnim;
class HitPointAnim;
namespace engine {
class UiText;
}

/// The player's wallet: coins, gems and tickets, kept in the settings store and shown on every counter.
/// Coins have a count of their own for the hard mode.
class CoinsManager : public Utils::SceneSingleton<CoinsManager> {
public:
    using CoinsChangedEventType = engine::Event<uint32_t, uint32_t>;  ///< old and new count
    using CoinsChangedDelegate = CoinsChangedEventType::HandlerType;
    using Texts = std::vector<engine::Ref<engine::UiText>>;
    using Panels = std::vector<engine::Ref<GuiRectAnim>>;

    static constexpr const char* CoinsStringValuePrefsName = "coinsValueString";
    static constexpr const char* CoinsStringValuePrefsNameExtreme = "coinsValueStringE";
    static constexpr const char* CoinsValuePrefsName = "coinsValue";  ///< older whole numbers
    static constexpr const char* CoinsValuePrefsNameExtreme = "coinsValueE";
    static constexpr const char* GemsStringValuePrefsName = "gemsValueString";
    static constexpr const char* TicketsStringValuePrefsName = "ticketsValueString";

    static inline engine::Static<CoinsChangedEventType> CoinsChangedEvent, GemsChangedEvent, TicketsChangedEvent;

    Texts coinsTxts, gemsTxts, ticketsTxts;                  ///< counters
    Panels coinsTxtsAnims, gemsTxtsAnims, ticketsTxtsAnims;  ///< the panel of each counter
    engine::Ref<AnimatedObject> dontEnoughCoinsAnim, dontEnoughGemsAnim, dontEnoughTicketsAnim;
    engine::Ref<HitPointAnim> spendCoinsAnim, spendGemsAnim, spendTicketsAnim;  ///< pop-up labels
    engine::Ref<HitPointAnim> addCoinsAnim, addGemsAnim, addTicketsAnim;        ///< shown by others
    engine::Vector3 s0{1, 1, 1}, s1{1.25f, 1.25f, 1.25f};  ///< scales of a counter: at rest, at the start of its pop

    // Coins of the current run, for the 2D cars in the air.
    engine::Ref<engine::UiText> airCoinsTxt;  ///< none: not used
    std::string airCoinsFormat = "+{0}";
    engine::Ref<AnimatedObject> airCoinsInAnim, airCoinsAddAnim;  ///< slides the text in and out; plays on each gain
    int AirCoinsValue = 0;

    /// The scene's wallet, ready for use; may be null.
    static CoinsManager* Instance();

    // The counts in the settings store.
    uint32_t CoinsValue() { return coins.Stored(); }
    uint32_t GemsValue() { return gems.Stored(); }
    uint32_t TicketsValue() { return tickets.Stored(); }
    void SetCoinsValue(uint32_t value) { coins.Store(value); }
    void SetGemsValue(uint32_t value) { gems.Store(value); }
    void SetTicketsValue(uint32_t value) { tickets.Store(value); }
    uint32_t ReadCoinValue() { return CoinsValue(); }
    // The counts in hand: what was added without saving is in them too.
    uint32_t coinsValueFast() const { return coins.value; }
    uint32_t gemsValueFast() const { return gems.value; }
    uint32_t ticketsValueFast() const { return tickets.value; }

    /// Negative amounts do nothing.
    void AddCoins(int val, bool forceSave, bool withAnim) { AddSigned(coins, val, forceSave, withAnim); }
    void AddGems(int val, bool forceSave, bool withAnim) { AddSigned(gems, val, forceSave, withAnim); }
    void AddTickets(int val, bool forceSave, bool withAnim) { AddSigned(tickets, val, forceSave, withAnim); }
    void AddCoins(uint32_t val, bool forceSave, bool withAnim) { Add(coins, val, forceSave, withAnim); }
    void AddGems(uint32_t val, bool forceSave, bool withAnim) { Add(gems, val, forceSave, withAnim); }
    void AddTickets(uint32_t val, bool forceSave, bool withAnim) { Add(tickets, val, forceSave, withAnim); }
    /// Ends at 0 when there is less.
    void SpendCoins(int val) { SpendSigned(coins, val); }
    void SpendGems(int val) { SpendSigned(gems, val); }
    void SpendTickets(int val) { SpendSigned(tickets, val); }
    void SpendCoins(uint32_t val) { Spend(coins, val); }
    void SpendGems(uint32_t val) { Spend(gems, val); }
    void SpendTickets(uint32_t val) { Spend(tickets, val); }
    /// On false the not-enough animation and the store may show.
    bool HasCoins(int val, bool showAnimIfFalse, bool openShopStore) {
        return Has(coins, val, showAnimIfFalse, openShopStore);
    }
    bool HasGems(int val, bool showAnimIfFalse, bool openShopStore) {
        return Has(gems, val, showAnimIfFalse, openShopStore);
    }
    bool HasTickets(int val, bool showAnimIfFalse, bool openShopStore) {
        return Has(tickets, val, showAnimIfFalse, openShopStore);
    }
    void Save(bool saveCoins, bool saveGems, bool saveTickets);
    /// What a result page shows is the player's at once: unless a button of the page pays, the next wallet adds it.
    /// There is one promise at a time; 0 takes it back.
    static void Promise(int coins, int gems = 0);
    /// After a change of the hard mode: keeps what wasn't saved yet and reads the counts of the new mode.
    void RefreshCounter(bool withGems, bool withTickets);

    void PlayDontEnoughCoinsAnim() { PlayDontEnough(coins); }
    void PlayDontEnoughGemsAnim() { PlayDontEnough(gems); }
    void PlayDontEnoughTicketsAnim() { PlayDontEnough(tickets); }

    /// Whether a payment that fails may still open the currency store: once in each process, from the third run on.
    static bool AllowToOpenCoinsStore() { return AllowToOpenStore(allowToOpenCoinsStore); }
    static bool AllowToOpenGemsStore() { return AllowToOpenStore(allowToOpenGemsStore); }
    static bool AllowToOpenTicketsStore() { return AllowToOpenStore(allowToOpenTicketsStore); }
    static void SetAllowToOpenCoinsStore(bool allow) { allowToOpenCoinsStore = allow; }
    static void SetAllowToOpenGemsStore(bool allow) { allowToOpenGemsStore = allow; }
    static void SetAllowToOpenTicketsStore(bool allow) { allowToOpenTicketsStore = allow; }

    /// They reach the wallet with the result page.
    void AddAirCoins(int val);
    void ShowAirCoins();
    void HideAirCoins();

    // For marketing builds.
    void DoubleCoins() { Double(coins); }
    void DoubleGems() { Double(gems); }
    void DoubleTickets() { Double(tickets); }

    void OnCreate() override;
    // What was added without saving outlives the scene and the app.
    void OnPause(bool paused) override;
    void OnQuit() override { Save(true, true, true); }
    void OnDestroy() override { Save(true, true, true); }

private:
    DESCRIBED;

    /// One of the three counts with its places on the screens.
    struct Currency {
        const char* name;  ///< in log lines
        CoinsStoreTypeEnum store;
        CoinsChangedEventType& changed;
        engine::Static<bool>& allowToOpenStore;
        const Texts& texts;
        const Panels& panels;
        const engine::Ref<AnimatedObject>& dontEnoughAnim;
        const engine::Ref<HitPointAnim>& spendAnim;
        const char* key;
        const char* olderKey = nullptr;

        uint32_t value = 0;
        uint32_t stored = 0;
        bool isRead = false;    ///< `stored` is valid
        bool isLoaded = false;  ///< `value` is valid
        engine::RoutineHandle pop;

        uint32_t Stored();
        void Store(uint32_t now);

    private:
        uint32_t Read() const;
    };

    void Load();
    void KeepPromise();
    void Add(Currency& currency, uint32_t val, bool forceSave, bool withAnim);
    void AddSigned(Currency& currency, int val, bool forceSave, bool withAnim);
    void Spend(Currency& currency, uint32_t val);
    void SpendSigned(Currency& currency, int val);
    bool Has(Currency& currency, int val, bool showAnimIfFalse, bool openShopStore);
    void Double(Currency& currency);
    static void PlayDontEnough(const Currency& currency);
    static bool AllowToOpenStore(bool flag);
    static void WriteCounters(const Currency& currency);
    static engine::Vector2 ShownCounterPosition(const Currency& currency);
    void StartPop(Currency& currency);
    engine::Routine Pop(engine::Ref<engine::UiText> text);
    void WriteAirCoins();

    static inline engine::Static<bool> allowToOpenCoinsStore{true}, allowToOpenGemsStore{true},
        allowToOpenTicketsStore{true};

    Currency coins{
        "COINS",        CoinsStoreTypeEnum::Coins, CoinsChangedEvent, allowToOpenCoinsStore,     coinsTxts,
        coinsTxtsAnims, dontEnoughCoinsAnim,       spendCoinsAnim,    CoinsStringValuePrefsName, CoinsValuePrefsName};
    Currency gems{"GEMS",        CoinsStoreTypeEnum::Gems, GemsChangedEvent, allowToOpenGemsStore,    gemsTxts,
                  gemsTxtsAnims, dontEnoughGemsAnim,       spendGemsAnim,    GemsStringValuePrefsName};
    Currency tickets{
        "TICKETS",        CoinsStoreTypeEnum::Tickets, TicketsChangedEvent, allowToOpenTicketsStore,    ticketsTxts,
        ticketsTxtsAnims, dontEnoughTicketsAnim,       spendTicketsAnim,    TicketsStringValuePrefsName};
    bool isReady = false;
    bool useAirCoins = false, airCoinsShowed = false;
};
