/*
 * Runs the vehicle store's list: it waits for the roster or the match race controller, has the
 * cards made, and passes later events on to them. Unlock states are read afresh from the managers
 * at each refresh, while video and timer events go to the one card with the same settings. When
 * the store's board is shown, it scrolls to a requested vehicle, redraws the cards and, the first
 * time, places the coming-soon object below the list.
 */
#include "game/economy/vehicle_store/CarSelectPanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/ListItems.h"
#include "game/economy/vehicle_store/CarSelectButton.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;

namespace UI::CarSelect {

using Board = BoardManager::Board;

static bool IsMatchRace() {
    return ProjectTypeHelper::Is({Edition10});
}

SceneObject* CarSelectPanel::TrashParent() {
    return HiddenHolder(trashParent, instance.Get());
}

void CarSelectPanel::OnCreate() {
    SceneSingleton::OnCreate();
    scrollRect = Below<ScrollView>(Inactive::Include);
    // The original serves only as the pattern for the copies, so it is kept out of sight.
    originButton->Host()->SetActive(false);
    isLevelSelectController = LevelSelectController::Instance() != nullptr;
    if (!IsMatchRace())
        NewCarCounterManager::CarManagerInitialized.Subscribe(this, &CarSelectPanel::CarManagerInitialized);
}

void CarSelectPanel::OnStart() {
    // Without a type controller the match race store stays empty.
    if (!IsMatchRace() || !CarTypeController::IsInstanceExists()) return;
    CarTypeController::CarUnlockedEvent.Subscribe(this, &CarSelectPanel::CarTypeUnlocked);
    CreateTypeCards();
}

void CarSelectPanel::CarManagerInitialized() {
    using Roster = NewCarCounterManager;
    // Unsubscribes first, so a repeated event cannot make the cards twice.
    Roster::CarManagerInitialized.Unsubscribe(this, &CarSelectPanel::CarManagerInitialized);
    CreateRosterCards();
    // These follow the creation of the cards, so the handlers have a filled list to search.
    Roster::UnlockedCarEvent.Subscribe(this, &CarSelectPanel::CarUnlocked);
    Roster::UnlockedTemporaryCarEvent.Subscribe(this, &CarSelectPanel::CarUnlocked);
    Roster::WatchedVideoCarEvent.Subscribe(this, &CarSelectPanel::WatchedVideo);
    Roster::TimerStartEvent.Subscribe(this, &CarSelectPanel::TimerStarted);
    Roster::TimerChangeEvent.Subscribe(this, &CarSelectPanel::TimerChanged);
    Roster::TimerEndEvent.Subscribe(this, &CarSelectPanel::TimerEnded);
    FinishCreation();
}

void CarSelectPanel::RefreshButtons() {
    for (const auto& card : carButtons) RefreshCard(*card);
    for (const auto& card : carsButtonsOnFirstChooseScreen) RefreshCard(*card);
}

void CarSelectPanel::RefreshCard(CarSelectButton& card) const {
    // Match race cards have no entry and must take the one-flag SetButtonState.
    if (IsMatchRace()) return card.SetButtonState(CarTypeController::Instance()->IsCarUnlocked(card.carTypeEnum()));
    auto* roster = NewCarCounterManager::Instance();
    const int carID = card.Index();
    card.SetButtonState(roster->IsCarUnlocked(carID), roster->IsCarUnlockedTemporary(carID),
                        roster->CanTryCarByVideo(carID));
}

// Counts special and gem entries still locked, including cards that are hidden now. Normal entries
// and cards without an entry are left out.
int CarSelectPanel::GetAvailableCount() {
    auto* roster = NewCarCounterManager::Instance();
    return int(std::ranges::count_if(carButtons, [&](const Ref<CarSelectButton>& card) {
        const auto& entry = card->carSettings();
        return entry && (entry->ItsIAP() || entry->isUnlockedByGems) && !roster->IsCarUnlocked(card->Index());
    }));
}

// Compares whole settings and returns the first match. A card without an entry never matches, and
// null tells the callers to skip the event.
CarSelectButton* CarSelectPanel::CardOf(const CarSettings& entry) const {
    for (const auto& card : carButtons)
        if (card->carSettings() == entry) return card;
    return nullptr;
}

void CarSelectPanel::WatchedVideo(const CarSettings& entry, int count) {
    if (CarSelectButton* card = CardOf(entry)) card->RefreshVideoCount(count);
}

void CarSelectPanel::TimerStarted(const CarSettings& entry, int seconds) {
    if (CarSelectButton* card = CardOf(entry)) card->ShowTimerObject(seconds);
}

void CarSelectPanel::TimerChanged(const CarSettings& entry, int seconds) {
    if (CarSelectButton* card = CardOf(entry)) card->RefeshTimerCount(seconds);
}

void CarSelectPanel::TimerEnded(const CarSettings& entry, int seconds) {
    if (CarSelectButton* card = CardOf(entry)) card->HideTimerObject(seconds);
}

void CarSelectPanel::BoardShow(Board board) {
    if (board != Board::carSelect) return;
    // Reads the flag and clears it in one step.
    const bool isFirst = std::exchange(itsFirstShowPanel, false);
    if (isFirst && scrollRect) scrollRect->SetVerticalPosition(1);
    // Outside the match race the first show stays at the top, and a pending ShowSliderOnID waits
    // for the next show.
    if (!isFirst || IsMatchRace()) TrySetSliderInitPos();
    RefreshButtons();
    // After RefreshButtons, which can show or hide special cards and so move the end of the list.
    if (isFirst) PlaceComingSoon();
}

void CarSelectPanel::PlaceComingSoon() const {
    if (!comingSoonTrans || carButtons.empty()) return;
    Canvas::UpdateLayouts();  // cards have just come into sight, others gone
    const Vector3 own = comingSoonTrans->LocalPosition();
    const float lastCard = carButtons.back()->Host()->LocalPosition().y;
    // Keeps its own x and z and takes the y of the last card before adding the offset: a card at y
    // -900 and an offset of -200 give -1100.
    comingSoonTrans->SetLocalPosition(Vector3(own.x, lastCard, own.z) + comingSoonDelta);
}

/// The match race shows its cards in three columns, each a third of the list.
static float PositionInColumn(float share) {
    // Turns a share of the whole list into one within its column: 0.5 lies in the second and gives
    // 0.17 / 0.33, about 0.52. The last column is 0.34 wide, so a share of 1 ends at 1.
    if (share <= 0.33f) return Clamp01(share / 0.33f);
    if (share <= 0.66f) return Clamp01((share - 0.33f) / 0.33f);
    return Clamp01((share - 0.66f) / 0.34f);
}

void CarSelectPanel::TrySetSliderInitPos() {
    // -1 means no request. While only special cards show, a request is kept rather than used up.
    if (ShowSliderOnID == -1 || (!IsMatchRace() && OnlySpecialCardsShow())) return;
    if (scrollRect) {
        const auto found =
            std::ranges::find_if(carButtons, [](const auto& card) { return card->Index() == ShowSliderOnID; });
        // Sorting separates a card's place from its index, hence the search. If no card has the
        // ID, the ID itself is taken as the place.
        const int position = found == carButtons.end() ? int(ShowSliderOnID) : int(found - carButtons.begin());
        const int last = int(carButtons.size()) - 1;
        // The test avoids dividing by zero with a single card, which then counts as the top.
        float share = last > 0 ? float(position) / float(last) : 0;
        if (IsMatchRace()) share = PositionInColumn(share);
        // Scrolling runs from 1 at the top to 0 at the bottom, so the share is turned round: place
        // 2 of 0 to 10 is 0.2 and scrolls to 0.8.
        scrollRect->SetVerticalPosition(1 - share);
    }
    // Used up even without a scroll view, so the next show does not jump again.
    ShowSliderOnID = -1;
}

DESCRIBE(CarSelectPanel, Component) {
    FIELDS(useSpeedCurve, guiSpeedCurve, originButton, comingSoonTrans, comingSoonDelta);
}

}  // namespace UI::CarSelect
