/*
 * The magazine is filled at the start, and a single routine waits for the vehicle's jump, then
 * fires the bullets in order. Each shot wakes one sleeping bullet and lights the muzzle flash,
 * which the routine fades before the next.
 */
#include "game/level/set_pieces/MachineGun.h"

#include "engine/math/Random.h"
#include "game/level/set_pieces/Bullet.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void MachineGun::OnStart() {
    FillMagazine();
    muzzleFlashSprite = muzzleFlashTrans->Get<SpriteRenderer>();
    muzzleFlashSprite->SetEnabled(false);
    StartRoutine(ShootingCor());
}

void MachineGun::FillMagazine() {
    firstBullet->Host()->SetParent(nullptr);
    // Put to sleep before the copying, because an active bullet is taken for a fired one in
    // OnDestroy.
    firstBullet->Host()->SetActive(false);
    ammo = {firstBullet};
    while (ammo.size() < MagazineSize) ammo.push_back(Copy(firstBullet));
}

/// The bullets lie beside the vehicle and don't go with it.
void MachineGun::OnDestroy() {
    for (Bullet* bullet : ammo)
        if (bullet && !bullet->Host()->IsActiveSelf()) Destroy(bullet->Host());
}

Routine MachineGun::ShootingCor() {
    do {
        // The jump is looked for once a second, so the first shot can come up to a second later
        // than firstShootdelay says.
        co_await Seconds(1);
    } while (!myVehicle->afterJump);
    co_await Seconds(firstShootdelay);
    // Disabling the gun ends the routine at the next shot, and enabling it again doesn't resume
    // it.
    for (size_t i = 0; i < ammo.size() && IsEnabled(); ++i) {
        const double end = Clock::Time() + shootInterval;
        Shoot(*ammo[i]);
        // The flash stays white for half the interval and fades in the other half: 0.25 s each at
        // the default 0.5.
        co_await Seconds(shootInterval * 0.5);
        do {
            muzzleFlashSprite->color =
                Lerp(muzzleFlashSprite->color, Color::White.WithAlpha(0), Clock::FrameTime() * 32);
            co_await NextFrame();
        } while (Clock::Time() < end);
        muzzleFlashSprite->SetEnabled(false);
    }
}

void MachineGun::Shoot(Bullet& bullet) const {
    // Adds the vehicle's speed as a plain number, whatever its direction: at 30 m/s the default
    // bullet leaves with 80.
    bullet.Shoot(Rotation(), Position(), shootingPower + myVehicle->rigid->Velocity().Length());
    muzzleFlashTrans->Turn(Vector3::Forward, Random::Shared().Range(0.0f, 360.0f));
    muzzleFlashSprite->color = Color::White;
    muzzleFlashSprite->SetEnabled(true);
}

DESCRIBE(MachineGun, Component) {
    FIELDS(firstBullet, shootInterval, firstShootdelay, shootingPower, myVehicle, muzzleFlashTrans);
}
