#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/AsyncCoreService.h"
#include "sdk/foundation/core/IActivityService.h"
#include "sdk/foundation/core/Semaphore.h"

namespace Quorvane {

class ActivityConfig : public Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "activityConfig";

    std::string activityStateKey = "activity";  ///< the state that a state service would be in meanwhile

    std::string Key() const override { return ConfigKey; }
};

/// Counts the entries. There is no window to show them in: showing and hiding succeed at once.
class ActivityService : public AsyncCoreService<IActivityService> {
public:
    bool IsEntered() const override { return entered.IsLocked(); }
    void Enter(bool withTransition, Callback callback) override;
    void Exit(bool withTransition, Callback callback) override;
    using IActivityService::Enter;
    using IActivityService::Exit;

protected:
    void OnInitialize(std::function<void(bool)> callback) override { callback(true); }
    void OnDeinitialize(std::function<void()> callback) override { callback(); }

private:
    void CallExitCallback(bool result);

    Semaphore entered;
    engine::Event<bool> exitCallback;  // waits until the last entry is taken back
};

}  // namespace Quorvane
