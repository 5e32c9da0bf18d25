#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/CorvalloOpponentsManager.h"
#include "game/characters/runner_race/CorvalloProgressBar.h"
#include "game/characters/runner_race/DirectionButtons.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/goals/SceneTarget.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/game/characters/runner_race/Runners.h"
#include "tests/support/SilentGame.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

const std::vector<Ref<ThirdPersonController>>& Order() {
    return CorvalloOpponentsManager::PlyersOrderList;
}

/// A straight course of 60 metres whose level has just been loaded, with the player's runner at its start.
struct Race {
    GameManager* game = GameManager::Instance() ? GameManager::Instance() : SilentGame();
    ThirdPersonController* player;
    CorvalloOpponentsManager* opponents;
    CorvalloManager* race;

    explicit Race(std::function<void(CorvalloManager&)> settings = [](CorvalloManager&) {}) {
        PlayEdition(Edition42);
        Resources::Provide("OpponentObject.json", R"({"template": "OpponentObject", "objects": [{"name": "Opponent",
            "layer": "Character", "components": [{"type": "RunnerInputs"},
            {"type": "CharacterController", "centre": [0, 0.93, 0], "height": 1.8, "radius": 0.3},
            {"type": "ThirdPersonController", "opponentAI": true, "GroundLayers": ["Default"]}]}]})");
        Ground();
        PlaceWays({{{-2, 0, -2}, {-2, 0, 100}}, {{2, 0, -2}, {2, 0, 100}}});
        auto* goal = Thing("Goal").At(0, 5, 60).Box(40, 12, 1).Trigger().Place()->Add<SceneTarget>();
        goal->allowMultipleHits = goal->dontDisableGameobject = true;
        player = PlaceRunner({0, 0.05f, 0});
        player->allowMove = false;
        opponents = Placed<CorvalloOpponentsManager>(SceneObject::Create("Opponents"), [](auto& manager) {
            manager.upgradeForLevels = {10, 20};
            manager.dontAllowOpponentAIToRespawnOnLevel0 = true;
        });
        race = Placed<CorvalloManager>(SceneObject::Create("Race"), [&](CorvalloManager& manager) {
            manager.moveUpgradeCurve = Curve::Linear(0, 3, 200, 5);
            manager.springUpgradeCurve = Curve::Linear(0, 5, 200, 9);
            manager.jumpUpgradeCurve = Curve::Linear(0, 1.2f, 200, 2.2f);
            manager.skinRarity = {CorvalloManager::Rarity::Common};
            manager.corvalloRaritySettings = SceneObject::Create("Rarity")->Add<CorvalloRaritySettings>();
            manager.corvalloRaritySettings->rarityRanges[0] = {CorvalloManager::Rarity::Common, 10, 10, 50, 50, 0, 0};
            settings(manager);
        });
        if (!LevelSelectController::Instance()) LevelSelectController::LevelLoadedEvent.Raise("Course", true, {});
        RunFrames(3);
    }

    void Start() const {
        game->OnGameplayStart.Raise();
        RunFrames(1);
    }
    ThirdPersonController* Opponent(int number) const {
        for (auto* runner : FindAll<ThirdPersonController>())
            if (runner->myID == number) return runner;
        return nullptr;
    }
};

}  // namespace

