/*
 * Evaluates a clip without a player and delivers the calls it carries. Sample brings the time into
 * the clip, binds the tracks to the object through ClipMotion and writes each bound value
 * directly. The quick form of the tracks is built at first use and then kept, so the tracks must
 * be complete before the first Sample or Motion.
 */
#include "engine/animation/AnimationClip.h"

#include "engine/animation/ClipMotion.h"
#include "engine/scene/Component.h"
#include "engine/scene/FileValue.h"
#include "engine/scene/MathKinds.h"

namespace engine {

AnimationClip::AnimationClip() = default;
AnimationClip::~AnimationClip() = default;
AnimationClip::AnimationClip(std::string clipName, float length, WrapMode wrap) : length(length), wrap(wrap) {
    name = std::move(clipName);
}

void AnimationClip::Sample(SceneObject* object, float time) {
    if (!object) return;
    const float inside = WrapTime(time, length, wrap);
    const ClipMotion::BoundTracks tracks = Motion().On(*object);
    for (const ClipMotion::Bound& bound : *tracks) bound.target.Write(bound.track->At(inside));
}

ClipMotion& AnimationClip::Motion() {
    if (!motion) motion = std::make_unique<ClipMotion>(tracks);
    return *motion;
}

float AnimationClip::WrapTime(double time, float length, WrapMode wrap) {
    if (length <= 0) return 0;
    // Floor, unlike a truncating remainder, also brings times below zero into the period: -0.5 in
    // a period of 2 gives 1.5.
    const auto repeat = [&](double period) { return time - std::floor(time / period) * period; };
    switch (wrap) {
        case WrapMode::Loop:
            return float(repeat(length));
        case WrapMode::PingPong:
            // Folds a there-and-back period of two lengths: with length 2, time 3 gives 2 - |3 -
            // 2| = 1, on the way back.
            return float(length - std::abs(repeat(2.0 * length) - length));
        default:
            return float(std::clamp(time, 0.0, double(length)));
    }
}

bool ClipCall::Run(SceneObject& object, const ClipEvent& event) const {
    const Value argument = with ? with : Value::Of(event);
    bool isKnown = false;
    // Walks a copy of the list, since a called operation may change the object's components.
    for (Component* component : std::vector(object.Components())) {
        const Type& type = component->GetType();
        if (!type.FindOperation(call)) continue;
        isKnown = true;
        void* whole = dynamic_cast<void*>(component);
        try {
            // An operation that does not take the argument is tried again without one.
            if (!type.Call(whole, call, {argument})) type.Call(whole, call);
        } catch (...) {
            // A failure in one component is logged, and the others still get the call.
            Log::Failure(component->Describe() + "." + call);
        }
    }
    return isKnown;
}

/// { "at": 0.5, "call": "Open", "with": "slowly" }
static bool ReadCall(const FileValue& value, ClipCall& into) {
    const FileValue constant = value["with"];
    if (constant && constant.IsText()) into.with = Value::Of(constant.Text());
    if (constant && constant.IsNumber()) into.with = Value::Of(constant.Number());
    if (constant && constant.IsBool()) into.with = Value::Of(constant.Flag());
    into.at = float(value["at"].Number());
    into.call = value["call"].Text();
    return !into.call.empty();
}
FILE_VALUE(ClipCall, ReadCall);

}  // namespace engine

ENUM(engine::WrapMode, Default, Once, Loop, PingPong, ClampForever);
DESCRIBE(engine::ClipTrack) {
    FIELDS(path, value, keys, linear, curve);
}
DESCRIBE(engine::ClipEvent) {
    FIELDS(clip, weight);
}
DESCRIBE(engine::AnimationClip, engine::Asset) {
    FIELDS(length, wrap, frameRate, tracks, events);
}
