/*
 * Moves a target around a fixed camera and checks where its marker lands on the screen and how
 * visible it is. Marked builds both for one follow mode, and PlaceFor moves the target and reads
 * the marker one frame later. The modes differ in what happens outside the picture: the marker
 * stops at the edge, leaves with its point, or appears only then. The last test adds an animator
 * that reads the marker's state to fade and shrink a separate picture.
 */
#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/ui/UiGroup.h"
#include "game/delivery/garbage/UIFollowerVisibilityAnimator.h"
#include "game/delivery/garbage/UIWorldTargetFollower.h"
#include "tests/support/Boards.h"

using namespace engine;
using FollowMode = UIWorldTargetFollower::FollowMode;

namespace {

/// A camera at the origin that looks along z, and a marker of 100 pixels on a screen of 1080 x 1920.
struct Marked {
    Screen screen;
    Camera* camera = SceneObject::Create("Eye")->Add<Camera>();
    SceneObject* target = SceneObject::Create("Target");
    UIWorldTargetFollower* marker;

    explicit Marked(FollowMode mode) {
        marker = Placed<UIWorldTargetFollower>(Element("Marker", screen).Size(100, 100), [&](auto& follower) {
            follower.mode = mode;
            follower.worldCamera = camera;
            follower.target = target;
            // Only the left side gets a padding, so that the two limits differ. Half of 1080 less
            // half of the marker is 490 on the right; 10 more are taken off on the left, which
            // gives -480.
            follower.screenPadding.left = 10;
        });
    }
    /// Where the marker stands, from the middle of the screen.
    Vector2 PlaceFor(const Vector3& point) const {
        target->SetPosition(point);
        // The marker follows its target in the update, so its place is right only after a frame.
        RunFrames(1);
        return UiRect::Of(marker->Host())->AnchorOffset();
    }
    float Alpha() const { return marker->Get<UiGroup>()->alpha; }
};

}  // namespace

TEST(WorldMarker, StaysOnTheScreen) {
    const Marked world(FollowMode::FollowClampedToScreen);
    struct Case {
        Vector3 point;
        Vector2 place;
    };
    // Points behind the camera are covered too: one far to the right still goes to the right edge,
    // while one straight behind has no side and stays near the middle.
    for (const Case& one : {Case{{0, 0, 10}, {0, 0}}, Case{{-1000, 0, 10}, {-480, 0}}, Case{{1000, 0, 10}, {490, 0}},
                            Case{{1000, 0, -10}, {490, 0}}, Case{{0, 0, -10}, {0, 1}}}) {
        const Vector2 place = world.PlaceFor(one.point);
        EXPECT_NEAR(place.x, one.place.x, 0.1f);
        EXPECT_NEAR(place.y, one.place.y, 0.1f);
    }
}

TEST(WorldMarker, PointsToTheSideOfWhatIsBehind) {
    const Marked world(FollowMode::FollowClampedToScreen);
    world.marker->isAtEdgeWhenBehind = true;
    // Only 2 to the side at a depth of 10, and yet at the edge: with the flag set the side alone
    // counts, not how far out the point lies.
    EXPECT_NEAR(world.PlaceFor({2, 0, -10}).x, 490, 1);
    EXPECT_NEAR(world.PlaceFor({-2, 0, -10}).x, -480, 1);
}

TEST(WorldMarker, LeavesTheScreenWithItsPoint) {
    const Marked world(FollowMode::FollowCanLeaveScreen);
    EXPECT_LT(world.PlaceFor({-1000, 0, 10}).x, -1000);
    EXPECT_EQ(world.Alpha(), 1);
    // A point behind the camera has no place on the screen, so this mode hides the marker through
    // its alpha.
    world.PlaceFor({0, 0, -10});
    EXPECT_EQ(world.Alpha(), 0);
}

TEST(WorldMarker, ShowsOnlyWhatIsOutOfView) {
    const Marked world(FollowMode::ShowOnlyWhenTargetOffscreen);
    world.target->SetPosition({0, 0, 10});
    RunFor(0.2);
    EXPECT_EQ(world.Alpha(), 0);
    EXPECT_FALSE(world.marker->Get<UiGroup>()->blocksInput);
    world.target->SetPosition({1000, 0, 10});
    RunFrames(3);
    // The alpha grows by 8 a second: three frames of 0.02 seconds make 0.48.
    EXPECT_NEAR(world.Alpha(), 3 * 0.02f * 8, 0.001f);
    // Input is blocked as soon as the marker begins to appear, not when it is fully visible.
    EXPECT_TRUE(world.marker->Get<UiGroup>()->blocksInput);
}

TEST(WorldMarker, ShrinksWhileItsPointIsHidden) {
    const Marked world(FollowMode::FollowClampedToScreen);
    const Element picture("Picture", world.screen);
    auto* animator = picture.Rect()->Host()->Add<UIFollowerVisibilityAnimator>();
    animator->follower = world.marker;
    animator->rectTransform = picture.Rect();
    animator->canvasGroup = picture.Rect()->Host()->Add<UiGroup>();
    world.target->SetPosition({0, 0, -10});
    // The change is gradual, so there is ample time for size and alpha to arrive at their final
    // values.
    RunFor(6);
    EXPECT_EQ(picture.Rect()->Height(), 60);
    EXPECT_FLOAT_EQ(animator->canvasGroup->alpha, 0.35f);
}
