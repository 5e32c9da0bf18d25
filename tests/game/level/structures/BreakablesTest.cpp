/*
 * Drives a vehicle or loose bodies into breakable things and checks what comes loose, what stays
 * and what is scored. Most tests take a StartedRun for the vehicle, build the target from Thing,
 * set a velocity or position and let frames pass. The wagon test switches GameManager::inGameplay
 * by hand instead, and the flat brick uses 2D bodies. Whether a piece has broken off is mainly
 * read from its body being kinematic or not.
 */
#include <gtest/gtest.h>

#include "engine/physics2d/Body2D.h"
#include "engine/physics2d/Collider2D.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/filming/SlowMotionCamera.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/level/structures/BuildingFloorsController.h"
#include "game/level/structures/LevelShatterObstacle.h"
#include "game/level/structures/OctagonBlendshapeHole.h"
#include "game/level/structures/WagonPart.h"
#include "game/level/structures/WallBrick2D.h"
#include "game/level/structures/WallController.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

// With no shards the obstacle gets the kinematic body itself and so serves as its own shard. The
// component is added last, when the bodies it works on are there.
LevelShatterObstacle* Obstacle(float x, float z, int shards) {
    SceneObject* object = Thing("Obstacle").At(x, 0, z).Box(2, 2, 1).Trigger().Place();
    for (int i = 0; i < shards; ++i) Thing("Shard", object).At(0, float(i), 0).Box(1, 1, 1).Trigger().Kinematic();
    if (!shards) object->Add<Body>()->kinematic = true;
    return object->Add<LevelShatterObstacle>();
}

// Looks at the first body found, which for an obstacle without shards is its own. A loose piece
// needs both changes: a body that moves and a collider that is solid.
bool IsLoose(const LevelShatterObstacle* obstacle) {
    const auto* body = obstacle->Below<Body>();
    return !body->kinematic && !body->Get<Collider>()->isTrigger;
}

}  // namespace

TEST(Breakables, ObstacleTakesItsRelatedOnesAlongAndScoresOnce) {
    const StartedRun run;
    auto* score = SceneObject::Create("Score")->Add<PointsManager>();
    // Points of all types are switched on at a factor of 100, so that a second scoring would show
    // as another hundred.
    score->enabledPointsType.fill(true);
    score->pointsToCoinsFactor.fill(100);
    LevelShatterObstacle *first = Obstacle(0, 10, 3), *second = Obstacle(10, 10, 2), *single = Obstacle(20, 10, 0);
    // The first and the single one name each other. Breaking must end in spite of this circle, and
    // the others stand 10 and 20 m aside, where the vehicle does not come.
    first->relatedShatterObjects = {second, single};
    single->relatedShatterObjects = {first};
    Body* crate = Thing("Crate").At(3, 0, 15).Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>();
    RunFrames(1);
    run.body->SetVelocity({0, 0, 20});
    RunFor(0.6);
    for (const LevelShatterObstacle* obstacle : {first, second, single}) EXPECT_TRUE(IsLoose(obstacle));
    EXPECT_FALSE(first->Get<Collider>()->IsEnabled());
    EXPECT_TRUE(single->Get<Collider>()->IsEnabled()) << "it is its own shard";
    EXPECT_GT(crate->Velocity().z, 1) << "blown away ahead";
    const int points = PointsManager::Instance()->currentPoints[size_t(PointsManager::PointsType::hit)];
    // Three obstacles broke, yet the sum has no room for a second hundred.
    EXPECT_GE(points, 100);
    EXPECT_LE(points, 105);
}

TEST(Breakables, WallFliesOnWithTheVehicleWhenAMarkedBodyComes) {
    const StartedRun run;
    SceneObject *whole = SceneObject::Create("Whole"), *bricks = SceneObject::Create("Bricks");
    Body* brick = Thing("Brick", bricks).At(0, 0, 12).Box(1, 1, 1).Kinematic().Place()->Get<Body>();
    auto* wall = Thing("Wall").At(0, 0, 10).Box(9, 9, 1).Place()->Add<WallController>();
    wall->noShutterParent = whole;
    wall->shutterParent = bricks;
    wall->addVehicleVelocity = true;
    RunFrames(2);
    EXPECT_FALSE(bricks->IsActive());
    run.body->SetVelocity({0, 0, 20});
    // A plain dynamic body inside the wall must leave it whole; what counts is the
    // AffectOnKinematicRigids on the next one.
    Thing("Stone").At(0, 0, 10).Box(1, 1, 1).Dynamic().Weightless();
    RunFrames(2);
    EXPECT_TRUE(whole->IsActive()) << "not marked";
    Thing("Marked").At(3, 0, 10).Box(1, 1, 1).Dynamic().Weightless().Place()->Add<AffectOnKinematicRigids>();
    RunFrames(2);
    EXPECT_FALSE(whole->IsActive());
    // The marked body stands still, so this speed can only come from the vehicle's 20, which
    // addVehicleVelocity passes on.
    EXPECT_GT(brick->Velocity().z, 15);
}

