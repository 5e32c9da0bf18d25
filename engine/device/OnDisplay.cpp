/*
 * Holds what lies over the game, oldest first, and passes the player's taps and keys to it. Add
 * gives each item a number, which is the handle for Remove. Tap and Press work on a copy from
 * Items, so the items' own functions run without the lock and may call Add or Remove themselves.
 * Area and CloseButton define the places that Tap tests, so a window has to draw by the same ones.
 */
#include "engine/device/OnDisplay.h"

#include "engine/device/Device.h"

#include <mutex>

#include "engine/core/Clock.h"
#include "engine/core/World.h"

namespace engine {

bool OnDisplay::isDrawn = false;

namespace {
std::mutex lock;
std::vector<OnDisplay::Item> items;
// ClearDisplay leaves the count alone, so a number from before a restart cannot remove a newer
// item.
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
    // Declared before the guard and so destroyed after it: whatever the item's functions captured
    // is released without the lock.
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

Rect OnDisplay::Area(const Item& item) {
    const Vector2 screen = Device::facts.screenSize;
    // With a screen 1600 pixels high a strip is 100 high, and a toast spans 200 to 300 from the
    // bottom, clear of a strip at 0 to 100.
    const float strip = screen.y / 16;
    if (item.kind == Kind::Toast) return {0, strip * 2, screen.x, strip};
    if (item.kind == Kind::Strip) return {0, 0, screen.x, strip};
    return {0, 0, screen.x, screen.y};
}

Rect OnDisplay::CloseButton() {
    const Vector2 screen = Device::facts.screenSize;
    // The top right corner, as y points up: on 1000 by 1600 pixels it begins at 750, 1488 and is
    // 250 wide and 112 high.
    return {screen.x * 0.75f, screen.y * 0.93f, screen.x * 0.25f, screen.y * 0.07f};
}

bool OnDisplay::Tap(Vector2 pixel) {
    if (!isDrawn) return false;
    const std::vector<Item> shown = Items();
    for (const Item& item : std::views::reverse(shown)) {
        const Rect area = Area(item);
        // Toasts let a tap through to whatever lies below them.
        if (item.kind == Kind::Toast || !area.Contains(pixel)) continue;
        // The close corner counts only for items that can be closed; for others a tap there is an
        // ordinary click. clickAt gets shares of the area, so the middle of a page is 0.5, 0.5.
        if (item.close && CloseButton().Contains(pixel))
            item.close();
        else if (item.clickAt)
            item.clickAt((pixel - Vector2(area.x, area.y)) / area.Size());
        else if (item.click)
            item.click();
        // An item takes the tap even if it has no function for it, so the game below does not
        // react.
        return true;
    }
    return false;
}

bool OnDisplay::Press(bool isBackKey) {
    if (!isDrawn) return false;
    const std::vector<Item> shown = Items();
    const auto covers = [](const Item& item) { return item.kind == Kind::FullScreen || item.kind == Kind::Page; };
    // Toasts and strips in front are passed over, since they do not keep keys from the game.
    const auto front = std::ranges::find_if(std::views::reverse(shown), covers);
    if (front == shown.rend()) return false;
    if (isBackKey && front->kind == Kind::Page && front->close) front->close();
    return true;
}

}  // namespace engine