TEST(RunnerRace, GoesFromTheStartToTheGoal) {
    Race race;
    ASSERT_EQ(Order().size(), 5u);
    EXPECT_EQ(race.race->AllPlaceIndex, 5);
    const float places[][2] = {{1, 0.1f}, {-1, 0.1f}, {2, 0.2f}, {-2, 0.2f}};
    for (int i = 0; i < 4; ++i) {
        const auto* opponent = race.Opponent(i + 1);
        EXPECT_FALSE(opponent->IsEnabled());
        EXPECT_NEAR(opponent->Position().x, places[i][0], 0.01f);
        EXPECT_NEAR(opponent->Position().z, places[i][1], 0.01f);
    }

    race.Start();
    RunFor(1);
    EXPECT_NEAR(race.Opponent(4)->Position().z, 0.2f, 0.01f);  // nobody runs before "GO!"
    EXPECT_FALSE(race.Opponent(4)->allowToRespawn);
    EXPECT_GE(race.Opponent(4)->SprintSpeed, 5.2f);
    EXPECT_LE(race.Opponent(4)->SprintSpeed, 5.86f);
    race.player->SprintSpeed = 8;
    race.player->Get<RunnerInputs>()->move = {0, 1};
    race.opponents->GameplayStartAfter321GO();
    RunFor(3);
    EXPECT_EQ(Order()[0], race.player);
    EXPECT_EQ(race.player->CurrentPlaceIndex(), 1);

    RunFor(5.5);
    ASSERT_TRUE(race.player->IsLevelEnd);
    race.game->OnGameplayStop.Raise();
    Order()[4]->SprintSpeed = 9;  // overtakes the others while the player reads the table
    RunFor(11.5);
    for (int place = 1; place <= 5; ++place) {
        const auto& runner = Order()[place - 1];
        EXPECT_EQ(runner->CurrentPlaceIndex(), place);
        EXPECT_TRUE(runner->IsLevelEnd);
        EXPECT_FALSE(runner->IsEnabled());
        EXPECT_GE(runner->finishTime, Order()[std::max(place - 2, 0)]->finishTime);
    }
    EXPECT_EQ(Order()[0], race.player);
    EXPECT_NEAR(race.player->finishTime, 1 + 60 / 8.0f, 0.6f);
}

TEST(RunnerRace, TheFasterOfTwoArrivalsGetsTheBetterPlace) {
    Race race;
    race.Start();
    const Ref<ThirdPersonController> ahead = Order()[0], behind = Order()[3];
    ahead->IsLevelEnd = behind->IsLevelEnd = true;
    ahead->finishTime = 9;
    behind->finishTime = 8.9f;
    race.opponents->SetPlayerPositions();
    EXPECT_EQ(behind->CurrentPlaceIndex(), 1);
    EXPECT_EQ(ahead->CurrentPlaceIndex(), 2);
}

TEST(RunnerRace, WhoGivesUpStands) {
    Race race;
    race.Start();
    race.player->Get<RunnerInputs>()->move = {0, 1};
    race.game->OnGameplayStop.Raise();
    EXPECT_EQ(race.player->Get<RunnerInputs>()->move, Vector2());
}

TEST(RunnerRace, AnotherLevelGetsItsOwnOpponents) {
    Race race;
    LevelSelectController::LevelLoadedEvent.Raise("Other", true, {});
    LevelSelectController::LevelLoadedEvent.Raise("Another", true, {});  // before those of the other are listed
    RunFrames(3);
    EXPECT_EQ(Order().size(), 5u);
    EXPECT_EQ(race.race->AllPlaceIndex, 5);
    EXPECT_EQ(race.Opponent(4)->AIPathVariant, 3);
}

TEST(RunnerRace, GoesOnWithoutARunnerThatIsGone) {
    Race race;
    race.Start();
    Destroy(race.Opponent(2)->Host());
    RunFrames(10);
    ASSERT_EQ(Order().size(), 4u);
    EXPECT_EQ(Order()[3]->CurrentPlaceIndex(), 4);
    EXPECT_EQ(race.race->AllPlaceIndex, 4);
}

TEST(RunnerRace, UpgradesAndSkinsMakeThePlayerBetter) {
    SmallEconomy().Open();
    SmallEconomy::Upgrades().SetEngineUpgradeIndexPerLevel(100);
    SmallEconomy::Upgrades().SetTiresUpgradeIndexPerLevel(200);
    Race race;
    race.Start();
    EXPECT_NEAR(race.player->SprintSpeed, 7 * 1.1f, 0.001f);
    EXPECT_NEAR(race.player->MoveSpeed, 4, 0.001f);
    EXPECT_NEAR(race.player->JumpHeight, 2.2f * 1.5f, 0.001f);
    EXPECT_EQ(race.race->GetSprintSpeed(201, 10), 5);
    EXPECT_TRUE(Journal::Has("GetSprintSpeed: Invalid upgrade index 201. Returning 0."));
}

