/*
 * Teaches the file reader the short notations of math values, such as a vector as a list of
 * numbers. Each reader function returns false when the value doesn't fit, and FileValue::ReadInto
 * then reports it. Registration happens while the program's statics are set up, and nested values
 * such as curve keys come back here through Read. The descriptions at the end list the fields of
 * these types.
 */
#include <algorithm>
#include <array>

#include "engine/core/Describe.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Shapes.h"
#include "engine/scene/FileValue.h"
#include "engine/scene/Layers.h"

// How files write the values of engine/math, and their fields for everybody else.
namespace engine {

namespace {

/// A list of at least `least` numbers, as many as there are places at most.
template <size_t most>
bool ReadNumbers(const FileValue& from, std::array<float, most>& into, size_t least = most) {
    // Places beyond the given count keep what the caller put there, which is how optional numbers
    // get their defaults.
    if (!from.IsList() || from.Count() < least || from.Count() > most) return false;
    // A failure may leave the array half filled. The vector and color readers therefore read into
    // a local array and assign the target after success.
    for (size_t i = 0; i < from.Count(); ++i)
        if (!from.At(i).Read(into[i])) return false;
    return true;
}

bool ReadVector2(const FileValue& from, Vector2& into) {
    std::array<float, 2> n{};
    if (!ReadNumbers(from, n)) return false;
    into = {n[0], n[1]};
    return true;
}

bool ReadVector3(const FileValue& from, Vector3& into) {
    std::array<float, 3> n{};
    if (!ReadNumbers(from, n)) return false;
    into = {n[0], n[1], n[2]};
    return true;
}

bool ReadVector4(const FileValue& from, Vector4& into) {
    std::array<float, 4> n{};
    if (!ReadNumbers(from, n)) return false;
    into = {n[0], n[1], n[2], n[3]};
    return true;
}

bool ReadColor(const FileValue& from, Color& into) {
    // Alpha may be left out: [1, 0.5, 0] gives an opaque color.
    std::array<float, 4> n{0, 0, 0, 1};
    if (!ReadNumbers(from, n, 3)) return false;
    into = {n[0], n[1], n[2], n[3]};
    return true;
}

bool ReadColor32(const FileValue& from, Color32& into) {
    Color color;
    if (!ReadColor(from, color)) return false;
    into = color;
    return true;
}

/// Euler angles, or all four parts.
bool ReadRotation(const FileValue& from, Quaternion& into) {
    std::array<float, 4> n{};
    if (!ReadNumbers(from, n, 3)) return false;
    // Three numbers are angles, so [0, 90, 0] becomes Euler(0, 90, 0). Four are taken as the parts
    // themselves and normalized, since a hand-written rotation need not have length 1.
    into = from.Count() == 3 ? Quaternion::Euler(n[0], n[1], n[2]) : Normalized(Quaternion{n[0], n[1], n[2], n[3]});
    return true;
}

bool ReadLayers(const FileValue& from, LayerMask& into) {
    // Text() is empty for a list, so the comparison needs no check of the kind.
    if (from.Text() == "all") {
        into = LayerMask::All;
        return true;
    }
    if (!from.IsList()) return false;
    into = LayerMask::None;
    for (size_t i = 0; i < from.Count(); ++i) {
        // An unknown name is reported at its own place and left out, while the others still count.
        // Layers 3 and 5 give bits 8 and 32, together 40. An entry that is no text has an empty
        // name and ends up as unknown too.
        const int layer = Layers::Number(from.At(i).Text());
        if (layer < 0)
            from.At(i).Fault("there is no such layer");
        else
            into.bits |= 1u << layer;
    }
    return true;
}

bool ReadCurveKey(const FileValue& from, CurveKey& into) {
    std::array<float, 6> n{};
    // Two, four or six numbers are accepted. Numbers left out are 0, and the last member is true
    // just for the full six.
    if (from.Count() % 2 != 0 || !ReadNumbers(from, n, 2)) return false;
    into = {n[0], n[1], n[2], n[3], n[4], n[5], from.Count() == 6};
    return true;
}

bool ReadOutside(const FileValue& from, Curve::Outside& into) {
    // The position in this list is cast to the enum, so the order must follow that of
    // Curve::Outside: "mirror" is 2.
    constexpr std::array names{"hold", "loop", "mirror"};
    const auto name = std::ranges::find(names, from.Text());
    if (name != names.end()) into = Curve::Outside(name - names.begin());
    return name != names.end();
}

bool ReadCurve(const FileValue& from, Curve& into) {
    into = {};
    std::array<float, 4> ends{};
    // Four forms are tried in turn: a plain number, "line", "ease", and last the keys. Looking up
    // a name in a list gives an absent value, so a bare list of keys falls through to the last
    // branch.
    if (from.IsNumber()) {
        into = Curve::Constant(float(from.Number()));
    } else if (from["line"]) {
        if (!ReadNumbers(from["line"], ends)) return false;
        into = Curve::Linear(ends[0], ends[1], ends[2], ends[3]);
    } else if (from["ease"]) {
        if (!ReadNumbers(from["ease"], ends)) return false;
        into = Curve::EaseInOut(ends[0], ends[1], ends[2], ends[3]);
    } else {
        std::vector<CurveKey> keys;
        // A bare list is the keys themselves; the object form is needed to add "before" or
        // "after".
        const FileValue list = from.IsObject() ? from["keys"] : from;
        // A key that doesn't fit is reported by the list reader, which still accepts the list;
        // this fails when there is no list at all.
        if (!list.IsList() || !list.Read(keys)) return false;
        into = Curve(std::move(keys));
        // Both are optional, and an absent one keeps the default of a new curve.
        if (from["before"] && !from["before"].Read(into.before)) return false;
        if (from["after"] && !from["after"].Read(into.after)) return false;
    }
    return true;
}

bool ReadColorKey(const FileValue& from, Gradient::ColorKey& into) {
    std::array<float, 4> n{};
    if (!ReadNumbers(from, n)) return false;
    // The first number is the key's own, the other three form its color.
    into = {n[0], {n[1], n[2], n[3]}};
    return true;
}

bool ReadAlphaKey(const FileValue& from, Gradient::AlphaKey& into) {
    std::array<float, 2> n{};
    if (!ReadNumbers(from, n)) return false;
    into = {n[0], n[1]};
    return true;
}

bool ReadGradient(const FileValue& from, Gradient& into) {
    // A list here is one constant color, not a list of keys; keys need the object form.
    if (from.IsList()) {
        Color constant;
        if (!ReadColor(from, constant)) return false;
        into = constant;
        return true;
    }
    // Starts from an empty gradient, so that a part the file leaves out doesn't keep its former
    // keys.
    into = {};
    return from.IsObject() && (!from["colors"] || from["colors"].Read(into.colors)) &&
           (!from["alphas"] || from["alphas"].Read(into.alphas));
}

// Each line stores its function under the C++ type. ReadInto looks there before it considers the
// kind, so these notations win over reading a type field by field.
FILE_VALUE(Vector2, ReadVector2);
FILE_VALUE(Vector3, ReadVector3);
FILE_VALUE(Vector4, ReadVector4);
FILE_VALUE(Color, ReadColor);
FILE_VALUE(Color32, ReadColor32);
FILE_VALUE(Quaternion, ReadRotation);
FILE_VALUE(LayerMask, ReadLayers);
FILE_VALUE(CurveKey, ReadCurveKey);
FILE_VALUE(Curve::Outside, ReadOutside);
FILE_VALUE(Curve, ReadCurve);
FILE_VALUE(Gradient::ColorKey, ReadColorKey);
FILE_VALUE(Gradient::AlphaKey, ReadAlphaKey);
FILE_VALUE(Gradient, ReadGradient);

}  // namespace

}  // namespace engine

DESCRIBE(engine::Vector2) {
    FIELDS(x, y);
}
DESCRIBE(engine::Vector3) {
    FIELDS(x, y, z);
}
DESCRIBE(engine::Vector4) {
    FIELDS(x, y, z, w);
}
DESCRIBE(engine::Quaternion) {
    FIELDS(x, y, z, w);
}
DESCRIBE(engine::Color) {
    FIELDS(r, g, b, a);
}
DESCRIBE(engine::Color32) {
    FIELDS(r, g, b, a);
}
// Rect and Bounds have no notation among the registrations above. Read as records, they are
// written as objects with these field names as keys.
DESCRIBE(engine::Rect) {
    FIELDS(x, y, width, height);
}
DESCRIBE(engine::Bounds) {
    FIELDS(center, extents);
}
DESCRIBE(engine::LayerMask) {
    FIELDS(bits);
}
