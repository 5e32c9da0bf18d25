#include <gtest/gtest.h>

#include "engine/audio/AudioClip.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/FloatingJoystick.h"
#include "game/characters/runner_race/MobileInputReader.h"
#include "game/characters/runner_race/RunnerInputs.h"
#include "game/characters/runner_race/StartGameplayCountdown.h"
#include "game/characters/runner_race/TouchSteeringJoystick.h"
#include "tests/game/characters/runner_race/Runners.h"
#include "tests/support/SilentGame.h"

using namespace engine;

/// The runner of a race, who comes to life after the controls.
static ThirdPersonController* PlacePlayer() {
    SceneObject::Create("Race")->Add<CorvalloManager>();
    return PlaceRunner({});
}

TEST(FloatingJoystick, ComesToTheFinger) {
    Screen screen({1080, 1920});
    auto* inputs = SceneObject::Create("Runner")->Add<RunnerInputs>();
    Element area = Element("Area", screen).Full();
    Element base = Element("Base", area), knob = Element("Knob", base).Size(60, 60);
    base.With<UiImage>();
    auto* joystick = Placed<FloatingJoystick>(area, [&](FloatingJoystick& stick) {
        area.With<UiImage>();
        stick.canvasRectTransform = screen.canvas->Area();
        stick.joystickTransform = base.Rect();
        stick.joystickThumb = knob.Rect();
        stick.canvasGroup = base.With<UiGroup>();
        stick.staticPosition = {0, -600};
    });
    RunFrames(1);
    EXPECT_FALSE(joystick->Host()->IsActive());
    EXPECT_EQ(base.Rect()->Size(), Vector2(300, 300));
    joystick->OnStartGameplayInput();
    EXPECT_FALSE(joystick->Host()->IsActive());  // nobody to steer
    joystick->SetInput(inputs);
    joystick->OnStartGameplayInput();

    // Pixels are canvas units here; the canvas counts from the middle.
    Finger finger;
    finger.At(540 + 100, 960 + 200).Down();
    EXPECT_EQ(inputs->move, Vector2(0, 1));
    EXPECT_EQ(base.Rect()->AnchorOffset(), Vector2(100, 200 - 135));
    finger.MoveTo(540 + 100 - 67.5f, 960 + 200 - 135);
    EXPECT_EQ(inputs->move, Vector2(-0.5f, 0));
    finger.MoveTo(540 + 100 + 500, 960 + 900);
    EXPECT_EQ(inputs->move, Vector2(1, 1));
    EXPECT_EQ(knob.Rect()->AnchorOffset(), Vector2(135, 135));
    inputs->move = {};  // by a respawn
    RunFrames(1);
    EXPECT_EQ(inputs->move, Vector2(1, 1));
    Finger(1).At(100, 100).Down().MoveTo(200, 100).Up();  // jumps meanwhile
    EXPECT_EQ(inputs->move, Vector2(1, 1));
    finger.Up();
    EXPECT_EQ(inputs->move, Vector2());
    EXPECT_EQ(base.Rect()->AnchorOffset(), Vector2(0, -600));

    finger.At(540 + 27, 960 - 600).Down();  // on the resting base
    EXPECT_EQ(inputs->move, Vector2(0.2f, 0));
    joystick->GameplayEndHideJoystick();
    EXPECT_FALSE(joystick->Host()->IsActive());
}

