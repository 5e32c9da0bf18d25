/*
 * Drives the in-game console from its storage up to its panel. The first tests work on the ring
 * buffer, the message list and the line handler alone, so they need no menu; the fixture tests log
 * through the engine, press buttons and read back the rows on screen. Messages go from the log
 * into the panel's list, and from there a line handler turns one entry into a label's text and
 * colour. The last test switches the menu off by its settings and expects the list to stay empty.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Threads.h"
#include "engine/device/Device.h"
#include "sdk/tester_menu/console/Buffer.h"
#include "sdk/tester_menu/contract/UIStyles.h"
#include "tests/sdk/tester_menu/console/ShownConsole.h"

using namespace engine;
using namespace Quorvane::TesterGUI::Output;
using Quorvane::TesterGUI::Styles::UIStyles;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// With room for four, the unused fourth place reads as 0. After 1 to 6 the oldest value left is 3,
// at index 0. Indices wrap at both ends, so -1 gives the newest, 6, and 4 gives the oldest again.
// Clearing resets the count and the places, yet the last added value stays 6.
TEST(Buffer, CountsFromTheOldestValueOnceItIsFull) {
    Buffer<int> buffer(4);
    for (const int value : {1, 2, 3}) buffer.Add(value);
    EXPECT_EQ(buffer[0], 1);
    EXPECT_EQ(buffer[3], 0);
    EXPECT_EQ(buffer.Count(), 3);
    for (const int value : {4, 5, 6}) buffer.Add(value);
    EXPECT_EQ(buffer[0], 3);
    EXPECT_EQ(buffer[3], 6);
    EXPECT_EQ(buffer[-1], 6);
    EXPECT_EQ(buffer[4], 3);
    EXPECT_EQ(buffer.Count(), 4);
    buffer.Clear();
    EXPECT_EQ(buffer.Count(), 0);
    EXPECT_EQ(buffer[0], 0);
    EXPECT_EQ(buffer.LastAddedValue(), 6);
}

// Entries go in chunks, and only once the list has outgrown capacity and chunk together. With 3000
// and 100, entry 3100 still fits; entry 3101 drops the first hundred, leaving 3001 that start at
// "101". A capacity of 0 sets no limit. A chunk of 0 acts like a chunk of 1 here: 2 + 1 = 3
// entries stay, 8 to 10.
TEST(MessageList, DropsItsOldestEntriesManyAtOnce) {
    const struct {
        int capacity, chunk, added, kept;
        const char* oldest;
    } cases[] = {
        {3000, 100, 3100, 3100, "1"}, {3000, 100, 3101, 3001, "101"}, {0, 100, 5000, 5000, "1"}, {2, 0, 10, 3, "8"}};
    for (const auto& one : cases) {
        MessageList list(one.capacity, one.chunk);
        for (int i = 1; i <= one.added; ++i) list.Add({std::to_string(i), "", LogType::Log});
        EXPECT_EQ(list.Count(), one.kept);
        EXPECT_EQ(list.list.front().message, one.oldest);
    }
}

namespace {
struct Console : ShownConsole, testing::Test {};

// An empty setUp keeps the default configuration, and a case that names no colour expects the
// normal one.
struct LineCase {
    const char* what;
    ConsoleMessage message;
    std::function<void(ConsoleLineHandlerConfiguration&)> setUp;
    std::string text;
    Color color = UIStyles::normalColor;
};
}  // namespace

TEST(ConsoleLine, ShowsAMessageAsConfigured) {
    const std::string longText(301, 'a'), cut(300, 'a');
    // Turns on filters 1 and 4 only. While colour filtering is on, a matching filter's colour
    // replaces the error colour, and a message that matches none is dimmed.
    const auto colored = [](auto& lines) {
        lines.enableColorFiltering = lines.settings->colorFilters[1].enabled = lines.settings->colorFilters[4].enabled =
            true;
    };
    // The default limit is 300 characters: 300 pass whole, the 301st is cut and the suffix added.
    // A limit of -1 cuts nothing, while 0 leaves just the suffix. Zoom start 3 and length 4 pick
    // "3456" out of "0123456789". Only the exception case puts its stack trace on a second line;
    // the error and the warning leave it out.
    const LineCase cases[] = {
        {"whole", {cut, "", LogType::Log}, {}, cut},
        {"too long", {longText, "", LogType::Log}, {}, cut + " (log trimmed)"},
        {"characters, not bytes",
         {"äöü", "", LogType::Log},
         [](auto& lines) { lines.maxMessageLen = 2; },
         "äö (log trimmed)"},
        {"never cut", {longText, "", LogType::Log}, [](auto& lines) { lines.maxMessageLen = -1; }, longText},
        {"all cut", {"a", "", LogType::Log}, [](auto& lines) { lines.maxMessageLen = 0; }, " (log trimmed)"},
        {"zoom beyond the end",
         {"0123456789", "", LogType::Log},
         [](auto& lines) { lines.useMessageZoom = true; },
         "〖   〗"},
        {"zoom",
         {"0123456789", "", LogType::Log},
         [](auto& lines) { lines.useMessageZoom = true, lines.zoomStart = 3, lines.zoomLength = 4; },
         "〖  3456 〗"},
        {"numbered", {"a", "", LogType::Log}, [](auto& lines) { lines.lineNumbers = true; }, "7 a"},
        {"a failure with its place", {"a", "b", LogType::Exception}, {}, "a\nb", UIStyles::exceptionColor},
        {"a failure without a place", {"a", "", LogType::Exception}, {}, "a", UIStyles::exceptionColor},
        {"an error", {"a", "b", LogType::Error}, {}, "a", UIStyles::errorColor},
        {"a warning", {"a", "b", LogType::Warning}, {}, "a", UIStyles::warningColor},
        {"the first colour that fits",
         {"the Advertisements", "", LogType::Error},
         colored,
         "the Advertisements",
         {0.6f, 0.4f, 0.8f, 1}},
        {"no colour fits", {"advertisements", "", LogType::Error}, colored, "advertisements", UIStyles::dimColor},
    };
    for (const LineCase& one : cases) {
        SCOPED_TRACE(one.what);
        // A configuration of its own for each case keeps one case's settings out of the next.
        const auto config = std::make_shared<ConsoleLineHandlerConfiguration>(
            std::make_shared<Quorvane::TesterGUI::Configuration::ConsoleConfiguration>());
        // Calling an empty std::function would throw.
        if (one.setUp) one.setUp(*config);
        const auto list = std::make_shared<MessageList>(0, 0);
        list->Add(one.message);
        // A number unlike the index 0 proves that the line shows the sequence number and not its
        // position.
        list->list[0].sequenceNumber = 7;
        ConsoleLineHandler handler(config);
        handler.SetBuffer(list);
        panels::Label label;
        handler.BindItem(label, 0);
        EXPECT_EQ(label.text, one.text);
        EXPECT_EQ(label.style.color, one.color);

        // The list has one entry, so index 1 is just past its end: the handler reports it and
        // leaves the label as it was.
        handler.BindItem(label, 1);
        EXPECT_EQ(label.text, one.text) << "keeps what it has";
        EXPECT_TRUE(Journal::Has("requested index 1 is larger than 1"));
    }
}

TEST_F(Console, ShowsWhatTheLogSaysOnAnyThread) {
    Log::Info("one");
    Workers::Post([] { Log::Warning("two"); });
    // Without this wait the list could be read before the worker has logged "two".
    Workers::WaitIdle();
    EXPECT_THAT(Lines(), ElementsAre("one", "two"));

    menu->Hide();
    Log::Info("three");
    RunFrames(3);
    Show();
    // Asks only for "three" to be present, so other lines logged around hiding and showing do not
    // matter.
    EXPECT_THAT(Lines(), testing::Contains("three"));
    EXPECT_GT(console.GetList()->list.back().sequenceNumber, 3);
}

TEST_F(Console, ClearsAllOrTheOlderHalf) {
    for (int i = 1; i <= 29; ++i) Log::Info(std::to_string(i));
    Press("Clear half of messages");
    EXPECT_EQ(Status(), "Not enough messages");
    Log::Info("30");
    Log::Info("31");
    // Of 31 messages the older 15 go, which is half rounded down, and 16 stay, from "16" to "31".
    // With 29 the button had refused and removed nothing.
    Press("Clear half of messages");
    EXPECT_EQ(Status(), "Cleared half of messages");
    EXPECT_EQ(console.GetList()->Count(), 16);
    EXPECT_EQ(console.GetList()->list.front().message, "16");

    Press("Clear");
    EXPECT_THAT(Lines(), IsEmpty());
}

TEST_F(Console, CopiesItsMessages) {
    Log::Info("one");
    Log::Error("two");
    Press("Copy to clipboard");
    // A blank line follows each message. The notice "copied 2" is logged too, but it is not part
    // of the copied text.
    EXPECT_EQ(Device::Clipboard(), "one\n\ntwo\n\n");
    EXPECT_THAT(Lines(), ElementsAre("one", "two", "copied 2"));
}

TEST_F(Console, ScrollsToNewLinesUnlessToldOtherwise) {
    for (int i = 0; i < 200; ++i) Log::Info(std::to_string(i));
    EXPECT_EQ(Lines().back(), "199");
    EXPECT_EQ(console.content->Find<panels::ListView>()->Area().Top(), 500) << "fills its place";
    Set("Auto scroll", false);
    // The list now holds 300 messages, yet the last row is still "199": Lines() sees the rows in
    // view, not the whole list.
    for (int i = 200; i < 300; ++i) Log::Info(std::to_string(i));
    EXPECT_EQ(Lines().back(), "199");
}

TEST(ConsoleSwitchedOff, HearsNothing) {
    const ShownMenu shown(R"("generalConfiguration": {"disableTesterGUI": true})");
    // Empties the list first, so that a message from the start-up cannot be mistaken for one heard
    // later.
    shown.menu->console->Clear();
    Log::Info("one");
    EXPECT_EQ(shown.menu->console->GetList()->Count(), 0);
}
