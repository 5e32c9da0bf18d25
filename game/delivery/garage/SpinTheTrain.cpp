/*
 * Runs a prize wheel that can be stopped once a day. Opening the board draws a unit for each
 * picture and sets the wheel turning; OnUpdate turns it and notes the sector under the pointer;
 * the stop button freezes that sector and starts Win, which plays the celebration and then calls
 * Award. The sector index ties it together: priceImages, priceImagesHi and priceRailcarType are
 * all read with it. Closing the board during the celebration ends Win and gives the unit at once.
 */
#include "game/delivery/garage/SpinTheTrain.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "engine/render/Sprite.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/wallet/EncryptionUtility.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

static constexpr const char* ButtonAllowedKey = "atsb";
static constexpr int FirstLevelWithButton = 2;

// Once a day

/// As the device writes it.
static std::string Today() {
    const DateTime::Parts now = Clock::LocalNow().Split();
    // With the time of day dropped, the text is the same from one midnight to the next, so
    // comparing two texts compares two days.
    const DateTime midnight = DateTime::Of(now.year, now.month, now.day);
    return ToText(midnight, "MM/dd/yyyy ") + ToText(midnight, "T");
}

static std::string LastUseKey() {
    // Reading and writing each build the key anew, so the same input must give the same text here,
    // or the stored day would not be found again.
    return EncryptionUtility::EncryptString("lastUsedDate");
}

bool SpinTheTrain::WasUsedToday() const {
    return SettingsStore::GetText(LastUseKey()) == Today();
}

void SpinTheTrain::SetUsedToday() {
    SettingsStore::SetText(LastUseKey(), dayOfSpin);
}

// The opening button

bool SpinTheTrain::AllowToShowButton() const {
    return SettingsStore::GetInt(ButtonAllowedKey) == 1;
}

void SpinTheTrain::SetAllowToShowButton(bool allow) {
    SettingsStore::SetInt(ButtonAllowedKey, allow ? 1 : 0);
    if (allow) SetActive(buttonParent, true);
}

void SpinTheTrain::OnStart() {
    // The permission is stored, so later levels show the button too. It has to come before the
    // last line, which hides the button again if today's spin is used.
    if (LevelSelectController::CurrentLevelIndex() == FirstLevelWithButton) SetAllowToShowButton(true);
    isTurning = false;
    const bool isFree = !WasUsedToday();
    SetActive(notification, isFree);
    SetActive(buttonParent, isFree && AllowToShowButton());
}

void SpinTheTrain::OnPause(bool paused) {
    if (paused || !AllowToShowButton()) return;
    // The day may have changed while the game was in the background.
    SetActive(notification, !WasUsedToday());
    SetActive(buttonParent, !WasUsedToday());
}

// The wheel

void SpinTheTrain::InitializePrices() {
    initialized = true;
    currentPriceRailcarIndex = -1;  // the pictures change
    priceRailcarType.clear();
    const auto* game = TrainGameManager::Instance();
    std::vector<int> eligible;
    for (int i = 0; game && i < int(game->RAILCARS_USED_IN_THIS_GAME.size()); ++i) {
        const auto& info = game->RAILCARS_USED_IN_THIS_GAME[size_t(i)];
        if (!info.hideInButtons && !info.isPremiumRailcar && game->IsRailcarUnlocked(i)) eligible.push_back(i);
    }
    if (eligible.empty()) return Log::Error("[Dunmir] wd EXP !!!");

    std::vector<int> candidates = eligible;
    // The catalogue may offer fewer units than the wheel has pictures. With 4 eligible units and 6
    // pictures the pool grows to 8, each unit twice; as a drawn one is taken out, none shows up
    // more than twice. With 6 or more, all are different.
    while (candidates.size() < priceImages.size())
        candidates.insert(candidates.end(), eligible.begin(), eligible.end());
    Random random(uint64_t(Clock::UtcNow().ticks));
    for (UiImage* image : priceImages) {
        const auto drawn = candidates.begin() + random.Range(0, int(candidates.size()));
        priceRailcarType.push_back(*drawn);
        if (image) image->sprite = game->RAILCARS_USED_IN_THIS_GAME[size_t(*drawn)].GetSprite(true);
        candidates.erase(drawn);
    }
}

int SpinTheTrain::GetPriceIndex(float angle) {
    constexpr float Sector = 60;  // degrees
    // Shifted by one sector: at 0 degrees 60 / 60 gives sector 1, at 90 degrees 150 / 60 gives 2,
    // at 300 degrees 360 wraps to 0 and gives sector 0.
    return FloorToInt(Remainder(std::fabs(angle + Sector), 360) / Sector);
}

void SpinTheTrain::OnUpdate() {
    if (!isTurning || !DrivingBoard::IsShown(spinTheTrainBoardAnim) || !rotateTrans) return;
    rotateTrans->Turn(Vector3(0, 0, -speed * Clock::UnscaledFrameTime()));
    PointAt(GetPriceIndex(rotateTrans->LocalAngles().z));
}

void SpinTheTrain::PointAt(int index) {
    currentIndex = index;
    if (freezePriceImagesRotation)
        for (const UiImage* image : priceImages)
            if (image) image->Host()->SetRotation(qi);
    for (size_t i = 0; i < priceImagesHi.size(); ++i)
        if (priceImagesHi[i]) priceImagesHi[i]->SetEnabled(int(i) == index);
    // A negative index becomes huge as size_t and is turned away by the same test. The large
    // picture changes only when a new sector arrives, not every frame.
    if (index == currentPriceRailcarIndex || size_t(index) >= priceImages.size()) return;
    currentPriceRailcarIndex = index;
    if (currentPriceImage && priceImages[size_t(index)]) currentPriceImage->sprite = priceImages[size_t(index)]->sprite;
}

