/*
 * Checks the extras around the result page: the notice of a completed pass through the levels, the
 * stamped certificate, the particle jets and the mixer that follows the multiplier needle. Passes
 * are prepared as stored numbers before the scene opens. The timed tests then advance in small
 * steps and look at the objects before and after each expected change.
 */
#include <gmock/gmock.h>

#include "engine/render/effects/ParticleSystem.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "game/economy/result/Blender.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/ResultPageCertyficat.h"
#include "game/economy/result/ResultPageParticleController.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/economy/result/ResultScreenManager.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"

using namespace engine;
using testing::ElementsAre;

TEST(ResultScreenLoopNotif, TellsOfAPassOnceAtTheStartOfTheNext) {
    const std::string notice = R"({"type": "ResultScreenLoopNotif", "showOnStart": true})";
    // With two levels, level 3 and one loop mean that the player has just begun the second pass.
    SettingsStore::SetInt("TotalLevelID", 3);  // of two levels
    SettingsStore::SetInt("TotalLoopCount", 1);
    MainScene{.components = notice}.Open();
    auto* shown = FindFirst<ResultScreenLoopNotif>();
    EXPECT_TRUE(ResultScreenLoopNotif::IsShowed);
    shown->Hide();
    World::Restart();
    // That the notice was shown is remembered across the restart, so it stays away although the
    // stored level and loop are the same.
    MainScene{.components = notice}.Open();
    EXPECT_FALSE(ResultScreenLoopNotif::IsShowed);
}

TEST(ResultScreenLoopNotif, TellsOnTheResultPageOfTheLastLevel) {
    // Levels count on through the passes, so with two levels 2, 4, 6 and 8 end passes one to four.
    // Edition02 tells after the first pass but not the second; Edition11 still tells after the
    // third but not the fourth. A lost run, or a level that ends no pass, shows nothing.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        int level, passes;
        bool isWon, isShown;
    } cases[] = {{Edition02, 2, 0, true, true},  {Edition02, 2, 0, false, false}, {Edition02, 3, 0, true, false},
                 {Edition02, 4, 1, true, false}, {Edition11, 6, 2, true, true},   {Edition11, 8, 3, true, false}};
    for (const auto& run : cases) {
        // A notice already told could silence the next case, so each one starts afresh.
        World::StartAfresh();
        SettingsStore::SetInt("TotalLevelID", run.level);
        SettingsStore::SetInt("TotalLoopCount", run.passes);
        MainScene{.edition = run.edition, .components = R"({"type": "ResultScreenLoopNotif"})"}.Open();
        ResultScreenManager::OnResultPageShowEvent.Raise(run.isWon);
        EXPECT_EQ(ResultScreenLoopNotif::IsShowed, run.isShown) << run.level << " " << run.passes;
    }
}

TEST(ResultPageCertyficat, StampsTheLatestPassBesideTheOlderOnes) {
    // Two passes: place 0 is the older one and is simply checked, place 1 is the latest and gets
    // the stamp, and place 2 stays empty.
    SettingsStore::SetInt("TotalLoopCount", 2);
    MainScene().Open();
    UiImage* checkmarks[3];
    SceneObject* stamps[3];
    for (int i = 0; i < 3; ++i) {
        checkmarks[i] = SceneObject::Create("Checkmark")->Add<UiImage>();
        stamps[i] = SceneObject::Create("Stamp");
    }
    Placed<ResultPageCertyficat>(SceneObject::Create("Certificate"), [&](ResultPageCertyficat& certificate) {
        certificate.checkmarks = {checkmarks, checkmarks + 3};
        certificate.stempelAnim = {stamps, stamps + 3};
    });
    const auto checked = [&] {
        std::vector<bool> seen;
        for (const UiImage* checkmark : checkmarks) seen.push_back(checkmark->IsOn());
        return seen;
    };
    const auto stamped = [&] {
        return std::vector{stamps[0]->IsActive(), stamps[1]->IsActive(), stamps[2]->IsActive()};
    };
    RunFor(0.4);
    EXPECT_THAT(checked(), ElementsAre(true, false, false));
    EXPECT_THAT(stamped(), ElementsAre(false, false, false));
    // The stamp appears between 0.4 and 0.6 seconds, and its checkmark follows later, within 2.1
    // seconds of the start.
    RunFor(0.2);
    EXPECT_THAT(checked(), ElementsAre(true, false, false));
    EXPECT_THAT(stamped(), ElementsAre(false, true, false));
    RunFor(1.5);
    EXPECT_THAT(checked(), ElementsAre(true, true, false));
}

