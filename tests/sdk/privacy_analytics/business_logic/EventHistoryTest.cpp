/*
 * Checks the log section that an event history shows: its title, its state without events and its
 * limit. The section is made first and filled afterwards, so the test also proves that a visible
 * section follows new events.
 */
#include "sdk/privacy_analytics/business_logic/EventHistory.h"

#include "engine/core/Clock.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "tests/sdk/tester_menu/elements/PanelSection.h"
#include "tests/support/OwnNeighbours.h"

using namespace engine;
using Quorvane::BusinessLogic::EventHistory;

namespace {
/// Before the panel is made: that starts the SDK.
struct NoServices {
    NoServices() {
        BringOwnNeighbours("");
        Quorvane::Utility::ThreadUtility::SetMainThreadId();
    }
};
// Bases are constructed in the order listed, so NoServices has to stay in front of PanelSection.
struct EventHistories : NoServices, PanelSection {};
}  // namespace

TEST_F(EventHistories, ShowTheLastEvents) {
    const auto history = std::make_shared<EventHistory>("AdImpressionTracking");
    const auto section = std::dynamic_pointer_cast<panels::Foldout>(history->GetVisualElement(factory));
    EXPECT_EQ(section->text, "Ad Impression Tracking Event Log");
    EXPECT_EQ(section->Find<panels::Label>()->text, section->text);
    EXPECT_EQ(section->Count(), 1) << "Nothing logged yet.";

    Clock::SetUtc(DateTime::Of(2024, 5, 31, 10, 20, 30));
    for (int i = 1; i <= 21; ++i) history->AddToHistory("event " + std::to_string(i));
    EXPECT_EQ(section->text, "Ad Impression Tracking Event Log (21)");
    // One note about removed entries plus the 20 newest events. Event 1 is gone, so the first
    // entry shows its time and then "event 2".
    ASSERT_EQ(section->Count(), 21);
    std::vector<std::string> texts;
    for (const auto& label : section->content->FindAll<panels::Label>()) texts.push_back(label->text);
    EXPECT_EQ(texts[0], "(1 earlier entries removed)");
    EXPECT_EQ(texts[1], "2024-05-31  : 10:20:30");
    EXPECT_EQ(texts[2], "event 2");
}
