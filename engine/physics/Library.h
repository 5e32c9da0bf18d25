#pragma once
// The physics library, for the sources of this folder only. Its numbers are taken as they are: the algebra of a
// left-handed space is the same.
#include <btBulletDynamicsCommon.h>

#include "engine/math/Matrix.h"

namespace engine {

inline btVector3 ToLibrary(const Vector3& v) {
    return {v.x, v.y, v.z};
}
inline btQuaternion ToLibrary(const Quaternion& q) {
    return {q.x, q.y, q.z, q.w};
}
inline btTransform ToLibrary(const Vector3& position, const Quaternion& rotation) {
    return btTransform(ToLibrary(rotation), ToLibrary(position));
}
inline Vector3 FromLibrary(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}
inline Quaternion FromLibrary(const btQuaternion& q) {
    return {q.x(), q.y(), q.z(), q.w()};
}

inline float Smallest(const Vector3& v) {
    return std::fmin(v.x, std::fmin(v.y, v.z));
}

}  // namespace engine
