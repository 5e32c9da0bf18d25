/*
 * Checks how opponents get their names and flags, and how the name label over a vehicle behaves.
 * The names come from a generated list, so the number in a name tells whose range it was taken
 * from, while the flag's sprite tells which group the racer belongs to. The label test puts names,
 * camera and race together, because the label's text, its position on the screen and the place it
 * shows depend on them.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/ui/UiText.h"
#include "game/racing/match/CameraFollow.h"
#include "game/racing/match/OpponentNames.h"
#include "game/racing/match/PlayerNameLabel.h"
#include "tests/game/racing/match/RaceOnChunks.h"

using namespace engine;

/// 100 names N0.. for the main group, 50 more for another one, which may take those of the main group.
static OpponentNames* PlaceNames() {
    return Placed<OpponentNames>(SceneObject::Create("Names"), [](OpponentNames& it) {
        it.namesFile = Make<TextFile>();
        // The line break goes before each name but the first, so the file ends with N149 and holds
        // no empty name.
        for (int i = 0; i < 150; ++i) it.namesFile->text += (i ? "\nN" : "N") + std::to_string(i);
        it.flagParams = {{"Main", 0, 100, {Make<Sprite>(), Make<Sprite>()}},
                         {"Other", 100, 150, {Make<Sprite>()}, true}};
        // A sprite of its own for each row lets the region test tell by the sprite which row was
        // chosen.
        for (auto& row : it.flagRegions) row.flag = Make<Sprite>();
    });
}

TEST(OpponentNames, MostAreOfTheMainGroup) {
    auto* names = PlaceNames();
    const Sprite* other = names->flagParams[1].flags[0];
    int main = 0, otherWithOwnName = 0, otherWithMainName = 0;
    for (int i = 0; i < 4000; ++i) {
        const PlayerParamsClass racer = names->GenerateOpponentParams(false);
        ASSERT_TRUE(racer.IsReady());
        const bool hasMainName = std::stoi(racer.nick.substr(1)) < 100;
        if (racer.flag == other)
            ++(hasMainName ? otherWithMainName : otherWithOwnName);
        else
            main += hasMainName;
    }
    // Of 4000 racers three quarters belong to the main group: 3000. Of the other 1000 a quarter
    // borrow a main name, 250, which leaves 750 with their own. The margins are about five
    // standard deviations, so chance will hardly fail the test.
    EXPECT_NEAR(main, 3000, 150);
    EXPECT_NEAR(otherWithOwnName, 750, 120);
    EXPECT_NEAR(otherWithMainName, 250, 80);
}

TEST(OpponentNames, CachedOnesAllDiffer) {
    Device::facts.network = Network::None;
    auto* names = PlaceNames();
    EXPECT_FALSE(names->IsOpponentReady()) << "nobody is there offline";
    // Both groups now share the same five names, too few for 60 racers, so the cache has to go
    // beyond the ranges to keep the names different.
    for (auto& group : names->flagParams) group.nameStartID = 0, group.nameEndID = 5;
    names->GenerateOpponentParamsAndCache(60);
    std::set<std::string> nicks;
    for (int i = 0; i < 60; ++i) nicks.insert(names->GetCachedOpponentParams().nick);
    EXPECT_EQ(nicks.size(), 60u);
    EXPECT_FALSE(nicks.contains(""));
    EXPECT_FALSE(names->GetCachedOpponentParams().IsReady()) << "the cache is empty";
    // The file has only 150 names, so the search for an unused one must give up at some point and
    // still deliver usable racers.
    names->GenerateOpponentParamsAndCache(200);  // more than there are names
    EXPECT_TRUE(names->GetCachedOpponentParams().IsReady());
}

TEST(OpponentNames, ARangeBehindTheFileHasTheLastName) {
    auto* names = PlaceNames();
    names->flagParams = {{"Only", 400, 900, {Make<Sprite>()}}};
    EXPECT_EQ(names->GenerateOpponentParams(false).nick, "N149");
}

TEST(OpponentNames, FlagOfTheDevicesRegion) {
    const std::pair<const char*, int> cases[]{{"en-GB", 2}, {"is-IS", 0}};
    for (const auto& [locale, row] : cases) {
        World::StartAfresh();
        Device::facts.locale = locale;
        auto* names = PlaceNames();
        EXPECT_EQ(names->RegionFlag(), names->flagRegions[row].flag) << locale;
    }
}

TEST(PlayerNameLabel, FloatsOverItsVehicle) {
    const struct {
        Network network;
        bool itsOpponent, isShown;
    } cases[]{{Network::Local, false, true}, {Network::Local, true, true}, {Network::None, false, false}};
    for (const auto& [network, itsOpponent, isShown] : cases) {
        World::StartAfresh();
        Clock::ByHand();
        Device::facts.network = network;
        const Screen screen;
        auto* names = PlaceNames();
        auto* rig = SceneObject::Create("Rig")->Add<CameraFollow>();
        rig->mainCamera = SceneObject::Create("Camera", rig->Host())->Add<Camera>();
        rig->targetDelta = {0, 0, -20};
        const RaceOnChunks race;
        SceneObject* tween = Element("Tween", screen);
        auto* label = Placed<PlayerNameLabel>(Element("Label", screen).Full(), [&](PlayerNameLabel& it) {
            it.itsOpponent = itsOpponent;
            it.content = Element("Content", it.Host()).Rect()->Host();
            it.labels = {Element("Name", it.Host()).With<UiText>()};
            it.positionLabels = {Element("Place", it.Host()).With<UiText>()};
            it.anims = {tween->Add<AnimatedObject>()};
        });
        RunFrames(1);
        EXPECT_FALSE(tween->IsActiveSelf()) << "not before the race";
        race.Start();
        EXPECT_EQ(tween->IsActiveSelf(), isShown);
        if (!isShown) continue;
        EXPECT_EQ(label->labels[0]->Text(), itsOpponent ? names->opponentParams().nick : "you");
        (itsOpponent ? race.control->CurrentCar : race.control->OpponentCurrentCar)->SetWorldPosition({12, 0, 0});
        // The other racer is now at 12 m and the label's own vehicle behind it, so the label must
        // show place 2.
        RunFrames(2);
        EXPECT_EQ(label->positionLabels[0]->Text(), "2");
        // The camera looks at the road from the side, so moving the label's own vehicle to 3 m,
        // still behind the other one, must carry the label to the right.
        const float before = label->content->LocalPosition().x;
        (itsOpponent ? race.control->OpponentCurrentCar : race.control->CurrentCar)->SetWorldPosition({3, 0, 0});
        RunFrames(1);
        EXPECT_GT(label->content->LocalPosition().x, before);
    }
}
