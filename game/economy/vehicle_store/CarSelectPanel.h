#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/roster/NewCarCounterManager.h"

enum class CarTypeEnum : int32_t;
namespace engine {
class ScrollView;
}

namespace UI::CarSelect {

class CarSelectButton;

/// The vehicle store: a scrolling list with one card for each entry of the roster.
/// In the match race edition the cards are the vehicle types of that race.
class CarSelectPanel : public Utils::SceneSingleton<CarSelectPanel> {
public:
    using CarSettings = NewCarCounterManager::CarSettings;

    static inline engine::Static<int> ShowSliderOnID{-1};  ///< entry to scroll to at the next showing; -1 = none
    static inline engine::Static<engine::Event<>> ButtonsCreatedEvent;

    bool useSpeedCurve = false;
    engine::Curve guiSpeedCurve = engine::Curve::EaseInOut(0, 0.7f, 10, 0.2f);  ///< sliding speed over the position
    engine::Ref<CarSelectButton> originButton;         ///< the first card; the others are its copies
    engine::Ref<engine::SceneObject> comingSoonTrans;  ///< below the last card
    engine::Vector3 comingSoonDelta{0, -330, 0};

    int EnabledCarButtons = 0;  ///< cards that are shown

    /// Hidden holder of cards and decorations that nobody needs.
    static engine::SceneObject* TrashParent();

    void RefreshButtons();
    /// Locked special cards and cards for gems.
    int GetAvailableCount();
    /// The cards of the first two normal entries, which are unlocked for it.
    std::vector<engine::SceneObject*> GetInstanceOfTwoFirstButtons(engine::SceneObject* parent);
    void TrySetSliderInitPos();

    void OnCreate() override;
    void OnStart() override;

private:
    using Cards = std::vector<engine::Ref<CarSelectButton>>;

    void CarManagerInitialized();
    void CreateRosterCards();
    void CreateTypeCards();
    void SortCards();
    bool OnlySpecialCardsShow() const;
    void PlaceCards(bool onlySpecial);
    void FinishCreation();
    void CreateFirstChoiceCards(engine::SceneObject* parent);
    CarSelectButton* CardOf(const CarSettings& entry) const;
    void RefreshCard(CarSelectButton& card) const;

    void CarUnlocked(const CarSettings&) { RefreshButtons(); }
    void CarTypeUnlocked(CarTypeEnum) { RefreshButtons(); }
    void WatchedVideo(const CarSettings& entry, int count);
    void TimerStarted(const CarSettings& entry, int seconds);
    void TimerChanged(const CarSettings& entry, int seconds);
    void TimerEnded(const CarSettings& entry, int seconds);
    void BoardShow(BoardManager::Board board);
    void PlaceComingSoon() const;

    static inline engine::Static<engine::Ref<engine::SceneObject>> trashParent;

    Cards carButtons;  ///< in display order
    Cards carsButtonsOnFirstChooseScreen;
    engine::Ref<engine::ScrollView> scrollRect;
    bool itsFirstShowPanel = true;
    bool isLevelSelectController = false;  ///< the scene has levels
};

}  // namespace UI::CarSelect
