/*
 * Flies bursts of pooled images across a screen and counts them in two ways. Burst builds the
 * areas, the parent and the mover, applies the settings of the test and runs one frame, after
 * which the first burst is under way without a call to Play. Flying finds the images in use, while
 * Made counts every child of the parent, resting ones too, and so shows whether the pool has
 * grown.
 */
#include "game/level/ui/UIParticleMover.h"

#include <gtest/gtest.h>

#include "tests/support/Boards.h"

using namespace engine;

namespace {

/// Bursts of three from the left to the right of a screen.
struct Burst {
    Screen screen;
    UiRect* parent = Element("Particles", screen).Full();
    UIParticleMover* mover;

    template <class Settings>
    explicit Burst(Settings settings) {
        mover = Placed<UIParticleMover>(Element("Mover", screen), [&](UIParticleMover& all) {
            all.startArea = Element("From", screen).At(-300, 0).Size(20, 20).Rect();
            all.endArea = Element("To", screen).At(300, 0).Size(20, 20).Rect();
            all.particlesParent = parent;
            all.particleCount = 3;
            all.poolPrewarm = 5;
            all.useRandomStartDelay = false;
            settings(all);
        });
        RunFrames(1);
    }
    std::vector<UiImage*> Flying() const { return parent->AllBelow<UiImage>(); }
    int Made() const { return parent->Host()->ChildCount(); }
};

}  // namespace

TEST(UIParticleMover, FliesFromOneAreaToTheOther) {
    // Arrived images stay out of the pool here, so that their end position and alpha can still be
    // read.
    Burst burst([](UIParticleMover& all) { all.returnToPoolOnArrive = false; });
    RunFor(0.3);
    ASSERT_EQ(burst.Flying().size(), 3u);
    for (UiImage* image : burst.Flying()) {
        EXPECT_NEAR(image->Area()->AnchorOffset().x, -300, 51);
        EXPECT_EQ(image->color.a, 1);
    }
    RunFor(0.8);
    ASSERT_EQ(burst.Flying().size(), 3u);
    for (UiImage* image : burst.Flying()) {
        // The target is 20 wide, so an image may land up to 10 from its centre; 0.1 is for
        // rounding.
        EXPECT_NEAR(image->Area()->AnchorOffset().x, 300, 10.1f);
        EXPECT_EQ(image->color.a, 0);
    }
    EXPECT_EQ(burst.Made(), 5);
}

TEST(UIParticleMover, ANewBurstEndsTheOldOne) {
    Burst burst([](UIParticleMover&) {});
    RunFor(0.7);
    burst.mover->Play();
    RunFor(0.5);
    EXPECT_EQ(burst.Flying().size(), 3u) << "the old flights would be over by now";
    RunFor(0.7);
    EXPECT_TRUE(burst.Flying().empty());
    // Two bursts of three would need six images. Five are enough because the old flights give
    // theirs back before the new ones take any.
    EXPECT_EQ(burst.Made(), 5);
}

TEST(UIParticleMover, AnImageTakenForAnotherParticleFliesOnce) {
    Burst burst([](UIParticleMover& all) {
        all.poolPrewarm = all.poolHardCap = 2;
        all.particleCount = 4;
    });
    EXPECT_EQ(burst.Flying().size(), 2u);
    RunFor(1.2);
    burst.mover->particleCount = 2;
    burst.mover->Play();
    // Four particles shared two images before. Had one image been returned twice, both new
    // particles would get the same one and a single image would be flying.
    EXPECT_EQ(burst.Flying().size(), 2u) << "each is in the pool once";
    EXPECT_EQ(burst.Made(), 2);
}
