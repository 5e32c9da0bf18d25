/*
 * Checks which sounds a character makes when he is hit, jumps, talks, wins or loses, and how
 * often. A character is built inactive, given its sounds and switched on, after which the tests
 * raise game events or call its handlers. The result is read from the log of played sounds, where
 * muted ones count too, or from the audio sources themselves. As the log only grows within a test,
 * counts are totals and not the sounds of the last step.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/physics/Contact.h"
#include "game/characters/ragdoll/RagdollAudio.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "tests/support/Bodies.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/SilentGame.h"

using namespace engine;

namespace {

int TimesPlayed(const std::string& clip) {
    return int(std::ranges::count_if(Audio::Played(),
                                     [&](const PlayedSound& sound) { return sound.clip && sound.clip->name == clip; }));
}

// The clips last 0.5 s, so the waits of 0.6 s in the tests below are just long enough for one to
// end.
RagdollAudio::AudioEntity Sound(const char* name, bool loop = false, bool playOnce = false) {
    return {.clip = Make<AudioClip>(name, 0.5f), .loop = loop, .rand1 = 2, .playOnce = playOnce};
}

/// A character without a vehicle, hit and thrown by hand.
template <class Settings>
RagdollAudio* Voice(Settings settings) {
    SceneObject* object = SceneObject::Create("Character");
    // The settings must be in place before the character wakes, because it may speak or set up its
    // sources at once. The one frame afterwards lets it start.
    object->SetActive(false);
    auto* voice = object->Add<RagdollAudio>();
    settings(*voice);
    object->SetActive(true);
    RunFrames(1);
    return voice;
}

}  // namespace

TEST(HitSounds, ComeInARunAndNotTooOften) {
    struct {
        MultiProject::MultiProjectTypeEnum edition;
        double pause;
        size_t first, second, third;  // sounds after hits at 0, one pause and two pauses
    } cases[] = {
        {Edition21, 0.1, 2, 2, 3}, {Edition01, 0.1, 1, 1, 2}, {Edition41, 0.3, 1, 1, 2}, {Edition35, 1, 0, 0, 0}};
    for (const auto& [edition, pause, first, second, third] : cases) {
        World::StartAfresh();
        PlayEdition(edition);
        auto* sfx = SceneObject::Create("Sounds")->Add<SfxManager>();
        // All 86 slots hold a clip, so whichever of them an edition picks can be heard and
        // counted.
        for (int slot = 0; slot < 86; ++slot) sfx->clips.push_back(Make<AudioClip>("Slot", 0.5f));
        Collider* ground = Ground()->Get<Collider>();
        RagdollSoundController* part;
        Thing("Hip").With(part);
        int told = 0;
        RagdollSoundController::OnRagollHitEvent.Subscribe([&](const Contact&) { ++told; });
        RunFrames(1);
        // Sounds from before the first hit are taken off the total. The figures in the table add
        // up from hit to hit: 2, 2, 3 means two sounds at first, none after one pause and one more
        // after two.
        const size_t before = Audio::Played().size();
        const auto hit = [&] {
            part->PlayHitSound(Contact{.other = ground});
            return Audio::Played().size() - before;
        };
        // Outside a run a hit is silent. It is still announced, which is why four hits are told at
        // the end, even in the edition that plays nothing.
        EXPECT_EQ(hit(), 0u);
        GameManager::inGameplay = true;
        EXPECT_EQ(hit(), first) << int(edition);
        RunFor(pause);
        EXPECT_EQ(hit(), second) << int(edition);
        RunFor(pause);
        EXPECT_EQ(hit(), third) << int(edition);
        EXPECT_EQ(told, 4);
    }
}

TEST(Voices, OfSeveralSoundsForOnceOnlyOneIsHeard) {
    RagdollAudio* voice = Voice([](RagdollAudio& settings) {
        settings.onJumpAudio = {Sound("Once", false, true), Sound("Once", false, true), Sound("Often")};
    });
    // Sixty jumps give each of the three entries ample chance to be picked. As soon as one sound
    // meant for once has played, the other of that kind in the same list is used up with it.
    for (int i = 0; i < 60; ++i) voice->Rc_onStartJumpActon();
    EXPECT_EQ(TimesPlayed("Once"), 1);
    EXPECT_GT(TimesPlayed("Often"), 2);
}

TEST(Voices, CryOnlySoOften) {
    auto* game = SceneObject::Create("Game")->Add<GameManager>();
    // Only its event is needed here, so the manager itself is kept from running.
    game->SetEnabled(false);
    RagdollAudio* voice = Voice([](RagdollAudio& settings) {
        settings.onHitAudio = {Sound("Cry")};
        settings.whenFlyingAudio = {Sound("Whistle", true)};
        settings.onHitPlayCount = 2;
    });
    const auto whistles = [voice] {
        return std::ranges::any_of(voice->GetAll<AudioSource>(),
                                   [](AudioSource* s) { return s->loop && s->IsPlaying(); });
    };
    // The jump starts the looping whistle, and a hit that is heard ends it.
    voice->Rc_onStartJumpActon();
    EXPECT_TRUE(whistles());
    VehicleEvents::OnCollisionEvent.Raise();
    // This hit comes while the first cry still sounds and is dropped. It does not use up one of
    // the two cries allowed, since the next hit after 0.6 s is still answered.
    VehicleEvents::OnCollisionEvent.Raise();  // out of breath
    EXPECT_EQ(TimesPlayed("Cry"), 1);
    EXPECT_FALSE(whistles());
    RunFor(0.6);
    VehicleEvents::OnCollisionEvent.Raise();
    RunFor(0.6);
    voice->Rc_onStartJumpActon();
    VehicleEvents::OnCollisionEvent.Raise();  // it has cried enough, and hears nothing any more
    EXPECT_EQ(TimesPlayed("Cry"), 2);
    // A hit beyond the limit is ignored altogether, so it does not stop the whistle either.
    EXPECT_TRUE(whistles());
    SfxManager::SetSfxEnabled(false);
    SfxManager::SwitchAudioStateEvent.Raise();
    EXPECT_TRUE(voice->whenFlyingAudio[0].source->mute);
    game->OnGameplayStop.Raise();
    EXPECT_FALSE(whistles()) << "nobody flies past the end of the run";
}

TEST(Voices, TalkOnUnheardWhileTheSoundIsOff) {
    SfxManager::SetSfxEnabled(false);
    const RagdollAudio* voice = Voice([](RagdollAudio& settings) {
        settings.onStartLevelAnoyingTalkingAudio = {Sound("Talk")};
        settings.LoopAndIntervalonStartLevelAnoying = true;
    });
    RunFor(6);
    // Switching the sound off mutes the sources but does not hold the talk back. It can thus be
    // heard again as soon as the sound is on, without being started anew.
    EXPECT_GT(TimesPlayed("Talk"), 2);
    EXPECT_TRUE(voice->Get<AudioSource>()->mute);
    SfxManager::SetSfxEnabled(true);
    SfxManager::SwitchAudioStateEvent.Raise();
    EXPECT_FALSE(voice->Get<AudioSource>()->mute);
}

TEST(Voices, SpeakOfTheEndAsItWas) {
    for (const bool wins : {false, true}) {
        for (const bool canLose : {false, true}) {
            World::StartAfresh();
            const RagdollAudio* voice = Voice([&](RagdollAudio& settings) {
                if (canLose) settings.loseAudio = {Sound("Lost")};
                settings.gettingUpAudio = {Sound("Up")};
            });
            // The win has to be raised before the end of the game, because the voice chooses its
            // last words at that moment.
            if (wins) SceneTarget::sceneWinEventStaticEvent.Raise(voice->Host());
            VehicleEvents::OnDoEndGameEvent.Raise();
            // The lost sound needs both a defeat and a clip for it. In the other three cases the
            // character gets up instead, for example after a defeat without such a clip.
            EXPECT_EQ(TimesPlayed("Lost"), canLose && !wins);
            EXPECT_EQ(TimesPlayed("Up"), !canLose || wins);
        }
    }
}

TEST(Voices, TheFirstLevelOfALaunchIsNoNextAttempt) {
    SilentGame()->SetAttemptsPerLevel(3);
    // Each call stands for one start of a level. The count of starts outlives the single
    // character, so the second one knows that it is a repeated attempt.
    const auto start = [] { Voice([](RagdollAudio& all) { all.onStartNextAttemptAudio = {Sound("Again")}; }); };
    start();
    EXPECT_EQ(TimesPlayed("Again"), 0);
    start();
    EXPECT_EQ(TimesPlayed("Again"), 1);
}
