/*
 * Tracks one fetch from Ready over Running to its end. Start runs the delegate, and the owner
 * later signals the outcome, which completes the task for those who wait and raises the matching
 * event.
 */
#include "sdk/privacy_analytics/remote_config/FirebaseAsyncFetchOperation.h"

#include "engine/core/Enums.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Firebase {

static constexpr const char* ClassName = "FirebaseAsyncFetchOperation";

FirebaseAsyncFetchOperation::FirebaseAsyncFetchOperation(std::function<void()> fetchDelegate)
    : fetchDelegate(std::move(fetchDelegate)) {
    Log::InfoFormat("Created new {0}", ClassName);
}

void FirebaseAsyncFetchOperation::SetStatus(FetchStatus now) {
    status = now;
    Log::InfoFormat("Fetching status change: '{0}'.", status);
}

void FirebaseAsyncFetchOperation::Start() {
    // Further callers may call Start too; only the first finds Ready and fetches.
    if (status != FetchStatus::Ready) return;
    // Running is set before the delegate is called, so a delegate that signals its end at once is
    // not overwritten.
    SetStatus(FetchStatus::Running);
    fetchDelegate();
}

bool FirebaseAsyncFetchOperation::End(const char* signal, FetchStatus how, const SharedValues& values) {
    Log::InfoFormat("{0} {1}.", ClassName, signal);
    SetStatus(how);
    // The status is set before the token, so whoever the task wakes already sees the ended state.
    return fetchToken.Set(values);
}

void FirebaseAsyncFetchOperation::SignalSuccess(const SharedValues& values) {
    if (End("SignalSuccess", FetchStatus::Success, values)) Succeeded.Raise(values);
}
void FirebaseAsyncFetchOperation::SignalFail() {
    if (End("SignalFail", FetchStatus::Fail, nullptr)) Failed.Raise();
}
void FirebaseAsyncFetchOperation::Cancel() {
    // An operation that was not started stays Ready and can still be started.
    if (IsRunning() && End("SignalCanceled", FetchStatus::Canceled, nullptr)) Canceled.Raise();
}

ENUM(FetchStatus, Ready, Running, Success, Fail, Canceled);

}  // namespace Quorvane::Firebase
