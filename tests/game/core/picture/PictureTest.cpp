/*
 * Checks what decides the picture: the quality level, fading by distance and over time, the
 * mirrored camera and the level of detail. Quality starts from the facts of the device and is then
 * changed and stored by the player's switch. The fading tests read the values that the components
 * write on the renderer, and also whether the renderer is enabled, because an object faded out
 * completely should not be drawn. Frames must run after a change of distance or target before the
 * result is read.
 */
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/picture/CameraMirror.h"
#include "game/core/picture/DistanceFade.h"
#include "game/core/picture/FadeController.h"
#include "game/core/picture/LODGroupExt.h"
#include "game/core/picture/QualityManager.h"
#include "game/core/picture/QualityObject.h"
#include "tests/support/DeliveryTrain.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Quality, TheDeviceDecidesFirstAndThenThePlayer) {
    struct Case {
        const char* system;
        int memoryMb;
        bool high;
    };
    // Memory decides between the first two phones, and the third fails on its system despite
    // having more. A system text without a known form counts as high.
    for (const Case& phone :
         {Case{"AndroidOS 12 / API-31 (X)", 6144, true}, Case{"AndroidOS 12 / API-31 (X)", 4096, false},
          Case{"AndroidOS 9 / API-28 (X)", 8192, false}, Case{"SomethingElse", 8192, true}}) {
        World::StartAfresh();
        Clock::ByHand();
        Device::facts.osText = phone.system;
        Device::facts.memoryMb = phone.memoryMb;
        SceneObject::Create("Quality")->Add<QualityManager>();
        EXPECT_EQ(QualityManager::HqEnabled(), phone.high) << phone.system << phone.memoryMb;
    }

    // The last case above left high quality on, which is why the leaves are seen at first and
    // vanish with the switch.
    auto* shown = SceneObject::Create("Leaves");
    shown->Add<QualityObject>();
    RunFrames(1);
    EXPECT_TRUE(shown->IsActive());
    QualityManager::Instance()->SwitchHqEnabled();
    EXPECT_FALSE(shown->IsActive());
    // The default of -1 tells a stored 0 from a value that was not stored.
    EXPECT_EQ(SettingsStore::GetInt("hqEnabled", -1), 0);
}

TEST(DistanceFade, FadesBetweenTheTwoDistances) {
    auto* object = SceneObject::Create("Hill");
    auto* renderer = object->Add<MeshRenderer>();
    auto* fade = object->Add<DistanceFade>();
    fade->target = SceneObject::Create("Train");
    // The distance of 400 comes twice: the second time the renderer has been switched off at 600
    // and has to be enabled again.
    const std::pair<float, float> cases[] = {{250, 1}, {400, 0.5f}, {600, 0}, {400, 0.5f}};
    for (const auto& [distance, alpha] : cases) {
        fade->target->SetPosition({0, 0, distance});
        RunFor(0.3);
        EXPECT_NEAR(renderer->GetValues().colors.Find("_Color")->a, alpha, 1e-5f) << distance;
        EXPECT_EQ(renderer->IsEnabled(), alpha > 0) << distance;
    }
}

TEST(DistanceFade, FollowsATrainThatComesLater) {
    const DeliveryTrain world;
    auto* mist = SceneObject::Create("Mist")->Add<DistanceFade>();
    mist->useMainTrain = true;
    RunFrames(2);
    // The second round shows that a destroyed train is let go and the next one found, instead of
    // the search ending with the first success.
    for (int time = 0; time < 2; ++time) {
        const TrainContainer* train = world.Add({DeliveryTrain::RailcarType::locomotive});
        RunFrames(2);
        EXPECT_EQ(mist->target, train->railcars.front()->trans());
        Destroy(train->Host());
        RunFrames(2);
    }
}

TEST(FadeController, FadesInFromNothing) {
    auto* object = SceneObject::Create("Smoke");
    auto* renderer = object->Add<MeshRenderer>();
    auto* fade = object->Add<FadeController>();
    EXPECT_FALSE(renderer->IsEnabled());
    fade->RendererFadeIn(false);
    RunFor(0.25);
    EXPECT_TRUE(renderer->IsEnabled());
    // The cutoff climbs from 0 to 1 in about half a second. Frames do not fall exactly on 0.25 s,
    // hence the tolerance; past the end the value must be exactly 1.
    EXPECT_NEAR(*renderer->GetValues().numbers.Find("_Cutoff"), 0.5, 0.07);
    RunFor(0.3);
    EXPECT_EQ(*renderer->GetValues().numbers.Find("_Cutoff"), 1);
}

TEST(CameraMirror, TwoTurnsOfTheOptionGiveTheOldPictureBack) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->Host()->Add<CameraMirror>();
    const Vector3 right(1, 0, 5);
    const float before = camera->WorldToViewport(right).x;
    CameraMirrorController::FlipMirrorCameraInVertically();
    // Mirroring turns a viewport x into 1 - x, so a point at 0.7 appears at 0.3.
    EXPECT_NEAR(camera->WorldToViewport(right).x, 1 - before, 1e-5f);
    const float usual = std::exchange(camera->fieldOfView, 100.0f);  // fast vehicles see more
    RunFrames(1);
    // A wider view draws the point towards the middle at 0.5. Mirrored, it lies below 0.5 and so
    // its x must grow, which fails if the mirror keeps a projection made for the old field of
    // view.
    EXPECT_GT(camera->WorldToViewport(right).x, 1 - before);
    camera->fieldOfView = usual;
    EXPECT_EQ(SettingsStore::GetInt("CameraMirrorVertical", -1), 1);
    CameraMirrorController::FlipMirrorCameraInVertically();
    // Compared without tolerance: the second turn has to restore the very projection, not one that
    // is nearly the same.
    EXPECT_EQ(camera->WorldToViewport(right).x, before);
    EXPECT_EQ(SettingsStore::GetInt("CameraMirrorVertical", -1), 0);
}

TEST(LODGroupExt, TheLevelFollowsTheDistance) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->fieldOfView = 90;
    SceneObject* house = SceneObject::Create("House");
    house->SetLocalScale({1, 2, 1});
    auto* group = house->Add<LodGroup>();
    group->levels = {{0.5f, {}}, {0.1f, {}}};
    // At 90 degrees the view is twice as high as the distance, so a house 2 units tall fills 1 /
    // distance of it: 1, 0.5, 0.33 and 0.01. Exactly 0.5 still counts as level 0, and below the
    // last threshold of 0.1 the last level stays.
    const std::pair<float, int> cases[] = {{1, 0}, {2, 0}, {3, 1}, {100, 1}};
    for (const auto& [distance, level] : cases) {
        house->SetPosition({0, 0, distance});
        EXPECT_EQ(LODGroupExt::GetVisibleLOD(*group, camera), level) << distance;
    }
}
