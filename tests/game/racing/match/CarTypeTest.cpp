/*
 * Tests a single vehicle on pieces of road that the test lays and names as current or next.
 * `DriveOn` sets the road, starts the game and enables the vehicle; from then on running frames
 * bring its speed and height to what the piece asks for. Where the vehicle comes to other ground,
 * the test calls `RefreshChunkParameters` itself. Taking a vehicle off the road, making a copy the
 * opponent and the shadow are covered as well.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/match/CameraFollow.h"
#include "game/racing/match/CarShadow.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkTypeController.h"
#include "tests/support/Boards.h"

using namespace engine;

/// One vehicle on pieces of road of 100 m, without a race that is run.
struct MatchRace {
    CarTypeController* race = SceneObject::Create("Race")->Add<CarTypeController>();
    ChunkTypeController* road = SceneObject::Create("Road")->Add<ChunkTypeController>();
    CarType* car = Add("Car");

    // Switched off so that its updates don't run a race around the vehicle.
    MatchRace() { race->SetEnabled(false); }

    /// `speed` and `height` of every vehicle on it.
    static ChunkType* Piece(float from, float speed, float height = 0) {
        auto* piece = SceneObject::Create("Piece")->Add<ChunkType>();
        piece->startAnchor = SceneObject::Create("Start", piece->Host());
        piece->endAnchor = SceneObject::Create("End", piece->Host());
        piece->startAnchor->SetPosition({from, 0, 0});
        piece->endAnchor->SetPosition({from + 100, 0, 0});
        piece->vehicleParams = {{CarTypeEnum::Mustang, {}, {}, speed, height}};
        return piece;
    }
    CarType* Add(const char* name) const {
        SceneObject* root = SceneObject::Create(name, race->Host());
        return Placed<CarType>(root, [&](CarType& vehicle) {
            vehicle.rotateTrans = SceneObject::Create("Body", root);
            vehicle.wheelTrans = {SceneObject::Create("Wheel", vehicle.rotateTrans)};
            // Hangs 1 m below the wheel, the distance that `GetWheelParticlePos` has to show in
            // `TakesThePlaceOfAnother`.
            SceneObject::Create("Dust", vehicle.wheelTrans[0])->SetLocalPosition({0, -1, 0});
        });
    }
    void DriveOn(ChunkType* now, ChunkType* next = nullptr) const {
        // The road has to be known first: the vehicle judges it within the calls below, and
        // `DrivesAsFastAsTheRoadFits` finds the event already raised when this returns.
        road->CurrentChunk = now;
        road->NextChunk = next;
        car->StartGame();
        car->Enable({}, {}, 0);
    }
};

TEST(CarType, DrivesAsFastAsTheRoadFits) {
    const MatchRace scene;
    int fits = 0, misfits = 0;
    scene.car->OnCorrectChunkEvent.Subscribe([&] { ++fits; });
    scene.car->OnWrongChunkEvent.Subscribe([&] { ++misfits; });
    ChunkType* mud = MatchRace::Piece(0, 0.5f);
    ChunkType* tarmac = MatchRace::Piece(100, 1);
    scene.DriveOn(mud, tarmac);
    EXPECT_EQ(misfits, 1);
    RunFrames(10);
    EXPECT_GT(scene.car->rotateTrans->LocalAngles().z, 0) << "leans back as it speeds up";
    RunFor(3);
    // Road speed 0.5 gives 5 and road speed 1 gives 10, so a vehicle that fits drives at 10.
    EXPECT_NEAR(scene.car->Velocity, 5, 0.02f);

    // 7 m before the end of the mud, with the tarmac passed as the next piece, the vehicle is
    // already judged by the tarmac.
    scene.car->SetLocalPosition({93, 0, 0});
    scene.car->RefreshChunkParameters(mud, nullptr, tarmac);
    EXPECT_EQ(fits, 1) << "the next road counts already";
    RunFor(3);
    EXPECT_NEAR(scene.car->Velocity, 10, 0.02f);

    scene.car->EndGame();
    RunFor(4);
    EXPECT_FALSE(scene.car->IsEnabled());
    EXPECT_TRUE(scene.car->Host()->IsActiveSelf()) << "stands there";
}

TEST(CarType, SinksWhereItDoesNotFit) {
    const struct {
        float speed;
        bool isFalling;
    } cases[]{{0.5f, true}, {1, false}};
    for (const auto& [speed, isFalling] : cases) {
        const MatchRace scene;
        scene.DriveOn(MatchRace::Piece(0, speed, -2));
        // Metres sunk in each span of four frames. Heights of -0.1, -0.3 and -0.6 would give drops
        // of 0.1, 0.2 and 0.3: growing drops mean a fall that speeds up, expected of the misfit
        // alone.
        float drops[3], height = 0;
        for (float& drop : drops) {
            RunFrames(4);
            drop = height - scene.car->LocalPosition().y;
            height = scene.car->LocalPosition().y;
        }
        EXPECT_EQ(drops[1] > drops[0] && drops[2] > drops[1], isFalling) << speed;
        RunFor(5);
        EXPECT_FLOAT_EQ(scene.car->LocalPosition().y, -2);
        // The vehicle hangs below the race object and goes with it; two frames let the removal
        // happen before the next case builds its own.
        DestroyAfter(scene.road->Host(), 0);
        DestroyAfter(scene.race->Host(), 0);
        RunFrames(2);
    }
}

TEST(CarType, StandsStraightAgainWhereItFits) {
    const MatchRace scene;
    auto* shake = SceneObject::Create("Hull", scene.car->Host())->Add<AnimatedObject>();
    shake->useRotation = true;
    shake->rotationCurveAdd = Curve::Linear(0, 0, 10, 90);
    // Ten seconds keep the shake running well past the 2 s waited, so the angle of 0 comes from
    // the refresh and not from the animation's end.
    shake->SetAnimDuration(10);
    scene.car->wrongChunkAnims = {shake};
    ChunkType* tarmac = MatchRace::Piece(100, 1);
    scene.DriveOn(MatchRace::Piece(0, 0.5f), tarmac);
    RunFor(2);
    EXPECT_GT(shake->Host()->LocalAngles().z, 1);
    scene.car->RefreshChunkParameters(tarmac, nullptr, nullptr);
    EXPECT_EQ(shake->Host()->LocalAngles().z, 0);
}

TEST(CarType, TakesThePlaceOfAnother) {
    const Boards boards{};
    const MatchRace scene;
    auto* camera = SceneObject::Create("Rig")->Add<CameraFollow>();
    CarType* next = scene.Add("Next");
    next->Disable(true);
    EXPECT_FALSE(next->Host()->IsActiveSelf()) << "also when it never was on the road";
    const Quaternion tilt = Quaternion::Euler(0, 0, 5);
    next->Enable({7, 0, 0}, tilt, 3);
    EXPECT_TRUE(next->Host()->IsActiveSelf());
    EXPECT_EQ(next->Rotation(), tilt);
    EXPECT_EQ(camera->target, next->Host());
    EXPECT_EQ(next->GetWheelParticlePos(0) - next->wheelTrans[0]->Position(), Vector3(0, -1, 0));
    // There is one wheel, so index 1 is past the end and has to yield zero.
    EXPECT_EQ(next->GetWheelParticlePos(1), Vector3::Zero);
    RunFrames(5);
    EXPECT_EQ(next->LocalPosition(), Vector3(7, 0, 0)) << "the race hasn't begun";
}

TEST(CarType, CopyIsTheOpponent) {
    const MatchRace scene;
    auto* picture = scene.car->Host()->Add<SpriteRenderer>();
    picture->sortingOrder = 20;
    auto* hull = SceneObject::Create("Hull", scene.car->Host())->Add<MeshRenderer>();
    hull->SetMaterial(Make<Material>());
    hull->FirstMaterial()->SetColor("_Color", {1, 0.5f, 0, 1});
    auto* camera = SceneObject::Create("Rig")->Add<CameraFollow>();
    CarType* copy = Copy(scene.car);
    // Has to come before `Enable`, which would otherwise make the camera follow the copy.
    copy->SetOpponent();
    copy->Enable({}, {}, 0);
    EXPECT_EQ(copy->Get<SpriteRenderer>()->sortingOrder, 11);
    EXPECT_FLOAT_EQ(copy->Get<SpriteRenderer>()->color.g, 145 / 256.0f);
    EXPECT_EQ(picture->color, Color::White);
    // The tint must go to a material of the copy's own; a shared one would darken the player's
    // hull as well.
    const auto red = [](const MeshRenderer* mesh) { return mesh->FirstMaterial()->GetColor("_Color").r; };
    EXPECT_FLOAT_EQ(red(copy->Below<MeshRenderer>()), 145 / 256.0f);
    EXPECT_EQ(red(hull), 1);
    EXPECT_FALSE(camera->target) << "filmed is the player";
}

TEST(CarShadow, FadesAsItsVehicleRises) {
    const MatchRace scene;
    // Off the road, so the shadow added below doesn't wake until `Enable` puts the vehicle at y 2.
    scene.car->Disable(true);
    SceneObject* object = SceneObject::Create("Shadow", scene.car->Host());
    auto* sprite = object->Add<SpriteRenderer>();
    sprite->color = {0, 0, 0, 0.5f};
    object->Add<CarShadow>();
    scene.car->Enable({0, 2, 0}, {}, 0);
    RunFrames(1);
    // Full at y 2, although the sprite began with alpha 0.5; 0.75 m higher leaves half of it, and
    // 2 m lower leaves none.
    EXPECT_FLOAT_EQ(sprite->color.a, 1);
    scene.car->SetLocalPosition({0, 2.75f, 0});
    RunFrames(1);
    EXPECT_FLOAT_EQ(sprite->color.a, 0.5f);
    scene.car->SetLocalPosition({0, 0, 0});
    RunFrames(1);
    EXPECT_FLOAT_EQ(sprite->color.a, 0);
}
