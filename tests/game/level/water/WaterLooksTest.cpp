/*
 * Runs the water components for a number of frames and reads back the `_MainTex` offset and scale
 * of the materials they drive. `Surface` gives each renderer a material of its own, so one that is
 * shared afterwards is the work of the component. Where the holder is switched off first, the
 * fields are filled before the component wakes.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/core/flow/GameManager.h"
#include "game/level/water/WaterSurfaces.h"
#include "game/level/water/WaterUVAnim.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

MeshRenderer* Surface(Vector2 offset = {}) {
    auto* surface = SceneObject::Create("Surface")->Add<MeshRenderer>();
    surface->SetMaterial(Make<Material>());
    surface->FirstMaterial()->SetOffset("_MainTex", offset);
    return surface;
}

Vector2 Offset(const MeshRenderer* surface) {
    return surface->FirstMaterial()->GetOffset("_MainTex");
}

}  // namespace

TEST(FlowingWater, GroupsFlowTogetherEachWithItsOffset) {
    MeshRenderer *first = Surface({0.5f, 0}), *second = Surface(), *other = Surface();
    SceneObject* holder = SceneObject::Create("Water");
    holder->SetActive(false);
    auto* water = holder->Add<WaterUVAnim>();
    water->renderers = {first, second};
    water->renderers3 = {other};
    water->rendererOffset3 = {0, 0.25f};
    water->speed = {-1, 0};
    holder->SetActive(true);
    EXPECT_EQ(first->FirstMaterial(), second->FirstMaterial());
    // 35 frames of 0.05 s at -1 per second move the picture by -1.75. The group starts from the
    // 0.5 of its first renderer, so it reaches -1.25 and wraps to -0.25. The third group shows the
    // same x and adds its own 0.25 in y.
    RunFrames(35, 0.05);
    EXPECT_EQ(Offset(second), Vector2(-0.25f, 0)) << "past -1 it begins anew, still below 0";
    EXPECT_EQ(Offset(other), Vector2(-0.25f, 0.25f));

    // The next frame goes on from -0.25, not from the new material's 0, and puts the second
    // renderer on that material too.
    first->SetMaterial(Make<Material>());
    RunFrames(1, 0.05);
    EXPECT_NEAR(Offset(first).x, -0.3f, 1e-4) << "another picture quality, another material";
    EXPECT_EQ(first->FirstMaterial(), second->FirstMaterial());
}

TEST(FlowingWater, KeepsUpWithTheVehicleAndRestsInARun) {
    const PlayerCar car;
    RearWheelDrive::instance = car.drive;
    MeshRenderer* surface = Surface();
    auto* water = surface->Host()->Add<WaterUVAnim>();
    water->renderers = {surface};
    water->useVehicleSpeed = true;
    const auto factorAt = [&](float speed) {
        car.body->SetVelocity({0, 0, speed});
        RunFrames(1);
        return water->SpeedMultiplier();
    };
    // The factor is 1 plus the forward speed, and reversing doesn't take it below 1.
    EXPECT_FLOAT_EQ(factorAt(20), 21);
    EXPECT_FLOAT_EQ(factorAt(-20), 1);
    water->dontSlowDown = true;
    factorAt(20);
    EXPECT_FLOAT_EQ(factorAt(5), 21);

    water->speed = {1, 1};
    water->stopOnGameplay = true;
    water->speedDownFactor = 50;
    // `stopOnGameplay` has no effect until the run begins; then a factor of 50 brings the water to
    // rest within two frames, and the component switches itself off.
    RunFrames(5);
    EXPECT_EQ(water->speed, Vector2(1, 1));
    GameManager::inGameplay = true;
    RunFrames(2);
    EXPECT_FALSE(water->IsEnabled());
}

TEST(FlowingWater, CurvesSetThePlaceOfThePicture) {
    MeshRenderer *river = Surface(), *foam = Surface({0, 0.5f}), *pond = Surface();
    SceneObject* holder = SceneObject::Create("Water");
    holder->SetActive(false);
    auto* flow = holder->Add<WaterUVAnim>();
    flow->renderers = {river};
    flow->useCurve = flow->useCurveForX = true;
    flow->speedAnimCurve = Curve::Constant(0.5f);
    flow->xAnimCurve = Curve::Linear(0, 0, 1, 1);
    holder->SetActive(true);
    auto* edge = foam->Host()->Add<WaterFoamAnim>();
    edge->useTilingXAnim = edge->useOffsetXAnim = true;
    edge->tilingXCurve = Curve::Constant(3);
    edge->offsetXCurve = Curve::Constant(0.25f);
    auto* sway = pond->Host()->Add<OscillateUV_Water>();
    auto* nowhere = pond->Host()->Add<OscillateUV_Water>();
    // The surface has one material, so index 5 points past the end; this component must not
    // disturb the motion of the other.
    nowhere->materialIndex = 5;
    RunFrames(40);
    EXPECT_NEAR(Offset(river).x, 0.4f, 0.01f);
    EXPECT_EQ(foam->FirstMaterial()->GetScale("_MainTex"), Vector2(3, 1));
    EXPECT_EQ(Offset(foam), Vector2(0.25f, 0.5f));
    EXPECT_NEAR(Offset(pond).x, 0.02f * std::sin(Clock::Time()), 1e-5);
    sway->Toggle();
    const Vector2 still = Offset(pond);
    RunFrames(10);
    EXPECT_EQ(Offset(pond), still);
}
