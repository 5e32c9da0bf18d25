#include "app/scripted/DeliveryPlayer.h"

#include "app/scripted/Steps.h"
#include "app/scripted/TrashCollector.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/cabin/PlanePassenger.h"
#include "game/delivery/garage/SpinTheTrain.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/wallet/TrainChest.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

using namespace engine;

namespace scripted {

/// Holds the throttle. It goes away while cargo is handled, and must be pressed anew when it is back.
static void Drive() {
    const auto* game = TrainGameManager::Instance();
    const SceneObject* throttle = FindObject("Throttle");
    if (game && throttle && !game->ThrottleButtonDown()) {
        Release();
        Touch(*throttle);
    }
    Frame();
}

/// Taps a closed chest that is near and in sight. It pays a moment later.
static bool OpenChest() {
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    const Vector2 screen = Device::facts.screenSize;
    for (TrainChest* chest : FindAll<TrainChest>()) {
        const Vector3 middle = chest->Host()->PointToWorld({0, 1, 0}), pixel = camera->WorldToScreen(middle);
        const bool isInSight =
            pixel.z > 0 && std::fabs(pixel.x / screen.x - 0.5f) < 0.4f && std::fabs(pixel.y / screen.y - 0.58f) < 0.12f;
        if (chest->isOpen || !isInSight || Distance(camera->Position(), middle) > 45) continue;
        Release();
        Touch(pixel.XY());
        Frame();
        Release();
        if (chest->isOpen) std::printf("  a chest  ");
        return chest->isOpen;
    }
    return false;
}

/// Stops it and takes what is under the arrow. A button that slides in misses the finger.
static void StopWheel() {
    const auto isUsed = [] { return SpinTheTrain::Instance()->WasUsedToday(); };  // from when the prize is in the train
    const auto isTaken = [&] {
        if (!TapAll("Stop wheel")) TapAll("Take prize");
        return isUsed() && !Ready("Take prize");
    };
    if (Wait(isTaken, 15)) std::printf("  the wheel  ");
    if (!TapAll("Wheel back")) TapAll("Leave wheel");
}

/// Once a day.
static void TurnWheel() {
    const auto* wheel = SpinTheTrain::Instance();
    if (wheel && !wheel->WasUsedToday() && TapAll("Open wheel")) StopWheel();
}

/// Opens the cabin when somebody wishes something, and serves each wish.
static void ServeCabin() {
    if (!Ready("Bell") || !CabinServiceManager::Instance()) return;
    if (CabinServiceManager::Instance()->ActiveNeedsCount() == 0) return;
    TapAll("Bell");
    WaitFor("Back to driving");
    const int before = CabinServiceManager::Instance()->bonusEarnings();
    for (const char* need : {"Serve drink", "Serve meal", "Serve pillow"}) TapAll(need);
    Wait([&] { return CabinServiceManager::Instance()->bonusEarnings() > before; }, 3);
    if (CabinServiceManager::Instance()->bonusEarnings() > before) std::printf("  a wish  ");
    TapAll("Back to driving");
}

/// Takes the wagon that the train has fewest of, so that no cargo waits in vain.
static bool AddWagon() {
    const auto offers = AllReady("Add");
    if (offers.empty()) return false;
    const auto owned = [](const Button* offer) {
        const auto& wagons = TrainGameManager::Instance()->RAILCARS_USED_IN_THIS_GAME;
        const auto index = size_t(offer->Host()->Parent()->Index());
        return index < wagons.size() ? TrainManager::Instance()->GetRailcarTypeCount(wagons[index].type) : 0;
    };
    Tap(**std::ranges::min_element(offers, {}, owned));
    TapAll("Close wagons");  // still open when the coins went elsewhere
    return true;
}

/// What the lesson about wagons without cargo asks for, as soon as it has slid in.
static bool TakeWagonsOff() {
    using Step = TrainGameTutorial::TutorialStep;
    constexpr std::pair<Step, const char*> buttons[]{{Step::level3_detach_unused_hoppers_manage_train, "Garage"},
                                                     {Step::level3_detach_unused_hoppers_button_dec, "Unit less"},
                                                     {Step::level3_detach_unused_hoppers_apply, "Apply train"}};
    const auto* lessons = TrainGameTutorial::Instance();
    if (!lessons || Clock::TimeScale() > 0) return false;
    const auto asked = std::ranges::find(buttons, lessons->currentStep, &std::pair<Step, const char*>::first);
    if (asked == std::end(buttons)) return false;
    const Button* button = Ready(asked->second);
    if (button) Tap(*button);
    Wait([] { return false; }, 0.6);  // and sees what it asks for next
    return true;
}

/// Lessons stop the game until they are followed.
static void PlayOn(bool onlyDrives) {
    // The store opens by itself when an upgrade costs more than there is, and by a tap at its sign, on foot too.
    if (TapAll("Coins store back")) return;
    if (IsCollectingTrash()) return CollectTrash();
    if (TapAll("Lesson button") || TapAll("Close new vehicle") || AddWagon() || TakeWagonsOff()) return;
    if (Clock::TimeScale() == 0) BuyUpgrades();
    const auto* game = TrainGameManager::Instance();
    if (!onlyDrives && game && Clock::TimeScale() > 0 && !game->loadingUnloadingMode) {
        if (OpenChest()) return;
        TurnWheel();
        ServeCabin();
    }
    Drive();
}

/// Its buttons can still be pressed while it slides out.
static bool IsPayShown() {
    const auto* page = TrainResultPage::Instance();
    return page && page->resultPageBoardAnim && page->resultPageBoardAnim->show;
}

bool DeliveryPlayer::PlayRun() {
    constexpr double longestRun = 400;
    for (const double end = Played() + longestRun; !(IsPayShown() && Ready("Get")) && Played() < end;)
        PlayOn(onlyDrives);
    const Button* get = Ready("Get");
    const auto isTaken = [] {
        if (IsPayShown()) TapAll("Get");  // it may still be sliding in
        return !IsPayShown();
    };
    if (!get || !Collect(*get, TrainResultPage::Instance()->currentAllEarnings, isTaken)) return false;
    if (!onlyDrives) Report("%s  %.0f s", LevelName().c_str(), Played());
    Wait([] { return Ready("Engine") != nullptr; }, 3);  // the cards come back when the page has gone
    if (!onlyDrives) BuyUpgrades();
    return true;
}

bool DeliveryPlayer::IsDone() const {
    auto* levels = LevelSelectController::Instance();
    return levels && levels->TotalLoopCount() > 0;
}

}  // namespace scripted
