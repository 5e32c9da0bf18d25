/*
 * Gives the game static helpers for text, random draws, scene objects, physics, colours and
 * curves. The short overloads written out here only fill in arguments and pass the work to a
 * fuller one, so a change to the fuller one reaches them too. The integer draws and the float
 * range take their numbers from the generator behind engine::Random::Shared(), and each draw moves
 * that shared generator on.
 */
#pragma once
#include <array>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/math/Curve.h"
#include "engine/math/Random.h"
#include "engine/physics/Body.h"

namespace engine {
// Declared without their headers because the functions below take them only by reference or
// pointer. A source that looks inside one must include its header itself.
class Camera;
class ClipPlayer;
class Material;
class Trail;
class UiRect;
}  // namespace engine

/// Small operations on engine values that the whole game shares.
class Extensions {
public:
    using IntPair = std::array<int, 2>;
    // Holds no colon, slash or space, so the text can stand in a file name. The largest unit comes
    // first, which makes names sort by time.
    static constexpr const char* DATE_TIME_FILE_FORMAT = "yyyy-MM-dd-HHmmss";

    /// 12340 is 12.34K, 1500000 is 1.5M.
    static std::string KiloFormat(double num);
    static std::string ToFileName(const engine::DateTime& dateTime);

    // Compares exactly with a value-initialised array, which holds two zeros.
    static bool IsVectorZero(IntPair v) { return v == IntPair{}; }
    static bool IsVectorZero(const engine::Vector2& v);
    static bool IsVectorZero(const engine::Vector3& v);
    /// Whole numbers stay below the upper bound.
    static int Random(IntPair range) { return engine::Random::Shared().Range(range[0], range[1]); }
    // Draws each element on its own, so `min` and `max` are corners and not two ranges. With {1,
    // 5} and {4, 9} the first element is 1 to 3 and the second 5 to 8.
    static IntPair Random(IntPair min, IntPair max) {
        return {Random(IntPair{min[0], max[0]}), Random(IntPair{min[1], max[1]})};
    }
    // `v` holds the lower bounds and the one `max` is the upper bound of both elements.
    static IntPair Random(IntPair v, int max) { return Random(v, IntPair{max, max}); }
    // Here the vector is a range and not a point: x is the lower bound and y the upper one, and
    // one number comes back. The overload with two vectors returns a vector instead.
    static float Random(const engine::Vector2& range) { return engine::Random::Shared().Range(range.x, range.y); }
    static engine::Vector2 Random(const engine::Vector2& min, const engine::Vector2& max);
    static engine::Vector3 Random(const engine::Vector3& min, const engine::Vector3& max);
    // `v` is the lower corner, not a centre: (1, 2) with 5 asks for x from 1 to 5 and y from 2 to
    // 5.
    static engine::Vector2 Random(const engine::Vector2& v, float max) { return Random(v, engine::Vector2(max, max)); }
    static engine::Vector3 Random(const engine::Vector3& v, float max) {
        return Random(v, engine::Vector3(max, max, max));
    }
    /// What isn't positive becomes 0.
    static engine::Vector3 RoundZeroValues(const engine::Vector3& v);

    /// Names from the top down; at most `maxDepth` ancestors when it is 1 or more.
    static std::string GetHierarchyPath(const engine::SceneObject* node, bool includeSelf = true, int maxDepth = 0);
    // The object that is written to comes first and the const source second.
    static void CopyLocalValues(engine::SceneObject& target, const engine::SceneObject& copyFrom);
    static engine::SceneObject* FindChildRecursively(engine::SceneObject* node, std::string_view childName,
                                                     bool includeParent = false);
    static void ResetLocalValues(engine::SceneObject& node);

    // Forwards with ForceMode::Force; another mode needs the overload with four arguments, where
    // the mode stands before `relative`.
    static void AddForce(engine::Body& body, const engine::Vector3& force, bool relative) {
        AddForce(body, force, engine::ForceMode::Force, relative);
    }
    static void AddForce(engine::Body& body, const engine::Vector3& force, engine::ForceMode mode, bool relative);
    static void AddTorque(engine::Body& body, const engine::Vector3& torque, bool relative) {
        AddTorque(body, torque, engine::ForceMode::Force, relative);
    }
    static void AddTorque(engine::Body& body, const engine::Vector3& torque, engine::ForceMode mode, bool relative);
    static bool HasAnimation(engine::ClipPlayer& player, std::string_view name);
    /// How many corners lie on the screen; without a camera world units are pixels.
    static int IsVisibleCorners(const engine::UiRect& rect, const engine::Camera* camera = nullptr);
    static bool IsFullyVisible(const engine::UiRect& rect, const engine::Camera* camera = nullptr);

    static bool Equals(const engine::Color& a, const engine::Color& b, bool ignoreAlpha);
    /// The alpha that `SetColorWithAlpha` multiplies is the one an owner's gradient had first.
    static void RefreshDefaultGradientsAlpha(const engine::Gradient& gradient, engine::Object* owner);
    static void SetColor(engine::Gradient& gradient, const engine::Color& color);
    static void SetColorWithAlpha(engine::Gradient& gradient, const engine::Color& color, engine::Object* owner);
    static void SetColor(engine::Trail& trail, const engine::Color& color, bool useColorAlpha);
    static void SetColorWithAlpha(engine::Trail& trail, const engine::Color& color) { SetColor(trail, color, true); }
    static bool HasTint(const engine::Material& material);
    static engine::Color GetTint(const engine::Material& material);
    static void SetTint(engine::Material& material, const engine::Color& color);

    /// Straight lines between the keys.
    static void DoLinear(engine::Curve& curve);
    static void MakeLinear(engine::Curve& curve) { DoLinear(curve); }
    // Takes the curve by value and returns the result, whereas DoLinear edits the caller's curve
    // in place.
    static engine::Curve AsLinear(engine::Curve curve);
    /// Smooth without running past any key.
    static void DoClampedAuto(engine::Curve& curve);
    static engine::Curve AsClampedAuto(engine::Curve curve);
};
