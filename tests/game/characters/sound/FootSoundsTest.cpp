/*
 * Checks which foot sounds a mount makes, from the times in its clip and from the ground a vehicle
 * drives over. The Mount stays where it is: moving the car into or out of a FootSoundCustomTrigger
 * changes the sounds of the mount's FootSoundController. Heard lists the clips playing at the
 * moment, so steps that sound once add up over a test, while loops show the present ground.
 */
#include <gtest/gtest.h>

#include "engine/animation/ClipPlayer.h"
#include "game/characters/sound/FootSoundController.h"
#include "game/characters/sound/FootSoundCustomTrigger.h"
#include "game/core/flow/GameManager.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

using namespace engine;

namespace {

FootClip Sound(const char* name, bool loop = false) {
    FootClip sound;
    sound.clips = {Make<AudioClip>(name, 100.0f)};
    sound.loop = loop;
    return sound;
}

/// A mount that gallops in rounds of a second. Each sound is long enough to be found later.
struct Mount {
    FootSoundController* feet;
    ClipPlayer* player;

    explicit Mount(std::vector<float> times, std::vector<FootClip> sounds = {Sound("Step")}) {
        // A static flag that nothing here sets back, so it stays true for the tests that follow.
        GameManager::inGameplay = true;
        SceneObject* object = SceneObject::Create("Mount");
        feet = Placed<FootSoundController>(object, [&](FootSoundController& controller) {
            player = object->Add<ClipPlayer>();
            player->clips = {Make<AnimationClip>("RideLoop", 1.0f, WrapMode::Loop),
                             Make<AnimationClip>("Idle", 1.0f, WrapMode::Loop)};
            // More sources than any test has steps, so a new step needn't cut off one that is
            // still playing and counted.
            controller.sourceCount = 10;
            // The entries stand in the order of the clips: RideLoop gets the times and Idle none.
            controller.animEvents.emplace_back().eventTimes = std::move(times);
            controller.animEvents.emplace_back();  // without times it makes no sound
            controller.defaultFootClips = std::move(sounds);
        });
    }
    /// What plays, in the order of the sources.
    std::string Heard() const {
        std::string heard;
        for (const AudioSource* source : feet->GetAll<AudioSource>())
            if (source->IsPlaying()) heard += (heard.empty() ? "" : " ") + source->Clip()->name;
        return heard;
    }
};

/// Ground of some kind, 10 m long.
FootSoundCustomTrigger* PlaceGround(float z, FootTypeEnum type, std::vector<FootClip> sounds) {
    // Reaches 5 m to either side of z, so grounds at 0 and 8 overlap between 3 and 5.
    SceneObject* object = Thing("Ground").At(0, 0, z).Box(4, 4, 10).Place();
    return Placed<FootSoundCustomTrigger>(object, [&](FootSoundCustomTrigger& ground) {
        ground.footClips = {type, std::move(sounds)};
    });
}

SceneObject* PlaceVehicle() {
    return Thing("Car").Layer(Layers::Number("Car")).At(0, 0, -50).Box(1, 1, 1).Kinematic().Place();
}
void DriveTo(SceneObject* car, float z) {
    car->SetPosition({0, 0, z});
    RunFrames(2);
}

}  // namespace

TEST(FootSounds, FollowTheClipWithARestBetweenThem) {
    Mount mount({0.1f, 0.15f, 0.6f});
    RunFor(0.13);
    EXPECT_EQ(mount.Heard(), "Step");
    RunFor(0.05);
    EXPECT_EQ(mount.Heard(), "Step");  // the second foot came down too soon
    RunFor(0.1);
    // The step due at 0.15 s isn't lost. It follows when the rest after the first one is over,
    // between 0.18 and 0.28 s.
    EXPECT_EQ(mount.Heard(), "Step Step");
    RunFor(0.7);
    EXPECT_EQ(mount.Heard(), "Step Step Step");
    RunFor(0.2);
    // The clip has started over, and its step at 0.1 s is heard again at 1.1 s.
    EXPECT_EQ(mount.Heard(), "Step Step Step Step");

    mount.player->Blend("Idle", 1, 0);
    // Beside Idle at full weight, RideLoop at 0.45 counts too little to make steps, even over two
    // more rounds.
    mount.player->Blend("RideLoop", 0.45f, 0);
    RunFor(2);
    EXPECT_EQ(mount.Heard(), "Step Step Step Step");
}

TEST(FootSounds, ChangeWithTheGround) {
    Mount mount({0.5f}, {Sound("Air", true)});
    // For water the mount's own clips go before those of the ground, so Splash is heard and never
    // Unused. For grass it has none and takes the ground's.
    mount.feet->customFootClips = {{FootTypeEnum::WATER, {Sound("Splash", true)}}};
    PlaceGround(0, FootTypeEnum::GRASS, {Sound("Grass", true)});
    PlaceGround(8, FootTypeEnum::WATER, {Sound("Unused", true)})->restoreLastSoundOnExit = true;
    SceneObject* car = PlaceVehicle();
    RunFrames(2);
    mount.feet->PlayFootSoundLoop(true);
    EXPECT_EQ(mount.Heard(), "Air");

    DriveTo(car, 0);
    EXPECT_EQ(mount.Heard(), "Grass");
    // At z = 4 the car is in both grounds, and the one entered last decides.
    DriveTo(car, 4);
    EXPECT_EQ(mount.Heard(), "Splash");
    // Leaves the water but not the grass. restoreLastSoundOnExit brings back the sound from
    // before, as no new entry would start it.
    DriveTo(car, 0);
    EXPECT_EQ(mount.Heard(), "Grass");
    DriveTo(car, -50);
    EXPECT_EQ(mount.Heard(), "Air");
}

TEST(FootSounds, GroundFallsSilentBehindTheVehicle) {
    Mount mount({0.5f});
    PlaceGround(0, FootTypeEnum::GRASS, {Sound("Grass", true)});
    SceneObject* car = PlaceVehicle();
    RunFrames(2);
    DriveTo(car, 0);
    EXPECT_EQ(mount.Heard(), "Grass");
    RunFor(1);
    EXPECT_EQ(mount.Heard(), "Grass");  // steps are not heard in it
    DriveTo(car, -50);
    // The default sound is a single step and not a loop, so leaving the grass brings silence until
    // the clip reaches 0.5 s again.
    EXPECT_EQ(mount.Heard(), "");
    RunFor(1);
    EXPECT_EQ(mount.Heard(), "Step");
}
