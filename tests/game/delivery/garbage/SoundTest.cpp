/*
 * Checks the sounds of the garbage game: the order of clips within a collection, the delayed sound
 * of a pawn shop find, and that one controller exists at a time. AddSounds builds a controller
 * with a single collection, and Heard joins the names of the sounds its audio source holds, so a
 * whole run of clips can be compared as one string.
 */
#include <gtest/gtest.h>

#include "engine/audio/AudioSource.h"
#include "engine/core/Journal.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/garbage/GarbageModeSfxController.h"
#include "game/delivery/garbage/PawnShopController.h"
#include "tests/support/Boards.h"

using namespace engine;
using Moment = GarbageModeSfxType;
using Playback = GarbageModeSfxPlaybackMode;

namespace {

GarbageModeSfxController* AddSounds(Playback mode, int clips) {
    return Placed<GarbageModeSfxController>(SceneObject::Create("Sounds"), [&](GarbageModeSfxController& sounds) {
        sounds.sfxCollections.resize(1);
        sounds.sfxCollections[0].playbackMode = mode;
        for (int i = 0; i < clips; ++i)
            sounds.sfxCollections[0].clips.push_back(Make<AudioClip>(std::to_string(i + 1), 1000.0f));
        // An empty slot follows the real clips. Play has to pass over it: with three clips, five
        // calls give "12312".
        sounds.sfxCollections[0].clips.push_back(nullptr);
    });
}

/// The names of all clips under way, in order of their start.
std::string Heard(const GarbageModeSfxController* sounds) {
    std::string names;
    for (const auto* sound : sounds->audioSource->Sounds()) names += sound->clip->name;
    return names;
}

}  // namespace

TEST(GarbageSounds, PlayInTurnOrNeverTwiceInARow) {
    auto* sounds = AddSounds(Playback::Sequential, 3);
    for (int i = 0; i < 5; ++i) sounds->PlaySfx(Moment::TrashPickedUp);
    EXPECT_EQ(Heard(sounds), "12312");
    // The old controller must be gone before the next is added, since a second one beside it
    // removes itself.
    Destroy(sounds->Host());
    RunFrames(1);

    sounds = AddSounds(Playback::Random, 2);
    for (int i = 0; i < 6; ++i) sounds->PlaySfx(Moment::TrashPickedUp);
    // With two clips and no repeats, chance decides the first clip alone; after that they must
    // alternate.
    EXPECT_TRUE(Heard(sounds) == "121212" || Heard(sounds) == "212121") << Heard(sounds);

    sounds->PlaySfx(Moment::JumpedOffTruck);
    EXPECT_TRUE(Journal::Has("GarbageModeSfxController: brak konfiguracji dla JumpedOffTruck."));
}

TEST(GarbageSounds, FindHasItsOwnSoundALittleLater) {
    SceneObject::Create("Sfx")->Add<SfxManager>();
    auto* sounds = AddSounds(Playback::Random, 0);
    auto* shop = SceneObject::Create("Shop")->Add<PawnShopController>();
    shop->itemDefinitions.resize(1);
    shop->itemDefinitions[0].itemId = "Clock";
    shop->itemDefinitions[0].pickupSfx = Make<AudioClip>("Ring", 1000.0f);
    SfxManager::SetSfxEnabled(false);
    sounds->PlayPawnShopItemPickupSfxDelayed("Clock");
    RunFor(0.4);
    EXPECT_EQ(Heard(sounds), "");
    sounds->PlayPawnShopItemPickupSfxDelayed("Clock");
    // The request was made while sounds were off, yet it rings: the setting counts when the delay
    // ends, not when the sound is asked for.
    SfxManager::SetSfxEnabled(true);
    EXPECT_EQ(Heard(sounds), "");
    RunFor(0.4);
    EXPECT_EQ(Heard(sounds), "Ring");
}

TEST(GarbageSounds, SecondControllerRemovesItself) {
    auto* first = AddSounds(Playback::Random, 1);
    // Held by a Ref because it turns false once the controller is destroyed, where a plain pointer
    // would dangle.
    const Ref<GarbageModeSfxController> second = AddSounds(Playback::Random, 1);
    RunFrames(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(GarbageModeSfxController::Instance(), first);
}
