/*
 * Checks that the map moves into its container, makes an indicator for each racer and follows the
 * player during the race. The event that stops the race must switch off both the map and the
 * container. A map placed afterwards, as in a next level, has to take the place of the old one.
 */
#include <gtest/gtest.h>

#include "game/racing/paths/MiniMap.h"
#include "game/racing/paths/MiniMapContainer.h"
#include "game/racing/track_race/OpponentGameplayAnimController.h"
#include "tests/support/TrackRace.h"

using namespace engine;

TEST(MiniMap, FollowsTheRacers) {
    const Screen screen;
    TrackRace race;
    for (const char* name : {"First", "Second", "Third"}) race.Add<OpponentGameplayAnimController>(name);
    race.Rank();
    auto* counter = Element("Distance", screen).Rect()->Host()->Add<UiText>();
    const auto* container = Placed<MiniMapContainer>(SceneObject::Create("Container"),
                                                     [&](MiniMapContainer& place) { place.counterTxt = {counter}; });
    SceneObject* root = SceneObject::Create("MiniMap");
    // Away from zero, so that the zero local position checked below shows a reset and not the
    // starting value.
    root->SetPosition({5, 5, 5});
    const auto* map = Placed<MiniMap>(root, [&](MiniMap& settings) {
        settings.opponentIndicator = SceneObject::Create("Opponent", root);
        settings.playerIndicator = SceneObject::Create("Player", root);
    });
    RunFrames(2);
    EXPECT_EQ(root->Parent(), container->Host());
    EXPECT_EQ(root->LocalPosition(), Vector3::Zero);
    // Three opponents and the player: the single opponent indicator has been multiplied.
    ASSERT_EQ(root->ChildCount(), 4);
    EXPECT_EQ(root->Child(3)->name, "Player") << "drawn above the others";

    race.Start();
    RunFor(3);
    const Vector3 place = race.player->Position();
    // Without this, the comparison of positions would also pass for a player who never left the
    // start.
    EXPECT_GT(place.z, 1);
    EXPECT_NEAR(map->playerIndicator->LocalPosition().z, place.z, 1.5f);
    EXPECT_NEAR(std::stof(counter->Text()), race.player->CurrentDistance(), 1.5f);
    BaseAnimController::OnAnimStopStaticEvent.Raise();
    EXPECT_FALSE(map->IsEnabled());
    EXPECT_FALSE(container->IsEnabled());

    SceneObject::Create("Of the next level")->Add<MiniMap>();
    RunFrames(2);
    // A count of one shows that the old map has left the container.
    ASSERT_EQ(container->Host()->ChildCount(), 1);
    EXPECT_EQ(container->Host()->Child(0)->name, "Of the next level");
}
