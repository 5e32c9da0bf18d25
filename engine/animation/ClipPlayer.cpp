/*
 * Keeps one state for each clip name, moves the playing ones through the frame and mixes their
 * poses. AdvanceAll first lets each player follow its object, then Advance splits the frame at the
 * points where queued clips begin. RunOn moves times and fades and poses the object, while the
 * calls it passes are only collected. They are raised at the end of Advance, when no loop over the
 * states is running, so they may start or stop clips. Lookups by name go through ListClips, which
 * brings the states in line with the public clip list.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>

#include "engine/animation/PoseMix.h"

namespace engine {

static constexpr size_t LongestQueue = 16;

// Clips

void ClipPlayer::ListClips() {
    // A player may name its default clip only.
    const auto isDefault = [this](const Ref<AnimationClip>& clip) { return clip && clip->name == defaultClip->name; };
    if (defaultClip && std::ranges::none_of(clips, isDefault)) clips.push_back(defaultClip);
    // Every lookup comes through here, so an unchanged list must cost little.
    if (listed == clips) return;
    listed = clips;
    // States are taken over from the old list by clip, so a clip that stays keeps its time, weight
    // and fade when others are added or removed. States left in old are destroyed on return.
    auto old = std::exchange(states, {});
    for (AnimationClip* clip : clips) {
        const auto hasName = [&](const auto& state) { return state->name == clip->name; };
        // The null test must come first, since hasName reads the clip's name. Of several clips
        // with one name, the first gets the state.
        if (!clip || std::ranges::any_of(states, hasName)) continue;
        // States already taken over leave null pointers behind in old.
        const auto known = std::ranges::find_if(old, [&](const auto& state) { return state && state->clip == clip; });
        if (known != old.end()) {
            states.push_back(std::move(*known));
            continue;
        }
        auto state = std::make_unique<ClipState>();
        state->name = clip->name;
        state->clip = clip;
        state->player = this;
        states.push_back(std::move(state));
    }
}

ClipState* ClipPlayer::State(const std::string& name) {
    ListClips();
    const auto found = std::ranges::find_if(states, [&](const auto& state) { return state->name == name; });
    return found == states.end() ? nullptr : found->get();
}

std::vector<ClipState*> ClipPlayer::States() {
    ListClips();
    std::vector<ClipState*> all;
    for (const auto& state : states) all.push_back(state.get());
    return all;
}

ClipState* ClipPlayer::Add(AnimationClip* clip) {
    if (!clip) return nullptr;
    // A name that is already present wins: the caller then gets the existing state, even if it
    // belongs to another clip.
    if (!Has(clip->name)) clips.push_back(clip);
    return State(clip->name);
}

/// By name; "" = the default clip.
ClipState* ClipPlayer::Wanted(const std::string& name) {
    if (!name.empty()) return State(name);
    if (defaultClip) return Add(defaultClip);
    ListClips();
    return states.empty() ? nullptr : states.front().get();
}

// Playing

bool ClipPlayer::AnyEnabled() const {
    return std::ranges::any_of(states, [](const auto& state) { return state->enabled; });
}

void ClipPlayer::SwitchTo(ClipState& state) {
    for (const auto& other : states)
        if (other.get() != &state && other->enabled) other->Stop();
    if (!state.enabled) state.Start();
    state.SetWeight(1);
}

void ClipPlayer::FadeOver(ClipState& state, float seconds) {
    // With nothing to fade from, the clip starts at full weight.
    if (!AnyEnabled()) return SwitchTo(state);
    if (!state.enabled) state.Start();
    // Start has set the weight of a new state to 0, while one that was already playing fades on
    // from its present weight.
    state.FadeTo(1, seconds, false);
    for (const auto& other : states)
        if (other.get() != &state && other->enabled) other->FadeTo(0, seconds, true);
}

bool ClipPlayer::Play(const std::string& name) {
    ClipState* state = Wanted(name);
    if (!state) return false;
    queue.clear();
    SwitchTo(*state);
    return true;
}

bool ClipPlayer::CrossFade(const std::string& name, float seconds) {
    ClipState* state = Wanted(name);
    if (!state) return false;
    queue.clear();
    FadeOver(*state, seconds);
    return true;
}

bool ClipPlayer::Blend(const std::string& name, float weight, float seconds) {
    ClipState* state = Wanted(name);
    if (!state) return false;
    if (!state->enabled) state->Start();
    state->FadeTo(weight, seconds, false);
    return true;
}

bool ClipPlayer::Queue(const std::string& name, float fade) {
    ClipState* state = Wanted(name);
    if (!state || queue.size() >= LongestQueue) return false;
    if (AnyEnabled())
        queue.push_back({state, fade});
    else
        SwitchTo(*state);
    return true;
}

void ClipPlayer::Stop() {
    queue.clear();
    for (const auto& state : states) state->Stop();
}

void ClipPlayer::Stop(const std::string& name) {
    if (ClipState* state = State(name)) state->Stop();
}

bool ClipPlayer::IsPlaying() {
    return Host()->IsActive() && AnyEnabled();
}

bool ClipPlayer::IsPlaying(const std::string& name) {
    const ClipState* state = State(name);
    return state && state->enabled && Host()->IsActive();
}

float ClipPlayer::RealTimeSpeed(float speed) {
    const float scale = Clock::TimeScale();
    // At a time scale of 0.5, speed 1 becomes 2. Near zero the speed is returned as it is, to
    // avoid a huge quotient.
    return scale < 0.0001f ? speed : speed / scale;
}

/// A component that is switched on goes on from where it stood; an object that becomes active begins anew.
void ClipPlayer::FollowObject() {
    const bool isActive = Host()->IsActive();
    // Acts only on the change from inactive to active. The exchange records the state on every
    // call, so whichever of OnEnable, OnDisable or AdvanceAll comes first handles a change and
    // later calls see none.
    if (std::exchange(objectWasActive, isActive) == isActive || !isActive || !playOnActivate) return;
    // Play leaves a running clip undisturbed, so it has to be stopped here to begin anew.
    for (const auto& state : states)
        if (state->enabled) state->Stop();
    Play();
}

// The frame

void ClipPlayer::Sample() {
    PoseMix mix;
    for (const auto& state : states)
        if (state->enabled && state->weight > 0 && state->clip)
            mix.Add(*state->clip, *Host(), AnimationClip::WrapTime(state->time, state->Length(), state->Wrap()),
                    state->weight);
    mix.Write();
}

// The order matters: calls are noted between the old and the new time, and isFresh is cleared only
// after NotePassedCalls has read it. States at their end are run out after Sample, or their last
// pose would be missing.
void ClipPlayer::RunOn(double seconds) {
    for (const auto& state : states) {
        if (!state->enabled) continue;
        const double from = state->time;
        state->Move(seconds);
        NotePassedCalls(*state, from);
        if (state->time != from) state->isFresh = false;
        state->MoveFade(seconds);
    }
    Sample();
    for (const auto& state : states)
        if (state->isAtEnd) state->RunOut();
}

/// The first that waits starts when all that plays has ended, or by its fade earlier, and takes over the rest.
bool ClipPlayer::StartNext(double& rest) {
    if (queue.empty()) return false;
    // A copy, because pop_front destroys the entry before it is used.
    const Waiting next = queue.front();
    const bool fades = next.fade > 0 && next.state && !next.state->enabled;
    double wait = 0;
    // The state that plays longest decides. A loop that is not fading out has endless time left,
    // so the queue stays behind it.
    for (const auto& state : states)
        if (state->enabled) wait = std::max(wait, state->TimeLeft());
    // With 0.5 s left and a fade of 0.3 s, the next clip is due in 0.2 s. A frame of 0.25 s then
    // runs 0.2 s, starts the fade and leaves 0.05 s for both clips.
    if (fades) wait = std::max(0.0, wait - next.fade);
    if (wait > rest) return false;

    queue.pop_front();
    RunOn(wait);
    rest -= wait;
    if (next.state) fades ? FadeOver(*next.state, next.fade) : SwitchTo(*next.state);
    return true;
}

void ClipPlayer::Advance(double seconds) {
    ListClips();
    while (AnyEnabled() || !queue.empty()) {
        // Several short clips can start and end within one frame; each pass uses up its part of
        // the time.
        if (StartNext(seconds)) continue;
        RunOn(seconds);
        if (AnyEnabled()) break;
        // Gets here when RunOn ended everything, although StartNext may have found slightly more
        // time left than the frame had, because Move ends a clip within a rounding margin. The
        // frame's time is spent by then and must not count twice.
        seconds = 0;  // the next that waits begins in this frame too
    }
    RaisePassedCalls();
}

void ClipPlayer::AdvanceAll() {
    for (ClipPlayer* player : FindAll<ClipPlayer>(Inactive::Include)) {
        // Comes before the IsOn test, so changes of the object are recorded for players that are
        // off too.
        player->FollowObject();
        if (player->IsOn()) player->Advance(Clock::FrameTime());
    }
}

// Calls

void ClipPlayer::NotePassedCalls(const ClipState& state, double from) {
    const double to = state.time, length = state.Length();
    if (!state.clip || state.clip->events.empty() || from == to) return;
    const WrapMode wrap = state.Wrap();
    const bool isForward = state.speed > 0;
    const auto isPassed = [&](double at) {
        // The starting point counts only for a state that has just begun. Otherwise a call exactly
        // at the end of one frame would be raised again at the start of the next: from 0.4 to 0.5
        // notes a call at 0.5, from 0.5 to 0.6 does not.
        if (at == from) return state.isFresh;
        return isForward ? at > from && at <= to : at < from && at >= to;
    };

    // Calls of other states are already in the list; only those added from here on are sorted.
    const size_t before = passedCalls.size();
    const auto note = [&](const ClipCall& call, double at) {
        if (isPassed(at)) passedCalls.push_back({at, call, {state.clip, state.weight}});
    };
    const auto noteRounds = [&](const ClipCall& call, double first, double period) {
        const double low = std::min(from, to), high = std::max(from, to);
        // Starts at the last round not after the low end and lets isPassed drop what lies outside.
        // With a call at 0.25, a period of 1 and time going from 1.9 to 3.3, it tries 1.25, 2.25
        // and 3.25 and notes the last two.
        for (double round = std::floor((low - first) / period); first + round * period <= high; ++round)
            note(call, first + round * period);
    };
    for (const ClipCall& call : state.clip->events) {
        const bool repeats = length > 0 && (wrap == WrapMode::Loop || wrap == WrapMode::PingPong);
        if (!repeats) note(call, call.at);
        if (repeats) noteRounds(call, call.at, wrap == WrapMode::Loop ? length : 2 * length);
        // The way back passes the call as well: with length 2 and a call at 0.5, the way out meets
        // it at 0.5 and 4.5, the way back at 3.5 and 7.5.
        if (repeats && wrap == WrapMode::PingPong) noteRounds(call, 2 * length - call.at, 2 * length);
    }
    std::stable_sort(passedCalls.begin() + before, passedCalls.end(),
                     [&](const PassedCall& a, const PassedCall& b) { return isForward ? a.at < b.at : a.at > b.at; });
}

void ClipPlayer::RaisePassedCalls() {
    // The list is emptied before the first call runs, so nothing is left over when the loop
    // returns early.
    for (const PassedCall& passed : std::exchange(passedCalls, {})) {
        // A call may have switched the object off; the remaining ones are then dropped.
        if (!Host()->IsActive()) return;
        if (passed.call.Run(*Host(), passed.event)) continue;
        AnimationClip* clip = passed.event.clip;
        // The mark lives in the clip's motion, so the warning comes once per clip, not once per
        // player.
        if (clip && !std::exchange(clip->Motion().hasWarned, true))
            Log::Warning(Host()->Path() + ": nothing answers " + passed.call.call + " of clip " + clip->name);
    }
}

DESCRIBE(ClipPlayer, Component) {
    FIELDS(clips, defaultClip, playOnActivate, wrap);
    // Play and Stop are overloaded, so the casts select which version is registered.
    OPERATION_AS(Play, static_cast<bool (ClipPlayer::*)()>(&ClipPlayer::Play));
    OPERATION_AS(Play, static_cast<bool (ClipPlayer::*)(const std::string&)>(&ClipPlayer::Play));
    OPERATION_AS(Stop, static_cast<void (ClipPlayer::*)()>(&ClipPlayer::Stop));
    OPERATION_AS(Stop, static_cast<void (ClipPlayer::*)(const std::string&)>(&ClipPlayer::Stop));
    OPERATIONS(CrossFade, Queue);
}

}  // namespace engine
