/*
 * Checks how character controllers climb, slide, stop and report what they touch. A small
 * component moves its controller once per update by a set speed and collects the names of what it
 * hit; the tests change that speed, run frames and read place, ground state and names. Loops over
 * several cases destroy their runner and run a frame before the next one starts.
 */
#include <gtest/gtest.h>

#include "engine/physics/CharacterController.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct Walker : Component {
    Vector3 speed;
    std::set<std::string> hits;
    void OnUpdate() override {
        // Names last from one update to the next, so a test sees just the latest contacts.
        hits.clear();
        // The steady 3 downwards keeps the walker pressed to the floor, which is how it finds its
        // ground. The factor 0.02 turns a speed into the way for one frame.
        Get<CharacterController>()->Move((speed + Vector3::Down * 3) * 0.02f);
    }
    void OnControllerHit(Collider& other) override { hits.insert(other.ObjectName()); }
};

Walker* Runner(const char* name, const Vector3& at, const Vector3& speed) {
    SceneObject* object = Thing(name).At(at.x, at.y, at.z).Place();
    object->Add<CharacterController>();
    auto* walker = object->Add<Walker>();
    walker->speed = speed;
    return walker;
}

}  // namespace

TEST(CharacterControllers, ClimbStepsAndSlopesUpToTheirLimits) {
    Ground();
    struct Case {
        const char* name;
        float height, slope;
        bool isClimbed;
    };
    for (const Case& test : {Case{"low step", 0.3f, 0, true},
                             {"high step", 0.4f, 0, false},
                             {"gentle slope", 0, 30, true},
                             {"steep slope", 0, 60, false}}) {
        SceneObject* obstacle = Thing("Obstacle").At(0, 0, 2).Place();
        // The top of the shape lies at the given height and its front edge on the obstacle's
        // origin, so the turn below tilts the top about that edge.
        Thing("Shape", obstacle).Box(10, 1, 10, {0, test.height - 0.5f, 5}).Place();
        obstacle->SetAngles({-test.slope, 0, 0});
        const Walker* walker = Runner("Runner", {0, 1.1f, 0}, {0, 0, 4});
        RunFor(1.8);
        // On flat ground the walker stands at about 1. The low step lifts it to about 1.3, so 1.25
        // separates climbed from blocked.
        EXPECT_EQ(walker->Position().y > 1.25f, test.isClimbed)
            << test.name << " " << walker->Position().y << " " << walker->Position().z;
        Destroy(obstacle);
        Destroy(walker->Host());
        RunFrames(1);
    }
}

TEST(CharacterControllers, SlideAlongWallsAndKnowTheirGround) {
    Ground();
    Thing("Wall").At(0, 2, 5).Turned(0, 45, 0).Box(20, 4, 1).Place();
    const Walker* walker = Runner("Runner", {0, 1.1f, 0}, {0, 0, 4});
    RunFor(0.5);
    const auto* controller = walker->Get<CharacterController>();
    EXPECT_TRUE(controller->IsGrounded());
    EXPECT_NEAR(controller->Velocity().z, 4, 0.01f);
    EXPECT_NEAR(walker->Position().y, 1, 0.05f);
    RunFor(2);
    // The walker only ever runs along z, so any way along x comes from the slanted wall.
    EXPECT_GT(std::fabs(walker->Position().x), 1);
    EXPECT_EQ(walker->hits, (std::set<std::string>{"Ground", "Wall"}));
    walker->Host()->SetPosition({0, 30, 0});
    RunFrames(2);
    EXPECT_FALSE(controller->IsGrounded());
}

TEST(CharacterControllers, GoOnAlongAWallHoweverTheyCameToIt) {
    Ground();
    Thing("Wall").At(1, 2, 20).Box(0.2f, 4, 600).Place();
    for (const float aside : {0.05f, 0.1f, 0.2f})
        for (const float pressed : {1.0f, 3.0f}) {
            Walker* walker = Runner("Runner", {0, 1.1f, 0}, {3, 0, 5});
            RunFor(0.5);
            // After running into the wall the walker leans on it lightly, then ten times more
            // lightly, then firmly. None of this may cost it forward speed: 4 for one second must
            // still give about 4.
            walker->speed = {aside, 0, 7};
            RunFor(1);
            walker->speed.x /= 10;
            RunFor(0.5);
            walker->speed = {pressed, 0, 4};
            const float before = walker->Position().z;
            RunFor(1);
            EXPECT_NEAR(walker->Position().z - before, 4, 0.2f) << aside << " " << pressed;
            Destroy(walker->Host());
            RunFrames(1);
        }
}

TEST(CharacterControllers, TwoThatTouchBothReportIt) {
    Ground();
    const Walker *a = Runner("A", {0, 1.1f, 0}, {0, 0, 3}), *b = Runner("B", {0, 1.1f, 4}, {});
    RunFor(2);
    EXPECT_TRUE(a->hits.contains("B"));
    // B only presses downwards and never runs into anything itself, so its report comes from A's
    // move.
    EXPECT_TRUE(b->hits.contains("A"));
    EXPECT_LT(a->Position().z, 3.1f);
}

TEST(CharacterControllers, StopFreeBodiesWithoutBeingPushed) {
    Ground();
    const Walker* walker = Runner("Runner", {0, 1.1f, 0}, {});
    SceneObject* ball = Thing("Ball").At(0, 1, 5).Ball(0.4f).Dynamic().Weightless().Place();
    ball->Get<Body>()->SetVelocity({0, 0, -8});
    RunFor(2);
    // Unstopped, the ball would be at 5 - 8 * 2 = -11. It has to stay in front of the walker, who
    // must not give way.
    EXPECT_GT(ball->Position().z, 0.8f);
    EXPECT_NEAR(walker->Position().z, 0, 0.01f);
}
