#pragma once
#include "engine/math/Quaternion.h"

namespace engine {

/// Rotation and scale of a chain of objects; columns are the images of the axes.
struct Matrix3 {
    Vector3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};

    static Matrix3 Rotation(const Quaternion& rotation);
    static constexpr Matrix3 Scale(const Vector3& scale) { return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}}; }

    constexpr Vector3 operator*(const Vector3& v) const { return x * v.x + y * v.y + z * v.z; }
    constexpr Matrix3 operator*(const Matrix3& o) const { return {*this * o.x, *this * o.y, *this * o.z}; }
    constexpr Matrix3 Transposed() const { return {{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}}; }
    constexpr float Determinant() const { return Dot(x, Cross(y, z)); }
    /// A flattened axis stays flat: what has no inverse gives zeros.
    Matrix3 Inverse() const;
    constexpr Vector3 Diagonal() const { return {x.x, y.y, z.z}; }
};

/// Projections and whole poses; `m[column][row]`, the layout that graphics libraries take.
struct Matrix4 {
    float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    static Matrix4 Pose(const Matrix3& linear, const Vector3& position);
    /// Clip space of OpenGL for a camera that looks along +z.
    static Matrix4 Perspective(float fieldOfViewDegrees, float aspect, float nearPlane, float farPlane);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);

    Matrix4 operator*(const Matrix4& o) const;
    Vector4 operator*(const Vector4& v) const;
    Matrix4 Inverse() const;
    bool operator==(const Matrix4& o) const;
};

}  // namespace engine
