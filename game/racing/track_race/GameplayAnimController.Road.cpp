/*
 * Turns a share of the race into a place on the road by posing a sampler object with the road's
 * clip and reading where it stands. Length and bends are measured through the same sampling, so
 * each measurement moves the shared sampler. A place must therefore be read before the next sample
 * is taken. The length is kept until a forced measurement, and the bends end up in rotationCurveY.
 */
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/core/utils/Extensions.h"

using namespace engine;

static AnimationClip* DefaultClip(const ClipPlayer& player) {
    if (player.defaultClip) return player.defaultClip;
    return player.clips.empty() ? nullptr : player.clips.front().Get();
}

// Places on the road

void GameplayAnimController::AddCameraSampler() {
    if (!gameAnim || !gameAnimSampler || !gameAnim->Has(customCameraAnimName)) return;
    // Shares the road sampler's parent, so both clips are played in the same space.
    cameraSampler = SceneObject::Create("CustomCameraAnimTrans", gameAnimSampler->Parent());
}

SceneObject* GameplayAnimController::SampleAnimation(float percentage, bool ignoreStartTime, bool forCamera) const {
    if (!gameAnim) return nullptr;
    // Without a camera sampler a camera request falls back to the road's own clip and sampler.
    const bool usesCameraClip = forCamera && cameraSampler;
    SceneObject* sampler = usesCameraClip ? cameraSampler : gameAnimSampler;
    AnimationClip* clip = usesCameraClip ? gameAnim->State(customCameraAnimName)->Clip() : DefaultClip(*gameAnim);
    if (!sampler || !clip) return nullptr;
    const float start = ignoreStartTime ? 0 : startTime;
    // The share covers what is left after the start time: with a start of 2 s and a clip of 42 s,
    // 0.5 samples second 22; ignoring the start it samples second 21. Shares beyond 0..1 stop at
    // the ends.
    clip->Sample(sampler, start + Clamp01(percentage) * (AnimLength() - start));
    return sampler;
}

Vector3 GameplayAnimController::GetAnimationPosition(float percentage, const Vector3& addLocalPos, bool ignoreStartTime,
                                                     bool forCamera) const {
    const SceneObject* place = SampleAnimation(percentage, ignoreStartTime, forCamera);
    // Without a road the result is the zero vector, which a caller cannot tell from a real place
    // at the origin.
    return place ? AddLocalPosToTrans(*place, addLocalPos) : Vector3();
}

Vector3 GameplayAnimController::GetAnimationRotation(float percentage, const Vector3& addLocalRot, bool ignoreStartTime,
                                                     bool forCamera) const {
    const SceneObject* place = SampleAnimation(percentage, ignoreStartTime, forCamera);
    return place ? AddLocalRotToTrans(*place, addLocalRot) : Vector3();
}

void GameplayAnimController::SetAnimationPositionAndRotation(SceneObject* object, float percentage,
                                                             const Vector3& addLocalPos, const Vector3& addLocalRot,
                                                             bool forCamera) const {
    // One sample serves both position and angles. The share is of the whole clip here, and without
    // a road the object stays where it is.
    const SceneObject* place = SampleAnimation(percentage, true, forCamera);
    if (!place) return;
    object->SetPosition(AddLocalPosToTrans(*place, addLocalPos));
    object->SetAngles(AddLocalRotToTrans(*place, addLocalRot));
}

float GameplayAnimController::AnimDistance() const {
    CalculateAnimDistance(false);
    return animDistance;
}

void GameplayAnimController::CalculateAnimDistance(bool force) const {
    constexpr int pieces = 5000;
    // Sampling 5000 pieces is costly, so a length above 0 is kept. A road that measured 0 is
    // measured again at the next call.
    if (animDistance > 0 && !force) return;
    animDistance = 0;
    Vector3 before = GetAnimationPosition(0);
    for (int i = 1; i <= pieces; ++i) {
        const Vector3 next = GetAnimationPosition(float(i) / pieces);
        animDistance += Distance(before, next);
        before = next;
    }
}

// Bends

void GameplayAnimController::CalculateAnimRotation(bool force) {
    // A curve that already has keys is kept unless forced; only an empty one is measured.
    if (!rotationCurveY.keys.empty() && !force) return;
    const int pieces = std::max(roationCurveSample, 3);
    std::vector<CurveKey> keys;
    float sharpest = 0;
    for (int i = 0; i <= pieces; ++i) {
        const float share = float(i) / float(pieces);
        // The two ends have a neighbour on one side only, so they count as straight.
        const float bend = i == 0 || i == pieces ? 0 : SignedBend(share, 1 / float(pieces));
        keys.push_back({share, bend});
        sharpest = std::max(sharpest, std::abs(bend));
    }
    if (sharpest > 0)  // else the whole road is straight
        for (CurveKey& key : keys) key.value /= sharpest;
    rotationCurveY.keys = std::move(keys);
    Extensions::DoClampedAuto(rotationCurveY);
}

/// One through the radius of the circle through three points of the road; above 0 to the right, 0 when about straight.
float GameplayAnimController::SignedBend(float share, float step) const {
    const Vector3 before = GetAnimationPosition(share - step);
    const Vector3 here = GetAnimationPosition(share);
    const Vector3 after = GetAnimationPosition(share + step);
    const Vector3 in = here - before, out = after - here, whole = after - before;
    const float lengths = whole.Length() * in.Length() * out.Length();
    const float area = Cross(in, whole).Length();
    const float shortest = std::min({whole.Length(), in.Length(), out.Length()});
    // Points that nearly coincide, or lie on one line, would divide by almost nothing or give a
    // meaningless direction.
    if (shortest < 1e-6f || area < 1e-9f) return 0;
    // The cross product is twice the triangle's area, hence 2 and not 4 in the circle formula.
    // Three points on a half circle of radius 1 have sides 1.41, 1.41 and 2 and a cross product of
    // 2: 2 * 2 / 4 = 1.
    const float bend = 2 * area / lengths;
    // With the default of 2 degrees per metre, about 0.035 radians, a radius above roughly 29 m
    // counts as straight.
    if (bend < roationCurveAngleEpsilon * ToRadians) return 0;

    Vector3 side;
    // On a steep piece the up axis runs nearly along the road and the cross product vanishes, so
    // the next axis is tried.
    for (const Vector3& up : {Vector3::Up, Vector3::Forward, Vector3::Right}) {
        side = Cross(up, Normalized(in));
        if (side.Length() >= 0.001f) break;
    }
    return SignedAngle(in, out, Cross(in, side)) >= 0 ? bend : -bend;
}

float GameplayAnimController::GetCurveRotation(float percentage01) const {
    return gameAnim ? rotationCurveY.Evaluate(percentage01) : 0;
}
