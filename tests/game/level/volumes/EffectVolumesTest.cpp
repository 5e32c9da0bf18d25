/*
 * Drives or places a vehicle so that it meets fog, a wall and a trigger line, then reads the
 * effect from the scene. Fog must still fade after the volume that hosts the shared work is
 * destroyed. Hit particles are taken from a list in turn, and the trigger line makes its own
 * copies under its host, where counting children tells how many have appeared.
 */
#include <gtest/gtest.h>

#include "engine/render/SceneLook.h"
#include "game/core/flow/GameManager.h"
#include "game/level/volumes/ShowParticleOnTrigger.h"
#include "game/level/volumes/TriggerFog.h"
#include "game/level/volumes/VehicleParticle.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(Fog, FadesOnAfterTheOtherVolumesAreGone) {
    PlayEdition(Edition01);
    SceneLook::Current().fog = {true, Color::Grey, 1000, 2000};
    const auto volume = [](float z) {
        return Thing("Fog").At(0, 0, z).Box(4, 4, 1).Trigger().Place()->Add<TriggerFog>();
    };
    TriggerFog *host = volume(100), *other = volume(200);
    volume(5);
    RunFrames(1);
    // The volume created first becomes the shared host. It is destroyed next, so the one left at z
    // 5 has to manage the fade without it.
    EXPECT_EQ(TriggerFog::TriggerFogManager::corutineObject, host);
    Destroy(host->Host());
    Destroy(other->Host());
    RunFrames(1);

    PlayerCar car;
    car.body->Host()->SetParent(SceneObject::Create("Start"));
    // At 20 m/s the car soon passes the volume at z 5, and the rest of the 5 s is left for the
    // fade from 1000 and 2000 to 30 and 100.
    car.body->SetVelocity({0, 0, 20});
    RunFor(5);
    EXPECT_NEAR(SceneLook::Current().fog.start, 30, 0.01f);
    EXPECT_NEAR(SceneLook::Current().fog.end, 100, 0.01f);
}

TEST(Particles, OfHitsAreUsedInTurn) {
    PlayEdition(Edition01);
    GameManager::inGameplay = true;
    PlayerCar car({0, 0, 10});
    auto* hits = car.body->Host()->Add<VehicleParticle>();
    Thing("Wall").At(0, 0, 20).Box(10, 10, 1);
    const auto hitTheWall = [&] {
        car.body->SetPosition({0, 0, 15});
        car.body->SetVelocity({0, 0, 20});
        RunFor(0.5);
    };
    // The list is still empty, and a hit must cope with that.
    hitTheWall();  // without any
    for (int i = 0; i < 2; ++i) {
        auto* particles = SceneObject::Create("Sparks")->Add<ParticleSystem>();
        particles->playOnActivate = false;
        particles->Stop();
        particles->Clear();
        hits->hitParticle.emplace_back(particles);
    }
    hitTheWall();
    // The wall is 1 thick around z 20, so its near face is at 19.5, where the first effect is put.
    // The second has not moved yet.
    EXPECT_NEAR(hits->hitParticle[0]->Position().z, 19.5f, 0.1f);
    EXPECT_EQ(hits->hitParticle[1]->Position(), Vector3());
    hitTheWall();
    EXPECT_NEAR(hits->hitParticle[1]->Position().z, 19.5f, 0.1f);
}

TEST(TriggerParticles, ShowWhereTheVehicleCrossesButNotTwiceAtOnce) {
    const StartedRun run;
    auto* line = Thing("Line").At(0, 1, 10).Box(20, 20, 1).Trigger().Place()->Add<ShowParticleOnTrigger>();
    line->particlePrefab = SceneObject::Create("Dust");
    line->scaleFactor = 2;
    const auto cross = [&] {
        run.body->SetPosition({3, 0, 10});
        RunFrames(2);
        run.body->SetPosition({});
        RunFrames(2);
        return line->Host()->ChildCount();
    };
    RunFrames(1);
    EXPECT_EQ(cross(), 1);
    // A crossing takes four frames, 0.08 s, so this one comes too soon after the first to add
    // another effect.
    EXPECT_EQ(cross(), 1);
    RunFor(1);
    EXPECT_EQ(cross(), 2);
    // The x of 3 comes from the vehicle and the height of 1 from the line.
    EXPECT_EQ(line->Host()->Child(0)->Position(), Vector3(3, 1, 10));
    EXPECT_EQ(line->Host()->Child(0)->LocalScale(), Vector3(2, 2, 2));
}
