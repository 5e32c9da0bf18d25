/*
 * Walks through the screens around the game by pressing buttons by name, and compares what the
 * wallet gains or loses with the number shown on the screen. PlayScreens writes settings for a
 * made-up past, loads the first scene and chains the checks with &&, so the first failure prints
 * its reason and ends everything. The checks share one running game: each finds the screens as the
 * one before left them, and settings written for one stay for the next. A check whose button or
 * page this game lacks counts as passed. Deliveries branch off early to a shorter chain.
 */
#include "app/scripted/ScreenPlayer.h"

#include <cstdio>

#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/input/Keys.h"
#include "engine/scene/SceneFiles.h"
#include "engine/storage/Package.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/characters/roster/OutfitItem.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/offers/FortuneUnlockTimer.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"

using namespace engine;
using namespace scripted;
using Game::Character::Outfit::OutfitItem;

namespace {

using Store = std::initializer_list<std::pair<const char*, int>>;

// A delivery's own coins come first, so CoinsManager isn't asked where TrainCoinsManager exists.
// With neither of them the sum is 0.
uint32_t CoinsNow() {
    if (const auto* delivery = TrainCoinsManager::Instance()) return uint32_t(delivery->GetCoins());
    auto* wallet = CoinsManager::Instance();
    return wallet ? wallet->CoinsValue() : 0;
}

/// The number on a text below an object of that name: "+1,500" is 1500.
int NumberOn(const char* object, const char* text) {
    // The first fitting text with a digit in it wins, so an object name shared by several cards
    // gives the number of whichever is found first.
    for (const UiText* label : FindAll<UiText>()) {
        if (label->ObjectName() != text || !label->Host()->Parent()) continue;
        bool isBelow = false;
        // Climbs to the root, so the text may lie at any depth below the object.
        for (const SceneObject* above = label->Host(); above; above = above->Parent()) isBelow |= above->name == object;
        if (!isBelow) continue;
        // Everything but digits is dropped, signs and points too: "-1.5" would read as 15.
        std::string digits;
        for (const char letter : label->Text())
            if (letter >= '0' && letter <= '9') digits += letter;
        if (!digits.empty()) return std::stoi(digits);
    }
    // No such text, or none with digits. Pays and Costs refuse it together with 0, so callers pass
    // it on unchecked.
    return -1;
}

// The answer is false whatever the reason, so that a check can report and fail in one expression.
bool Fails(const char* screen, const char* why) {
    std::fprintf(stderr, "game: %s: %s\n", screen, why);
    return false;
}

// The condition never comes true, so the wait lasts its full time and its result says nothing.
void Rest(double seconds) {
    Wait([] { return false; }, seconds);
}

/// The main scene as it greets a player with such a past.
bool Return(const char* screen, Store past) {
    // Written before the load, so that the scene starts with them. Nothing is reset: an empty past
    // reloads with all that earlier calls and the game itself have stored.
    for (const auto& [key, value] : past) SettingsStore::SetInt(key, value);
    Scenes::Load(Package::Fact("firstScene"));
    Frame();
    if (!Wait([] { return GameManager::Instance() && GameManager::Instance()->IsInited; }))
        return Fails(screen, "no menu");
    Rest(3);
    return true;
}

/// Whether this game has that button at all.
bool Has(const char* button) {
    // Buttons on closed pages count too, since only the button's own switch is asked and not that
    // of its parents. One that is itself switched off counts as missing.
    return std::ranges::any_of(FindAll<Button>(Inactive::Include),
                               [&](const Button* b) { return b->ObjectName() == button && b->Host()->IsActiveSelf(); });
}

/// The player leaves for the page of another game and comes back after a while.
void LookAround() {
    Loop::SetAway(true);
    Rest(3);
    Loop::SetAway(false);
}

/// Presses the buttons one after the other, each time once the screen stands still.
bool Press(const char* screen, std::initializer_list<const char*> buttons) {
    for (const char* name : buttons) {
        // The name of the button that never got ready serves as the reason. Those before it have
        // been pressed by then, so the screen is left halfway.
        if (!TapWhenReady(name)) return Fails(screen, name);
        Rest(1);
    }
    return true;
}

// The caller reads the wallet before anything can pay, and passes null for the button when the pay
// comes without a tap. The sum must match exactly: with 200 before and 1500 promised only 1700
// ends the wait, and 1701 fails like 1699.
bool Pays(const char* screen, uint32_t before, int promised, const char* takes) {
    if (promised <= 0) return Fails(screen, "promises nothing");
    if (takes && !TapWhenReady(takes)) return Fails(screen, takes);
    if (!Wait([&] { return CoinsNow() == before + uint32_t(promised); })) return Fails(screen, "pays a wrong sum");
    Report("%s  %d coins", screen, promised);
    return true;
}

bool IsDelivery() {
    return ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup);
}