TEST(ResultPageParticleController, ItsChildrenFireInTurnFromPlacesOfTheirOwn) {
    SceneObject* fountain = SceneObject::Create("Fountain");
    ParticleSystem* jets[2];
    for (ParticleSystem*& jet : jets) {
        // With playOnActivate on, a jet would play as soon as its parent is switched on and not in
        // its turn.
        jet = Placed<ParticleSystem>(SceneObject::Create("Jet", fountain),
                                     [](ParticleSystem& settings) { settings.playOnActivate = false; });
        // The x of 99 lies outside the allowed range, so the test can tell that each jet was
        // moved, while y and z must survive.
        jet->Host()->SetLocalPosition({99, 2, 3});
    }
    auto* controller = fountain->Add<ResultPageParticleController>();
    // Enable has to switch the object on itself, as Disable switches it off at the end.
    fountain->SetActive(false);
    controller->Enable();
    // The first jet fires between 0.4 and 0.6 seconds after Enable, the second by 1.4.
    RunFor(0.4);
    EXPECT_FALSE(jets[0]->IsPlaying());
    RunFor(0.2);
    EXPECT_TRUE(jets[0]->IsPlaying());
    EXPECT_FALSE(jets[1]->IsPlaying());
    RunFor(0.8);
    EXPECT_TRUE(jets[1]->IsPlaying());
    for (const ParticleSystem* jet : jets) {
        const Vector3 place = jet->Host()->LocalPosition();
        EXPECT_LE(std::fabs(place.x), 10);
        // Places along x are even whole numbers from -10 to 10.
        EXPECT_EQ(std::fmod(place.x, 2), 0);
        EXPECT_EQ(Vector2(place.y, place.z), Vector2(2, 3));
    }
    controller->Disable();
    EXPECT_FALSE(fountain->IsActive());
}

TEST(Blender, ItsLightAndGearFollowTheNeedle) {
    auto* needle = SceneObject::Create("Needle")->Add<MultiplierIndicator>();
    SceneObject* light = SceneObject::Create("Light");
    SceneObject* gear = SceneObject::Create("Gear");
    auto* blender = Placed<Blender>(SceneObject::Create("Mixer"), [&](Blender& mixer) {
        mixer.indicatorScript = needle;
        mixer.multiplierBacklight = light;
        mixer.backlightPositions2 = {{}, {120, 0, 0}};
        mixer.rotateGearTran = gear;
        mixer.rotateSpeed = {0, 0, 100};
    });
    RunFrames(1);
    // Two places exist, so index 4 has to be held at the last one, where x is 120.
    needle->powerMultiplierIndex = 4;  // beyond the last place
    RunFrames(2);
    EXPECT_EQ(light->LocalPosition().x, 0) << "it doesn't mix yet";
    blender->Mix();
    // The light moves 50 a frame and stops at its goal: the third step ends at 120, not 150.
    for (float x : {50, 100, 120}) {
        RunFrames(1);
        EXPECT_FLOAT_EQ(light->LocalPosition().x, x);
    }
    const float angle = gear->LocalAngles().z;
    // Three frames have passed since Mix, each turning the gear by 100 times the animation speed.
    EXPECT_NEAR(angle, 3 * 100 * needle->TotalAnimationSpeed(), 0.1f);
    // With this factor at 0.95 the gear must stand still, although nothing has told the mixer to
    // stop.
    needle->positionFactor = 0.95f;
    RunFrames(2);
    EXPECT_FLOAT_EQ(gear->LocalAngles().z, angle);
}