TEST(RunnerRace, ShowsTimeAndProgress) {
    CorvalloProgressBar* bar;
    Race race([&](CorvalloManager& manager) {
        manager.timeLabel = SceneObject::Create("Time")->Add<Quorvane::UI::Label>();
        manager.timeLabel->SetFont(Font::BuiltIn());
        bar = manager.progressBar = SceneObject::Create("Bar")->Add<CorvalloProgressBar>();
        bar->fillImage = SceneObject::Create("Fill")->Add<UiImage>();
        bar->startPoint = SceneObject::Create("Start");
        bar->finishPoint = SceneObject::Create("Finish");
        bar->finishPoint->SetPosition({100, 0, 0});
        bar->playerPoint = SceneObject::Create("Player");
        bar->opponentsParent = SceneObject::Create("Markers");
        SceneObject::Create("Marker", bar->opponentsParent)->SetActive(false);
    });
    const std::pair<float, const char*> times[] = {
        {0, "00:00.0"}, {60, "01:00.0"}, {83.47f, "01:23.4"}, {605.95f, "10:05.9"}};
    for (const auto& [seconds, text] : times) {
        race.race->SetRaceTimer(seconds);
        EXPECT_EQ(race.race->timeLabel->Text(), text);
    }

    race.race->SetProgressBarProgress({0, 3, 30}, 0);
    EXPECT_EQ(bar->fillImage->fill, 0);  // before the race
    race.Start();
    race.race->SetProgressBarProgress({0, 3, 30}, 0);
    EXPECT_NEAR(bar->playerPoint->Position().x, 50, 0.01f);
    race.race->SetProgressBarProgress({0, 0, 90}, 3);
    EXPECT_EQ(bar->opponentsParent->Child(2)->Position().x, 100);
    EXPECT_TRUE(bar->opponentsParent->Child(2)->IsActive());
    EXPECT_FALSE(bar->opponentsParent->Child(3)->IsActive());
}

TEST(RunnerRace, ButtonsTurnTheRunnerAndKeepItsHeading) {
    Screen screen;
    LeftButtonDown* left;
    RightButtonDown* right;
    ForwardButtonDown* forward;
    Element leftElement = Element("Left", screen).At(-300, 0), rightElement = Element("Right", screen).At(300, 0),
            forwardElement = Element("Forward", screen);
    for (SceneObject* button : {(SceneObject*)leftElement, (SceneObject*)rightElement, (SceneObject*)forwardElement})
        Element("Light", button);
    left = leftElement.With<LeftButtonDown>();
    right = rightElement.With<RightButtonDown>();
    forward = forwardElement.With<ForwardButtonDown>();
    Race race([](CorvalloManager& manager) { manager.controlMode = CorvalloManager::ControllMode::Buttons; });
    Finger thumb(0), other(1);
    thumb.On(right).Down().Up();
    EXPECT_FALSE(race.race->IsAnyButtonDown());  // before the race
    race.Start();

    const auto yaw = [&] { return race.player->Host()->Angles().y; };
    thumb.On(right).Down();
    EXPECT_TRUE(right->highlight->IsActive());
    RunFrames(24);
    EXPECT_NEAR(yaw(), 90, 4);
    other.On(left).Down();
    const float held = yaw();
    race.player->Host()->SetAngles({0, 10, 0});
    RunFrames(2);
    EXPECT_NEAR(yaw(), held, 0.1f);  // both at once turn nowhere
    thumb.Up();
    other.Up();

    const auto& input = *race.player->Get<RunnerInputs>();
    thumb.On(forward).Down();
    EXPECT_TRUE(race.race->IsForwardButtonDown());
    RunFor(1);
    EXPECT_NEAR(input.move.Length(), 1, 0.01f);
    EXPECT_GT(input.move.x, 0.9f);  // where the body faces
    thumb.Up();
    EXPECT_GT(input.move.Length(), 0.5f);
    RunFor(1);
    EXPECT_EQ(input.move.Length(), 0);
}