// The board

void SpinTheTrain::ShowStopButtonIcon(bool on, bool off) const {
    SetActive(stopButtonIconOn, on);
    SetActive(stopButtonIconOff, off);
}

void SpinTheTrain::ShowBoard() {
    if (winRoutine.IsRunning()) return;  // the unit under the pointer is about to be given
    DrivingBoard::Open(spinTheTrainBoardAnim);
    InitializePrices();
    SetActive(priceRays, false);
    if (congratulationsRectAnim) congratulationsRectAnim->HideImmediately();
    if (priceTrans) priceTrans->SetLocalScale(priceTransStartScale);
    if (winText) winText->SetText("");
    isTurning = true;
    const bool isFree = !WasUsedToday();
    SetActive(exitButtonObject, isFree);
    ShowStopButtonIcon(false, isFree);
    if (isFree) {
        if (!priceRailcarType.empty()) ShowAll<GuiRectAnim>({stopButtonRectAnim});
        HideAllImmediately<GuiRectAnim>({returnTomorrowRectAnim});
    } else {
        HideAllImmediately<GuiRectAnim>({stopButtonRectAnim});
        ShowAll<GuiRectAnim>({returnTomorrowRectAnim});
    }
}

void SpinTheTrain::HideBoard() {
    isTurning = false;
    if (winRoutine.IsRunning()) {  // whoever drives on at once has the unit at once
        // Stopping the routine first keeps it from awarding a second time. The index is still
        // valid: StopButtonDown checked it, the wheel has stood still since then, and ShowBoard
        // draws no new units while the routine runs.
        StopRoutine(winRoutine);
        Award(priceRailcarType[size_t(currentPriceRailcarIndex)]);
    }
    DrivingBoard::Close(spinTheTrainBoardAnim);
}

void SpinTheTrain::ExitButtonDown() {
    PlaySfx(SfxClipType::buttonDown);
    HideBoard();
}

void SpinTheTrain::ComeBackTomorrowButtonDown() {
    PlaySfx(SfxClipType::buttonDown);
    HideBoard();
    SetActive(buttonParent, !WasUsedToday());
}

void SpinTheTrain::StopButtonDown() {
    // One unit a day: the button can still be pressed while it slides out.
    if (!isTurning || WasUsedToday() || size_t(currentPriceRailcarIndex) >= priceRailcarType.size()) return;
    isTurning = false;
    // The day is taken now rather than in Award: a wheel stopped at 23:59:59 counts for that day,
    // and the new day's spin stays free.
    dayOfSpin = Today();
    PlaySfx(SfxClipType::gear5);
    HideAll<GuiRectAnim>({stopButtonRectAnim});
    ShowStopButtonIcon(true, false);
    SetActive(exitButtonObject, false);
    winRoutine = StartRoutine(Win());
}

Routine SpinTheTrain::Win() {
    SetActive(priceRays, true);
    co_await GrowPrice();
    HideAll<GuiRectAnim>({stopButtonRectAnim});
    co_await RealSeconds(0.2);
    ShowAll<GuiRectAnim>({congratulationsRectAnim});
    const int prize = priceRailcarType[size_t(currentPriceRailcarIndex)];
    const auto* game = TrainGameManager::Instance();
    if (winText && game && ProjectTypeHelper::Is(TrainEdition))
        winText->SetText(
            LocalizeString::GetStringFormat("you_have_won_a", "You have won a {0}.", {game->GetRailcarName(prize)}));
    co_await RealSeconds(2.33);
    Award(prize);
}

Routine SpinTheTrain::GrowPrice() {
    const Vector3 goal = Vector3::One * 1.75f;
    while (priceTrans && std::fabs(goal.x - priceTrans->LocalScale().x) > 0.02f) {
        // Each frame covers a share of the remaining way, so the goal is approached but not met;
        // the loop ends within 0.02 of it and the last line sets it. From 1 to 1.75 this takes
        // about 1.2 seconds. Unscaled time keeps it going while the game clock stands still.
        priceTrans->SetLocalScale(Lerp(priceTrans->LocalScale(), goal, Clock::UnscaledFrameTime() * 3));
        co_await NextFrame();
    }
    if (priceTrans) priceTrans->SetLocalScale(goal);
}

// The prize is a place in the catalogue, while the garage counts by type, hence the lookup.
void SpinTheTrain::Award(int prize) {
    const auto* game = TrainGameManager::Instance();
    if (auto* garage = TrainManager::Instance(); garage && game)
        garage->AddNewRailcar(game->RAILCARS_USED_IN_THIS_GAME.at(size_t(prize)).type);
    SetUsedToday();
    ShowStopButtonIcon(false, false);
    SetActive(exitButtonObject, false);
    SetActive(notification, false);
    SetActive(buttonParent, false);
}

DESCRIBE(SpinTheTrain, Component) {
    FIELDS(spinTheTrainBoardAnim, rotateTrans, freezePriceImagesRotation, priceImages, priceImagesHi, stopButtonIconOn,
           stopButtonIconOff, currentPriceImage, priceTrans, priceTransStartScale, priceRays, winText, exitButtonObject,
           speed, congratulationsRectAnim, stopButtonRectAnim, returnTomorrowRectAnim, notification, buttonParent);
    OPERATIONS(ShowBoard, StopButtonDown, ExitButtonDown, ComeBackTomorrowButtonDown, HideBoard);
}
