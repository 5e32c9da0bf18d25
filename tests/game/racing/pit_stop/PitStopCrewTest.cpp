/*
 * Checks what the crew at a spot does for a racer: how long it works, what it wears, how its clips
 * run and how wheels change hands. Most tests put a racer on a spot by EnableSlot and pass the
 * lane's release method as the callback; IsUsed then tells whether the racer is still held. Player
 * and rivals go through the same spot, but only the player's taps or holding are reported by the
 * static events. The race must have started before a slot is enabled, and several tests switch the
 * lane off to keep it from filling spots itself.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/core/outline/UniversalOutlineEffect.h"
#include "game/core/outline/UniversalShaderUtility.h"
#include "game/racing/pit_stop/PitStopWheel.h"
#include "tests/game/racing/pit_stop/PitLane.h"

using namespace engine;

namespace {
/// Seconds until a racer may go on.
double TimeAtSpot(BaseAnimController& racer, PitStopSpot& spot, PitStopPositions& lane) {
    spot.EnableSlot(racer, {&lane, &PitStopPositions::ReleasePitStopSpot});
    // The wait ends after 20 s, so a spot that never lets go yields a wrong time and not an
    // endless loop.
    const double start = Clock::Time();
    while (spot.IsUsed() && Clock::Time() < start + 20) RunFrames(1);
    return Clock::Time() - start;
}
}  // namespace

TEST(PitStopCrew, WorksAsFastAsThePlayerOrByItself) {
    const Screen screen;
    TrackRace race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    race.Rank();
    PitStopSpot* byClicks = PlaceSpot(10, 3);
    PitStopSpot* byHolding = PlaceSpot(20, 3, [](PitStopSpot& spot) { spot.useHoldForTime = true; });
    PitStopPositions* lane = PlaceLane({byClicks, byHolding});
    race.Start();
    RunFor(1);
    lane->SetEnabled(false);

    std::vector<int> clicks;
    PitStopSpot::OnPitStopPlayerClick.Subscribe([&](int click) { clicks.push_back(click); });
    // Nobody taps here: the crew goes on by itself after 3 s for each group, so three groups take
    // 9 s. The clicks are reported all the same.
    EXPECT_NEAR(TimeAtSpot(*race.player, *byClicks, *lane), 9, 0.2f);
    EXPECT_EQ(clicks, (std::vector{1, 2, 3}));
    // A rival needs 1 s for each group, and its work must not count as clicks of the player.
    EXPECT_NEAR(TimeAtSpot(*rival, *byClicks, *lane), 3, 0.2f);
    EXPECT_EQ(clicks.size(), 3);

    // Half a second passes before the work, which is worth 4 s of holding. Without a finger it
    // runs at 0.33 of the speed: 0.5 + 4 / 0.33 is about 12.6 s. A finger held down makes it 0.5 +
    // 4 = 4.5 s, and a rival works at 1.15, which gives about 4 s.
    EXPECT_NEAR(TimeAtSpot(*race.player, *byHolding, *lane), 0.5f + 4 / 0.33f, 0.2f);
    Finger().At(500, 500).Down();
    EXPECT_NEAR(TimeAtSpot(*race.player, *byHolding, *lane), 4.5f, 0.2f);
    EXPECT_NEAR(TimeAtSpot(*rival, *byHolding, *lane), 0.5f + 4 / 1.15f, 0.2f);
}

TEST(PitStopCrew, WearsTheColoursOfTheVehicle) {
    const Screen screen;
    TrackRace race;
    race.Rank();
    // The suffix of a copied object must not keep the vehicle from matching "Red" in the list of
    // the crews.
    race.player->playerObjectName = "Red(Clone)";
    auto *grey = Make<Material>(), *red = Make<Material>();
    grey->name = "Grey", red->name = "Red";
    std::vector<MeshRenderer*> members;
    PitStopSpot* spot = PlaceSpot(10, 2, [&](PitStopSpot& one) {
        one.defaultCrewMaterial = grey;
        one.materialCrews = {{red, {"Blue", "Red"}}};
        for (auto& group : one.OnClickAnimations) {
            SceneObject* member = SceneObject::Create("Member", one.Host());
            members.push_back(member->Add<MeshRenderer>());
            members.back()->SetMaterial(grey);
            group.animations = {member->Add<ClipPlayer>()};
        }
    });
    PitStopPositions* lane = PlaceLane({spot});
    race.Start();
    RunFor(1);
    // Dresses the whole crew before the racer stands at the spot, here without any slot in use.
    lane->PreparePitStopWheels(*race.player);
    const auto expect = [&](const std::string& first, const std::string& second) {
        EXPECT_EQ(members[0]->FirstMaterial()->name, first);
        EXPECT_EQ(members[1]->FirstMaterial()->name, second);
    };
    expect("Red", "Red");
    spot->EnableSlot(*race.player, {lane, &PitStopPositions::ReleasePitStopSpot});
    Finger finger;
    finger.At(500, 500).Down().Up();
    // The first tap outlines only the group it calls; the second tap moves the outline to the next
    // group and gives the first its plain material back.
    expect("Red_Outline", "Red");
    const float pulse = PitStopSpot::outlineCurrentFade;
    finger.Down();
    expect("Red", "Red_Outline");
    EXPECT_NE(PitStopSpot::outlineCurrentFade, pulse);
    RunFrames(10);
    // Two groups need two taps, so the work is over and the crew is back in its default material.
    expect("Grey", "Grey");
    EXPECT_FALSE(spot->IsProbablyUsed());
}

TEST(PitStopCrew, LosesItsOutlineWithTheRacer) {
    Device::facts.platform = Platform::Apple;  // else it is tinted
    const Screen screen;
    TrackRace race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    race.Rank();
    SceneObject::Create("Camera")->Add<Camera>();
    PitStopSpot* spot = PlaceSpot(10, 2, [](PitStopSpot& one) {
        one.useHoldForTime = true;
        one.holdForTime = 0.5f;
        one.defaultCrewMaterial = Make<Material>();
        one.defaultCrewMaterial->EnableKeyword(UniversalShaderUtility::ShaderOutlineKeyword);
        for (auto& group : one.OnClickAnimations) {
            SceneObject* member = SceneObject::Create("Member", one.Host());
            member->Add<MeshRenderer>();
            group.animations = {member->Add<ClipPlayer>()};
        }
    });
    PitStopPositions* lane = PlaceLane({spot});
    race.Start();
    RunFor(1);
    lane->SetEnabled(false);
    Finger().At(500, 500).Down();
    // Counts over a registry shared by everything in the scene, so 0 means that nothing is left
    // behind for the next racer.
    const auto outlined = [] { return UniversalOutlineEffect::Registry().Renderers().Count(); };
    for (BaseAnimController* racer : std::initializer_list<BaseAnimController*>{race.player, rival}) {
        spot->EnableSlot(*racer, {lane, &PitStopPositions::ReleasePitStopSpot});
        // With the finger down, the player's stop takes 0.5 + 0.5 = 1 s and the rival's 0.5 + 0.5
        // / 1.15, about 0.93 s. So 0.7 s falls into the work, and 1.7 s after it.
        RunFor(0.7);
        EXPECT_EQ(outlined(), 2) << racer->ObjectName();
        RunFor(1);
        EXPECT_FALSE(spot->IsUsed());
        EXPECT_EQ(outlined(), 0) << racer->ObjectName();
    }
}

TEST(PitStopCrew, WorksBackwardsAtTheEnd) {
    TrackRace race;
    race.Rank();
    ClipPlayer* member = SceneObject::Create("Member")->Add<ClipPlayer>();
    // The clips don't start by themselves, so the idle loop seen later was started by the spot.
    member->playOnActivate = false;
    member->clips = {Make<AnimationClip>("Scene", 6.0f), Make<AnimationClip>("Idle", 1.0f, WrapMode::Loop)};
    PitStopSpot* spot = PlaceSpot(10, 0, [&](PitStopSpot& one) {
        one.DefaultStartAnimations.resize(1);
        one.DefaultStartAnimations[0].animations = {member};
        one.DefaultStartAnimations[0].useRevertAtEnd = true;
    });
    PitStopPositions* lane = PlaceLane({spot});
    race.Start();
    RunFor(1);
    EXPECT_TRUE(member->IsPlaying("Idle"));
    spot->EnableSlot(*race.player, {lane, &PitStopPositions::ReleasePitStopSpot});
    RunFrames(5);
    ClipState* work = member->State("Scene");
    // The clip runs backwards at three times its speed, so its 6 s take 2 s.
    EXPECT_EQ(work->speed, -3);
    // A second release must neither restart the clip nor turn it round, and the spot stays taken
    // until the clip has run back.
    spot->ReleaseSlot({});  // is leaving already
    EXPECT_EQ(work->speed, -3);
    EXPECT_TRUE(spot->IsUsed());
    RunFor(2.2);
    EXPECT_FALSE(spot->IsUsed());
    EXPECT_TRUE(member->IsPlaying("Idle"));
}

TEST(PitStopCrew, BeginsNothingWhenTheRacerHasLeft) {
    TrackRace race;
    race.Rank();
    ClipPlayer* member = SceneObject::Create("Member")->Add<ClipPlayer>();
    member->playOnActivate = false;
    member->clips = {Make<AnimationClip>("Scene", 6.0f)};
    PitStopSpot* spot = PlaceSpot(10, 0, [&](PitStopSpot& one) {
        one.DefaultStartAnimations.resize(1);
        one.DefaultStartAnimations[0].animations = {member};
        one.DefaultStartAnimations[0].startDelay = 1;
    });
    PitStopPositions* lane = PlaceLane({spot});
    race.Start();
    RunFor(1);
    spot->EnableSlot(*race.player, {lane, &PitStopPositions::ReleasePitStopSpot});
    RunFor(2);
    EXPECT_FALSE(spot->IsUsed());
    // The delay of 1 s outlasts the stop. Had the clip of 6 s begun after it, it would still be
    // playing now.
    EXPECT_FALSE(member->IsPlaying("Scene"));
}

TEST(PitStopCrew, DoesNotWaitForTheTapsOfWhoGaveUp) {
    const Screen screen;
    TrackRace race;
    race.Rank();
    PitStopSpot* spot = PlaceSpot(10, 3);
    PitStopPositions* lane = PlaceLane({spot});
    race.Start();
    RunFor(1);
    spot->EnableSlot(*race.player, {lane, &PitStopPositions::ReleasePitStopSpot});
    // The racer gives up right after it got the slot, so the spot must come free although none of
    // its three groups was called.
    race.player->OnAnimStop(false);
    RunFor(0.5);
    int clicks = 0;
    // Subscribed only now, to count nothing but the tap that follows; by then the spot must no
    // longer listen.
    PitStopSpot::OnPitStopPlayerClick.Subscribe([&](int) { ++clicks; });
    Finger().At(500, 500).Down().Up();
    EXPECT_EQ(clicks, 0);
    EXPECT_FALSE(spot->IsUsed());
}

TEST(PitStopCrew, LetsNobodyGoWithoutWheels) {
    TrackRace race;
    race.Rank();
    SceneObject* wheel = SceneObject::Create("Wheel", race.player->playerParent);
    auto* own = race.player->playerParent->Add<PitStopWheel>();
    own->wheelOutParent = wheel;
    race.player->InitPitStopWheels({own});
    PitStopSpot* spot = PlaceSpot(10, 0, [](PitStopSpot& one) { one.Host()->Add<PitStopWheel>(); });
    PitStopPositions* lane = PlaceLane({spot});
    race.Start();
    RunFor(1);
    lane->SetEnabled(false);
    auto* anchor = spot->Get<PitStopWheel>();
    anchor->Init(race.player, false);
    spot->EnableSlot(*race.player, {lane, &PitStopPositions::ReleasePitStopSpot});
    // Takes the wheel off the car, and no work at this spot would put it back. The release has to
    // do so, or the racer would drive on without it.
    anchor->SwitchWheelOutObjects();
    EXPECT_FALSE(wheel->IsActive());
    RunFor(1);
    EXPECT_FALSE(spot->IsUsed());
    EXPECT_TRUE(wheel->IsActive());
}

TEST(PitStopWheel, IsCarriedOffAndReplaced) {
    TrackRace race;
    SceneObject* wheel = SceneObject::Create("Wheel", race.player->playerParent);
    auto* own = race.player->playerParent->Add<PitStopWheel>();
    own->wheelOutParent = wheel;
    race.player->InitPitStopWheels({own});
    auto* spot = SceneObject::Create("Spot")->Add<PitStopWheel>();
    spot->wheelOutParent = SceneObject::Create("OldWheel", spot->Host());
    spot->wheelInParent = SceneObject::Create("NewWheel", spot->Host());
    spot->Init(race.player, false);
    const auto expect = [&](bool isOnCar, bool isOldSeen, bool isNewSeen) {
        EXPECT_EQ(wheel->IsActive(), isOnCar);
        // Both parents at the spot were created empty, so the wheels read here as first children
        // must exist by the time Init has run.
        EXPECT_EQ(spot->wheelOutParent->Child(0)->IsActive(), isOldSeen);
        EXPECT_EQ(spot->wheelInParent->Child(0)->IsActive(), isNewSeen);
    };
    // The new wheel lies ready and the old one is still on the car. Taking off shows the old one
    // at the spot, putting on hides the new one, and the final revert also clears the old one
    // away.
    expect(true, false, true);
    spot->SwitchWheelOutObjects();
    expect(false, true, true);
    spot->SwitchWheelInObjects();
    expect(true, true, false);
    race.player->RevertPitStopWheels();
    expect(true, false, false);
}
