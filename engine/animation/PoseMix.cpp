/*
 * Mixes clips by collecting a weighted sum for each target and writing every result once. Add is
 * called for each clip, then Write divides by what was gathered, so weights count relative to each
 * other and a lone clip at 0.3 still poses fully.
 */
#include "engine/animation/PoseMix.h"

#include <algorithm>

namespace engine {

static Vector4 operator*(const Vector4& v, float f) {
    return {v.x * f, v.y * f, v.z * f, v.w * f};
}
static Vector4 operator+(const Vector4& a, const Vector4& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
}
static float Dot(const Vector4& a, const Vector4& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

PoseMix::Sum& PoseMix::SumOf(const PoseTarget& target) {
    // Clips that move the same targets in the same order find each sum at the cursor; only others
    // need the search.
    if (next >= sums.size() || !(sums[next].target == target))
        next = std::ranges::find(sums, target, &Sum::target) - sums.begin();
    if (next == sums.size()) sums.push_back({target, {}, 0});
    return sums[next++];
}

void PoseMix::Add(AnimationClip& clip, SceneObject& root, float time, float weight) {
    next = 0;
    const ClipMotion::BoundTracks tracks = clip.Motion().On(root);
    for (const ClipMotion::Bound& bound : *tracks) {
        Sum& sum = SumOf(bound.target);
        const Vector4 value = bound.track->At(time);
        // Both signs are the same rotation: add the one on the sum's side.
        const bool isFar = bound.target.kind == PoseTarget::Kind::Rotation && Dot(sum.value, value) < 0;
        sum.value = sum.value + value * (isFar ? -weight : weight);
        sum.weight += weight;
    }
}

void PoseMix::Write() const {
    for (const Sum& sum : sums) {
        const bool isTurn = sum.target.kind == PoseTarget::Kind::Rotation;
        // Turns are brought back to unit length, other values divided by their weight: 2 at weight
        // 1 and 5 at weight 0.5 give 4.5 / 1.5 = 3.
        const float size = isTurn ? std::sqrt(Dot(sum.value, sum.value)) : sum.weight;
        if (size > 0) sum.target.Write(sum.value * (1 / size));
    }
}

}  // namespace engine
