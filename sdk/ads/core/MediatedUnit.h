/*
 * Turns the events of one MediatedAd into the states and events of an ad unit. Initialize starts
 * the first load; a show goes through WillShow and ends in Finish, reached from OnClosed or
 * OnDisplayFailed, which hands out the result and loads the next ad. Callbacks wait in two events
 * until the outcome is known.
 */
#pragma once
#include <utility>

#include "engine/outside/AdMediation.h"
#include "sdk/ads/core/IAdUnitController.h"

namespace Quorvane::Advertisements {

/// An ad unit with the mediation as its only source. It loads the next ad by itself.
template <class Controller, class Result, engine::AdFormat format>
class MediatedUnit : public Controller, public engine::Object {
public:
    explicit MediatedUnit(const std::string& adUnitId) : ad(format, adUnitId) {
        ad.Loaded.Subscribe(this, &MediatedUnit::OnLoaded);
        ad.LoadFailed.Subscribe(this, &MediatedUnit::OnLoadFailed);
        ad.Displayed.Subscribe(this, &MediatedUnit::OnDisplayed);
        ad.DisplayFailed.Subscribe(this, &MediatedUnit::OnDisplayFailed);
        ad.Clicked.Subscribe(this, &MediatedUnit::OnClicked);
        ad.Rewarded.Subscribe(this, &MediatedUnit::OnRewarded);
        ad.Closed.Subscribe(this, &MediatedUnit::OnClosed);
    }

    AdState State() const override { return state; }
    bool IsReady() const override { return ad.IsReady(); }
    bool IsShowing() const override { return isShowing; }

    void Initialize() override { Prepare(); }
    void Deinitialize() override { ad.Destroy(); }

    using Controller::Prepare;
    using Controller::Show;

    void Prepare(const std::string& = Controller::DefaultPlacement) override {
        // A callback added meanwhile waits for the load under way or, during a show, for the one
        // that Finish starts.
        if (state == AdState::Preparing || isShowing) return;
        SetState(AdState::Preparing);
        ad.Load();
    }
    void Prepare(std::function<void(bool)> callback, const std::string& placement) override {
        // An ad that is ready is reported at once, without a load or any event.
        if (IsReady()) return callback(true);
        prepareCallback.Subscribe(std::move(callback));
        Prepare(placement);
    }

    void Show(const std::string& placement, const std::string&) override {
        if (isShowing) return;
        // Starts afresh, else a click or reward of the last show would count for this one.
        result = Result();
        result.Placement = placement;
        // Set before the events, so that a handler calling Show or Prepare is turned away.
        isShowing = true;
        SetState(AdState::WillShow);
        this->WillShow.Raise();
        ad.Show(placement);
    }
    void Show(std::function<void(Result&)> callback, const std::string& placement,
              const std::string& customData) override {
        // Stored first, to be in place however soon the show ends.
        resultCallback.Subscribe(std::move(callback));
        Show(placement, customData);
    }

protected:
    void TakeOffScreen() {
        // Lets the next Show or Prepare through again.
        isShowing = false;
        ad.Hide();
        SetState(AdState::Hidden);
    }

private:
    void SetState(AdState now) {
        state = now;
        this->StateChanged.Raise(now);
    }
    void EndPreparation(bool succeeded) {
        // Emptied before the call: a callback that asks for another preparation then waits for
        // that one's outcome.
        const auto waiting = std::exchange(prepareCallback, {});
        waiting.Raise(succeeded);
        this->AvailabilityChanged.Raise(succeeded);
        (succeeded ? this->Ready : this->PrepareFailed).Raise();
    }
    void OnLoaded(engine::MediatedAdInfo) {
        SetState(AdState::Ready);
        EndPreparation(true);
    }
    void OnLoadFailed(engine::MediatedAdError) {
        SetState(AdState::PrepareFailed);
        EndPreparation(false);
    }
    void OnDisplayed(engine::MediatedAdInfo) {
        SetState(AdState::Showing);
        this->Showing.Raise();
    }
    void OnClicked(engine::MediatedAdInfo) {
        result.WasClicked = true;
        this->Clicked.Raise();
    }
    void OnRewarded(engine::MediatedAdInfo, std::string, int) {
        // Compiled only for results that have the field, so the template also serves kinds of ads
        // without a reward.
        if constexpr (requires { result.WasRewarded; }) result.WasRewarded = true;
    }
    void OnDisplayFailed(engine::MediatedAdInfo, engine::MediatedAdError error) {
        SetState(AdState::ShowFailed);
        this->ShowFailed.Raise();
        result.ErrorDescription = error.message;
        Finish();
    }
    void OnClosed(engine::MediatedAdInfo) {
        result.WasSuccess = true;
        Finish();
    }
    void Finish() {
        // Must be cleared before the Prepare below, which does nothing during a show.
        isShowing = false;
        // A copy, since a callback that starts a new show resets result while others still read
        // this one.
        Result shown = result;
        const auto waiting = std::exchange(resultCallback, {});
        this->Finished.Raise(shown);
        waiting.Raise(shown);
        SetState(AdState::Finished);
        Prepare();
    }

    engine::MediatedAd ad;
    AdState state = AdState::PreInitialization;
    bool isShowing = false;
    Result result;  // of the show under way
    engine::Event<bool> prepareCallback;
    engine::Event<Result&> resultCallback;
};

}  // namespace Quorvane::Advertisements
