/*
 * Checks the widgets that show a racer's place, name and result: list rows, labels floating over
 * racers and the player's place display. NewRow wires a row to fresh texts and marker objects,
 * Init binds it to a racer, and the racer's later stop updates the row without another Init. A
 * stop with true is a finish and shows a time or distance; a stop with false shows "X".
 */
#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/racing/track_race/ChangePlayerPlaceAnim.h"
#include "game/racing/track_race/PlaceListIndicator.h"
#include "game/racing/track_race/PlaceListIndicatorGame.h"
#include "tests/support/TrackRace.h"

using namespace engine;

namespace {

UiText* NewText() {
    return SceneObject::Create("Text")->Add<UiText>();
}

// Fills the texts and marker lists that the tests read, with one object in each list; showsTime
// chooses between time and distance as the result.
PlaceListIndicator* NewRow(bool showsTime) {
    auto* row = SceneObject::Create("Row")->Add<PlaceListIndicator>();
    row->placeIndexTitle = NewText();
    row->nameTitle = NewText();
    row->distanceTitle = NewText();
    row->firstPlaceObjects = {SceneObject::Create("Cup")};
    row->playerBackgrounds = {SceneObject::Create("Gold")};
    row->opponentBackgrounds = {SceneObject::Create("Grey")};
    row->useTimeInsteadDistance = showsTime;
    return row;
}

}  // namespace

TEST(Standings, RowsTellHowFarARacerGot) {
    TrackRace race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    race.Start();
    BaseAnimController* player = race.player;
    player->SetCurrentPlaceIndex(1);
    player->PlayerParams.nick = "Ann";
    rival->SetCurrentPlaceIndex(2);

    auto* row = NewRow(true);
    int greetings = 0;
    row->OnPlayerSetEvent.Subscribe([&] { ++greetings; });
    row->Init(player);
    EXPECT_EQ(row->placeIndexTitle->Text(), "1");
    EXPECT_EQ(row->nameTitle->Text(), "Ann");
    EXPECT_EQ(row->distanceTitle->Text(), "...");
    EXPECT_TRUE(row->firstPlaceObjects[0]->IsActive());
    EXPECT_TRUE(row->playerBackgrounds[0]->IsActive());
    EXPECT_EQ(greetings, 1);
    // The clock is set before the stop so that the finish takes this value: 125.35 s is 2 * 60 +
    // 5.35, shown with one decimal. Until then the row shows dots.
    race.player->SetRaceTimer(125.35f);
    player->OnAnimStop(true);
    EXPECT_EQ(row->distanceTitle->Text(), "02:05.3");

    row->Init(rival);
    EXPECT_FALSE(row->firstPlaceObjects[0]->IsActive());
    EXPECT_TRUE(row->opponentBackgrounds[0]->IsActive());
    // The count stays at 1, since binding a row to an opponent raises no event.
    EXPECT_EQ(greetings, 1);
    rival->OnAnimStop(false);
    EXPECT_EQ(row->distanceTitle->Text(), "X");

    row->useTimeInsteadDistance = false;
    row->Init(rival);
    EXPECT_EQ(row->distanceTitle->Text(), "X");
    row->Init(player);
    // A finisher is credited with the whole road, 725, even though this one was stopped right
    // after the start. Giving up shows "X" in both modes.
    EXPECT_EQ(row->distanceTitle->Text(), "725m");
}

TEST(Standings, RowsStandInTheOrderOfTheirTimes) {
    TrackRace race;
    std::vector<BaseAnimController*> racers{race.Add<OpponentGameplayAnimController>("Winner"),
                                            race.Add<OpponentGameplayAnimController>("Slow"),
                                            race.Add<OpponentGameplayAnimController>("Fast"), race.player};
    race.Start();
    // One racer finishes and the player gives up before any row exists, so Init has to pick up
    // results that are already there.
    racers[0]->OnAnimStop(true);
    race.player->OnAnimStop(false);
    SceneObject* list = SceneObject::Create("List");
    std::vector<PlaceListIndicator*> rows;
    for (BaseAnimController* racer : racers) {
        // rows.size() is read before the new row is added, so the places run 1, 2, 3, 4 in the
        // order of racers.
        racer->SetCurrentPlaceIndex(int(rows.size()) + 1);
        rows.push_back(NewRow(true));
        rows.back()->Host()->SetParent(list);
        rows.back()->Init(racer);
    }
    // Third-placed Fast stops before second-placed Slow, so their rows swap, both as children of
    // the list and in the numbers shown. The player gave up earlier than either finished but stays
    // last.
    racers[2]->OnAnimStop(true);
    racers[1]->OnAnimStop(true);
    EXPECT_EQ(list->Children(), (std::vector{rows[0]->Host(), rows[2]->Host(), rows[1]->Host(), rows[3]->Host()}));
    EXPECT_EQ(rows[2]->placeIndexTitle->Text(), "2");
    EXPECT_EQ(rows[1]->placeIndexTitle->Text(), "3");
    EXPECT_EQ(rows[3]->placeIndexTitle->Text(), "4");
}

