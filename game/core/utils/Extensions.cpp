/*
 * Helpers on engine types for texts, vectors, scene nodes, physics, colours and curves, mostly
 * independent of one another. The gradient functions share one state, a list of the first alpha
 * keys of each owner, so that repeated colouring starts from the same alphas and not from the last
 * result. The curve functions change only the tangents of the keys; the Do forms work in place,
 * the As forms on a copy.
 */
#include "game/core/utils/Extensions.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/effects/Trail.h"
#include "engine/text/Format.h"
#include "engine/ui/UiRect.h"

using namespace engine;

// Texts

std::string Extensions::KiloFormat(double num) {
    // The largest limits come first, and longer numbers get fewer decimals: 123456789 becomes
    // 123.5M, 1234567 becomes 1.23M and 45678 becomes 45.68K.
    if (num >= 100000000) return ToText(num / 1000000, "0.#M");
    if (num >= 1000000) return ToText(num / 1000000, "0.##M");
    if (num >= 100000) return ToText(num / 1000, "0.#K");
    if (num >= 10000) return ToText(num / 1000, "0.##K");
    return ToText(num, "#,0");
}

std::string Extensions::ToFileName(const DateTime& dateTime) {
    return ToText(dateTime, DATE_TIME_FILE_FORMAT);
}

// Vectors

bool Extensions::IsVectorZero(const Vector2& v) {
    return Approximately(v.x, 0) && Approximately(v.y, 0);
}
bool Extensions::IsVectorZero(const Vector3& v) {
    return IsVectorZero(v.XY()) && Approximately(v.z, 0);
}

Vector2 Extensions::Random(const Vector2& min, const Vector2& max) {
    // The generator needs its namespace here, since plain Random means this function.
    const float x = engine::Random::Shared().Range(min.x, max.x);
    return {x, engine::Random::Shared().Range(min.y, max.y)};
}

Vector3 Extensions::Random(const Vector3& min, const Vector3& max) {
    const Vector2 xy = Random(min.XY(), max.XY());
    return {xy.x, xy.y, engine::Random::Shared().Range(min.z, max.z)};
}

Vector3 Extensions::RoundZeroValues(const Vector3& v) {
    constexpr float smallest = std::numeric_limits<float>::denorm_min();
    return {v.x > smallest ? v.x : 0, v.y > smallest ? v.y : 0, v.z > smallest ? v.z : 0};
}

// Scene nodes

std::string Extensions::GetHierarchyPath(const SceneObject* node, bool includeSelf, int maxDepth) {
    if (!node) return "";
    std::string path = includeSelf ? node->name.Text() : "";
    int depth = 0;
    // A maxDepth below 1 means no limit, and the node itself doesn't count: for C under B under A,
    // a depth of 1 gives "B/C" with the node included.
    for (const SceneObject* above = node->Parent(); above && (maxDepth < 1 || depth < maxDepth); ++depth) {
        // An empty path takes the name alone, which avoids a slash at the end.
        path = path.empty() ? above->name.Text() : above->name.Text() + "/" + path;
        above = above->Parent();
    }
    return path;
}

void Extensions::CopyLocalValues(SceneObject& target, const SceneObject& copyFrom) {
    target.SetLocalPose(copyFrom.LocalPosition(), copyFrom.LocalRotation());
    target.SetLocalScale(copyFrom.LocalScale());
}

SceneObject* Extensions::FindChildRecursively(SceneObject* node, std::string_view childName, bool includeParent) {
    if (!node) return nullptr;
    return includeParent && node->name == childName ? node : node->FindBelow(childName);
}

void Extensions::ResetLocalValues(SceneObject& node) {
    node.SetLocalPose({}, Quaternion::Identity);
    node.SetLocalScale(Vector3::One);
}

// Physics, animation, screen

void Extensions::AddForce(Body& body, const Vector3& force, ForceMode mode, bool relative) {
    body.AddForce(force, mode, relative ? Space::Own : Space::World);
}
void Extensions::AddTorque(Body& body, const Vector3& torque, ForceMode mode, bool relative) {
    body.AddTorque(torque, mode, relative ? Space::Own : Space::World);
}
bool Extensions::HasAnimation(ClipPlayer& player, std::string_view name) {
    return player.Has(std::string(name));
}

int Extensions::IsVisibleCorners(const UiRect& rect, const Camera* camera) {
    const Vector2 screen = Device::facts.screenSize;
    int visible = 0;
    for (const Vector3& corner : rect.WorldCorners()) {
        // Without a camera the corners are taken as screen points already.
        const Vector3 p = camera ? camera->WorldToScreen(corner) : corner;
        // The far edges are exclusive: on a screen 1080 wide, x 0 counts and x 1080 doesn't.
        visible += p.x >= 0 && p.x < screen.x && p.y >= 0 && p.y < screen.y;
    }
    return visible;
}

bool Extensions::IsFullyVisible(const UiRect& rect, const Camera* camera) {
    // Four corners are enough, because a screen that holds them holds all that lies between them.
    return rect.Host()->IsActive() && IsVisibleCorners(rect, camera) == 4;
}

// Colours

bool Extensions::Equals(const Color& a, const Color& b, bool ignoreAlpha) {
    return a.r == b.r && a.g == b.g && a.b == b.b && (ignoreAlpha || a.a == b.a);
}

