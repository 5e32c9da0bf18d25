/*
 * Exercises props that switch something on or over: a swap of old for new objects, a clip that
 * follows the vehicle, the smoke and sound of burning tyres, and a lamp. The tests build their
 * objects in code, let frames or seconds pass and read the outcome from fields. The first three
 * open a small economy before anything else, since two of them take the vehicle from its roster;
 * the lamp test plays an edition and brings a car of its own.
 */
#include <gtest/gtest.h>

#include "engine/render/Light.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/props/BurningParticlesColorChanger.h"
#include "game/vehicles/props/DisableObjectPerUpgrade.h"
#include "game/vehicles/props/ForwardLightScript.h"
#include "game/vehicles/props/PlayerAnimFollower.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

TEST(UpgradeSwap, ComesWithTheUpgradeThatTheLevelOrItsRemoteValueNames) {
    SmallEconomy().Open();
    // The key serves both as the object's name and as REMOTE_VALUE_KEY. The threshold is 2 unless
    // the caller gives another.
    const auto place = [](const char* key, int threshold = 2) {
        return Placed<DisableObjectPerUpgrade>(SceneObject::Create(key), [&](DisableObjectPerUpgrade& swap) {
            swap.REMOTE_VALUE_KEY = key;
            swap.disableFromSumUpgrades = threshold;
            swap.objectsToDisable = {SceneObject::Create("Old")};
            swap.objectsToEnable = {SceneObject::Create("New")};
        });
    };
    const auto isNew = [](const DisableObjectPerUpgrade* swap) {
        // Exactly one of the pair may be active, so a swap that shows both or neither fails here,
        // whichever answer the caller expects.
        EXPECT_NE(swap->objectsToDisable[0]->IsActive(), swap->objectsToEnable[0]->IsActive());
        return swap->objectsToEnable[0]->IsActive();
    };
    auto* plain = place("LEVEL_0");
    auto* remote = place("LEVEL_1");
    EXPECT_FALSE(isNew(plain));
    // The remote name is _GAME_DISABLE_OBJECT_ followed by the key, so this 0 replaces the
    // threshold 2 of LEVEL_1 alone. The values have to be there before the event is raised,
    // because the objects that already stand are checked right after it, with no frame between.
    ProvideRemoteValues({{"_GAME_DISABLE_OBJECT_LEVEL_1", "0"}});
    TQPluginsBinding::InitializationEvent.Raise();
    EXPECT_FALSE(isNew(plain));
    EXPECT_TRUE(isNew(remote));
    EXPECT_FALSE(isNew(place("LEVEL_0"))) << "each key has a value of its own";
    // Placed after the event, so it has to find the remote value without being told.
    EXPECT_TRUE(isNew(place("LEVEL_1")));
    EXPECT_TRUE(isNew(place("LEVEL_0", 0))) << "without a remote value the own one counts";
}

/// A clip of a second that is at `x` metres after `x` of its length.
struct Runner {
    SceneObject* object = SceneObject::Create("Runner");
    PlayerAnimFollower* follower;

    Runner(float start, float end) {
        auto* clip = Make<AnimationClip>();
        clip->name = "Anim";
        clip->length = 1;
        object->Add<ClipPlayer>()->clips = {clip};
        follower = Placed<PlayerAnimFollower>(object, [&](PlayerAnimFollower& follower) {
            follower.startPosZ = Thing("Start").At(0, 0, start).Place();
            follower.endPosZ = Thing("End").At(0, 0, end).Place();
        });
        RunFrames(1);
    }
    float Clip() const { return object->Get<ClipPlayer>()->State("Anim")->NormalizedTime(); }
};

TEST(AnimFollower, KeepsAheadOfTheVehicle) {
    SmallEconomy().Open();
    RearWheelDrive* car = SmallEconomy::Roster().CarScript();
    car->rigid->useGravity = false;
    Runner runner(0, 1000);
    const auto clipAt = [&](float z) {
        car->rigid->SetPosition({0, 0, z});
        // A step of no length lets the follower see the new position while the vehicle stays where
        // it was put.
        Loop::Step(0);
        return runner.Clip();
    };
    // 500 of 1000 metres is 0.50 of the way; the expected 0.54 puts the clip 0.04 of its length
    // ahead.
    EXPECT_NEAR(clipAt(500), 0.54f, 0.002f);
    EXPECT_NEAR(clipAt(400), 0.54f, 0.002f) << "never back";

    // Start and end coincide, so a share of the way would be 0 divided by 0. The clip time must
    // stay a finite number.
    Runner nowhere(100, 100);
    clipAt(100);
    EXPECT_TRUE(std::isfinite(nowhere.Clip()));
}

TEST(BurningTyres, GetTheColourAndTheSoundOfTheLevel) {
    SmallEconomy().Open();
    RearWheelDrive* car = SmallEconomy::Roster().CarScript();
    std::vector<SfxPlayHandler*> sounds;
    // One handler plays the flag sound and one the burnout sound. Only the second may be replaced,
    // which shows that the change goes by clip and not by place in the list.
    for (auto clip : {SfxManager::ClipType::flag, SfxManager::ClipType::burnout}) {
        SceneObject* tween = SceneObject::Create("Burning", car->Host());
        car->burningAnims.emplace_back(tween->Add<AnimatedObject>());
        sounds.push_back(tween->Add<SfxPlayHandler>());
        sounds.back()->clips = {clip};
    }
    auto* smoke = SceneObject::Create("Smoke", car->Host())->Add<ParticleSystem>();
    car->burningPartciles = {smoke->Host()->Add<ParticlesEnabler>()};
    auto* level =
        Placed<BurningParticlesColorChanger>(SceneObject::Create("Level"), [](BurningParticlesColorChanger& change) {
            change.useNewBurningSound = true;
            change.newStartColor = {1, 0, 0, 1};
        });
    RunFrames(1);
    EXPECT_EQ(sounds[0]->clips, std::vector{SfxManager::ClipType::flag});
    EXPECT_EQ(sounds[1]->clips, std::vector{SfxManager::ClipType::engineLoopMedium});
    EXPECT_EQ(smoke->startColor.colorMax, Color(1, 0, 0, 1));
    // The colour and clips belong to the vehicle, which outlives the level, so the removal of the
    // level object has to put both back.
    Destroy(level->Host());
    RunFrames(1);
    EXPECT_EQ(sounds[1]->clips, std::vector{SfxManager::ClipType::burnout}) << "the next level has the vehicle's own";
    EXPECT_EQ(smoke->startColor.colorMax, Color::White);
}

TEST(ForwardLight, ComesUpWhenTheVehicleArrives) {
    PlayEdition(Edition01);
    // The trigger reaches from 8 to 12 along z, so the car that starts at 0 leaves the lamp dark.
    SceneObject* lamp = Thing("Lamp").At(0, 0, 10).Box(4, 4, 4).Trigger().Place();
    auto* light = lamp->Add<Light>();
    lamp->Add<ForwardLightScript>();
    PlayerCar car;
    RunFor(1);
    EXPECT_FALSE(light->IsEnabled());
    car.body->SetPosition({0, 0, 10});
    RunFor(4);
    // Half of 0.8 after 4 seconds means about 0.1 a second. The full value is due after 8, and the
    // check at 9 is exact because the light has to stop there and not pass it.
    EXPECT_NEAR(light->intensity, 0.4f, 0.02f);
    RunFor(5);
    EXPECT_EQ(light->intensity, 0.8f);
}

}  // namespace