/// A sling needs no PLAY, a delivery drives behind its menu.
bool IsOnMenu() {
    return IsMenuReady() || Ready("To shop") || (IsDelivery() && Ready("Options"));
}

/// The shade over the menu takes a moment to go, and takes the finger until then.
bool IsBackOnMenu(const char* screen) {
    if (!Wait(IsOnMenu)) return Fails(screen, "doesn't close");
    Rest(1);
    return true;
}

/// The wheel and the box, which some games lack.
bool HasGifts() {
    return std::ranges::any_of(FindAll<FortuneUnlockTimer>(Inactive::Include),
                               [](const FortuneUnlockTimer* timer) { return timer->Host()->IsActiveSelf(); });
}

/// Each button of the menu can be pressed a moment after the menu came back.
bool MenuAnswersAtOnce() {
    const char* const screen = "menu buttons";
    constexpr double aMoment = 1;
    constexpr std::pair<const char*, const char*> pages[]{
        {"To shop", "Shop back"}, {"Options", "Options screen back"}, {"Levels", "Levels screen back"}};
    // Every page is followed by every page, itself included: up to nine pairs, fewer where a
    // button is missing.
    for (const auto& [left, leave] : pages)
        for (const auto& [next, back] : pages) {
            if (!Has(left) || !Has(next)) continue;
            if (!Press(screen, {left}) || !TapWhenReady(leave)) return Fails(screen, left);
            Rest(aMoment);
            // Asked once and not waited for, because the delay is what is tested here:
            // TapWhenReady would let a slow button pass.
            const Button* button = Ready(next);
            if (!button) return Fails(next, "doesn't answer at once");
            Tap(*button);
            if (!WaitFor(back)) return Fails(next, "opens nothing");
            Rest(1);
            if (!Press(screen, {back})) return false;
        }
    return true;
}

/// The back key leads out of every page, however deep.
bool KeyLeadsBack() {
    // Each way goes from the menu inwards, and its last button gives the name for the report.
    const std::initializer_list<const char*> ways[]{
        {"To shop"}, {"To shop", "Coins tab"}, {"To shop", "Coins tab", "Free spin"},
        {"Options"}, {"Options", "Languages"}, {"Options", "To more games"},
        {"Levels"}};
    for (const auto& way : ways) {
        // Only the way to the wheel has more than two steps, so the length picks out the one that
        // needs gifts.
        if (!std::ranges::all_of(way, Has) || (way.size() > 2 && !HasGifts())) continue;
        const char* const screen = *std::prev(way.end());
        if (!Press(screen, way)) return false;
        // One press for each step at most, fewer if the menu shows sooner: "To shop", "Coins tab"
        // gets two, and is done after one if the key closes the whole shop.
        for (size_t press = 0; press < way.size() && !Ready("Options"); ++press) {
            PressKey(Keys::Escape);
            Rest(1);
        }
        if (!Ready("Options")) return Fails(screen, "isn't left by the back key");
    }
    return true;
}

bool CurrencyStore() {
    const char* const screen = "currency store";
    if (!Has("Coins tab")) return true;
    if (!Press(screen, {"To shop", "Coins tab"}) || !WaitFor("Video for coins")) return Fails(screen, "doesn't open");
    // Read while the button still shows its offer. The wallet is read next, as an argument, and so
    // before Pays taps.
    const int promised = NumberOn("Video for coins", "Amount");
    return Pays(screen, CoinsNow(), promised, "Video for coins") && Press(screen, {"Shop back"}) &&
           IsBackOnMenu(screen);
}

int RidesOwned() {
    auto* roster = NewCarCounterManager::Instance();
    // Each unlocked ride adds 1, so a new one shows as a higher count, whichever it is.
    int owned = 0;
    for (int i = 0; i < int(roster->CarParameters().size()); ++i) owned += roster->IsCarUnlocked(i);
    return owned;
}

/// A runner, or coins for one that the player has: they come without a tap.
bool RunnerWheel(const char* screen) {
    // Both are read with the wheel already spinning, and have to be read before the prize arrives,
    // or no rise would be seen.
    const uint32_t before = CoinsNow();
    const int owned = RidesOwned();
    if (!Wait([&] { return CoinsNow() > before || RidesOwned() > owned; }, 15)) return Fails(screen, "gives nothing");
    Report("%s  a runner", screen);
    return Press(screen, {"Wheel back"}) && IsBackOnMenu(screen);
}

