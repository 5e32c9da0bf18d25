/*
 * Mounts a gun on a moving vehicle and checks when it shoots, how fast its bullets fly and what
 * becomes of them. The fixture builds the gun and waits until its pool of bullets is filled. Tests
 * then set afterJump to open fire and count the active bullets in the pool.
 */
#include <gtest/gtest.h>

#include "game/level/set_pieces/Bullet.h"
#include "game/level/set_pieces/MachineGun.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

/// A gun that looks back over a vehicle at 30 m/s, two shots a second.
struct Gun : testing::Test {
    PlayerCar car;
    MachineGun* gun = SceneObject::Create("Gun", car.body->Host())->Add<MachineGun>();

    Gun() {
        car.drive->rigid = car.body;
        car.body->SetVelocity({0, 0, 30});
        gun->Host()->SetLocalPose({0, 2, 0}, Quaternion::Euler(0, 180, 0));
        gun->myVehicle = car.drive;
        gun->firstBullet = Thing("Bullet").Ball(0.05f).Dynamic(0.1f).Weightless().Place()->Add<Bullet>();
        gun->muzzleFlashTrans = SceneObject::Create("Flash", gun->Host());
        gun->muzzleFlashTrans->Add<SpriteRenderer>();
        gun->firstShootdelay = 0.2f;
        RunFor(0.5);
    }
    int Fired() const {
        // A shot bullet stays active for as long as these tests run, so the difference of two
        // counts is the number of shots.
        return int(std::ranges::count_if(gun->ammo, [](Bullet* one) { return one->Host()->IsActiveSelf(); }));
    }
};

}  // namespace

TEST_F(Gun, FiresAfterTheTakeOff) {
    EXPECT_EQ(gun->ammo.size(), 500u);
    RunFor(3);
    EXPECT_EQ(Fired(), 0);
    car.drive->afterJump = true;
    RunFor(1.3);
    const int before = Fired();
    EXPECT_GE(before, 1);
    // The bullet flies the vehicle's way, 50 m/s faster than its 30, although the gun is turned
    // round.
    EXPECT_NEAR(gun->ammo[0]->rigid->Velocity().z, 80, 0.1f);
    RunFor(3);
    EXPECT_NEAR(Fired() - before, 6, 1);
}

TEST_F(Gun, TakesItsBulletsAlong) {
    const size_t before = FindAll<Bullet>(Inactive::Include).size();
    Destroy(gun->Host());
    RunFrames(2);
    // The pool holds 500 as well, so the bullet given as firstBullet is one of them. None has the
    // gun's object to thank for its place once that is destroyed.
    EXPECT_EQ(before, 500u);
    EXPECT_EQ(FindAll<Bullet>(Inactive::Include).size(), 0u);
}

TEST_F(Gun, StopsForGoodWhenSwitchedOff) {
    car.drive->afterJump = true;
    RunFor(2);
    const int before = Fired();
    EXPECT_GT(before, 0);
    gun->SetEnabled(false);
    RunFor(1);
    // Switching it on again must not resume the fire, although afterJump is still set.
    gun->SetEnabled(true);
    RunFor(1);
    EXPECT_EQ(Fired(), before);
    EXPECT_FALSE(gun->muzzleFlashSprite->IsEnabled());
}