TEST(TouchSteeringJoystick, RunsAheadAndSteersByDragging) {
    Screen screen({2250, 4000});
    auto* inputs = SceneObject::Create("Runner")->Add<RunnerInputs>();
    Element strip = Element("Strip", screen).Full(), knob = Element("Knob", strip);
    Placed<TouchSteeringJoystick>(strip, [&](TouchSteeringJoystick& steering) {
        strip.With<UiImage>();
        steering.input = inputs;
        steering.joystickArea = strip.Rect();
        steering.joystickThumb = knob.Rect();
    });
    RunFrames(1);
    const float pixels = 2250 / 1080.0f;  // for one canvas unit
    Finger finger;
    finger.At(1000, 1000).Down().MoveTo(1000 + 10 * pixels, 1000);
    EXPECT_EQ(inputs->move, Vector2(0, 1));
    finger.MoveTo(1000 - 150 * pixels, 1000);
    EXPECT_EQ(inputs->move, Vector2(-0.5f, 1));
    EXPECT_NEAR(inputs->SteeringAngle, -45, 0.01f);
    inputs->move = {};                               // by a respawn
    Finger(1).At(100, 100).Down().Up().Down().Up();  // jumps meanwhile
    EXPECT_EQ(inputs->move, Vector2(-0.5f, 1));
    strip.Size(300, 100);
    finger.MoveTo(0, 1000);
    EXPECT_EQ(knob.Rect()->AnchorOffset(), Vector2(-100, 0));
    EXPECT_EQ(inputs->move, Vector2(-1, 1));
    strip.Full().Rect()->Host()->SetActive(false);  // the end of the run
    EXPECT_EQ(inputs->move, Vector2());
    strip.Rect()->Host()->SetActive(true);
    finger.Up();
    EXPECT_EQ(inputs->move, Vector2());

    Destroy(inputs->Host());
    RunFrames(1);
    finger.At(1000, 1000).Down();  // nobody to steer
    const auto* player = PlacePlayer();
    finger.MoveTo(1000, 1100);
    EXPECT_EQ(player->Get<RunnerInputs>()->move.y, 1);
}

TEST(MobileInputReader, JumpsAtEverySecondQuickTap) {
    auto* inputs = SceneObject::Create("Runner")->Add<RunnerInputs>();
    auto* taps = SceneObject::Create("Taps")->Add<MobileInputReader>();
    taps->playerInput = inputs;
    RunFor(1);
    const std::pair<float, bool> pauses[] = {{0, false}, {0.2f, true}, {0.2f, false}, {0.4f, false}, {0.2f, true}};
    for (const auto& [pause, jumps] : pauses) {
        RunFor(pause);
        taps->OnPointerDown({});
        EXPECT_EQ(inputs->jump, jumps);
        inputs->ResetJump();
    }
}

TEST(StartGameplayCountdown, CountsInRealTimeWhileTheGameStandsStill) {
    auto* game = SilentGame();
    UiText* text;
    std::string heard;
    auto* countdown = Placed<StartGameplayCountdown>(SceneObject::Create("Countdown"), [&](auto& count) {
        text = count.Host()->template Add<UiText>();
        count.setTimescaleTo0 = true;
        count.OnCountdownStart.Subscribe([&] { heard += "start "; });
        count.OnCountdownEnd.Subscribe([&] { heard += "end "; });
    });
    RunFrames(1);
    EXPECT_EQ(text->Text(), "");
    game->OnGameplayStart.Raise();
    RunFor(0.5);
    const double before = Clock::Time();
    EXPECT_NEAR(text->Host()->LocalScale().x, 1, 0.01f);
    EXPECT_EQ(text->Text() + " " + heard, "3 start ");
    RunFor(1);
    EXPECT_EQ(text->Text(), "2");
    RunFor(1);
    EXPECT_EQ(text->Text() + " " + heard, "1 start ");
    EXPECT_NEAR(text->Host()->LocalScale().x, 1.67f, 0.01f);
    EXPECT_EQ(Clock::Time(), before);
    RunFor(1);
    EXPECT_EQ(text->Text() + " " + heard, "GO! start end ");
    EXPECT_EQ(text->color.g, 1);
    EXPECT_GT(Clock::Time(), before);
    EXPECT_TRUE(countdown->Host()->IsActive());
    RunFor(1);
    EXPECT_FALSE(countdown->Host()->IsActive());

    countdown->Host()->SetActive(true);
    game->OnGameplayStart.Raise();
    RunFor(0.5);
    game->OnGameplayStop.Raise();  // given up before it has begun
    RunFor(5);
    EXPECT_FALSE(countdown->Host()->IsActive());
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(heard, "start end start ");
}
