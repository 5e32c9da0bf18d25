/*
 * Checks a pool that lends out a fixed number of copies of an effect and takes them back when they
 * have ended. The fixture builds the first effect by hand and hands it to the maker, and the test
 * then fills the pool, overfills it and waits for it to empty.
 */
#include <gtest/gtest.h>

#include "game/level/particles/EffectMaker.h"
#include "tests/support/Boards.h"

using namespace engine;
using Effects::Effect;
using Effects::EffectMaker;
using Effects::EffectTypeEnum;

namespace {

/// A splash of half a second, three times.
struct EffectPool : testing::Test {
    SceneObject* group = SceneObject::Create("Effects");
    Effect* first = SceneObject::Create("Splash", group)->Add<Effect>();
    EffectMaker* maker = nullptr;

    EffectPool() {
        auto* drops = first->Host()->Add<ParticleSystem>();
        drops->Stop();
        drops->loop = false;
        drops->duration = 0.1f;
        // Five particles at the start that live 0.4 s, after an emission of 0.1 s at most.
        drops->bursts = {{0, 5}};
        drops->lifetime = {0.4f, 0.4f};
        first->particles = {drops};
        first->positionOffset = {0, 1, 0};
        maker = Placed<EffectMaker>(SceneObject::Create("Maker"), [&](EffectMaker& all) {
            // The 3 counts the first effect too, so two copies join it in the group.
            all.effects = {{first, 3}};
        });
    }
    bool AreFree(int count) const { return maker->CanShow(EffectTypeEnum::WaterSplash, count); }
    void Splash(float x) const { maker->Show(EffectTypeEnum::WaterSplash, {x, 0, 0}); }
};

}  // namespace

TEST_F(EffectPool, LendsTheFirstFreeOneUntilItHasEnded) {
    EXPECT_EQ(group->ChildCount(), 3);
    EXPECT_TRUE(AreFree(3));
    Splash(1);
    EXPECT_EQ(first->Position(), Vector3(1, 1, 0));
    EXPECT_FALSE(AreFree(3));
    // 2 and 3 take the last two effects, and 4 finds none free and is dropped.
    for (float x : {2, 3, 4}) Splash(x);
    // With the pool used up, even a request for 0 is refused.
    EXPECT_FALSE(AreFree(0));
    EXPECT_EQ(group->Child(2)->Position().x, 3);  // the fourth call took none away
    first->Reset(true);
    EXPECT_TRUE(first->IsUsed());
    // At 0.3 s the splashes are still out; at 0.7 s their half second is over and the three are
    // free again.
    RunFor(0.3);
    EXPECT_FALSE(AreFree(1));
    RunFor(0.4);
    EXPECT_TRUE(AreFree(3));
}
