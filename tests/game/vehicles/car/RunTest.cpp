#include <gtest/gtest.h>

#include "engine/physics/Physics.h"
#include "tests/support/Edition.h"
#include "tests/support/Run.h"

using namespace engine;

namespace {

/// Upgrades as a test sets them.
class Tuning : public CarParameterManager {
    void OnCreate() override {}
    void OnStart() override {}
    void OnDestroy() override {}
};

class Run : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition01);
        Physics::gravity = Vector3(0, -9.81f, 0);
        auto* tuning = SceneObject::Create("Tuning")->Add<Tuning>();
        tuning->currentParameters = {.frictionSlip = 0.4f,
                                     .frictionValue = 1.5f,
                                     .torque = 900,
                                     .accelerationBoost = 12,
                                     .flyingBoost = 12,
                                     .flyingBoostTime = 2,
                                     .jumpBoost = 0.7f,
                                     .startTimeScale = 1,
                                     .speedLimit = 220};
        PlaceLevel();
    }
    static void PlaceLevel() {
        const std::vector<Vector3> ramp{{0, 30, -86}, {0, 30, -76}, {0, 29.4f, -72}, {0, 28.2f, -68}, {0, 26.5f, -64},
                                        {0, 10, -28}, {0, 8, -23}, {0, 6.8f, -18}, {0, 6.3f, -13}, {0, 6.6f, -8}, {0, 7.4f, -4}, {0, 8.3f, 0}};
        for (size_t i = 1; i < ramp.size(); ++i) Slope(ramp[i - 1], ramp[i]);
        Thing("Ground").At(0, -0.5f, 200).Box(200, 1, 400).Place();
        Thing("Tune").At(0, 27.5f, -66).Box(8, 4, 1).Trigger().Place()->Add<SetParametersTrigger>();
        Thing("Near").At(0, 9, -25).Box(8, 4, 1).Trigger().Place()->Add<ShowParticleTrigger>();
        Thing("Jump").At(0, 10, -1).Box(8, 6, 1).Trigger().Place()->Add<JumpTrigger>();
    }
    static void Slope(const Vector3& from, const Vector3& to) {
        const Vector3 way = to - from;
        const Quaternion rotation = Quaternion::Look(way);
        const Vector3 middle = (from + to) / 2 + rotation * Vector3(0, -0.5f, 0);
        SceneObject* slope = Thing("Slope").Box(8, 1, way.Length()).Place();
        slope->SetPose(middle, rotation);
    }
};

TEST_F(Run, First) {
    RearWheelDrive* car = Vehicle().At(0, 30.6f, -78).Place();
    RunFor(1);
    GameManager::inGameplay = true;
    car->GameplayStart();
    Input::Feed(InputEvent::Press(0, {500, 500}));
    bool jumped = false;
    for (int i = 0; i < 60 * 60 && !car->waitForEndGameplay; ++i) {
        RunFrames(1, 1 / 60.0);
        if (i % 20 == 0 || car->afterJump != jumped)
            printf("%5.2f pos %6.1f %5.2f %7.2f  v %6.2f %6.2f %6.2f pitch %5.1f jump %d hit %d land %d brake %d boost %.2f\n",
                   i / 60.0, car->Position().x, car->Position().y, car->Position().z, car->rigid->Velocity().x,
                   car->rigid->Velocity().y, car->rigid->Velocity().z, car->Rotation().Angles().x, car->afterJump,
                   car->afterFirstHit, car->landing, car->braking, car->currentFlyingBoostTime);
        jumped = car->afterJump;
    }
    printf("distance %d\n", car->currentDistance);
}

}  // namespace
