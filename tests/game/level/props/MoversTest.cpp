/*
 * Checks a mover tied to the run, an obstacle that goes to and fro, and a vehicle's sets of
 * objects and particle colours that depend on level and ground. The first two are judged by
 * position after a known time. The last is driven by two calls, SetCustomParticles for the ground
 * and RefreshObjectsPerLevel for the level, and the test checks that one does not undo the other.
 */
#include <gtest/gtest.h>

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/flow/GameManager.h"
#include "game/level/props/MoveObject.h"
#include "game/level/props/ObjectsPerLevel.h"
#include "game/level/props/ObstacleMove.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Movers, MoveWithTheRun) {
    const struct {
        const char* name;
        std::function<void(MoveObject&)> set;
        float idle, inRun;  ///< metres in a second before the run and in one of it
    } cases[] = {
        {"only in runs", [](MoveObject& mover) { mover.moveOnlyInGameplay = true; }, 0, 2},
        {"always", [](MoveObject& mover) { mover.forceDontWaitingForGameplay = true; }, 2, 2},
        {"once idle, idle for good", [](MoveObject&) {}, 0.04f, 0},
        {"when called", [](MoveObject& mover) { mover.moveOnPlay = true; }, 0, 0},
    };
    // 2 m/s for 50 frames of 0.02 s makes 2 m; the 0.04 m of the third case is a single frame,
    // after which that mover has given up for good.
    for (const auto& way : cases) {
        GameManager::inGameplay = false;
        auto* mover = SceneObject::Create("Mover")->Add<MoveObject>();
        mover->speed = 2;
        mover->moveVector = {0, 0, 5};
        way.set(*mover);
        RunFrames(50);
        EXPECT_NEAR(mover->Position().z, way.idle, 0.001f) << way.name;
        GameManager::inGameplay = true;
        RunFrames(50);
        EXPECT_NEAR(mover->Position().z, way.idle + way.inRun, 0.001f) << way.name;
    }
}

TEST(Movers, ObstacleRestsAtEachEnd) {
    auto* obstacle = SceneObject::Create("Obstacle")->Add<ObstacleMove>();
    obstacle->endPosTrans = SceneObject::Create("End");
    obstacle->endPosTrans->SetPosition({4, 0, 0});
    obstacle->curve = Curve::Linear(0, 0, 1, 1);
    obstacle->intervalTime = 0.5f;
    const auto positionAfter = [obstacle](double seconds) {
        RunFor(seconds);
        return obstacle->Position().x;
    };
    // The three checks fall at 0.5, 1.25 and 2 s: half way out, in the rest of 0.5 s at the far
    // end, and half way back.
    EXPECT_NEAR(positionAfter(0.5), 2, 0.1f);
    EXPECT_NEAR(positionAfter(0.75), 4, 0.1f);
    EXPECT_NEAR(positionAfter(0.75), 2, 0.15f);
}

TEST(Ground, ParticlesTakeItsColoursAndGiveThemBack) {
    using Ground = ObjectsPerLevel::ParticleCustomTypeEnum;
    SceneObject* vehicle = SceneObject::Create("Vehicle");
    // Inactive until the sets are filled, because the component has to find its lists and the
    // original colours when it starts.
    vehicle->SetActive(false);
    auto* sets = vehicle->Add<ObjectsPerLevel>();
    auto* dust = SceneObject::Create("Dust", vehicle)->Add<ParticleSystem>();
    auto* sand = SceneObject::Create("Sand", vehicle)->Add<ParticleSystem>();
    auto* spray = SceneObject::Create("Spray", vehicle)->Add<Trail>();
    spray->gradient = Gradient(Color::Grey);
    dust->startColor = Color::White;
    ObjectsPerLevel::ParticlesColorEnumParams onSand;
    onSand.particleCustomType = Ground::SAND;
    onSand.startColor = Color::Yellow;
    onSand.additionalParticles = {sand};
    ObjectsPerLevel::ParticlesColorParams group;
    group.particles = {dust};
    group.trails = {spray};
    group.colorForEnums = {onSand};
    sets->particlesColorParams = {group};
    ObjectsPerLevel::LevelObjectParameters beach;
    beach.activeOnLevel = "Beach";
    beach.enableObjects = {SceneObject::Create("Surfboard")};
    sets->objectsPerLevel = {beach};
    vehicle->SetActive(true);

    // Additional particles belong to their ground, so the sand is held back until the vehicle is
    // on it.
    EXPECT_FALSE(sand->emitting);
    // The fade takes 1 s. White has a blue of 1 and yellow about 0, so half way through it reads
    // about 0.5.
    sets->SetCustomParticles(Ground::SAND, false, 1, false);
    RunFor(0.5);
    EXPECT_NEAR(dust->startColor.colorMax.b, 0.5f, 0.05f);
    EXPECT_TRUE(sand->emitting);
    RunFor(0.6);
    EXPECT_EQ(dust->startColor.colorMax, Color::Yellow);
    // A trail shows the product of its start colour and its gradient, so the check holds whichever
    // of the two carries the change.
    const auto colorOfSpray = [spray] { return spray->startColor * spray->gradient.Evaluate(0); };
    EXPECT_EQ(colorOfSpray(), Color::Yellow);

    // Level names match regardless of case: "BEACH" finds the set for "Beach".
    sets->RefreshObjectsPerLevel("BEACH");
    EXPECT_TRUE(beach.enableObjects[0]->IsActive());
    EXPECT_EQ(dust->startColor.colorMax, Color::Yellow) << "still on sand";
    // A level without a set of its own switches the objects of the other level off.
    sets->RefreshObjectsPerLevel("Hills");
    EXPECT_FALSE(beach.enableObjects[0]->IsActive());

    // The second argument now asks for the way back, and a fade of 0 s takes effect within the
    // call, as no frame runs before the checks.
    sets->SetCustomParticles(Ground::SAND, true, 0, false);
    EXPECT_EQ(dust->startColor.colorMax, Color::White);
    EXPECT_EQ(colorOfSpray(), Color::Grey);
    EXPECT_FALSE(sand->emitting);
}
