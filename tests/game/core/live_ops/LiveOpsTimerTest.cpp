/*
 * Checks how long the wait for the next live ops lasts, when it ends and how the menu entry counts
 * it down. Menu sets the UTC clock to a fixed day before it makes the manager and the timer, so a
 * wait is measured from a known moment. SetUpLiveOpsTimer begins a wait, and moving or running the
 * clock past its end unlocks the live ops again.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiText.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/core/live_ops/LiveOpsTimerText.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct Menu {
    Menu() {
        Clock::SetUtc(DateTime::Of(2024, 5, 31));
        SceneObject* menu = SceneObject::Create("Menu");
        menu->Add<LiveOpsManager>();
        timer = menu->Add<LiveOpsTimer>();
    }
    /// The play menu's entry, made while the timer stands as it does.
    LiveOpsTimerText* AddEntry() {
        SceneObject* object = SceneObject::Create("Entry");
        // The object stays inactive until its text and content are set, so the entry finds both
        // when it wakes and can show the running wait at once.
        object->SetActive(false);
        auto* entry = object->Add<LiveOpsTimerText>();
        entry->timerText = SceneObject::Create("Text")->Add<UiText>();
        entry->normalContent = {SceneObject::Create("Open")};
        object->SetActive(true);
        return entry;
    }

    LiveOpsTimer* timer;
};

}  // namespace

TEST(LiveOpsTimer, TheWaitGrowsWithTheVariants) {
    // Variant 40 waits the same 21600 seconds as variant 6, so the growth has an upper bound and a
    // large number does no harm.
    const struct { int variant, seconds; } cases[] = {{1, 300}, {2, 900}, {6, 21600}, {40, 21600}};
    for (const auto& one : cases) {
        World::Restart();
        SettingsStore::SetInt("lovi", one.variant);
        EXPECT_EQ(Menu().timer->TimeIntervalForNextLiveOps(), one.seconds) << one.variant;
    }
}

TEST(LiveOpsTimer, StampsStayValidAfterTheirRangeHasEnded) {
    Menu menu;
    // Signed 32-bit Unix seconds run out on 19 January 2038. The first wait begins just before
    // that day and the second nearly a year after it, and the second must still show its full 300
    // seconds.
    Clock::SetUtc(DateTime::Of(2038, 1, 1));
    menu.timer->SetUpLiveOpsTimer(false);
    EXPECT_FALSE(menu.timer->LiveOpsUnlocked());
    Clock::SetUtc(DateTime::Of(2039, 1, 1));
    EXPECT_TRUE(menu.timer->LiveOpsUnlocked());
    menu.timer->SetUpLiveOpsTimer(false);
    EXPECT_TRUE(LiveOpsTimer::IsCountingDown());
    EXPECT_EQ(menu.timer->TimeToUnlock(), 300);
}

TEST(LiveOpsTimer, CountsDownOnTheEntryAndOpensIt) {
    Menu menu;
    EXPECT_TRUE(menu.timer->LiveOpsUnlocked());  // no wait ever began
    menu.timer->SetUpLiveOpsTimer(true);
    auto* entry = menu.AddEntry();
    SceneObject* open = entry->normalContent.front();
    EXPECT_EQ(entry->timerText->Text(), "05:00");
    EXPECT_FALSE(open->IsActive());

    RunFor(5);
    // After 5 seconds the text may stand a second to either side of 04:55, so the last digit is
    // left open.
    EXPECT_THAT(entry->timerText->Text(), testing::StartsWith("04:5"));
    // Together with the first 5 seconds this makes 302, just past the wait of 300. The entry then
    // opens by itself and the start stamp goes back to -1.
    RunFor(297);
    EXPECT_TRUE(open->IsActive());
    EXPECT_EQ(LiveOpsTimer::TimeStart(), -1);
}
