/*
 * Keeps local poses and derives world poses from them on demand. Every write of a local value ends
 * in `Written()`, which raises one counter shared by all transforms; `World()` trusts its cached
 * pose only while its stamp equals that counter, and otherwise recomputes it through the parents.
 * The world setters convert into the parent's space and then use the local ones. Writes to
 * followed objects are also collected in a list, which `TellFollowers` later walks downwards and
 * empties.
 */
#include "engine/scene/Transform.h"

#include <cstring>
#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// Starts above the 0 in `worldAsOf`, so a new transform counts as stale and its first read
// computes the pose.
uint64_t Transform::changes = 1;

/// Followed objects that were written; a destroyed one leaves a gap.
static std::vector<Transform*> written;

Transform::~Transform() {
    // The slot is blanked, not erased: the other listed transforms remember their index in
    // `writtenPlace`.
    if (writtenPlace >= 0) written[writtenPlace] = nullptr;
}

void Transform::List() {
    writtenPlace = int(written.size());
    written.push_back(this);
}

void Transform::MarkFollowed() {
    // Stopping at the first marked one relies on a rule: above a marked transform all are marked.
    // `Hang` keeps it for new parents.
    for (Transform* one = this; one && !one->isFollowed; one = one->above) one->isFollowed = true;
}

void Transform::Follow(PoseFollower& follower) {
    // The link lives in the follower itself, so a follower can be in the list of one transform at
    // a time.
    follower.next = std::exchange(followers, &follower);
    MarkFollowed();
}

void Transform::Unfollow(PoseFollower& follower) {
    for (PoseFollower** link = &followers; *link; link = &(*link)->next)
        if (*link == &follower) {
            *link = follower.next;
            return;
        }
}

void Transform::TellBelow() {
    for (PoseFollower* follower = followers; follower; follower = follower->next) follower->PoseWritten();
    const SceneObject& object = static_cast<SceneObject&>(*this);
    // Branches without a follower are skipped, as their mark is not set.
    for (int i = 0; i < object.ChildCount(); ++i)
        if (Transform* child = object.Child(i); child->isFollowed) child->TellBelow();
}

void Transform::TellFollowers() {
    for (Transform* one : written)
        if (one) {
            // Reset first, so that the next write lists the object again. When a parent and its
            // child were both written, followers of the child hear of it twice.
            one->writtenPlace = -1;
            one->TellBelow();
        }
    written.clear();
}

const Vector3& Transform::LocalPosition() const {
    if (driver) driver->Settle();
    return localPosition;
}

void Transform::PlaceLocal(const Vector3& position) {
    localPosition = position;
    Written();
}

void Transform::PlaceLocal(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    // Compares bytes, so 0 and -0 count as different. An unchanged pose leaves the counter alone,
    // which spares every cached world pose.
    const auto same = [](const auto& a, const auto& b) { return std::memcmp(&a, &b, sizeof a) == 0; };
    if (same(position, localPosition) && same(rotation, localRotation) && same(scale, localScale)) return;
    localRotation = rotation;
    localScale = scale;
    PlaceLocal(position);
}

void Transform::SetLocalPosition(const Vector3& position) {
    PlaceLocal(position);
    if (driver) driver->PositionWritten();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    localRotation = rotation;
    Written();
}

void Transform::SetLocalScale(const Vector3& scale) {
    localScale = scale;
    Written();
}

void Transform::SetLocalPose(const Vector3& position, const Quaternion& rotation) {
    // Set directly, because `SetLocalPosition` counts the change for both values.
    localRotation = rotation;
    SetLocalPosition(position);
}

const Transform::WorldPose& Transform::World() const {
    // Must come before the stamp is compared: settling may write the local position and so raise
    // the counter.
    if (driver) driver->Settle();
    if (worldAsOf == changes) return world;
    const Matrix3 own = Matrix3::Rotation(localRotation) * Matrix3::Scale(localScale);
    if (above) {
        const WorldPose& parent = above->World();
        // A parent at x = 10 with scale 2 and a local x of 3 give 2 * 3 + 10 = 16. The rotation is
        // carried along separately, since `linear` has scale mixed in.
        world.position = parent.linear * localPosition + parent.position;
        world.rotation = parent.rotation * localRotation;
        world.linear = parent.linear * own;
    } else {
        world = {localPosition, localRotation, own};
    }
    // Stamped last, because asking the parent may have settled its driver and raised the counter.
    worldAsOf = changes;
    return world;
}

Vector3 Transform::WorldScale() const {
    // Undoing the rotation leaves the scale on the diagonal; skew from uneven scales above lands
    // beside it and is dropped.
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

Vector3 Transform::PointToWorld(const Vector3& point) const {
    return LinearToWorld() * point + Position();
}
Vector3 Transform::PointToLocal(const Vector3& point) const {
    return LinearToWorld().Inverse() * (point - Position());
}
Vector3 Transform::VectorToWorld(const Vector3& vector) const {
    return LinearToWorld() * vector;
}
Vector3 Transform::VectorToLocal(const Vector3& vector) const {
    return LinearToWorld().Inverse() * vector;
}

void Transform::Move(const Vector3& by, Space space) {
    // Own space uses the rotation only, so a step of 1 stays 1 in the world even under a scale of
    // 2.
    SetPosition(Position() + (space == Space::Own ? DirectionToWorld(by) : by));
}

void Transform::Turn(const Vector3& angles, Space space) {
    const Quaternion turn = Quaternion::Euler(angles);
    // Multiplied on the right the turn goes about the object's own axes, on the left about those
    // of the world.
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
    // The arm from the point to the object is turned too: 180 degrees about the y axis through the
    // origin take (2, 0, 0) to (-2, 0, 0).
    SetPose(point + turn * (Position() - point), Normalized(turn * Rotation()));
}

void Transform::LookAt(const Vector3& point, const Vector3& up) {
    const Vector3 way = point - Position();
    // At the point itself there is no direction to look in, and the rotation stays.
    if (way.SquaredLength() > 0) SetRotation(Quaternion::Look(way, up));
}

void Transform::Hang(Transform* below, Keep keep) {
    if (keep == Keep::World) {
        // Has to be taken while the old parent is still linked.
        const WorldPose before = World();
        above = below;
        ++changes;
        if (below) {
            const Matrix3 parent = below->LinearToWorld();
            localRotation = Normalized(below->Rotation().Inverse() * before.rotation);
            localPosition = below->PointToLocal(before.position);
            // Taking the parent and the own rotation out leaves the local scale: a world scale of
            // 6 below a parent of 2 becomes 3. Skew can't be expressed here and is lost.
            localScale = (Matrix3::Rotation(localRotation).Transposed() * parent.Inverse() * before.linear).Diagonal();
        } else {
            localRotation = before.rotation;
            localPosition = before.position;
            localScale = (Matrix3::Rotation(before.rotation).Transposed() * before.linear).Diagonal();
        }
    }
    above = below;
    // A followed object brings its mark to the new chain, or `TellBelow` would not get down to it.
    if (isFollowed && below) below->MarkFollowed();
    Written();
    if (driver) driver->ParentChanged(keep);
}

void Transform::CopyPose(const Transform& other) {
    // This call settles the other's driver, so the two fields after it can be read directly.
    localPosition = other.LocalPosition();
    localRotation = other.localRotation;
    localScale = other.localScale;
    Written();
}

}  // namespace engine
