#pragma once
#include <functional>

#include "game/services/bridge/TQPluginsBinding.h"

/// A reward for a rewarded video that is paid only once.
class VideoOffer {
public:
    using Action = std::function<void()>;

    int value = -1;  ///< what it pays; below 1 nothing is offered

    /// The owner's operations that end with `TryPay` or `End`.
    VideoOffer(TQPluginsBinding::BonusType bonus, Action reward, Action refusal)
        : bonus(bonus), reward(std::move(reward)), refusal(std::move(refusal)) {}

    bool CanShow() const { return value >= 1 && !wasPaid && !TQPluginsBinding::IsInReview(); }

    /// The actions replace those of an earlier request.
    void Request(Action success, Action failure) {
        if (wasPaid) return;
        successAction = std::move(success);
        failAction = std::move(failure);
        TQPluginsBinding::ShowVideo(bonus, reward, refusal);
    }
    /// False when it has been paid before.
    bool TryPay() { return !std::exchange(wasPaid, true); }
    /// Both actions are forgotten first: one may begin the next request.
    void End(bool isSuccess) {
        const Action action = isSuccess ? successAction : failAction;
        successAction = failAction = {};
        if (action) action();
    }

private:
    TQPluginsBinding::BonusType bonus;
    Action reward, refusal;
    bool wasPaid = false;
    Action successAction, failAction;
};
