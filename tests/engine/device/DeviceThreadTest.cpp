/*
 * Posts calls to the device thread and reads from the journal in which frame, on which thread and
 * in what order they ran. Note writes the entries and Story turns those after a mark into lines.
 * The marks keep entries of earlier work out of the comparison.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/core/Threads.h"
#include "engine/device/DeviceThread.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

void Note(std::string_view text) {
    Journal::Add(Journal::Kind::Device, text);
}

// The hook below is registered for the whole program, so it stays silent until a test switches it
// on.
bool notesFrames = false;
void NoteFrameCalls() {
    if (notesFrames) Note("frame calls");
}
PHASE_HOOK(Phase::Update, NoteFrameCalls);

/// What happened since then, each line with its frame and thread.
std::vector<std::string> Story(uint64_t mark) {
    std::vector<std::string> lines;
    for (const auto& entry : Journal::Since(mark, {Journal::Kind::Device}))
        lines.push_back(std::to_string(entry.frame) + (entry.mainThread ? " main " : " phone ") + entry.text);
    return lines;
}

}  // namespace

TEST(DeviceThread, RunsDueCallsFirstInTheFrameAndTheirPostsInItsDueWork) {
    const auto run = [] {
        const uint64_t mark = Journal::Mark();
        DeviceThread::Post(0.05, [] { Note("late"); });
        DeviceThread::Post(0, [] {
            Note("early");
            MainQueue::Post([] { Note("posted"); });
            // Posted while due calls are running, so it waits for the next frame even with no
            // delay. The main queue post above still runs in this frame, after the frame calls.
            DeviceThread::Post(0, [] { Note("next"); });
        });
        // Due at the same time as "late", and calls with equal times keep the order of posting.
        DeviceThread::Post(0.05, [] { Note("later"); });
        notesFrames = true;
        RunFrames(3);
        notesFrames = false;
        return Story(mark);
    };
    const auto first = run();
    EXPECT_THAT(first,
                testing::ElementsAre("1 phone early", "1 main frame calls", "1 main posted", "2 phone next",
                                     "2 main frame calls", "3 phone late", "3 phone later", "3 main frame calls"));
    World::Restart();
    // The same text again, frame numbers included, so the restart also sets the frame count back.
    EXPECT_EQ(run(), first);
}

TEST(DeviceThread, AFailingCallDoesNotStopTheNext) {
    const uint64_t mark = Journal::Mark();
    // The exception ends in the journal and does not reach RunFrames, so the second call still
    // runs.
    DeviceThread::Post(0, [] { throw std::runtime_error("broken"); });
    DeviceThread::Post(0, [] { Note("still there"); });
    RunFrames(1);
    EXPECT_TRUE(Journal::Has("broken", mark));
    EXPECT_TRUE(Journal::Has("still there", mark));
}

TEST(DeviceThread, ANewProcessHearsNothingOfTheOldOne) {
    const uint64_t mark = Journal::Mark();
    DeviceThread::Post(0.1, [] { Note("old"); });
    // Work delayed on the main side is dropped by the restart just as the device call is.
    RunLater(0.1, [] { Note("old"); });
    World::Restart();
    RunFor(1);
    EXPECT_THAT(Story(mark), testing::IsEmpty());
}
