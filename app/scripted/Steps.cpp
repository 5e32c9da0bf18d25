/*
 * Plays the game from outside: it finds buttons by name, feeds pointer and key events, and lets
 * the loop run in frames of a sixtieth of a second. Time is counted in frames played, not read
 * from a clock, so limits and pauses last equally long on a slow machine and a fast one. An event
 * only enters the input queue; Tap, Release and PressKey therefore follow it with a frame in which
 * the game can respond. The finger's state is shared, so a new press needs a Release before it.
 */
#include "app/scripted/Steps.h"

#include <cstdarg>
#include <cstdio>
#include <filesystem>

#include "engine/core/Loop.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Render.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasPicture.h"
#include "engine/ui/UiRect.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"

using namespace engine;

namespace scripted {

static double played = 0, nextPicture = 0, pictureEvery = 0;
static std::string filmFolder;
static bool isTouching = false;

void Frame() {
    constexpr double frameTime = 1.0 / 60;
    Loop::Step(frameTime);
    played += frameTime;
    if (filmFolder.empty() || played < nextPicture) return;
    // Counted on from the time the last picture was due, not from now, so that a late frame
    // doesn't shift the later ones.
    nextPicture += pictureEvery;
    char name[32];
    // Padded to six characters, as in 0012.5, so that the files sort by time.
    std::snprintf(name, sizeof name, "/%06.1f.png", played);
    Render::SavePicture(filmFolder + name);
}

void Film(const std::string& folder, double every) {
    std::filesystem::create_directories(folder);
    filmFolder = folder;
    // Names carry tenths of a second: with a shorter interval, several pictures would share one
    // name.
    pictureEvery = nextPicture = std::max(every, 0.1);
}

double Played() {
    return played;
}

bool Wait(const Condition& condition, double limit) {
    // The condition is asked before the limit is looked at. One that holds already costs no frame,
    // and one that comes true in the last frame still counts.
    for (const double end = played + limit; !condition();) {
        if (!Loop::IsRunning() || played >= end) return false;
        Frame();
    }
    return true;
}

void Touch(Vector2 pixel) {
    // The first call presses and later ones move, until Release clears the flag. No frame passes
    // here, so the caller has to run one.
    Input::Feed(std::exchange(isTouching, true) ? InputEvent::Move(0, pixel) : InputEvent::Press(0, pixel));
}

/// On a canvas over the screen: in pixels.
static Vector2 Middle(const SceneObject& object) {
    const auto corners = UiRect::Of(&object)->WorldCorners();
    return ((corners[0] + corners[2]) / 2).XY();
}

static bool IsOnScreen(Vector2 pixel) {
    const Vector2 size = Device::facts.screenSize;
    return pixel.x >= 0 && pixel.y >= 0 && pixel.x < size.x && pixel.y < size.y;
}

void Touch(const SceneObject& object) {
    if (const Vector2 place = Middle(object); IsOnScreen(place)) Touch(place);
}

void Release() {
    // Without a finger down nothing is fed and no frame passes, so callers may release at any
    // time.
    if (!std::exchange(isTouching, false)) return;
    Input::Feed(InputEvent::Release(0));
    Frame();
}

void PressKey(int key) {
    Input::Feed(InputEvent::KeyPress(key));
    Frame();
    Input::Feed(InputEvent::KeyRelease(key));
    Frame();
}

/// In sight, and nothing lies over it.
static bool CanPress(const Button& button) {
    const Vector2 place = Middle(*button.Host());
    if (!IsOnScreen(place) || !button.CanInteract()) return false;
    // The hit may be a child of the button, such as its label, so the search climbs from it
    // through the parents. If it runs out without meeting the button's object, something else lies
    // on top.
    const SceneObject* hit = CanvasPicture::Take().Hit(place);
    while (hit && hit != button.Host()) hit = hit->Parent();
    return hit;
}

const Button* Ready(const char* name) {
    for (const Button* button : FindAll<Button>())
        if (button->ObjectName() == name && CanPress(*button)) return button;
    return nullptr;
}

std::vector<const Button*> AllReady(const char* name) {
    std::vector<const Button*> found;
    for (const Button* button : FindAll<Button>())
        if (button->ObjectName() == name && CanPress(*button)) found.push_back(button);
    return found;
}

std::string Buttons() {
    std::string names;
    for (const Button* button : FindAll<Button>())
        if (CanPress(*button)) names += (names.empty() ? "" : ", ") + button->ObjectName();
    return names;
}

const Button* WaitFor(const char* name) {
    Wait([&] { return Ready(name) != nullptr; });
    // No frame has passed since the condition was last asked, so this finds the same button, or
    // null after the limit.
    return Ready(name);
}

/// On the same place a player first looks what has come there.
static void LookBeforeTap(const SceneObject& button, Vector2 place) {
    struct TappedPlace {
        Vector2 place;
        const SceneObject* button;
        double time;
    };
    // Seconds that must lie between taps on two different buttons at one place. Places count as
    // one when they are less than a tenth of the screen's width apart, 108 pixels of 1080.
    constexpr double look = 0.6;
    static std::vector<TappedPlace> taps;
    const auto before = std::ranges::find_if(
        taps, [&](const TappedPlace& tap) { return Distance(tap.place, place) < Device::facts.screenSize.x / 10; });
    if (before == taps.end()) {
        taps.push_back({place, &button, played});
        return;
    }
    // The condition never holds, so this is a plain pause for what is left of the look. After a
    // tap at 10.0 and a return at 10.2 it lasts 0.4 seconds; after 10.6 the limit is no longer
    // positive and no frame passes.
    if (before->button != &button) Wait([] { return false; }, before->time + look - played);
    *before = {place, &button, played};
}

void Tap(const Button& button) {
    const Vector2 place = Middle(*button.Host());
    // Releasing and looking can run frames in which the button's object goes away. The reference
    // then turns null and the tap is dropped.
    const Ref<SceneObject> host = button.Host();
    Release();
    LookBeforeTap(*host, place);
    if (!host) return;
    Touch(place);
    Frame();
    Release();
}

bool TapWhenReady(const char* name) {
    const Button* button = WaitFor(name);
    if (button) Tap(*button);
    return button;
}

bool TapAll(const std::string& name) {
    const auto all = FindAll<Button>();
    const std::vector<Ref<Button>> buttons(all.begin(), all.end());  // a tap can close the page of the others
    bool found = false;
    for (const auto& button : buttons) {
        // Asked again right before each tap, because the frames of the tap before may have covered
        // or disabled this one.
        if (!button || button->ObjectName() != name || !CanPress(*button)) continue;
        Tap(*button);
        found = true;
    }
    return found;
}

void PutOffOffers() {
    // Each name is looked up after the earlier taps, so an offer uncovered by one of them is still
    // met if its name comes later in the list.
    for (const char* later : {"Bonus later", "Rate later", "Wheel back", "Claim prize", "Later", "Shop back",
                              "Rider chosen", "Start round"})
        if (const Button* button = Ready(later)) Tap(*button);
}

bool IsMenuReady() {
    // Asking has effects: offers are tapped away, and frames pass while that happens.
    PutOffOffers();
    return Ready(GameTutorial::IsThirdTutorialEnabled ? "Engine" : "Play") != nullptr;  // the lesson covers the rest
}

bool IsRunOver() {
    return !GameManager::inGameplay;
}

const std::string& LevelName() {
    return LevelSelectController::Instance()->CurrentSelectedLevel().sceneName;
}

/// The cheapest one that the wallet allows; null when there is none.
static const Button* NextUpgrade() {
    const Button* next = nullptr;
    int lowest = 0;
    for (const Button* button : FindAll<Button>()) {
        const auto* upgrade = button->Get<UpgradeButton>();
        if (!upgrade || !CoinsManager::Instance()->HasCoins(upgrade->price, false, false) || !CanPress(*button))
            continue;
        // The first candidate is taken at any price, later ones only if cheaper. Of 300, 120 and
        // 120 the second wins.
        if (next && upgrade->price >= lowest) continue;
        next = button;
        lowest = upgrade->price;
    }
    return next;
}

void BuyUpgrades() {
    for (const char* name : {"Engine", "Space", "Income", "Wagon"})  // of the deliveries
        if (TrainCoinsManager::Instance()) TapAll(name);
    constexpr int most = 30;
    // The bound ends the loop even if a tap leaves the wallet and the prices as they were.
    for (int i = 0; i < most; ++i) {
        const Button* next = NextUpgrade();
        if (!next) return;
        Tap(*next);
        Wait([] { return false; }, 0.2);
    }
}

static uint32_t Coins() {
    const auto* delivery = TrainCoinsManager::Instance();
    return delivery ? uint32_t(delivery->GetCoins()) : CoinsManager::Instance()->CoinsValue();
}

bool Collect(const Button& button, int pay, const Condition& isBack) {
    // Taken before the tap, which changes the wallet.
    const uint32_t expected = Coins() + uint32_t(pay);
    Tap(button);
    if (!Wait(isBack)) return false;
    const bool isGranted = GameTutorial::IsThirdTutorialEnabled;  // what the lesson's upgrades cost
    // With 100 coins and a pay of 50, 150 passes; 180 passes only during the lesson, and 140
    // fails.
    if (Coins() == expected || (isGranted && Coins() > expected)) return true;
    std::fprintf(stderr, "game: the wallet holds %u coins in place of %u\n", Coins(), expected);
    return false;
}

void Report(const char* format, ...) {
    std::printf("%s  ", NameOf(MultiProject::MultiProjectTypeConfig::MultiProjectType()).c_str());
    va_list values;
    va_start(values, format);
    std::vprintf(format, values);
    va_end(values);
    std::printf("  %u coins\n", Coins());
    std::fflush(stdout);
}

}  // namespace scripted