namespace {
struct FirstAlpha {
    // Turns null when the owner is destroyed, which marks the entry for removal.
    Ref<Object> owner;
    std::vector<Gradient::AlphaKey> keys;
};
Static<std::vector<FirstAlpha>> defaultGradientsAlphaKeys;

FirstAlpha* FindAlpha(Object* owner) {
    // Sweeping at each lookup keeps the list from filling up with dead owners. It can also move
    // entries, so a returned pointer is good only until the next lookup or insertion.
    std::erase_if(defaultGradientsAlphaKeys.Value(), [](const FirstAlpha& entry) { return !entry.owner; });
    for (FirstAlpha& entry : defaultGradientsAlphaKeys)
        if (entry.owner == owner) return &entry;
    return nullptr;
}
}  // namespace

// To be called when the gradient's own alphas have changed; otherwise SetColorWithAlpha goes on
// from the ones it stored before.
void Extensions::RefreshDefaultGradientsAlpha(const Gradient& gradient, Object* owner) {
    if (FirstAlpha* known = FindAlpha(owner))
        known->keys = gradient.alphas;
    else
        defaultGradientsAlphaKeys.push_back({owner, gradient.alphas});
}

void Extensions::SetColor(Gradient& gradient, const Color& color) {
    // The colour keys carry no transparency, as the gradient holds that in its separate alpha
    // keys.
    for (Gradient::ColorKey& key : gradient.colors) key.color = color.WithAlpha(1);
}

void Extensions::SetColorWithAlpha(Gradient& gradient, const Color& color, Object* owner) {
    SetColor(gradient, color);
    // The first call for an owner stores the untouched alphas. The owner has to be a live object,
    // as an entry without one is swept by the next lookup.
    if (!FindAlpha(owner)) RefreshDefaultGradientsAlpha(gradient, owner);
    gradient.alphas = FindAlpha(owner)->keys;
    // Scales the stored alpha, so 0.8 with a colour alpha of 0.5 gives 0.4 however often it is
    // called.
    for (Gradient::AlphaKey& key : gradient.alphas) key.alpha *= color.a;
}

void Extensions::SetColor(Trail& trail, const Color& color, bool useColorAlpha) {
    if (useColorAlpha)
        SetColorWithAlpha(trail.gradient, color, &trail);
    else
        SetColor(trail.gradient, color);
}

bool Extensions::HasTint(const Material& material) {
    return material.Has("_TintColor") || material.Has("_Tint");
}

Color Extensions::GetTint(const Material& material) {
    // The first name found wins, and _Color serves only materials with neither.
    for (const char* name : {"_TintColor", "_Tint"})
        if (material.Has(name)) return material.GetColor(name);
    return material.GetColor("_Color");
}

// Unlike GetTint it has no fallback: a material without a tint name stays as it is.
void Extensions::SetTint(Material& material, const Color& color) {
    for (const char* name : {"_TintColor", "_Tint"})
        if (material.Has(name)) material.SetColor(name, color);
}

// Curves

void Extensions::DoLinear(Curve& curve) {
    for (size_t i = 1; i < curve.keys.size(); ++i) {
        CurveKey &a = curve.keys[i - 1], &b = curve.keys[i];
        // Both ends of a segment get its slope: keys at (0, 0) and (2, 1) give 0.5. Neighbours
        // need different times. The outer tangents of the first and last key are left alone.
        a.out = b.in = float((double(b.value) - a.value) / (double(b.time) - a.time));
    }
}

// Gives each key one slope for both of its sides, in passes: first the secants between neighbours,
// then slopes from those secants, then an adjustment segment by segment. Each pass needs the one
// before it complete.
void Extensions::DoClampedAuto(Curve& curve) {
    std::vector<CurveKey>& keys = curve.keys;
    const size_t count = keys.size();
    if (count < 2) return;
    std::vector<float> secants(count - 1), slopes(count);
    for (size_t i = 0; i + 1 < count; ++i) {
        const float time = keys[i + 1].time - keys[i].time, rise = keys[i + 1].value - keys[i].value;
        // Two keys at the same time count as level instead of dividing by zero.
        secants[i] = std::fabs(time) > std::numeric_limits<float>::denorm_min() ? rise / time : 0;
    }
    slopes.front() = secants.front();
    slopes.back() = secants.back();
    // Secants of opposite sign mark a peak or a valley, where the curve has to be level: 2 and -1
    // give 0, while 2 and 1 give 1.5.
    for (size_t i = 1; i + 1 < count; ++i)
        slopes[i] = secants[i - 1] * secants[i] <= 0 ? 0 : (secants[i - 1] + secants[i]) / 2;
    for (size_t i = 0; i + 1 < count; ++i) {
        if (Approximately(secants[i], 0)) {
            // A level segment needs level ends to stay flat, and skipping it also avoids the
            // division by its secant below.
            slopes[i] = slopes[i + 1] = 0;
            continue;
        }
        const float a = slopes[i] / secants[i], b = slopes[i + 1] / secants[i];
        const float length = std::sqrt(a * a + b * b);
        if (length <= 9) continue;
        slopes[i] = secants[i] * a * 3 / length;
        slopes[i + 1] = secants[i] * b * 3 / length;
    }
    for (size_t i = 0; i < count; ++i) keys[i].in = keys[i].out = slopes[i];
}

Curve Extensions::AsLinear(Curve curve) {
    DoLinear(curve);
    return curve;
}
Curve Extensions::AsClampedAuto(Curve curve) {
    DoClampedAuto(curve);
    return curve;
}
