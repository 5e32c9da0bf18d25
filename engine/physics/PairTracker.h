#pragma once
#include <algorithm>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

enum class PairCall { Enter, Stay, Exit };

/// Remembers which pairs touch and tells, step by step, which ones came, stayed and parted.
///
/// `Thing` is a class of colliders with `Id()`, `PairIgnored(a, b)` and `Stint()`: a number that changes each time the
/// collider joins or leaves the simulation. A pair whose stint is over ends without a call and comes afresh.
/// `Detail` is what the calls tell about the pair.
template <class Thing, class Detail>
class PairTracker {
public:
    /// The two touch in this step. A pair added twice counts once, with its first detail.
    /// Pairs that nobody hears of are remembered only.
    void Add(Thing& a, Thing& b, bool isHeard, Detail detail = {}) {
        Thing &first = a.Id() < b.Id() ? a : b, &second = a.Id() < b.Id() ? b : a;
        now.push_back({uint64_t(first.Id()) << 32 | second.Id(), &first, &second, first.Stint(), second.Stint(),
                       isHeard, std::move(detail)});
    }

    /// All pairs of the step are added. A missing pair that `rests(a, b)` is kept as it was, without calls.
    template <class Rests>
    void EndStep(Rests rests) {
        std::ranges::stable_sort(now, {}, &Pair::key);
        now.erase(std::ranges::unique(now, {}, &Pair::key).begin(), now.end());
        came.clear(), stayed.clear(), parted.clear();

        const size_t count = now.size();
        size_t i = 0;
        for (Pair& old : last) {
            for (; i < count && now[i].key < old.key; ++i) Note(came, now[i]);
            if (i < count && now[i].key == old.key) {
                Note(now[i].IsSameStint(old) ? stayed : came, now[i]);
                ++i;
            } else if (old.IsThere()) {
                if (rests(*old.first, *old.second))
                    now.push_back(std::move(old));
                else
                    Note(parted, old);
            }
        }
        for (; i < count; ++i) Note(came, now[i]);

        if (now.size() > count) std::ranges::sort(now, {}, &Pair::key);
        std::swap(last, now);
        now.clear();
    }

    /// Calls `tell(call, first, second, detail)`: all that came, then stayed, then parted, each in order of creation.
    /// A handler may change anything: who is gone, switched off or ignored by then is passed over.
    template <class Tell>
    void Deliver(Tell tell) {
        const auto tellAll = [&](PairCall call, std::vector<Pair>& pairs) {
            for (const Pair& pair : pairs)
                if (pair.IsThere() && !Thing::PairIgnored(*pair.first, *pair.second))
                    tell(call, *pair.first, *pair.second, pair.detail);
            pairs.clear();
        };
        tellAll(PairCall::Enter, came);
        tellAll(PairCall::Stay, stayed);
        tellAll(PairCall::Exit, parted);
    }

private:
    struct Pair {
        uint64_t key;  ///< sorts by creation
        Ref<Thing> first, second;
        uint32_t firstStint, secondStint;
        bool isHeard;
        Detail detail;

        bool IsSameStint(const Pair& o) const { return firstStint == o.firstStint && secondStint == o.secondStint; }
        bool IsThere() const {
            const Thing *a = first, *b = second;
            return a && b && a->Stint() == firstStint && b->Stint() == secondStint;
        }
    };

    static void Note(std::vector<Pair>& calls, const Pair& pair) {
        if (pair.isHeard) calls.push_back(pair);
    }

    std::vector<Pair> last, now;  ///< sorted by key when complete
    std::vector<Pair> came, stayed, parted;
};

}  // namespace engine
