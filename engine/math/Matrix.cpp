/*
 * Builds rotation, pose and projection matrices, multiplies them and inverts them. Vectors are
 * columns, so in a product the right-hand matrix acts first, and elements are addressed by column
 * before row. What cannot be inverted is handled in two ways: the 3x3 form undoes the axes that
 * still have a length, while the 4x4 form falls back to the identity.
 */
#include "engine/math/Matrix.h"

#include <cstring>

namespace engine {

Matrix3 Matrix3::Rotation(const Quaternion& q) {
    return {q * Vector3::Right, q * Vector3::Up, q * Vector3::Forward};
}

Matrix3 Matrix3::Inverse() const {
    const float determinant = Determinant();
    if (std::fabs(determinant) < 1e-30f) {
        // Axes that still have a length are undone one by one; flat ones stay zero.
        const auto undo = [](const Vector3& axis) {
            const float square = axis.SquaredLength();
            return square > 1e-20f ? axis / square : Vector3();
        };
        // Dividing by the squared length inverts each axis: Scale(2, 0, 4) gives Scale(0.5, 0,
        // 0.25).
        return Matrix3{undo(x), undo(y), undo(z)}.Transposed();
    }
    // The cross products are the rows of the inverse, but Matrix3 is filled by columns, hence the
    // transpose.
    return Matrix3{Cross(y, z) / determinant, Cross(z, x) / determinant, Cross(x, y) / determinant}.Transposed();
}

Matrix4 Matrix4::Pose(const Matrix3& l, const Vector3& p) {
    return {{{l.x.x, l.x.y, l.x.z, 0}, {l.y.x, l.y.y, l.y.z, 0}, {l.z.x, l.z.y, l.z.z, 0}, {p.x, p.y, p.z, 1}}};
}

Matrix4 Matrix4::Perspective(float fieldOfView, float aspect, float near, float far) {
    const float f = 1 / std::tan(fieldOfView * ToRadians / 2);
    Matrix4 r{};
    r.m[0][0] = f / aspect;
    r.m[1][1] = f;
    // Together with m[3][2] this maps near to -1 and far to 1 after the division by w. For 1 and 3
    // the terms are 2 and -3: z = 1 gives -1 / 1, z = 3 gives 3 / 3.
    r.m[2][2] = (far + near) / (far - near);
    r.m[2][3] = 1;
    r.m[3][2] = -2 * far * near / (far - near);
    // r began as the identity, so this 1 must go, or w would be z + 1 instead of z.
    r.m[3][3] = 0;
    return r;
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    Matrix4 r{};
    r.m[0][0] = 2 / (right - left);
    r.m[1][1] = 2 / (top - bottom);
    r.m[2][2] = 2 / (far - near);
    r.m[3][0] = -(right + left) / (right - left);
    r.m[3][1] = -(top + bottom) / (top - bottom);
    r.m[3][2] = -(far + near) / (far - near);
    return r;
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 r;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int k = 0; k < 4; ++k) sum += m[k][row] * o.m[column][k];
            r.m[column][row] = sum;
        }
    return r;
}

Vector4 Matrix4::operator*(const Vector4& v) const {
    Vector4 r;
    for (int row = 0; row < 4; ++row) r[row] = m[0][row] * v.x + m[1][row] * v.y + m[2][row] * v.z + m[3][row] * v.w;
    return r;
}

Matrix4 Matrix4::Inverse() const {
    // Gauss-Jordan with the largest pivot of each column, in double precision.
    double a[4][8] = {};
    for (int row = 0; row < 4; ++row) {
        // The left half is the matrix by rows, the right half starts as the identity and ends as
        // the inverse.
        for (int column = 0; column < 4; ++column) a[row][column] = m[column][row];
        a[row][4 + row] = 1;
    }
    for (int i = 0; i < 4; ++i) {
        int best = i;
        for (int row = i + 1; row < 4; ++row)
            if (std::fabs(a[row][i]) > std::fabs(a[best][i])) best = row;
        // Only a pivot of exactly zero counts as singular. The empty braces give the identity, not
        // zeros.
        if (a[best][i] == 0) return {};
        for (int k = 0; k < 8; ++k) std::swap(a[i][k], a[best][k]);
        const double pivot = a[i][i];
        for (double& value : a[i]) value /= pivot;
        for (int row = 0; row < 4; ++row) {
            if (row == i) continue;
            const double factor = a[row][i];
            for (int k = 0; k < 8; ++k) a[row][k] -= factor * a[i][k];
        }
    }
    Matrix4 r;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) r.m[column][row] = float(a[row][4 + column]);
    return r;
}

bool Matrix4::operator==(const Matrix4& o) const {
    // Compares bits, so 0 and -0 differ here, unlike the tolerant comparison of the vectors.
    return std::memcmp(m, o.m, sizeof m) == 0;
}

}  // namespace engine
