/*
 * Drives a StatePlayer through its named parameters and simulated frames. Without clips, the step
 * and landing events are counted; beside a ClipPlayer, the blend is read from the x position of
 * the object. Parameters are set first and the checks follow once frames have run.
 */
#include "engine/animation/StatePlayer.h"

#include <gtest/gtest.h>

#include "tests/engine/animation/Clips.h"

using namespace engine;

namespace {

struct Feet : Component {
    int steps = 0, landings = 0;
    // The comparison adds 0 or 1, so an event with a weight of half or less does not count.
    void OnFootstep(const ClipEvent& event) { steps += event.weight > 0.5f; }
    void OnLand(const ClipEvent& event) { landings += event.weight > 0.5f; }
};
DESCRIBE(Feet, engine::Component) {
    OPERATIONS(OnFootstep, OnLand);
}

void Set(StatePlayer* figure, const char* name, float value) {
    figure->SetFloat(StatePlayer::ParameterId(name), value);
}
void Switch(StatePlayer* figure, const char* name, bool on) {
    figure->SetBool(StatePlayer::ParameterId(name), on);
}

}  // namespace

TEST(StatePlayer, StepsAndLandsWithoutClips) {
    auto* figure = SceneObject::Create("Runner")->Add<StatePlayer>();
    auto* feet = figure->Host()->Add<Feet>();
    Set(figure, "Speed", 3);
    Set(figure, "MotionSpeed", 2);
    Switch(figure, "Grounded", true);
    // Two steps fall in each cycle, so 1.6 / 0.4 = 4 cycles give 8.
    RunFor(1.6);
    EXPECT_EQ(feet->steps, 8) << "four cycles of 0.4 s";
    EXPECT_EQ(feet->landings, 0);

    Switch(figure, "Jump", true);
    Switch(figure, "Grounded", false);
    RunFor(1);
    EXPECT_EQ(feet->steps, 8);
    Switch(figure, "Jump", false);
    Switch(figure, "Grounded", true);
    RunFrames(3);
    EXPECT_EQ(feet->landings, 1);
}

TEST(StatePlayer, MixesClipsBySpeedAndFreezesWhenOff) {
    ClipPlayer* clips =
        PlayerWith({MovingClip("Idle", 100, WrapMode::Loop, 0), MovingClip("Walk", 100, WrapMode::Loop),
                    MovingClip("Run", 100, WrapMode::Loop, 3), MovingClip("Jump", 1, WrapMode::Once, 50)});
    auto* figure = clips->Host()->Add<StatePlayer>();
    Set(figure, "Speed", 4);
    RunFrames(1, 0.1);
    EXPECT_FLOAT_EQ(clips->State("Walk")->Weight(), 0.5f);
    EXPECT_FLOAT_EQ(clips->State("Run")->Weight(), 0.5f);
    // After 0.1 s Walk stands at 0.1 and Run, with pace 3, at 0.3; half of each gives 0.05 + 0.15
    // = 0.2.
    EXPECT_NEAR(X(figure), 0.2f, 1e-4f);

    figure->SetEnabled(false);
    figure->Host()->SetLocalPosition({7, 0, 0});
    RunFrames(5);
    EXPECT_EQ(X(figure), 7) << "physics may move it now";

    figure->SetEnabled(true);
    Switch(figure, "Jump", true);
    // Twice the length of the jump, whose last key is at 1 * 50 = 50, so a clip that wrapped would
    // show here.
    RunFor(2);
    EXPECT_EQ(X(figure), 50) << "rests in the last pose of the jump";
}
