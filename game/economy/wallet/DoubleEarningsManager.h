#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/services/bridge/TQPluginsBinding.h"

class GuiRectAnim;
namespace engine {
class UiText;
}

/// Sells a boost for a rewarded video: for ten minutes each run pays twice as much, every second time three times.
class DoubleEarningsManager : public Utils::SceneSingleton<DoubleEarningsManager> {
public:
    enum class MultiplierValue : int32_t { doubleUp, triple };
    enum class MultiplierActivator : int32_t { RV, installCP };
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    int doubleEarningsDuration = 600;                             ///< seconds
    MultiplierValue multiplierValue = MultiplierValue::doubleUp;  ///< of the running boost or of the next one
    MultiplierActivator multiplierActivator = MultiplierActivator::RV;
    Objects buttonActivatorBadge;      ///< by activator
    engine::Ref<engine::UiText> text;  ///< duration on the offer
    engine::Ref<GuiRectAnim> buttonRectAnim;
    Objects multiplierBadgesX2, multiplierBadgesX3;  ///< on the offer and on a running boost
    Objects multiplierBadgesX2onlyIfOn, multiplierBadgesX3onlyIfOn;
    engine::Ref<GuiRectAnim> doubleEarningsCommonIndicator;
    std::vector<engine::Ref<engine::UiText>> multiplierResultPageCounters;  ///< time left

    int EnableTime() { return enableTime.ValueInt(); }  ///< start of the boost, whole seconds; 0 = none
    void SetEnableTime(int seconds) { enableTime.SetInt(seconds); }
    int DoubleEarningsCompletedCounter() { return completedCounter.ValueInt(); }
    void SetDoubleEarningsCompletedCounter(int count) { completedCounter.SetInt(count); }
    bool DoubleEarningsIsOn();
    bool CanShowButton() const;

    void ButtonAction();
    void EnableDoubleEarnings();
    /// Lengthens a running boost.
    void AddTime(int sec);
    void DoubleEarningsCompleted();
    void Init();
    void ShowButton();
    void HideButton();
    void DisableAllBadges();
    void HandleBoardShow(BoardManager::Board board);

    void OnStart() override;

private:
    DESCRIBED;
    void OfferAgain();
    void LengthenForVideo(TQPluginsBinding::BonusType bonus, bool itsFromTicket);
    int SecondsLeft();
    void WriteCounters(const std::string& time) const;
    engine::Routine CountDown();
    void EndBoost();
    engine::Routine HideButtonWithPreGameplay();

    StoredValue enableTime{"deet", 0};
    StoredValue completedCounter{"DoubleEarningsCompletedCounter", 0};
    engine::RoutineHandle countdown;
};
