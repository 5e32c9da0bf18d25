/*
 * Turns the tracks of a clip into curves and quaternions and binds them to real objects. Track
 * prepares its source once, At then yields a Vector4 whose layout depends on the kind, and
 * PoseTarget::Write reads it by the same kind. On keeps one list of bindings for each root object
 * and drops them all when the object trees have changed, because the bindings hold raw pointers.
 */
#include "engine/animation/ClipMotion.h"

#include <algorithm>

#include "engine/scene/Component.h"

namespace engine {

void PoseTarget::Write(const Vector4& value) const {
    switch (kind) {
        case Kind::Position:
            return object->SetLocalPosition({value.x, value.y, value.z});
        case Kind::Rotation:
            return object->SetLocalRotation({value.x, value.y, value.z, value.w});
        case Kind::Scale:
            return object->SetLocalScale({value.x, value.y, value.z});
        case Kind::Active:
            return object->SetActive(value.x >= 0.5f);
        case Kind::Number:
            return type->SetNumber(field, value.x);
    }
}

// Tracks

namespace {

PoseTarget::Kind KindOfValue(const std::string& value) {
    return value == "position"   ? PoseTarget::Kind::Position
           : value == "rotation" ? PoseTarget::Kind::Rotation
           : value == "scale"    ? PoseTarget::Kind::Scale
           : value == "active"   ? PoseTarget::Kind::Active
                                 : PoseTarget::Kind::Number;
}

// A number missing from a key reads as 0, so short keys are allowed.
float Part(const std::vector<float>& key, size_t index) {
    return index < key.size() ? key[index] : 0;
}

enum class Between { Smooth, Straight, Steps };

/// One number of the keys over time.
Curve CurveOf(const std::vector<std::vector<float>>& keys, size_t part, Between between) {
    std::vector<CurveKey> made;
    for (const auto& key : keys) made.push_back({Part(key, 0), Part(key, part)});
    Curve curve(std::move(made));
    for (int i = 0; i < int(curve.keys.size()); ++i) {
        CurveKey& key = curve.keys[i];
        if (between == Between::Smooth) curve.SmoothTangents(i);
        if (between == Between::Steps) key.in = key.out = std::numeric_limits<float>::infinity();
        if (between == Between::Straight && i > 0) {
            CurveKey& before = curve.keys[i - 1];
            const float time = key.time - before.time;
            // Both sides of a segment get its slope: from value 1 at 0 s to 5 at 2 s it is 2. Two
            // keys at one time get 0 instead of a division by zero.
            before.out = key.in = time > 0 ? (key.value - before.value) / time : 0;
        }
    }
    return curve;
}

}  // namespace

ClipMotion::Track::Track(const ClipTrack& source) : kind(KindOfValue(source.value)), path(source.path) {
    if (kind == PoseTarget::Kind::Number) {
        const size_t dot = source.value.rfind('.');
        if (dot != std::string::npos) component = source.value.substr(0, dot);
        // "Light.intensity" splits into Light and intensity. Without a dot, npos + 1 wraps to 0
        // and the whole text becomes the field.
        field = source.value.substr(dot + 1);
    }
    if (kind == PoseTarget::Kind::Rotation) {
        auto keys = source.keys;
        // At searches the times by halving, so they must ascend; keys of equal time keep their
        // order.
        std::ranges::stable_sort(keys, {}, [](const auto& key) { return Part(key, 0); });
        for (const auto& key : keys) {
            times.push_back(Part(key, 0));
            turns.push_back(Quaternion::Euler(Part(key, 1), Part(key, 2), Part(key, 3)));
        }
        return;
    }
    const Between between = kind == PoseTarget::Kind::Active ? Between::Steps
                            : source.linear                  ? Between::Straight
                                                             : Between::Smooth;
    const bool isVector = kind == PoseTarget::Kind::Position || kind == PoseTarget::Kind::Scale;
    // Number 0 of a key is its time, so the values start at 1. Kinds with a single number fill the
    // first curve only.
    for (size_t i = 0; i < (isVector ? 3 : 1); ++i) curves[i] = CurveOf(source.keys, i + 1, between);
    if (source.keys.empty()) curves[0] = source.curve;
}

Vector4 ClipMotion::Track::At(float time) const {
    if (kind != PoseTarget::Kind::Rotation)
        return {curves[0].Evaluate(time), curves[1].Evaluate(time), curves[2].Evaluate(time)};
    if (turns.empty()) return {0, 0, 0, 1};
    // Finds the first key later than the time. With keys at 0, 1 and 3, time 2 gives next = 2 and
    // blends turns 1 and 2 by (2 - 1) / (3 - 1) = 0.5. Before the first key and from the last one
    // on, the nearest turn is held. The divisor is above zero, as times[next] lies after the time
    // and times[next - 1] does not.
    const size_t next = std::ranges::upper_bound(times, time) - times.begin();
    Quaternion turn = turns[next == 0 ? 0 : next - 1];
    if (next > 0 && next < turns.size())
        turn = Blend(turn, turns[next], (time - times[next - 1]) / (times[next] - times[next - 1]));
    return {turn.x, turn.y, turn.z, turn.w};
}

// Binding

ClipMotion::ClipMotion(const std::vector<ClipTrack>& sources) {
    for (const ClipTrack& source : sources) tracks.emplace_back(source);
}

namespace {

// Accepts components of the named type or of types derived from it, and passes over those whose
// field is absent or not a number. The first match wins, and its field's address goes into the
// target.
bool FindField(const ClipMotion::Track& track, PoseTarget& target) {
    const Type* wanted = Types::FindBelow(Types::Of<Component>(), track.component);
    if (!wanted) return false;
    for (Component* component : target.object->Components()) {
        const Type& type = component->GetType();
        const Field* field = type.Is(*wanted) ? type.Field(track.field) : nullptr;
        if (!field || !field->type->IsNumber()) continue;
        target.field = field->Get(dynamic_cast<void*>(component));
        target.type = field->type;
        return true;
    }
    return false;
}

}  // namespace

ClipMotion::BoundTracks ClipMotion::On(SceneObject& root) {
    if (boundAsOf != SceneObject::TreeChanges()) {
        bound.clear();
        boundAsOf = SceneObject::TreeChanges();
    }
    // Lists are shared, so one that a caller is still walking outlives a clearing of this cache.
    BoundTracks& entry = bound[&root];
    if (entry) return entry;
    auto made = std::make_shared<std::vector<Bound>>();
    for (const Track& track : tracks) {
        PoseTarget target{track.kind, track.path.empty() ? &root : root.Find(track.path)};
        if (!target.object) continue;
        if (track.kind != PoseTarget::Kind::Number || FindField(track, target)) made->push_back({target, &track});
    }
    entry = std::move(made);
    return entry;
}

}  // namespace engine
