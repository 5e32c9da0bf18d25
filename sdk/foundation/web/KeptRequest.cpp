/*
 * Holds a shared pointer to each request between `Keep` and `Release` in one set guarded by a
 * mutex.
 */
#include "sdk/foundation/web/KeptRequest.h"

#include <mutex>
#include <set>

#include "engine/core/World.h"

namespace Quorvane::Web {

namespace {
using Requests = std::set<std::shared_ptr<KeptRequest>>;
std::mutex lock;
Requests& UnderWay() {
    static auto* requests = new Requests;
    return *requests;
}
}  // namespace

void KeptRequest::Keep() {
    std::lock_guard guard(lock);
    UnderWay().insert(shared_from_this());
}

void KeptRequest::Release() {
    std::lock_guard guard(lock);
    UnderWay().erase(shared_from_this());
}

static void ForgetAll() {
    // Declared before the guard, so it is destroyed after the unlock: requests die without the
    // mutex held.
    Requests forgotten;  // what they hold may end requests in turn
    std::lock_guard guard(lock);
    forgotten.swap(UnderWay());
}
RESTART_HOOK(engine::RestartStage::Queues, ForgetAll);

}  // namespace Quorvane::Web