bool FortuneWheel() {
    const char* const screen = "fortune wheel";
    if (!HasGifts()) return true;
    if (!Press(screen, {"To shop", "Coins tab", "Free spin", "Spin"})) return false;
    if (ProjectTypeHelper::Is({Edition42})) return RunnerWheel(screen);
    // NumberOn gives -1 until the prize is shown, so this waits for the wheel to stop. The number
    // is read anew after the rest, and that one counts.
    if (!Wait([] { return NumberOn("Won", "Amount") > 0; })) return Fails(screen, "stops nowhere");
    Rest(0.5);
    const int promised = NumberOn("Won", "Amount");  // the first spin gives coins or a level of the engine
    // The size tells the two kinds apart: 500 is taken as coins and checked against the wallet,
    // while 2 is taken as a level and only claimed.
    const bool isInCoins = promised >= 100;
    if (isInCoins ? !Pays(screen, CoinsNow(), promised, "Claim prize") : !Press(screen, {"Claim prize"})) return false;
    return Press(screen, {"Shop back"}) && IsBackOnMenu(screen);
}

bool GiftBox() {
    const char* const screen = "mystery box";
    if (!HasGifts()) return true;
    if (!Press(screen, {"To shop", "Coins tab", "Open box"}) || !WaitFor("Take box"))
        return Fails(screen, "doesn't open");
    return Pays(screen, CoinsNow(), NumberOn("Coins", "Amount"), "Take box") && Press(screen, {"Shop back"}) &&
           IsBackOnMenu(screen);
}

bool TimeAway() {
    const char* const screen = "time away";
    // Nothing is pressed to get here: the offer has to come by itself after the scene was loaded
    // with a time two hours back.
    if (!WaitFor("Take away")) return Fails(screen, "isn't offered");
    return Pays(screen, CoinsNow(), NumberOn("Welcome back", "Amount"), "Take away") && IsBackOnMenu(screen);
}

/// What it costs leaves the wallet, and stays gone with the next scene.
bool Costs(const char* screen, int price, const char* button) {
    // The counterpart of Pays: with 1000 before and a price of 300 only 700 will do. The wallet
    // must cover the price, since the unsigned difference would wrap below 0.
    const uint32_t before = CoinsNow();
    if (price <= 0 || !TapWhenReady(button)) return Fails(screen, button);
    if (!Wait([&] { return CoinsNow() == before - uint32_t(price); })) return Fails(screen, "takes a wrong sum");
    Report("%s  -%d coins", screen, price);
    return true;
}

/// Riders and their hats, in the games that sell them.
bool IsDressed() {
    // An outfit on the opponent doesn't count, nor does an item without parameters.
    return std::ranges::any_of(FindAll<OutfitItem>(), [](const OutfitItem* item) {
        const auto* worn = item->Parameters();
        return worn && worn->IsSelected() && !item->itsOpponentItem;
    });
}

bool Wardrobe() {
    const char* const screen = "wardrobe";
    if (!Has("Outfits tab")) return true;
    // Makes sure that the outfit can be paid for, whatever the checks before have left.
    CoinsManager::Instance()->AddCoins(1000, true, false);
    if (!Press(screen, {"To shop", "Riders tab", "Rider card(Clone)", "Outfits tab"}) || !WaitFor("Outfit"))
        return false;
    // A first card that shows 0 or no number is passed over for its clone, because Costs refuses a
    // price of 0.
    const char* const outfit = NumberOn("Outfit", "Count") > 0 ? "Outfit" : "Outfit(Clone)";  // the first may be free
    if (!Costs(screen, NumberOn(outfit, "Count"), outfit) || !Press(screen, {"Shop back"})) return false;
    // Loaded with no settings from here, so the outfit can only be worn if the game stored it.
    return Return(screen, {}) && (IsDressed() || Fails(screen, "what was bought is not worn after a restart")) &&
           IsBackOnMenu(screen);
}

bool MoreGames() {
    const char* const screen = "more games";
    if (!Has("To more games")) return true;
    if (!Press(screen, {"Options", "To more games"}) || !WaitFor("Look at game")) return Fails(screen, "doesn't open");
    const int promised = NumberOn("Look at game", "Amount");
    // Read before the tap, as the coins may come during the visit. Pays is called after it and has
    // no button left to press.
    const uint32_t before = CoinsNow();
    if (!TapWhenReady("Look at game")) return false;
    LookAround();
    return Pays(screen, before, promised, nullptr) && Press(screen, {"Games back", "Options screen back"}) &&
           IsBackOnMenu(screen);
}

/// To another language and back to the player's own. The list opens there, so the one beside it is in reach.
bool Languages() {
    const char* const screen = "languages";
    const auto* texts = Core::Localization();
    const std::vector<std::string> names = texts->GetAllLanguageNames();
    // A copy, since the active language changes between the presses that use it.
    const std::string own = texts->ActiveLanguage()->Name();
    const auto place = std::ranges::find(names, own);
    // The one before, or the one after for the first in the list: of A, B, C it is A for B, and B
    // for A. There must be at least two languages.
    const std::string& beside = place == names.begin() ? place[1] : place[-1];
    return Press(screen, {"Options", "Languages", beside.c_str(), "Languages", own.c_str(), "Options screen back"}) &&
           IsBackOnMenu(screen);
}

