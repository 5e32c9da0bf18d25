#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

namespace {

/// Every test begins on a new phone with an empty world and a clock that only the test moves.
struct FreshWorld : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        engine::World::StartAfresh();
        engine::Clock::ByHand();
    }
    void OnTestEnd(const testing::TestInfo&) override { engine::World::StartAfresh(); }
};

}  // namespace

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshWorld);
    const int result = RUN_ALL_TESTS();
    engine::Workers::Join();
    return result;
}
