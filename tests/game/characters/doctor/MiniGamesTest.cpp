/*
 * Plays the kinds of mini-game with a simulated finger and checks progress, reward, patience and
 * the end of the game. Most tests build a Clinic, start it, hold the tool at a place and let time
 * pass; the waits are chosen around the Clinic's action time of 0.5 s and patience of 4 s, so
 * changing those values shifts what the tests see. Progress and rewards are static members of
 * MiniGameBase, while targets and tool belong to the single game. Tests that build several clinics
 * in a loop restart the world after each.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/characters/doctor/DoctorMGDefibrilator.h"
#include "game/characters/doctor/DoctorMGPicking.h"
#include "game/characters/doctor/DoctorMGRemoveMark.h"
#include "game/characters/doctor/DoctorMGSurgery.h"
#include "game/characters/doctor/DoctorMiniGame.h"
#include "tests/game/characters/doctor/Clinic.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;

TEST(MiniGame, PaysForEachTargetAndIsWonWithTheLast) {
    Clinic<DoctorMGPicking> clinic({{0, 0}, {3, 0}});
    clinic.Start();
    const float total = clinic.game->totalReward;
    const float price = float(SmallEconomy::Upgrades().GetAverageUpgradePrice());
    EXPECT_GE(total, std::floor(1.5f * price));
    EXPECT_LE(total, 2 * price);

    clinic.HoldAt({0, 0});
    EXPECT_EQ(clinic.game->tool->Position(), Vector3(0, 0, 0));
    RunFor(0.25);
    // Half of the action time has passed, so the ring is about half full. The tolerance leaves
    // room for the length of a few frames.
    EXPECT_NEAR(clinic.OnRing(), 0.5f, 0.07f);
    EXPECT_FLOAT_EQ(MiniGameBase::Progress, clinic.OnRing());
    RunFor(0.3);
    // Collecting starts at 50, as the game without targets shows too, and each of the two targets
    // adds half of the total.
    EXPECT_FLOAT_EQ(MiniGameBase::collectedReward, 50 + total / 2);
    EXPECT_EQ(clinic.hud->surgeryProgressLabel->Text(), "50%");
    EXPECT_EQ(clinic.hud->hitPoints[0]->txt->Text(), std::to_string(int(total / 2)));

    clinic.HoldAt({3, 0});
    EXPECT_NEAR(clinic.game->tool->Position().x, 3, 1e-4f);
    RunFor(0.6);
    EXPECT_TRUE(clinic.game->isWin);
    EXPECT_FLOAT_EQ(MiniGameBase::collectedReward, 50 + total);
    EXPECT_EQ(MiniGameBase::MiniGameProgress, 1);
    // The treatment ends after 0.5 of the 0.6 s, so the game knows of its win about 0.1 s before
    // this line. The rest of the game hears of it a little later, within the next 0.2 s.
    EXPECT_FALSE(GameManager::win);
    RunFor(0.2);
    EXPECT_TRUE(GameManager::win);
    EXPECT_FALSE(clinic.game->tool->IsActive());
    EXPECT_FALSE(clinic.game->IsDuring());
}

TEST(MiniGame, NeverPaysLessThanNothingNorMoreThanThereIs) {
    Clinic<DoctorMGPicking> clinic({{0, 0}});
    const float price = float(SmallEconomy::Upgrades().GetAverageUpgradePrice());
    // A negative factor must still leave the base reward, with 1 less allowed for rounding down. A
    // huge one must give a huge sum, which a number that overflowed into the negative would not.
    for (const auto& [factor, least] : {std::pair("-2", 1.5f * price - 1), {"1e9", 2e9f}}) {
        // The value has to be there before StartMiniGame, which works out the reward.
        ProvideRemoteValues({{"_GAME_END_COIN_MULTIPLIER", factor}});
        clinic.game->StartMiniGame();
        EXPECT_GE(clinic.game->totalReward, least);
    }
}

TEST(MiniGame, IsLostWhenPatienceRunsOut) {
    Clinic<DoctorMGPicking> clinic({{0, 0}, {3, 0}});
    clinic.Start();
    // Longer than the whole patience of 4 s, yet nothing is used up because no treatment has
    // begun.
    RunFor(5);
    EXPECT_EQ(clinic.hud->patienceBar->fill, 1) << "patience lasts until the treatment begins";
    clinic.HoldAt({0, 0});
    RunFor(2);
    EXPECT_NEAR(clinic.hud->patienceBar->fill, 0.5f, 0.02f);
    // Now 3.9 s have passed since the first touch, just short of the limit, and the wait after it
    // goes past it to 4.3 s. The first target was finished on the way, which gives the progress of
    // 0.5.
    RunFor(1.9);
    EXPECT_FALSE(clinic.game->isLose);
    RunFor(0.4);
    EXPECT_TRUE(clinic.game->isLose);
    EXPECT_FLOAT_EQ(MiniGameBase::MiniGameProgress, 0.5f);
    EXPECT_FALSE(GameManager::win);
    EXPECT_FALSE(clinic.game->tool->IsActive());
}

TEST(MiniGame, WithoutTargetsIsWonAtOnce) {
    Clinic<DoctorMGPicking> clinic({});
    clinic.Start();
    EXPECT_TRUE(clinic.game->isWin);
    // With no target there is no share to work out, and progress must still come out as 1.
    EXPECT_EQ(MiniGameBase::MiniGameProgress, 1);
    EXPECT_EQ(MiniGameBase::collectedReward, 50);
}

TEST(MiniGame, SlowsTheGameAndGivesTheTimeBack) {
    Clinic<DoctorMGPicking> clinic({});
    clinic.game->SlowMotion(0.5f, 1);
    const auto expect = [](double seconds, float scale) {
        RunFor(seconds);
        EXPECT_FLOAT_EQ(Clock::TimeScale(), scale);
    };
    // The waits add up, so the checks fall at 0.4, 0.8 and 1.8 s: before the delay of 0.5 s is
    // over, during the slow second, and after it.
    expect(0.4, 1);
    expect(0.4, 0.05f);
    expect(1, 1);
}

TEST(Sweeping, PicksUpWhatLiesNearerThanTheOneBefore) {
    // In one frame a target joins if it is nearer than the one found before it. With 0.8 before
    // 0.2 both join at once; with 0.2 first, the one at 0.8 has to wait for the next frame. The
    // third lies at exactly 1 m, and a distance equal to the radius does not count.
    for (const bool farFirst : {true, false}) {
        Clinic<DoctorMGPicking> clinic({{farFirst ? 0.8f : 0.2f, 0}, {farFirst ? 0.2f : 0.8f, 0}, {1, 0}});
        clinic.Start();
        clinic.HoldAt({0, 0});
        EXPECT_EQ(clinic.game->currTargets.size(), farFirst ? 2 : 1);
        RunFrames(1);
        EXPECT_EQ(clinic.game->currTargets.size(), 2) << "the third lies just out of reach";
        // A fresh world for the second pass, so that the game and HUD of the first do not take
        // part in it.
        World::Restart();
    }
}

TEST(Sweeping, GoesOnWhereTheToolLeftATarget) {
    // The second target is far away and stays untouched, which keeps the game from being won when
    // the first is done.
    Clinic<DoctorMGPicking> clinic({{0, 0}, {9, 9}});
    clinic.Start();
    clinic.HoldAt({0, 0});
    RunFor(0.2);
    // A target already in work is held beyond the 1 m at which it was picked up. At 1.5 m it still
    // makes progress, at 1.7 m it has been let go.
    clinic.HoldAt({1.5f, 0});  // still holds on to it
    const float near = clinic[0].progress;
    RunFrames(1);
    EXPECT_GT(clinic[0].progress, near);
    clinic.HoldAt({1.7f, 0});
    const float left = clinic[0].progress;
    RunFor(1);
    EXPECT_EQ(clinic[0].progress, left);
    clinic.HoldAt({0, 0});
    // Shorter than the action time, so the target can be done only if the earlier progress was
    // kept.
    RunFor(0.3);
    EXPECT_TRUE(clinic[0].done);
}

TEST(Picking, ThePatientLooksAtTheToolAndBlinks) {
    Clinic<DoctorMGPicking> clinic({{0, 0}}, [](DoctorMGPicking& game) {
        game.eyes = SceneObject::Create("Eyes");
        game.eyelids = SceneObject::Create("Eyelids");
        game.eyeMovementFactor = 2;
    });
    for (const float side : {1.0f, -1.0f}) {
        // The tool is moved directly and the game is not started, so the eyes follow it outside a
        // run as well. The mirrored position must give the mirrored look, (2, 1.6) and (-2, -1.6).
        clinic.game->tool->SetLocalPosition({2.5f * side, 10 * side, 0});
        RunFrames(1);
        EXPECT_EQ(clinic.game->eyes->LocalPosition(), Vector3(2 * side, 1.6f * side, 0));
    }
    int changes = 0;
    for (int i = 0; i < 500; ++i) {
        const bool closed = clinic.game->eyelids->IsActive();
        RunFrames(1);
        changes += closed != clinic.game->eyelids->IsActive();
    }
    // Closing and opening count as one change each, so six changes are three blinks within 500
    // frames.
    EXPECT_GE(changes, 6);
}

TEST(RemovingMarks, TheRingShowsTheWholeGroup) {
    Clinic<DoctorMGRemoveMark> clinic({{0, 0}, {3, 0}, {6, 0}});
    // Each of the two marks lists the whole group, itself included. The first one finished and the
    // second untouched give (1 + 0) / 2 = 0.5 on the ring.
    clinic[0].neigborTargets = clinic[1].neigborTargets = {&clinic[0], &clinic[1]};
    clinic.Start();
    clinic.HoldAt({0, 0});
    RunFor(0.6);
    EXPECT_FLOAT_EQ(clinic.OnRing(), 0.5f);
    clinic.HoldAt({6, 0});
    RunFor(0.25);
    EXPECT_FLOAT_EQ(clinic.OnRing(), clinic[2].progress) << "a mark without a group counts alone";
}

// Fills in the heart trace that the defibrillator code works with. As a template it serves both
// DoctorMGDefibrilator and DoctorMiniGame, which have the same fields.
template <class Game>
static void AddTrace(Game& game) {
    for (const char* name : {"Left", "Right"}) {
        game.defLines.push_back(SceneObject::Create(name)->Add<SpriteRenderer>());
        // The size is read after the new line was added: 1 for the left one, which goes to x = -4,
        // and 2 for the right one at x = 0.
        game.defLines.back()->Host()->SetLocalPosition({game.defLines.size() == 1 ? -4.0f : 0.0f, 7, 0});
    }
    game.defLifeSignal = Make<Sprite>();
    game.defNoLifeSignal = Make<Sprite>();
    game.defibrilattoStartPos = SceneObject::Create("Rest");
    game.defibrilattoStartPos->SetPosition({8, 0, 0});
    game.defibrilatorActiveAudio = game.electrodeActiveAudio = game.defibrilatorUseAudio = game.ekgAliveAudio =
        SceneObject::Create("Sounds")->Add<AudioClipPlayer>();
}

TEST(Defibrillator, ElectrodesChargeOnTheirSpotsOneAfterTheOther) {
    Clinic<DoctorMGDefibrilator> clinic({{-3, 0}, {3, 0}}, [](DoctorMGDefibrilator& game) {
        AddTrace(game);
        // A standing trace keeps the second line from coming round, so its sprite stays null and
        // the first line alone shows the new signal.
        game.defSpeed = 0;
        game.defDelay = 0.5f;
        game.defibrilator = SceneObject::Create("Device", game.Host());
    });
    clinic.Start();
    EXPECT_TRUE(clinic[0].Host()->IsActive());
    EXPECT_FALSE(clinic[1].Host()->IsActive());
    clinic.HoldAt({-3, 0});
    // The start delay of 0.5 s is not over yet, so the electrode still lies at its resting place.
    // After the next half second it has begun to charge.
    RunFor(0.2);
    EXPECT_EQ(clinic[0].movableElement->Position(), Vector3(8, 0, 0)) << "too early";
    RunFor(0.5);
    EXPECT_GT(clinic[0].progress, 0.3f);
    EXPECT_FLOAT_EQ(clinic.OnRing(), clinic[0].progress);
    clinic.LetGo();
    // While nobody holds it, the electrode travels back towards x = 8 but keeps its charge.
    RunFor(1);
    EXPECT_GT(clinic[0].movableElement->Position().x, 6);
    EXPECT_LT(clinic[0].progress, 0.9f);
    clinic.HoldAt({-3, 0});
    // Less than the action time of 0.5 s, so this works only on top of the charge from before the
    // finger was lifted.
    RunFor(0.4);
    EXPECT_TRUE(clinic[0].done);
    EXPECT_EQ(clinic[0].movableElement->Position(), Vector3(-3, 0, -1));
    EXPECT_EQ(clinic.game->defLines[0]->sprite, clinic.game->defLifeSignal);
    EXPECT_EQ(clinic.game->defLines[1]->sprite, nullptr);
    EXPECT_TRUE(clinic[1].Host()->IsActive());
    EXPECT_EQ(clinic.game->defibrilator->LocalPosition(), Vector3(0, -11.3f, 22.91998f));
    clinic.HoldAt({3, 0});
    // Enough for the 0.5 s of charging but not for another full delay before it, so the second
    // electrode must not wait as the first did.
    RunFor(0.7);
    EXPECT_TRUE(clinic.game->isWin);
}

TEST(Defibrillator, TheTraceComesRoundAndBeepsSevenTimesAfterTheWin) {
    Clinic<DoctorMGDefibrilator> clinic({}, AddTrace<DoctorMGDefibrilator>);
    RunFor(1);
    const auto& lines = clinic.game->defLines;
    EXPECT_EQ(lines[1]->sprite, clinic.game->defNoLifeSignal);
    // The two lines have moved from 4 apart to 2.2 apart, because the left one has left on its
    // side and come in again on the right.
    EXPECT_NEAR(lines[0]->Host()->LocalPosition().x - lines[1]->Host()->LocalPosition().x, 2.2f, 0.11f);
    // Set by hand, since this game is never started; the trace runs without that and reacts to the
    // flag.
    clinic.game->isWin = true;
    RunFor(20);
    EXPECT_EQ(lines[0]->sprite, clinic.game->defLifeSignal);
    EXPECT_EQ(clinic.game->aliveAudioCounter, 7);
}

TEST(Surgery, TheToolCarriesEachThingToTheTray) {
    Clinic<DoctorMGSurgery> clinic({{0, 0}, {0, 4}}, [](DoctorMGSurgery& game) {
        game.takeThingsAudio = SceneObject::Create("Sounds")->Add<AudioClipPlayer>();
        game.minPosStuff = SceneObject::Create("Corner");
        game.maxPosStuff = SceneObject::Create("Corner");
        game.minPosStuff->SetPosition({5, -9, 3});
        game.maxPosStuff->SetPosition({7, -8, 3});
        game.moveOnWinTran = SceneObject::Create("Table");
        game.moveOnWinOffset = {0, 0, 5};
        game.allMiniGameTargets[0]->movableSprite = SceneObject::Create("Look")->Add<SpriteRenderer>();
    });
    EXPECT_FALSE(clinic[0].target->IsActive());
    clinic.Start();
    EXPECT_TRUE(clinic[0].target->IsActive());
    // The tool is 2.01 from the first spot and 1.99 from the second, which is not active yet. The
    // hidden ring shows that neither is being treated.
    clinic.HoldAt({0, 2.01f});  // just out of reach
    RunFor(0.5);
    EXPECT_EQ(clinic[0].progress, 0);
    EXPECT_FALSE(clinic.game->toolProgressBar->Host()->IsActive());
    clinic.HoldAt({0, 0.5f});
    while (!clinic[0].done) RunFrames(1);
    // Taken at the moment the target is done, to compare with the value after the tool has carried
    // the thing away.
    const float patience = clinic.game->time;
    EXPECT_EQ(clinic[0].movableSprite->sortingOrder, 21);
    RunFor(0.56);
    const Vector3 item = clinic[0].movableElement->Position();
    // x and y lie between the two corners of the tray, while z stays 0 and is not taken from the
    // corners, which are at 3.
    EXPECT_TRUE(item.x >= 5 && item.x <= 7 && item.y >= -9 && item.y <= -8 && item.z == 0);
    // The tool took hold 0.5 above the thing and keeps that distance all the way.
    EXPECT_NEAR(Distance(clinic.game->tool->Position(), item + Vector3(0, 0.5f, 0)), 0, 0.01f);
    EXPECT_FALSE(clinic[1].target->IsActive());
    EXPECT_EQ(clinic.game->time, patience) << "the patient waits with the tool";
    // About 0.66 s after the target was done the tool is back under the game and the next spot
    // opens; before that the second one must stay hidden.
    RunFor(0.1);
    EXPECT_EQ(clinic.game->tool->Parent(), clinic.game->Host());
    EXPECT_TRUE(clinic[1].target->IsActive());
    clinic.HoldAt({0, 4});
    // Covers 0.5 s of treatment and the carrying, since the game is won after the last thing has
    // been put down.
    RunFor(1.2);
    EXPECT_TRUE(clinic.game->isWin);
    RunFor(2.1);
    EXPECT_EQ(clinic.game->moveOnWinTran->Position(), Vector3(0, 0, 5));
}

TEST(CombinedGame, SweepsOnceTheSceneHasStartedIt) {
    Clinic<DoctorMiniGame> clinic({{0, 0}, {3, 0}},
                                  [](DoctorMiniGame& game) { game.enableOnTouch = {SceneObject::Create("Foam")}; });
    // Started through the HUD and not with clinic.Start(), so the three frames that Start would
    // run have to follow by hand.
    clinic.hud->StartMiniGame();
    RunFrames(3);
    clinic.HoldAt({0, 0});
    EXPECT_TRUE(clinic.game->enableOnTouch[0]->IsActive());
    RunFor(0.25);
    EXPECT_FLOAT_EQ(clinic.OnRing(), clinic[0].progress);
    RunFor(0.3);
    EXPECT_TRUE(clinic[0].done);
    clinic.LetGo();
    EXPECT_FALSE(clinic.game->enableOnTouch[0]->IsActive());
}

TEST(CombinedGame, PlacesElectrodesInAnyOrderFromTheBeginning) {
    std::set<float> first;
    for (int seed = 1; seed <= 8; ++seed) {
        // Seeded before the clinic is built, because the targets are shuffled while the game comes
        // up. Eight seeds are tried so that each of the two spots comes first at least once.
        Random::Shared().Seed(seed);
        Clinic<DoctorMiniGame> clinic({{-3, 0}, {3, 0}}, [](DoctorMiniGame& game) {
            AddTrace(game);
            game.isDefibrillator = game.shuffleTargetsOrder = true;
        });
        RunFrames(3);
        // The place is read from the game's own first target, as shuffling may have put either
        // spot there.
        const Vector2 place = clinic[0].target->Position().XY();
        first.insert(place.x);
        clinic.HoldAt(place);
        RunFor(0.5);  // with the action time that the game was made with
        EXPECT_TRUE(clinic[0].done);
        World::Restart();
    }
    EXPECT_EQ(first.size(), 2);
}
