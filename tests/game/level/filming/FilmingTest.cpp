/*
 * Checks what surrounds the filming of a run: changing the level with a two-finger swipe, handing
 * the picture to a TV camera, the calls of the film crew and the slow-motion camcorder. The swipe
 * tests feed touch events and need frames in between for them to take effect. The camera and crew
 * tests raise the start and stop events of the game themselves, and the camcorder test also reads
 * the time scale, which filming changes for a while.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "game/level/filming/MovieCrewSounds.h"
#include "game/level/filming/SlowMotionCamera.h"
#include "game/level/filming/TVCamerasController.h"
#include "game/level/filming/TwoFingerSwipeDetector.h"
#include "game/level/goals/FinishTarget.h"
#include "tests/support/Bodies.h"
#include "tests/support/CameraRig.h"
#include "tests/support/MainScene.h"
#include "tests/support/SilentGame.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

/// A main scene that is read again after each swipe, on its second level.
class Swipes : public testing::Test {
protected:
    void SetUp() override {
        MainScene scene;
        // Starts with a comma because it is appended to the list of levels already in the scene.
        scene.levels += R"(, {"sceneName": "Level02", "prefsID": 3})";
        scene.components = R"({"type": "TwoFingerSwipeDetector"})";
        scene.Open();
        for (int level : {1, 2}) Levels().UnlockLevel(level);
        // Indices count from 0, so this level has an unlocked neighbour on either side and a swipe
        // can lead to 0 or 2.
        Levels().SetCurrentLevel(1);
        Input::SetDevices(false, true, false);
    }
    static LevelSelectController& Levels() { return *LevelSelectController::Instance(); }

    /// Both fingers go down, move and stay.
    static void Move(Vector2 first, Vector2 second) {
        const Vector2 start(500, 800), beside(700, 800);
        Input::Feed(InputEvent::Press(0, start));
        Input::Feed(InputEvent::Press(1, beside));
        RunFrames(2);
        Input::Feed(InputEvent::Move(0, start + first));
        Input::Feed(InputEvent::Move(1, beside + second));
        RunFrames(6);
    }
    static void LetGo() {
        Input::Feed(InputEvent::Release(0));
        Input::Feed(InputEvent::Release(1));
        RunFrames(4);
    }
};

TEST_F(Swipes, OnlyTwoFingersTogetherChangeTheLevel) {
    struct Case {
        Vector2 first, second;
        int level;
    };
    // The mean way of both fingers decides: 118 and 120 give 119 and fail, 130 and 110 give 120
    // and pass. A mean of 125 is still refused when one finger makes 200 and the other 50. In the
    // third case both go about 200 pixels but 60 degrees apart. Equal ways down and across do not
    // count as sideways, whereas 30 pixels down on 200 do no harm. Right leads to the next level,
    // left to the one before.
    for (const Case& one : {Case{{118, 0}, {120, 0}, 1},    // one pixel short
                            {{200, 0}, {50, 0}, 1},         // one finger drags along
                            {{200, 0}, {100, 173}, 1},      // they part
                            {{0, -200}, {0, -200}, 1},      // down
                            {{150, -150}, {150, -150}, 1},  // as far down as right
                            {{130, 0}, {110, 0}, 2},
                            {{-200, 30}, {-200, 30}, 0}}) {
        Levels().SetCurrentLevel(1);
        Move(one.first, one.second);
        EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), one.level) << one.first.x << ", " << one.first.y;
        LetGo();
    }
}

TEST_F(Swipes, FingersThatStayDownSwipeOnce) {
    // Set to something other than 0, so that the check below shows the change of level clearing
    // it.
    GameManager::Instance()->SetAttemptsPerLevel(5);
    Move({-200, 0}, {-200, 0});
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 0);
    EXPECT_EQ(GameManager::Instance()->AttemptsPerLevel(), 0);
    // Both fingers go 400 pixels to the right without having been lifted. That is far enough for a
    // swipe back to level 1, but the gesture has already been used up.
    Input::Feed(InputEvent::Move(0, {700, 800}));
    Input::Feed(InputEvent::Move(1, {900, 800}));
    RunFrames(6);
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 0) << "although the scene was read again";
    LetGo();
    Move({-200, 0}, {-200, 0});
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 0) << "there is none before the first";
}

TEST_F(Swipes, AThirdFingerEndsTheGesture) {
    // Too short for a swipe, so the level is still unchanged when the third finger arrives.
    Move({50, 0}, {50, 0});
    Input::Feed(InputEvent::Press(2, {100, 100}));
    RunFrames(1);
    Input::Feed(InputEvent::Release(2));
    RunFrames(3);
    // The first two fingers end 400 and 300 pixels from their start, which would otherwise be a
    // swipe. Lifting the third finger must not revive the gesture.
    Input::Feed(InputEvent::Move(0, {900, 800}));
    Input::Feed(InputEvent::Move(1, {1000, 800}));
    RunFrames(6);
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 1);
}

TEST(TVCameras, TakeOverWithTheRun) {
    PlayEdition(Edition01);
    const Screen screen;
    auto* game = SilentGame();
    Body* car = Thing("Car").Dynamic().Weightless().Place()->Get<Body>();
    const CameraMove* gameplay = PlaceCamera(car);
    auto* camera = SceneObject::Create("TV")->Add<TVCamera>();
    camera->trans = camera->Host();
    camera->cam = camera->Host()->Add<Camera>();
    camera->Host()->SetActive(false);
    auto* cameras = Placed<TVCamerasController>(SceneObject::Create("Choice"), [&](TVCamerasController& choice) {
        // The lists run in parallel, one entry for each camera. "Rear" has no lerp and sits at its
        // offset at once; "Helicopter" approaches its place 10 m above the car.
        choice.cameraDeltaPos = {{0, 2, -5}, {0, 10, 0}};
        choice.lerp = {0, 1};
        choice.lerpSpeed = {0, 5};
        choice.cameraName = {"Rear", "Helicopter"};
        choice.tvCamera = camera;
        choice.toggle = Element("Toggle", screen).With<Toggle>();
        choice.cameraNameText = Element("Name", screen).With<UiText>();
    });
    // With the toggle still off, the start of a run leaves the gameplay camera in charge.
    game->OnGameplayStart.Raise();
    EXPECT_TRUE(gameplay->cam->IsEnabled());
    EXPECT_FALSE(camera->Host()->IsActive());

    cameras->toggle->SetOn(true);
    game->OnGameplayStart.Raise();
    EXPECT_FALSE(gameplay->cam->IsEnabled());
    car->SetPosition({0, 0, 50});
    RunFrames(1);
    // The car is at z = 50 and the offset is (0, 2, -5), hence z = 45.
    EXPECT_EQ(camera->Position(), Vector3(0, 2, 45)) << "rides with it";

    // The name changes immediately, but the camera keeps its old offset until OnGameplayStart is
    // raised again.
    cameras->SwitchCamera();
    EXPECT_EQ(cameras->cameraNameText->Text(), "Helicopter");
    RunFrames(1);
    EXPECT_EQ(camera->Position(), Vector3(0, 2, 45)) << "from the next run on";
    game->OnGameplayStart.Raise();
    RunFrames(1);
    // It sets out from a height of 2 and is still below 5 after one frame, so it does not jump to
    // 10.
    EXPECT_LT(camera->Position().y, 5);
    RunFor(3);
    EXPECT_NEAR(camera->Position().y, 10, 0.1f);
    EXPECT_LT(camera->Host()->Forward().y, -0.99f) << "it looks at the car";
    // Switching on from the last camera leads back to the first.
    cameras->SwitchCamera();
    EXPECT_EQ(cameras->cameraNameText->Text(), "Rear");
}

TEST(MovieCrew, CallsOnItsLevelsAndAnswersTheEnd) {
    MainScene().Open();
    const auto play = [](bool calls) {
        auto* crew = SceneObject::Create("Crew")->Add<MovieCrewSounds>();
        crew->levelStart = {Make<AudioClip>("Action", 0.5f)};
        crew->levelWin = {Make<AudioClip>("Cheer", 0.5f)};
        crew->levelFail = {Make<AudioClip>("Moan", 0.5f)};
        // The second entry is 0 both times, so the first alone decides whether the crew calls.
        crew->useStartSound = {uint8_t(calls), 0};
        RunFor(2.1);
    };
    // Names the clip played last, or nothing while no sound has been played.
    const auto heard = [] { return Audio::Played().empty() ? "" : Audio::Played().back().clip->name; };
    play(false);
    EXPECT_EQ(heard(), "");
    play(true);
    EXPECT_EQ(heard(), "Action");
    GameManager::Instance()->OnGameplayStop.Raise();
    EXPECT_EQ(heard(), "Moan");
    // This flag makes the difference between moan and cheer; the event raised is the same.
    FinishTarget::IsDone = true;
    GameManager::Instance()->OnGameplayStop.Raise();
    EXPECT_EQ(heard(), "Cheer");
}

TEST(Camcorder, FilmsACrashAndGivesTheTimeBack) {
    StartedRun run;
    Device::facts.battery = -1;
    SceneObject* rig = SceneObject::Create("Camcorder");
    SceneObject::Create("Lens", rig)->Add<Camera>();
    auto* camcorder = rig->Add<SlowMotionCamera>();
    SceneObject* hud = SceneObject::Create("Camcorder HUD");
    camcorder->slowMotionCameraHud = hud;
    camcorder->slowMotionCameraTimerTxt = Element("Time", hud).With<UiText>();
    camcorder->slowMotionCameraDateTxt = Element("Date", hud).With<UiText>();
    camcorder->slowMotionCameraRecIcon = Element("Icon", hud).With<UiImage>();
    camcorder->slowMotionCameraBatteryChunks = {Element("Charge", hud).With<UiImage>()};
    camcorder->batteryEmpty = Element("Empty", hud).With<UiImage>();
    RunFrames(1);
    EXPECT_FALSE(hud->IsActive());

    camcorder->EnableSlowMotionCamera(Thing("Wall").At(-5, 7, 0).Place(), 2);
    // This second request comes while the first is running and must not take over: the picture
    // ends after about 2 s, not 100. The place fits the first request too, on the far side of the
    // vehicle from the wall.
    camcorder->EnableSlowMotionCamera(run.car->Host(), 100);
    EXPECT_EQ(camcorder->Position(), Vector3(20, 2, 0)) << "beyond the vehicle, near the ground";
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.33f);
    EXPECT_FALSE(camcorder->slowMotionCameraBatteryChunks[0]->IsEnabled());
    RunFrames(20);
    // 20 frames of 0.02 s are 0.40 s, shown as 40 hundredths. The clock on the display does not
    // follow the slowed time, which would give about 13.
    EXPECT_EQ(camcorder->slowMotionCameraTimerTxt->Text(), "00:00:40");
    EXPECT_FALSE(camcorder->slowMotionCameraRecIcon->IsEnabled());
    EXPECT_TRUE(camcorder->batteryEmpty->IsEnabled()) << "against the icon";
    // Together with the 20 frames this makes 2.1 s, just past the requested 2 s.
    RunFor(1.7);
    EXPECT_FALSE(hud->IsActive());
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);
}

}  // namespace
