#pragma once
#include "engine/render/SpriteRenderer.h"
#include "game/level/Refs.h"

class Bullet;
class RearWheelDrive;

/// A gun on the vehicle that fires one magazine after the take-off.
class MachineGun : public engine::Component {
public:
    static constexpr int MagazineSize = 500;

    engine::Ref<Bullet> firstBullet;  ///< the others are its copies
    float shootInterval = 0.5f;       ///< seconds
    float firstShootdelay = 0;        ///< seconds after the take-off
    float shootingPower = 50;         ///< metres per second, on top of the vehicle's
    engine::Ref<RearWheelDrive> myVehicle;
    engine::Ref<engine::SceneObject> muzzleFlashTrans;

    Refs<Bullet> ammo;
    engine::Ref<engine::SpriteRenderer> muzzleFlashSprite;

    void OnStart() override;
    void OnDestroy() override;

private:
    void FillMagazine();
    void Shoot(Bullet& bullet) const;
    engine::Routine ShootingCor();
};
