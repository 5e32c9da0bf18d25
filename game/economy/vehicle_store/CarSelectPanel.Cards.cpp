/*
 * Makes the store's cards as copies of originButton, either from the roster or from the match race
 * types. Roster cards are initialised, sorted, placed and then counted; type cards keep the
 * controller's order. Both ways end in FinishCreation, which connects the board event and
 * announces the cards. The first-choice screen gets up to two separate cards, made when first
 * asked for.
 */
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/ListItems.h"
#include "game/economy/vehicle_store/CarSelectButton.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"

// Making the cards: once in each scene.

using namespace engine;

namespace UI::CarSelect {

void CarSelectPanel::CreateRosterCards() {
    auto& entries = NewCarCounterManager::Instance()->CarParameters();
    carButtons = MakeListItems(originButton, entries.size());
    int crossPromoCount = 0, socialCount = 0, gemsCount = 0, normalCount = 0;
    for (int i = 0; i < int(entries.size()); ++i) {
        const CarSettings& entry = entries[i];
        // A reference to the counter of the entry's kind, so count++ below numbers each kind from
        // 0. Normal, gems, normal gives positions 0, 0 and 1.
        int& count = entry.ItsCrossPromo()    ? crossPromoCount
                     : entry.ItsSocial()      ? socialCount
                     : entry.isUnlockedByGems ? gemsCount
                                              : normalCount;
        carButtons[i]->Init(i, count++, entry);
    }
    SortCards();
    PlaceCards(OnlySpecialCardsShow());
    // Must follow PlaceCards, which decides which cards are active.
    for (const auto& card : carButtons) EnabledCarButtons += card->Host()->IsActiveSelf();
}

void CarSelectPanel::CreateTypeCards() {
    auto* types = CarTypeController::Instance();
    carButtons = MakeListItems(originButton, types->cars.size());
    for (size_t i = 0; i < carButtons.size(); ++i)
        carButtons[i]->Init(types->cars[i]->carType, types->GetSprite(types->cars[i]->carType));
    PlaceCards(false);
    FinishCreation();
}

/// What the player could have next comes first, then what is bought, then what unlocks by itself.
void CarSelectPanel::SortCards() {
    enum Group { NextCrossPromo, Social, LockedCrossPromo, UnlockedCrossPromo, Gems, Normal };
    struct Place {
        int group, order;
        auto operator<=>(const Place&) const = default;
    };
    auto* roster = NewCarCounterManager::Instance();
    const auto placeOf = [&](const Ref<CarSelectButton>& card) -> Place {
        // Needs cards that were initialised with an entry, so match race cards must not be sorted
        // here.
        const CarSettings& entry = *card->carSettings();
        if (entry.ItsCrossPromo())
            return {roster->IsCarUnlocked(card->Index()) ? UnlockedCrossPromo : LockedCrossPromo,
                    roster->CrossPromoOrderIndex(entry.crossPromoType)};
        return {entry.ItsSocial() ? Social : entry.isUnlockedByGems ? Gems : Normal, 0};
    };
    // Places compare by group, then by order. Only cross-promotion entries have a real order; the
    // others tie at 0, and the stable sort keeps them in roster order.
    std::ranges::stable_sort(carButtons, {}, placeOf);
    const auto next = std::ranges::find(carButtons, int(LockedCrossPromo),
                                        [&](const Ref<CarSelectButton>& card) { return placeOf(card).group; });
    // Brings the first locked cross-promotion card to the front and moves those before it back by
    // one: social A, social B, locked P, locked Q becomes P, A, B, Q. With none locked, the order
    // stays.
    if (next != carButtons.end()) std::rotate(carButtons.begin(), next, next + 1);
}

/// On levels that force an entry only special ones can be chosen.
bool CarSelectPanel::OnlySpecialCardsShow() const {
    auto* levels = LevelSelectController::Instance();
    return isLevelSelectController && levels && levels->IsForcedVehicle() &&
           !NewCarCounterManager::Instance()->UseDefaultWithForcedVehicles();
}

void CarSelectPanel::PlaceCards(bool onlySpecial) {
    for (int i = 0; i < int(carButtons.size()); ++i) {
        // Makes the order in the scene follow the sorted list.
        carButtons[i]->Host()->SetIndex(i);
        PlaceListItem(carButtons[i]->Host(), useSpeedCurve ? &guiSpeedCurve : nullptr, i);
        carButtons[i]->CleanUp();
    }
    for (const auto& card : carButtons) {
        // The entry is read only when onlySpecial is set; match race cards have none, so
        // CreateTypeCards passes false.
        const bool isShown = !onlySpecial || card->carSettings()->ItsIAP();
        card->Host()->SetActive(isShown);
        // Hidden cards leave the list's parent but stay in carButtons, so refreshes still reach
        // them. This waits until every card has its index, as removing one earlier could disturb
        // the numbering.
        if (!isShown) card->Host()->SetParent(TrashParent());
    }
}

void CarSelectPanel::FinishCreation() {
    if (auto* board = Above<BoardAnim>()) board->RefreshAdditionalContent(false);
    // Connected only now, so BoardShow finds the cards already made.
    if (BoardManager* boards = BoardManager::Instance())
        boards->OnBoardShow.Subscribe(this, &CarSelectPanel::BoardShow);
    ButtonsCreatedEvent.Raise();
}

std::vector<SceneObject*> CarSelectPanel::GetInstanceOfTwoFirstButtons(SceneObject* parent) {
    // Later calls return the same cards, and the parent passed then has no effect.
    if (carsButtonsOnFirstChooseScreen.empty()) CreateFirstChoiceCards(parent);
    std::vector<SceneObject*> cards;
    for (const auto& card : carsButtonsOnFirstChooseScreen) cards.push_back(card->Host());
    return cards;
}

void CarSelectPanel::CreateFirstChoiceCards(SceneObject* parent) {
    auto* roster = NewCarCounterManager::Instance();
    const std::vector<int>& normalCars = roster->NormalCarParameters();
    // With a single normal entry just one card is made, so callers must not count on two.
    for (int i = 0; i < std::min(2, int(normalCars.size())); ++i) {
        const int carID = normalCars[i];
        // Unlocked before RefreshCard below, so the card is drawn usable and accepts a click.
        if (!roster->IsCarUnlocked(carID)) roster->UnlockCarManually(carID, false);
        CarSelectButton* card = Copy(originButton, parent);
        card->Init(carID, i, roster->CarParameters()[carID]);
        card->InitForFirstChoosePopup();
        card->CleanUp();
        RefreshCard(*card);
        carsButtonsOnFirstChooseScreen.push_back(card);
    }
}

}  // namespace UI::CarSelect