TEST(Standings, RowsOfARacerWhoGaveUpAtTheLineShowNoTime) {
    TrackRace race;
    race.Start();
    race.player->OnAnimStop(false);
    // Progress is moved close to the end after giving up. The row must go by how the racer
    // stopped, not by how far it got.
    race.player->CurrentNormalizedTime = 0.995f;
    ASSERT_FALSE(race.player->IsDestroyed());
    auto* row = NewRow(true);
    row->Init(race.player);
    EXPECT_EQ(row->distanceTitle->Text(), "X");
}

TEST(Standings, RowsOfRunners) {
    auto* runner = SceneObject::Create("Runner")->Add<ThirdPersonController>();
    runner->SetEnabled(false);
    runner->SetCurrentPlaceIndex(3);
    auto* row = NewRow(false);
    row->Init(runner);
    EXPECT_EQ(row->placeIndexTitle->Text(), "3");
    EXPECT_EQ(row->distanceTitle->Text(), "...");
    EXPECT_TRUE(row->itsPlayer);
    // A runner's row shows a time even though the row was built for distances; 61.25 s is 1 * 60 +
    // 1.25. Before a finish time is set it shows dots.
    runner->finishTime = 61.25f;
    row->Init(runner);
    EXPECT_EQ(row->distanceTitle->Text(), "01:01.2");
}

TEST(Standings, LabelsShrinkWithTheDistanceOrHide) {
    SceneObject* camera = SceneObject::Create("Camera");
    camera->tag = "MainCamera";
    camera->Add<Camera>();
    auto* label = SceneObject::Create("Label")->Add<PlaceListIndicatorGame>();
    SceneObject* board = SceneObject::Create("Board", label->Host());
    label->playerTrans = SceneObject::Create("Player");
    label->playerTrans->SetPosition({0, 0, 2});
    label->Init(PlayerParamsClass{}, 4);
    // From 5 to 9 the scale falls by 0.1 a unit. Going on like that it would be negative at 30, so
    // the expected 0.2 shows that it levels off. The child board is scaled, not the label's own
    // object.
    for (const auto& [distance, scale] : {std::pair{5.0f, 1.0f}, {9.0f, 0.6f}, {30.0f, 0.2f}}) {
        camera->SetPosition({0, 0, -distance});
        RunFrames(1);
        EXPECT_NEAR(board->LocalScale().x, scale, 0.001f) << distance;
    }
    EXPECT_TRUE(label->Host()->IsActive());
    // A start distance of 0 switches the whole label off instead of scaling it.
    label->startScaleDist = 0;
    RunFrames(1);
    EXPECT_FALSE(label->Host()->IsActive());
}

TEST(Standings, DisplayFollowsThePlayersPlace) {
    const TrackRace race;
    race.player->AllPlaceIndex = 4;
    auto* display = Placed<ChangePlayerPlaceAnim>(SceneObject::Create("Place"), [](ChangePlayerPlaceAnim& place) {
        place.setAtStart = place.canUseUpperCase = true;
        place.positionTexts = {NewText()};
        place.ordinalTexts = {NewText()};
        place.maxPositionCount = {NewText()};
        place.positionObjects = {SceneObject::Create("First"), SceneObject::Create("Second")};
    });
    const auto shown = [&] { return display->positionTexts[0]->Text() + display->ordinalTexts[0]->Text(); };
    RunFrames(1);
    EXPECT_EQ(shown(), "0");
    EXPECT_EQ(display->maxPositionCount[0]->Text(), "5");  // the player has joined
    // Only 1, 2 and 3 have endings of their own; the other places listed get TH, 21 included.
    // Place 0, shown before, has no ending. The second object belongs to place 2 and stays off for
    // places beyond the list.
    const std::pair<int, const char*> places[] = {{1, "1ST"}, {2, "2ND"}, {3, "3RD"}, {11, "11TH"}, {21, "21TH"}};
    for (const auto& [place, text] : places) {
        race.player->SetCurrentPlaceIndex(place);
        EXPECT_EQ(shown(), text);
        EXPECT_EQ(display->positionObjects[1]->IsActive(), place == 2);
    }
}