/// The page of another game pays with a vehicle.
bool VisitedVehicle() {
    const char* const screen = "vehicle for a visit";
    if (!NewCarCounterManager::Instance()) return true;
    const auto& all = NewCarCounterManager::Instance()->CarParameters();
    if (std::ranges::none_of(all, [](const auto& car) { return car.ItsCrossPromo(); })) return true;
    if (!Press(screen, {"To shop", "Cars tab", "Visit game"})) return false;
    LookAround();
    auto* roster = NewCarCounterManager::Instance();
    const auto isOwned = [roster] {
        // The first such vehicle decides, and any further ones aren't looked at.
        const auto& cars = roster->CarParameters();
        for (int i = 0; i < int(cars.size()); ++i)
            if (cars[i].ItsCrossPromo()) return roster->IsCarUnlocked(i);
        return false;
    };
    // The shop stays open afterwards, so a check that starts on the menu can't follow this one.
    return Wait(isOwned, 5) || Fails(screen, "stays locked");
}

bool BonusLevel() {
    const char* const screen = "bonus level";
    if (!Has("Bonus go")) return true;
    // Set ahead of the reload, so that the new scene finds it when it chooses what to show.
    GameManager::SetPopupType(GameManager::PopupTypeEnum::BonusLevel);
    if (!Return(screen, {}) || !Press(screen, {"Bonus go", "Bonus start"})) return false;
    // The run has to begin first: if it still counted as over, the wait below would end at once.
    // Neither result is used, as the button after the level decides.
    Wait([] { return !IsRunOver(); });
    Touch({5, 5});
    Wait(IsRunOver, 60);
    Release();
    if (!WaitFor("Bonus get")) return Fails(screen, "never ends");
    return Pays(screen, CoinsNow(), NumberOn("Bonus get", "Label"), "Bonus get") && IsBackOnMenu(screen);
}

bool Rating() {
    const char* const screen = "rating";
    GameManager::SetPopupType(GameManager::PopupTypeEnum::RateMe);
    return Return(screen, {}) && Press(screen, {"Rate later"}) && IsBackOnMenu(screen);
}

// Around a delivery

bool DeliveryStore() {
    const char* const screen = "currency store";
    if (!Press(screen, {"More coins sign"}) || !WaitFor("Video for coins")) return Fails(screen, "doesn't open");
    return Pays(screen, CoinsNow(), NumberOn("Video for coins", "Amount"), "Video for coins") &&
           Press(screen, {"Coins store back"}) && IsBackOnMenu(screen);
}

/// Each page of the driving screen that this game has opens and closes.
bool DrivingPages() {
    const std::initializer_list<const char*> pages[]{{"Options", "Levels", "Levels back", "Options screen back"},
                                                     {"Garage", "Cancel train"},
                                                     {"Open special", "Special back"},
                                                     {"Open wheel", "Leave wheel"}};
    for (const auto& page : pages) {
        const char* const screen = *page.begin();
        // Asks for a button that can be pressed right now, where Has would also find one on a
        // closed page.
        if (!Ready(screen)) continue;
        if (!Press(screen, page) || !IsBackOnMenu(screen)) return false;
        Report("%s", screen);
    }
    return true;
}

bool PlayDeliveryScreens() {
    // TutorialStep0 to TutorialStep29 are written before Return loads the scene that may read
    // them.
    for (int lesson = 0; lesson < 30; ++lesson) SettingsStore::SetInt("TutorialStep" + std::to_string(lesson), 0);
    return Return("menu", {{"attemptsCounter", 6}, {"atsb", 1}, {"TotalLoopCount", 1}}) && Wait(IsOnMenu) &&
           DrivingPages() && Languages() && DeliveryStore();
}

}  // namespace

bool PlayScreens() {
    // Comes before the first wait, so that all the waits here run on the same clock.
    Clock::ByHand();
    if (IsDelivery()) return PlayDeliveryScreens();
    // Read once for the whole chain, so by the time it is used for the time away, a little more
    // than two hours have passed.
    const int now = GameManager::GetNowSeconds();
    const int hour = 3600;
    return Return("menu", {{"attemptsCounter", 6}, {"attemptsEndCounter", 6}, {"WheelFortuneTimeStart", now - hour}}) &&
           Wait(IsOnMenu) && MenuAnswersAtOnce() && KeyLeadsBack() && CurrencyStore() && FortuneWheel() &&
           Languages() && Return("menu", {{"MysteryVideoIndex", 3}, {"MysteryUnlockedSkinsCount", 1}}) && GiftBox() &&
           Return("menu", {{"oets", now - 2 * hour}}) && TimeAway() && Rating() && Wardrobe() && MoreGames() &&
           BonusLevel() && VisitedVehicle();
}
