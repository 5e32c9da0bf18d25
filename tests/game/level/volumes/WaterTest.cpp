/*
 * Dips a vehicle or a stone into water and checks splashes, the end of the run and the camera.
 * Shore builds a new world for an edition, and Dive takes its car in and out again within four
 * frames. A test can therefore go through several editions in one loop. The results are read from
 * static flags of TriggerReset and GameManager and from the number of Wave objects in the scene.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/particles/ParticlesManager.h"
#include "game/level/volumes/TriggerParticle.h"
#include "game/level/volumes/TriggerReset.h"
#include "tests/support/CameraRig.h"
#include "tests/support/Edition.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

struct Wave : Component {};

/// Water from z 45 on that ends runs, and a vehicle before it.
struct Shore {
    // The order counts: the world is emptied before anything is created, and the edition is set
    // before the water and the car exist. The two frames at the end let them settle before the
    // first dive.
    explicit Shore(MultiProject::MultiProjectTypeEnum edition) {
        World::StartAfresh();
        Clock::ByHand();
        PlayEdition(edition);
        SceneObject* wave = SceneObject::Create("Wave");
        wave->Add<Wave>();
        SceneObject::Create("Particles")->Add<ParticlesManager>()->hitWaterParticle = wave;
        water = Thing("Water").At(0, 0, 50).Box(10, 10, 10).Trigger().Place()->Add<TriggerReset>();
        water->particleWater = true;
        car.emplace();
        RunFrames(2);
    }
    void Dive() const {
        car->body->SetPosition({0, 0, 50});
        RunFrames(2);
        car->body->SetPosition({});
        RunFrames(2);
    }
    // The original wave that serves as the model is in the scene too, so it is taken off the
    // count.
    static int Splashes() { return int(FindAll<Wave>().size()) - 1; }

    TriggerReset* water;
    // Optional so that the car is made inside the constructor, after the world and the edition are
    // ready, and not before its body.
    std::optional<PlayerCar> car;
};

}  // namespace

TEST(Water, SplashesAgainAfterAWhileButEndsOneRun) {
    for (const auto& [edition, splashes] : {std::pair(Edition01, 2), std::pair(Edition30, 1)}) {
        const Shore shore(edition);
        shore.Dive();
        EXPECT_TRUE(TriggerReset::isReseted);
        EXPECT_TRUE(GameManager::triggerResetInvoked);
        // Comes at once after the first dive, so no second splash is made yet.
        shore.Dive();
        EXPECT_EQ(Shore::Splashes(), 1);
        // Cleared by hand to see whether a later dive sets it again. After 0.6 s Edition01
        // splashes once more, yet the run is not ended a second time.
        GameManager::triggerResetInvoked = false;
        RunFor(0.6);
        shore.Dive();
        EXPECT_EQ(Shore::Splashes(), splashes);
        EXPECT_FALSE(GameManager::triggerResetInvoked);
    }
}

TEST(Water, AfterAWinEndsNothingButMayStopTheCamera) {
    // Whether the camera stops depends on the edition and on the kind of volume: Edition13 stops
    // it for a volume that is not water and lets it follow for one that is.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        bool isWater, isStopped;
    } cases[] = {{Edition11, true, true},
                 {Edition09, true, false},
                 {Edition13, true, false},
                 {Edition13, false, true},
                 {Edition01, false, false}};
    for (const auto& way : cases) {
        const Shore shore(way.edition);
        shore.water->particleWater = way.isWater;
        // Placed after the Shore, whose constructor starts the world afresh.
        CameraMove* camera = PlaceCamera(shore.car->body);
        GameManager::win = true;
        shore.Dive();
        EXPECT_EQ(camera->updatePos, !way.isStopped) << NameOf(way.edition);
        EXPECT_FALSE(TriggerReset::isReseted);
    }
}

TEST(Water, StonesSplashWhereTheyFallIn) {
    PlayEdition(Edition01);
    SceneObject* splash = SceneObject::Create("Splash");
    splash->Add<ParticleSystem>();
    auto* pool = SceneObject::Create("Pool")->Add<ParticleBuffer>();
    pool->firstParticle = splash;
    pool->particlesBufforCount = 1;
    auto* pools = SceneObject::Create("Pools")->Add<ParticleController>();
    // Buffers are found by the number of their type. Filling the list up to waterSmallSplash with
    // empty entries puts the pool added next at exactly that index.
    pools->particleBuffers.resize(size_t(ParticleController::Type::waterSmallSplash));
    pools->particleBuffers.emplace_back(pool);
    auto* pond = Thing("Pond").At(5, -1, 20).Box(10, 2, 10).Trigger().Place()->Add<TriggerParticle>();
    pond->waterParticle2 = true;
    pond->delayComponent = 0;
    Thing("Stone").At(7, 3, 22).Box(1, 1, 1).Dynamic();
    RunFor(1);
    // x and z are the stone's, while the height is the pond's top: its centre at -1 plus half of
    // its height of 2.
    EXPECT_EQ(splash->Position(), Vector3(7, 0, 22));
}
