#include "engine/device/OnDisplay.h"

#include <mutex>

#include "engine/core/Clock.h"
#include "engine/core/World.h"

namespace engine {

bool OnDisplay::isDrawn = false;

namespace {
std::mutex lock;
std::vector<OnDisplay::Item> items;
uint64_t last = 0;

void ClearDisplay() {
    std::vector<OnDisplay::Item> dropped;  // destroyed without the lock
    std::lock_guard guard(lock);
    dropped.swap(items);
}
RESTART_HOOK(RestartStage::Services, ClearDisplay);
}  // namespace

uint64_t OnDisplay::Add(Item item) {
    item.since = Clock::RealTime();
    std::lock_guard guard(lock);
    item.number = ++last;
    items.push_back(std::move(item));
    return last;
}

bool OnDisplay::Remove(uint64_t number) {
    Item removed;
    std::lock_guard guard(lock);
    const auto found = std::ranges::find(items, number, &Item::number);
    if (found == items.end()) return false;
    removed = std::move(*found);
    items.erase(found);
    return true;
}

std::vector<OnDisplay::Item> OnDisplay::Items() {
    std::lock_guard guard(lock);
    return items;
}

}  // namespace engine
