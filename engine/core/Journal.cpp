/*
 * Keeps a numbered, mutex-guarded queue of entries in memory. Add stamps each entry with the next
 * number, the frame count and whether it came from the main thread. A reader takes a number from
 * Mark and later passes it to Since or Has to see just what was added after it.
 */
#include "engine/core/Journal.h"

#include <algorithm>
#include <deque>
#include <mutex>

#include "engine/core/Clock.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

namespace engine {

namespace {
constexpr size_t Kept = 10000;
struct Record {
    std::mutex lock;
    std::deque<Journal::Entry> entries;
    uint64_t last = 0;
};
// Never deleted, so code that runs during static destruction can still add entries.
Record& TheRecord() {
    static auto* record = new Record;
    return *record;
}
}  // namespace

void Journal::Add(Kind kind, std::string_view text) {
    Record& record = TheRecord();
    std::lock_guard guard(record.lock);
    record.entries.push_back({++record.last, kind, std::string(text), Clock::FrameCount(), IsMainThread()});
    // Entry 10,001 pushes out entry 1, so Since(0) then begins at number 2.
    if (record.entries.size() > Kept) record.entries.pop_front();
}

uint64_t Journal::Mark() {
    Record& record = TheRecord();
    std::lock_guard guard(record.lock);
    return record.last;
}

std::vector<Journal::Entry> Journal::Since(uint64_t mark, std::initializer_list<Kind> kinds) {
    Record& record = TheRecord();
    std::lock_guard guard(record.lock);
    std::vector<Entry> found;
    for (const Entry& entry : record.entries)
        if (entry.number > mark && (kinds.size() == 0 || std::ranges::find(kinds, entry.kind) != kinds.end()))
            found.push_back(entry);
    return found;
}

bool Journal::Has(std::string_view part, uint64_t mark) {
    Record& record = TheRecord();
    std::lock_guard guard(record.lock);
    return std::ranges::any_of(record.entries, [&](const Entry& entry) {
        return entry.number > mark && entry.text.find(part) != std::string::npos;
    });
}

void Journal::Clear() {
    Record& record = TheRecord();
    std::lock_guard guard(record.lock);
    // `last` keeps counting, so marks taken before the clearing stay valid for later entries.
    record.entries.clear();
}
RESTART_HOOK(RestartStage::NewPhone, Journal::Clear);

}  // namespace engine
