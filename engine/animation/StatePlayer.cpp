/*
 * Turns a few named parameters into clip weights and into footstep and landing calls. In each
 * frame AdvanceAll lets every active player choose its air clip or its blend of idle, walk and
 * run, then moves the walking cycle and looks for a landing. The hook at the end does this before
 * the clip players pose, so new weights show in the same frame. Parameters are set by the number
 * that ParameterId gives for a name.
 */
#include "engine/animation/StatePlayer.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"

namespace engine {

namespace {

// These values are positions in parameterNames, so both lists must keep the same order. Names
// added later get 5 and up.
enum Parameter { Speed, Grounded, Jump, FreeFall, MotionSpeed };
Static<std::vector<std::string>> parameterNames(std::vector<std::string>{"Speed", "Grounded", "Jump", "FreeFall",
                                                                         "MotionSpeed"});

constexpr float WalkSpeed = 2, RunSpeed = 6, StandingSpeed = 0.1f;
constexpr float CycleSeconds = 0.8f;

}  // namespace

int StatePlayer::ParameterId(const std::string& name) {
    const auto found = std::ranges::find(parameterNames, name);
    // Taken before push_back, which may move the elements and invalidate `found`. For an unknown
    // name it is the old size, just where the name then lands.
    const int id = int(found - parameterNames.begin());
    if (found == parameterNames.end()) parameterNames.push_back(name);
    return id;
}

float StatePlayer::GetFloat(int id) const {
    const auto found = floats.find(id);
    return found == floats.end() ? 0 : found->second;
}

bool StatePlayer::GetBool(int id) const {
    const auto found = bools.find(id);
    return found != bools.end() && found->second;
}

void StatePlayer::CrossFade(const std::string& state, float normalizedSeconds, int layer) {
    lastCrossFade = {state, normalizedSeconds, layer};
}

SceneObject* StatePlayer::Bone(const std::string& name) const {
    const Ref<SceneObject>* bone = bones.Find(name);
    return bone ? bone->Get() : nullptr;
}

// Clips

void StatePlayer::ShowClip(const std::string& name, float weight) {
    ClipPlayer* player = Get<ClipPlayer>();
    ClipState* state = player ? player->State(name) : nullptr;
    if (!state) return;
    state->enabled = weight > 0;
    state->SetWeight(weight);
}

void StatePlayer::ChooseClips() {
    const std::string air = GetBool(Jump) ? "Jump" : GetBool(FreeFall) ? "Fall" : "";
    if (air != airClip)
        if (ClipPlayer* player = Get<ClipPlayer>())
            if (ClipState* state = player->State(air)) state->SetTime(0);
    airClip = air;

    const float ground = air.empty() ? 1 : 0, speed = GetFloat(Speed);
    // Counts on InverseLerp staying within 0..1: speed 1 gives idle 0.5 and walk 0.5, speed 4
    // gives walk 0.5 and run 0.5.
    const float run = InverseLerp(WalkSpeed, RunSpeed, speed), idle = 1 - InverseLerp(0, WalkSpeed, speed);
    ShowClip("Jump", air == "Jump");
    ShowClip("Fall", air == "Fall");
    ShowClip("Idle", ground * idle);
    ShowClip("Walk", ground * (1 - idle - run));
    ShowClip("Run", ground * run);
}

/// The clips stop posing and keep their times.
void StatePlayer::OnDisable() {
    for (const char* name : {"Jump", "Fall", "Idle", "Walk", "Run"}) ShowClip(name, 0);
}

// Steps

void StatePlayer::Walk(float seconds) {
    if (!GetBool(Grounded) || GetFloat(Speed) <= StandingSpeed) return;
    const float to = cycle + seconds * GetFloat(MotionSpeed) / CycleSeconds;
    // Feet touch down at 0.25 and 0.75 of a cycle. A long frame may pass several: from 0.7 to 1.3
    // it calls at 0.75 and 1.25, and the cycle goes on at 0.3.
    for (float step = 0.25f; step <= to; step += 0.5f)
        if (step > cycle) ClipCall{0, "OnFootstep"}.Run(*Host(), {});
    cycle = to - std::floor(to);
}

void StatePlayer::Land() {
    hasLeftGround = hasLeftGround || GetBool(Jump) || GetBool(FreeFall);
    const bool isGrounded = GetBool(Grounded);
    // wasGrounded is renewed in every frame, hasLeftGround is cleared only by a landing. A figure
    // that first touches the ground without a jump or fall makes no call.
    if (!std::exchange(wasGrounded, isGrounded) && isGrounded && std::exchange(hasLeftGround, false))
        ClipCall{0, "OnLand"}.Run(*Host(), {});
}

void StatePlayer::AdvanceAll() {
    for (StatePlayer* player : FindAll<StatePlayer>()) {
        if (!player->IsOn()) continue;
        player->ChooseClips();
        player->Walk(Clock::FrameTime());
        player->Land();
    }
}

/// State players choose the clips that the clip players then pose.
static void AdvanceAnimation() {
    StatePlayer::AdvanceAll();
    ClipPlayer::AdvanceAll();
}
PHASE_HOOK(Phase::Clips, AdvanceAnimation);

DESCRIBE(StatePlayer, Component) {
    FIELDS(bones, rootMotion);
}

}  // namespace engine
