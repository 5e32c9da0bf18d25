/*
 * Keeps a sorted list of functions that put parts of the program back to their start, and runs
 * them at a restart.
 */
#include "engine/core/World.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Static.h"

namespace engine {

namespace {
struct Entry {
    RestartStage stage;
    std::string_view name;
    void (*work)();
    bool operator<(const Entry& other) const { return stage != other.stage ? stage < other.stage : name < other.name; }
};
std::vector<Entry>& RestartHooks() {
    // Hooks register while statics are being set up, in no fixed order between source files, so
    // the list is made on first use.
    static auto* hooks = new std::vector<Entry>;
    return *hooks;
}
}  // namespace

void World::Hook(RestartStage stage, const char* name, void (*work)()) {
    RestartHooks().push_back({stage, name, work});
    std::ranges::stable_sort(RestartHooks(), std::less());
}

static void RunHooks(bool newPhone) {
    // A hook must not add another one, as that could move the list during this loop.
    for (const Entry& entry : RestartHooks())
        if ((entry.stage == RestartStage::NewPhone) == newPhone) entry.work();
}

void World::StartAfresh() {
    Restart();
    RunHooks(true);
}

void World::Restart() {
    RunHooks(false);
    detail::StaticBase::ResetAll();
    Loop::Restart();
    Clock::Restart();
}

}  // namespace engine
