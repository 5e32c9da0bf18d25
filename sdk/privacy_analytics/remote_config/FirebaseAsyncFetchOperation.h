#pragma once
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

namespace Quorvane::Firebase {

enum class FetchStatus { Ready, Running, Success, Fail, Canceled };

/// One fetch of remote values, for everybody who asks before it has ended.
class FirebaseAsyncFetchOperation {
public:
    using SharedValues = IFirebaseRemoteConfigService::SharedValues;

    engine::Event<SharedValues> Succeeded;
    engine::Event<> Failed, Canceled;

    explicit FirebaseAsyncFetchOperation(std::function<void()> fetchDelegate);

    FetchStatus Status() const { return status; }
    bool IsRunning() const { return status == FetchStatus::Running; }
    bool IsCompleted() const { return status > FetchStatus::Running; }
    /// Null without success.
    engine::Task<SharedValues> Task() const { return fetchToken.GetTask(); }

    /// Fetches the first time only.
    void Start();
    void Cancel();

    void SignalSuccess(const SharedValues& values);
    void SignalFail();

private:
    void SetStatus(FetchStatus now);
    /// False when the operation had ended before.
    bool End(const char* signal, FetchStatus how, const SharedValues& values);

    engine::Completion<SharedValues> fetchToken;
    std::function<void()> fetchDelegate;
    FetchStatus status = FetchStatus::Ready;
};

}  // namespace Quorvane::Firebase
