#include "engine/scene/Transform.h"

namespace engine {

uint64_t Transform::changes = 1;

const Vector3& Transform::LocalPosition() const {
    if (driver) driver->Settle();
    return localPosition;
}

void Transform::PlaceLocal(const Vector3& position) {
    localPosition = position;
    ++changes;
}

void Transform::SetLocalPosition(const Vector3& position) {
    PlaceLocal(position);
    if (driver) driver->PositionWritten();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    localRotation = rotation;
    ++changes;
}

void Transform::SetLocalScale(const Vector3& scale) {
    localScale = scale;
    ++changes;
}

void Transform::SetLocalPose(const Vector3& position, const Quaternion& rotation) {
    localRotation = rotation;
    SetLocalPosition(position);
}

const Transform::WorldPose& Transform::World() const {
    if (driver) driver->Settle();
    if (worldAsOf == changes) return world;
    const Matrix3 own = Matrix3::Rotation(localRotation) * Matrix3::Scale(localScale);
    if (above) {
        const WorldPose& parent = above->World();
        world.position = parent.linear * localPosition + parent.position;
        world.rotation = parent.rotation * localRotation;
        world.linear = parent.linear * own;
    } else {
        world = {localPosition, localRotation, own};
    }
    worldAsOf = changes;
    return world;
}

Vector3 Transform::WorldScale() const {
    return (Matrix3::Rotation(Rotation()).Transposed() * LinearToWorld()).Diagonal();
}

void Transform::SetPosition(const Vector3& position) {
    SetLocalPosition(above ? above->PointToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(above ? Normalized(above->Rotation().Inverse() * rotation) : rotation);
}

void Transform::SetPose(const Vector3& position, const Quaternion& rotation) {
    SetRotation(rotation);
    SetPosition(position);
}

Vector3 Transform::PointToWorld(const Vector3& point) const { return LinearToWorld() * point + Position(); }
Vector3 Transform::PointToLocal(const Vector3& point) const { return LinearToWorld().Inverse() * (point - Position()); }
Vector3 Transform::VectorToWorld(const Vector3& vector) const { return LinearToWorld() * vector; }
Vector3 Transform::VectorToLocal(const Vector3& vector) const { return LinearToWorld().Inverse() * vector; }

void Transform::Move(const Vector3& by, Space space) {
    SetPosition(Position() + (space == Space::Own ? DirectionToWorld(by) : by));
}

void Transform::Turn(const Vector3& angles, Space space) {
    const Quaternion turn = Quaternion::Euler(angles);
    if (space == Space::Own)
        SetLocalRotation(Normalized(localRotation * turn));
    else
        SetRotation(Normalized(turn * Rotation()));
}

void Transform::Turn(const Vector3& axis, float degrees, Space space) {
    const Quaternion turn = Quaternion::AxisAngle(axis, degrees);
    if (space == Space::Own)
        SetLocalRotation(Normalized(localRotation * turn));
    else
        SetRotation(Normalized(turn * Rotation()));
}

void Transform::TurnAround(const Vector3& point, const Vector3& axis, float degrees) {
    const Quaternion turn = Quaternion::AxisAngle(axis, degrees);
    SetPose(point + turn * (Position() - point), Normalized(turn * Rotation()));
}

void Transform::LookAt(const Vector3& point, const Vector3& up) {
    const Vector3 way = point - Position();
    if (way.SquaredLength() > 0) SetRotation(Quaternion::Look(way, up));
}

void Transform::Hang(const Transform* below, Keep keep) {
    if (keep == Keep::World) {
        const WorldPose before = World();
        above = below;
        ++changes;
        if (below) {
            const Matrix3 parent = below->LinearToWorld();
            localRotation = Normalized(below->Rotation().Inverse() * before.rotation);
            localPosition = below->PointToLocal(before.position);
            localScale = (Matrix3::Rotation(localRotation).Transposed() * parent.Inverse() * before.linear).Diagonal();
        } else {
            localRotation = before.rotation;
            localPosition = before.position;
            localScale = (Matrix3::Rotation(before.rotation).Transposed() * before.linear).Diagonal();
        }
    }
    above = below;
    ++changes;
    if (driver) driver->ParentChanged(keep);
}

void Transform::CopyPose(const Transform& other) {
    localPosition = other.LocalPosition();
    localRotation = other.localRotation;
    localScale = other.localScale;
    ++changes;
}

}  // namespace engine