TEST(RunnerRace, TheBackwardButtonLeadsBackward) {
    Race race([](CorvalloManager& manager) { manager.controlMode = CorvalloManager::ControllMode::Buttons; });
    race.Start();
    race.player->allowMove = true;
    race.race->ButtonBackwardDown(true);
    RunFor(1);
    EXPECT_LT(race.player->Position().z, -3);
    EXPECT_NEAR(race.player->Host()->Angles().y, 0, 1);
    race.race->ButtonBackwardDown(false);
    RunFor(1);
    const float stop = race.player->Position().z;
    RunFor(0.5);
    EXPECT_NEAR(race.player->Position().z, stop, 0.05f);
}

TEST(RunnerRace, BeginsWithSkinsAndUpgradesThatNothingIsKnownOf) {
    SmallEconomy().Open();
    Race race([](CorvalloManager& manager) {
        manager.skinRarity.clear();
        CorvalloOpponentsManager::Instance()->upgradeForLevels.clear();
    });
    race.Start();
    EXPECT_TRUE(race.Opponent(1)->IsEnabled());
    EXPECT_EQ(race.player->SprintSpeed, 5);
    EXPECT_GE(race.Opponent(1)->SprintSpeed, 5);
    EXPECT_LE(race.Opponent(1)->SprintSpeed, 5.5f);
    EXPECT_EQ(race.race->GetRarityColor(9), Color::White);
    race.race->AddFinishPoints();
}

// Music

namespace {
AudioSource* Source(const char* name) {
    auto* source = SceneObject::Create(name)->Add<AudioSource>();
    source->playOnActivate = false;
    source->SetClip(Make<AudioClip>(name, 1000));
    return source;
}
}  // namespace

TEST(RunnerRace, TheFirstStartSwitchesTheMusicOff) {
    SceneObject::Create("Sounds")->Add<SfxManager>();
    {
        Race race;
        EXPECT_FALSE(SfxManager::MusicEnabled());
        Destroy(race.race->Host());
    }
    SfxManager::SetMusicEnabled(true);
    RunFrames(1);
    Race again;
    EXPECT_TRUE(SfxManager::MusicEnabled());
}

TEST(RunnerRace, MusicThatIsOffAlreadyStaysOff) {
    SceneObject::Create("Sounds")->Add<SfxManager>();
    SfxManager::SetMusicEnabled(false);
    Race race;
    EXPECT_FALSE(SfxManager::MusicEnabled());
}

TEST(RunnerRace, MenuMusicGivesWayToTheLevels) {
    auto* sounds = SceneObject::Create("Sounds")->Add<SfxManager>();
    CorvalloManager::SetNeedToDisableMusic(false);
    AudioSource *menu = Source("Menu"), *level = Source("LevelMusic"), *ambient = Source("LevelAmbient");
    Race race([&](CorvalloManager& manager) { manager.menuMusic = menu; });
    RunFor(0.5);
    EXPECT_TRUE(menu->IsPlaying() && ambient->IsPlaying() && !level->IsPlaying());
    sounds->SwitchSoundEnabled();
    EXPECT_FALSE(ambient->IsPlaying());
    sounds->SwitchSoundEnabled();

    GameManager::inGameplay = true;
    race.Start();
    EXPECT_TRUE(level->IsPlaying() && ambient->IsPlaying());
    EXPECT_EQ(level->volume, 0.66f);
    RunFor(10);
    EXPECT_NEAR(menu->volume, 0.5f, 0.01f);
    RunFor(10.1);
    EXPECT_FALSE(menu->IsPlaying());
    sounds->SwitchMusicEnabled();
    EXPECT_FALSE(level->IsPlaying());
}
