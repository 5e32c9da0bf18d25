/*
 * Drives the speech bubbles by raising game events and judges them by one thing, the name of the
 * picture that a bubble shows. The fixture wires a manager with one bubble for the player and two
 * for everybody else. A test places its speakers, raises an event or calls ShowBubble, and lets
 * some time or frames pass before it looks. Waiting times matter as much as events, because a word
 * holds its place for a while and a pause separates it from the next.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/level/bubbles/BubbleEnemy.h"
#include "game/level/bubbles/BubblePlayer.h"
#include "game/level/bubbles/BubblesManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "tests/support/Boards.h"
#include "tests/support/Edition.h"
#include "tests/support/SilentGame.h"

using namespace engine;

namespace {

class Bubbles : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition01);
        game = SilentGame();
        manager = Placed<BubblesManager>(SceneObject::Create("Bubbles"), [this](BubblesManager& bubbles) {
            bubbles.uiCamera = SceneObject::Create("Camera")->Add<Camera>();
            // The camera looks along z from 10 m before the origin, so a head at x = 2 is in view
            // and one at x = 100 is far outside it.
            bubbles.uiCamera->SetPosition({0, 0, -10});
            bubbles.canvas = screen.canvas->Area();
            bubbles.playerBubble = PlaceBubble();
            // Just two shared bubbles, so that a third speaker finds none left.
            bubbles.otherBubbles = {PlaceBubble(), PlaceBubble()};
            // This is the whole vocabulary. A speech that names anything else, such as "unknown"
            // below, has no picture to show.
            for (const char* name : {"idle", "ready", "jump", "ouch", "won", "lost", "hi"}) {
                auto* picture = Make<Sprite>();
                picture->name = name;
                bubbles.emoji.push_back(picture);
            }
        });
    }
    Bubble* PlaceBubble() {
        Element place = Element("Bubble", screen);
        auto* bubble = place.With<Bubble>();
        bubble->rectAnchor = place.Rect();
        bubble->bubbleAnim = place.With<AnimatedObject>();
        bubble->emojiAnim = Element("Emoji", place).With<AnimatedObject>();
        // The icon is taken from the very element that emojiAnim sits on.
        bubble->emojiIcon = bubble->emojiAnim->Get<UiImage>();
        return bubble;
    }
    // The speaker's single head hangs below its host but is put at a world position. The settings
    // run last, so they can still replace the head.
    template <class T, class Settings>
    static T* Speaker(const Vector3& head, Settings settings) {
        return Placed<T>(SceneObject::Create("Speaker"), [&](T& speaker) {
            speaker.heads = {SceneObject::Create("Head", speaker.Host())};
            speaker.heads.front()->SetPosition(head);
            settings(speaker);
        });
    }
    /// The player's character, who has a word for everything.
    static BubblePlayer* Player() {
        return Speaker<BubblePlayer>({}, [](BubblePlayer& player) {
            player.idleEmoji = {"idle"};
            player.preJumpEmoji = {"ready"};
            player.jumpEmoji = {"jump"};
            player.hitEmoji = {"ouch"};
            player.winEmoji = {"won"};
            player.loseEmoji = {"lost"};
        });
    }
    // An empty result means either that the bubble is hidden or that it has no picture; a test
    // that must tell these apart has to look at the bubble itself.
    static std::string Said(const Bubble* bubble) {
        const Sprite* picture = bubble->emojiIcon->sprite;
        return bubble->isShowed && picture ? picture->name : "";
    }
    std::string PlayerSays() const { return Said(manager->playerBubble); }

    Screen screen;
    GameManager* game = nullptr;
    BubblesManager* manager = nullptr;
};

// Each event meets a bubble that still holds the word before it. The start of the run closes
// "idle" and brings "ready" after the pause: nothing at 0.5 s, the word at 0.8 s. The jump leaves
// "ready" standing for at least 1 s, whereas a hit and a win replace what is shown within 0.8 s.
TEST_F(Bubbles, PlayerSpeaksThroughTheRun) {
    Player();
    RunFrames(1);
    game->OnGameInited.Raise();
    RunFor(0.2);
    EXPECT_EQ(PlayerSays(), "idle");
    game->OnGameplayStart.Raise();
    RunFor(0.5);
    EXPECT_EQ(PlayerSays(), "") << "0.6 s between two words";
    RunFor(0.3);
    EXPECT_EQ(PlayerSays(), "ready");
    RagdollController::OnStartJumpEvent.Raise();
    RunFor(1);
    EXPECT_EQ(PlayerSays(), "ready") << "it goes on speaking";
    InjuryScript::OnBoneHit.Raise();
    RunFor(0.8);
    EXPECT_EQ(PlayerSays(), "ouch");
    SceneTarget::sceneWinEventStaticEvent.Raise(nullptr);
    RunFor(0.8);
    EXPECT_EQ(PlayerSays(), "won");
    // There is a word for losing as well, but after a win the end of the game must not replace
    // "won" with "lost".
    VehicleEvents::OnDoEndGameEvent.Raise();
    RunFor(0.8);
    EXPECT_EQ(PlayerSays(), "won");
}

TEST_F(Bubbles, PlayerWhoComesLaterSpeaksToo) {
    // The flag is set without raising OnGameInited, so the speaker has to notice by itself that
    // the game is already inited.
    game->IsInited = true;
    Player();
    RunFor(0.2);
    EXPECT_EQ(PlayerSays(), "idle");
}

TEST_F(Bubbles, PlayerWithoutLastWordsFallsSilent) {
    BubblePlayer* player = Player();
    player->loseEmoji.clear();
    RunFrames(1);
    game->OnGameInited.Raise();
    RunFor(0.2);
    VehicleEvents::OnDoEndGameEvent.Raise();
    RunFor(1);
    EXPECT_EQ(PlayerSays(), "");
    // A hidden bubble alone would satisfy the check above, hence this separate look at the flag.
    EXPECT_FALSE(manager->playerBubble->isCoro);
}

// With both jump lists empty the jump has nothing to say, yet it must still end "idle". The hit
// afterwards shows that this silence is not final.
TEST_F(Bubbles, JumpWithoutWordsEndsTheIdleTalk) {
    BubblePlayer* player = Player();
    player->preJumpEmoji.clear();
    player->jumpEmoji.clear();
    RunFrames(1);
    game->OnGameInited.Raise();
    RunFor(0.2);
    RagdollController::OnStartJumpEvent.Raise();
    RunFor(1);
    EXPECT_EQ(PlayerSays(), "");
    InjuryScript::OnBoneHit.Raise();
    RunFor(0.8);
    EXPECT_EQ(PlayerSays(), "ouch");
}

TEST_F(Bubbles, OthersShareTheBubblesAndLoseThemOutOfSight) {
    const auto greets = [](BubbleEnemy& enemy) {
        enemy.emoji = {"hi"};
        enemy.showOnStart = true;
    };
    // The order of placing decides who gets a bubble: the first two speakers take both, and the
    // third goes without although its head is closer to the middle of the view.
    auto* seen = Speaker<BubbleEnemy>({2, 0, 0}, greets);
    auto* hidden = Speaker<BubbleEnemy>({100, 0, 0}, greets);
    Speaker<BubbleEnemy>({1, 0, 0}, greets);
    RunFor(0.3);
    Bubble *first = manager->otherBubbles[0], *second = manager->otherBubbles[1];
    EXPECT_EQ(first->placer, seen);
    EXPECT_EQ(second->placer, hidden);
    // Being out of view does not matter yet; the bubble goes away after inGameplay is set below.
    EXPECT_EQ(Said(second), "hi");
    const Vector2 place = first->rectAnchor->AnchorOffset();
    EXPECT_GT(place.x, 50);
    EXPECT_NEAR(place.y, 0, 1);

    GameManager::inGameplay = true;
    // The head jumps to the mirrored spot, so the bubble must end near -place.x. After two frames
    // it is still on the right-hand side, which shows that it moves there gradually.
    seen->heads.front()->SetPosition({-2, 0, 0});
    RunFrames(2);
    EXPECT_GT(first->rectAnchor->AnchorOffset().x, 0) << "it glides in a run";
    EXPECT_FALSE(second->isShowed);
    RunFor(1);
    EXPECT_NEAR(first->rectAnchor->AnchorOffset().x, -place.x, 2);
}

TEST_F(Bubbles, PicksBelowTheUpperBoundAndNamesOnce) {
    Bubble* bubble = manager->playerBubble;
    auto* speaker = Speaker<BubbleEnemy>({}, [](BubbleEnemy&) {});
    // Plays one speech to its end and counts how often the picture changes from frame to frame. A
    // word repeated directly counts once, and a change to no picture would count too. The limit of
    // 1000 frames stops a bubble that stays open.
    const auto wordsOf = [&](const Bubble::Speech& speech) {
        manager->ShowBubble(false, true, speaker, speech);
        int words = 0;
        const Sprite* last = nullptr;
        for (int i = 0; i < 1000 && bubble->isShowed; ++i, RunFrames(1)) {
            const Sprite* now = bubble->emojiIcon->sprite;
            if (std::exchange(last, now) != now) ++words;
        }
        // Without this, a picture left over from one speech would count as a word in the next as
        // soon as the bubble is shown.
        bubble->emojiIcon->sprite = nullptr;
        return words;
    };
    // Three words with bounds 2 and 4 give 2, so neither the bound nor the number of words is
    // reached; equal bounds of 3 give all three. The doubled "hi" is one change of picture, and an
    // unknown name or an empty speech gives none.
    EXPECT_EQ(wordsOf({{"hi", "jump", "ouch"}, 2, 4, 0.1f, 0.1f}), 2);
    EXPECT_EQ(wordsOf({{"hi", "jump", "ouch"}, 3, 3, 0.1f, 0.1f}), 3);
    EXPECT_EQ(wordsOf({{"hi", "hi"}, 2, 2, 0.1f, 0.1f}), 1);
    EXPECT_EQ(wordsOf({{"unknown"}, 1, 1, 0.1f, 0.1f}), 0);
    EXPECT_EQ(wordsOf({}), 0);
}

// Nothing is wired here, neither camera nor bubbles nor pictures, and the speaker is null. In this
// edition the call has to return without using them.
TEST(BubblesManager, SomeEditionsHaveNone) {
    PlayEdition(Edition28);
    auto* manager = SceneObject::Create("Bubbles")->Add<BubblesManager>();
    manager->ShowBubble(false, true, nullptr, {{"hi"}, 1, 1, 1, 1});
    EXPECT_FALSE(manager->playerShowed);
}

}  // namespace
