#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/scene/Component.h"

namespace engine {

class ClipPlayer;

/// One clip of a player: where it stands and how much it counts. Keep it by Ref.
class ClipState final : public Object {
public:
    std::string name;
    float speed = 1;       ///< kept while stopped; below 0 runs backwards, 0 holds and still counts as playing
    bool enabled = false;  ///< playing
    WrapMode wrap = WrapMode::Default;

    AnimationClip* Clip() const { return clip; }
    float Length() const { return clip ? clip->length : 0; }

    /// Seconds, not wrapped: a loop in its third round reads above two lengths.
    float Time() const { return float(time); }
    void SetTime(float seconds);
    float NormalizedTime() const { return Length() > 0 ? float(time / Length()) : 0; }
    void SetNormalizedTime(float rounds) { SetTime(rounds * Length()); }

    float Weight() const { return weight; }
    /// Ends a fade that runs on this state.
    void SetWeight(float now);

private:
    friend class ClipPlayer;
    struct Fade {
        float goal = 0;
        double seconds = 0;  ///< left
        bool isOn = false, stops = false;
    };

    WrapMode Wrap() const;
    void Start();
    void Stop();
    void FadeTo(float goal, float seconds, bool stops);
    void Move(double seconds);
    void MoveFade(double seconds);
    /// Seconds until it stops by itself; a loop never does.
    double TimeLeft() const;
    /// After its last pose.
    void RunOut();

    const ClipPlayer* player = nullptr;
    Ref<AnimationClip> clip;
    double time = 0;
    float weight = 0;
    Fade fade;
    bool startIsWritten = false;  ///< the time was written since it stopped
    bool isFresh = false;         ///< no time has passed since its start
    bool isAtEnd = false;         ///< to be posed there once more, then it stops
};

/// Plays clips on its object and the children below.
class ClipPlayer final : public Component {
public:
    std::vector<Ref<AnimationClip>> clips;
    Ref<AnimationClip> defaultClip;  ///< unset: the first
    bool playOnActivate = true;
    WrapMode wrap = WrapMode::Default;

    /// Null for an unknown name.
    ClipState* State(const std::string& name);
    /// In the order in which their clips were added.
    std::vector<ClipState*> States();
    bool Has(const std::string& name) { return State(name) != nullptr; }
    /// Under the clip's own name, once.
    ClipState* Add(AnimationClip* clip);

    /// The default clip, or one by name. All others stop; one that plays already goes on undisturbed.
    /// False for a missing clip; the same below.
    bool Play() { return Play(""); }
    bool Play(const std::string& name);
    /// All others fade out and stop.
    bool CrossFade(const std::string& name, float seconds = 0.3f);
    /// Moves the weight of one clip and leaves the others alone.
    bool Blend(const std::string& name, float weight = 1, float seconds = 0.3f);
    /// Starts when what plays now has ended; behind a loop it never comes.
    bool Queue(const std::string& name, float fade = 0);
    /// Stops and rewinds; the pose stays.
    void Stop();
    void Stop(const std::string& name);

    /// False while the object is inactive: waits for an end must not hang.
    bool IsPlaying();
    bool IsPlaying(const std::string& name);

    /// Poses now from all states that play; moves no time.
    void Sample();

    /// The speed at which a clip looks the same whatever the time scale.
    static float RealTimeSpeed(float speed);

    void OnEnable() override { FollowObject(); }
    void OnDisable() override { FollowObject(); }

    /// One frame of all players.
    static void AdvanceAll();

private:
    DESCRIBED;
    struct Waiting {
        Ref<ClipState> state;
        float fade;
    };
    struct PassedCall {
        double at;  ///< playing time
        ClipCall call;
        ClipEvent event;
    };

    void FollowObject();
    void ListClips();
    ClipState* Wanted(const std::string& name);
    bool AnyEnabled() const;
    void SwitchTo(ClipState& state);
    void FadeOver(ClipState& state, float seconds);

    void Advance(double seconds);
    bool StartNext(double& rest);
    void RunOn(double seconds);
    void NotePassedCalls(const ClipState& state, double from);
    void RaisePassedCalls();

    std::vector<std::unique_ptr<ClipState>> states;
    std::vector<Ref<AnimationClip>> listed;  ///< the clips that have their states
    std::deque<Waiting> queue;
    std::vector<PassedCall> passedCalls;
    bool objectWasActive = false;
};

}  // namespace engine