TEST(Breakables, WagonLosesPartsInARunOnlyAndNotToWhatTouchedThemBefore) {
    GameManager::inGameplay = false;
    SceneObject* wagon = SceneObject::Create("Wagon");
    auto* part = Thing("Part", wagon).Box(1, 1, 1).Kinematic().Place()->Add<WagonPart>();
    // The crate overlaps the part before the run begins, and that contact marks it as something
    // the part is used to.
    SceneObject* crate = Thing("Crate").At(0.5f, 0, 0).Box(1, 1, 1).Place();
    RunFrames(3);
    GameManager::inGameplay = true;
    crate->SetPosition({50, 0, 0});
    RunFrames(3);
    // It comes back during the run as a new contact, but the part still has to hold.
    crate->SetPosition({0.5f, 0, 0});
    RunFrames(3);
    EXPECT_EQ(part->Host()->Parent(), wagon);
    // The gate was never near the part before, so its touch tears the part off: it loses its
    // parent and its body starts to move.
    Thing("Gate").At(0, 0.5f, 0).Box(1, 1, 1);
    RunFrames(3);
    EXPECT_FALSE(part->Host()->Parent());
    EXPECT_FALSE(part->Get<Body>()->kinematic);
}

TEST(Breakables, FlatBrickLetsTheCarThroughAWhileAfterATouch) {
    SceneObject* brick = Thing("Brick").Place();
    brick->Add<BoxCollider2D>();
    brick->Add<WallBrick2D>();
    SceneObject* car = Thing("Car").At(0, 3, 0).Layer(Layers::Number("car2D")).Place();
    car->Add<BoxCollider2D>();
    car->Add<Body2D>();
    RunFor(1.2);
    // The car has landed and rests one unit above the brick's centre, so the brick is solid at
    // first.
    EXPECT_NEAR(car->Position().y, 1, 0.1f);
    RunFor(3);
    EXPECT_LT(car->Position().y, -1);
}

TEST(Breakables, PanelStopsOnlyAVehicleWithoutUpgrades) {
    for (const int level : {0, 1}) {
        const StartedRun run;
        CarParameterManager::Instance()->SetTiresUpgradeIndexPerLevel(level);
        // Two boxes of the same size lie in one place: the trigger notices the vehicle and the
        // solid one can stop it.
        SceneObject* object = Thing("Panel").At(0, 0, 10).Box(9, 9, 0.5f).Trigger().Box(9, 9, 0.5f).Place();
        auto* figure = object->Add<FigureRenderer>();
        object->Add<OctagonBlendshapeHole>();
        RunFrames(1);
        run.body->SetVelocity({0, 0, 10});
        // Unhindered, the vehicle would cover 15 m, enough to pass the panel at 10.
        RunFor(1.5);
        if (level) {
            EXPECT_GT(run.body->Position().z, 12);
            EXPECT_FLOAT_EQ(figure->ShapeWeight(1), 100);
        } else {
            // Without upgrades the vehicle stays in front and the panel is merely dented, which
            // shows in shape 0; with one it goes through and shape 1 is fully set.
            EXPECT_LT(run.body->Position().z, 10);
            EXPECT_GE(figure->ShapeWeight(0), 18);
            EXPECT_LE(figure->ShapeWeight(0), 26);
        }
        // The loop builds a second run, which must not meet the first panel or vehicle. This has
        // to follow the last use of figure and run.body, since their objects belong to the world
        // that is cleared.
        World::StartAfresh();
        Clock::ByHand();
    }
}

TEST(Breakables, BuildingsGetInsidesWhileThereAreSome) {
    const StartedRun run;
    SceneObject* inside = SceneObject::Create("Inside");
    inside->SetActive(false);
    auto* buffer = SceneObject::Create("Insides")->Add<BuildingsInsideBuffer>();
    // The first list is empty and the second holds a single inside, the one that a house takes.
    buffer->insidesBuffer = {{}, {{inside}}};
    SceneObject* rig = SceneObject::Create("Camcorder");
    SceneObject::Create("Lens", rig)->Add<Camera>();
    auto* camcorder = rig->Add<SlowMotionCamera>();
    SceneObject* hud = SceneObject::Create("HUD");
    camcorder->slowMotionCameraHud = hud;
    for (auto* text : {&camcorder->slowMotionCameraTimerTxt, &camcorder->slowMotionCameraDateTxt})
        *text = SceneObject::Create("Text", hud)->Add<UiText>();
    for (auto* icon : {&camcorder->slowMotionCameraRecIcon, &camcorder->batteryEmpty})
        *icon = SceneObject::Create("Icon", hud)->Add<UiImage>();
    for (const float z : {10.0f, 30.0f})
        Thing("House").At(0, 0, z).Box(9, 9, 1).Trigger().Place()->Add<BuildingFloorsController>()->myBuildingType =
            BuildingType::house;
    RunFrames(1);
    run.body->SetPosition({0, 0, 10});
    RunFrames(2);
    EXPECT_TRUE(inside->IsActive());
    // The inside is moved to the house that was entered, and the slow motion begins with it.
    EXPECT_EQ(inside->Position(), Vector3(0, 0, 10));
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.33f);
    run.body->SetPosition({0, 0, 30});
    // The second house finds the buffer used up and must not take the inside away from the first.
    RunFrames(4);
    EXPECT_EQ(inside->Position(), Vector3(0, 0, 10)) << "there is only one";
}
