/*
 * Stores the player's decisions by permission name and answers requests from them. Request posts
 * to the device thread and looks the decision up only when the post runs, so a Decide made in
 * between still counts. A lock guards the map, and a new phone empties it.
 */
#include "engine/device/Permissions.h"

#include <map>
#include <mutex>

#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

static std::mutex decisionsLock;
static std::map<std::string, bool> decisions;

bool Permissions::IsGranted(const std::string& name) {
    std::lock_guard guard(decisionsLock);
    const auto decision = decisions.find(name);
    // A name without an entry counts as granted.
    return decision == decisions.end() || decision->second;
}

void Permissions::Request(const std::string& name, Answer granted, Answer denied) {
    RecordCall(Journal::Kind::Device, "Permissions.Request", name);
    DeviceThread::Post(0, [name, granted = std::move(granted), denied = std::move(denied)] {
        // The reference picks one of the captured functions without copying it, and an empty one
        // is skipped. IsGranted has released the lock by now, so the answer may call Decide.
        if (const Answer& answer = IsGranted(name) ? granted : denied) answer(name);
    });
}

void Permissions::Decide(const std::string& name, bool isGranted) {
    std::lock_guard guard(decisionsLock);
    decisions[name] = isGranted;
}

static void ForgetDecisions() {
    std::lock_guard guard(decisionsLock);
    decisions.clear();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetDecisions);

}  // namespace engine
