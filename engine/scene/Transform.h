#pragma once
#include "engine/math/Matrix.h"

namespace engine {

enum class Space { Own, World };
/// What stays the same when an object gets another parent.
enum class Keep { World, Local };

/// Works out the local position of objects that are placed by rules (canvas elements).
class PoseDriver {
public:
    virtual ~PoseDriver() = default;
    /// The pose is about to be read: bring it up to date.
    virtual void Settle() = 0;
    /// Code has written the local position.
    virtual void PositionWritten() = 0;
    virtual void ParentChanged(Keep kept) = 0;
};

/// Hears that its object or one above it was moved: when somebody asks, not inside each write.
class PoseFollower {
public:
    virtual ~PoseFollower() = default;
    virtual void PoseWritten() = 0;

private:
    friend class Transform;
    PoseFollower* next = nullptr;
};

/// The pose of a scene object: position, rotation and scale below its parent. World values come from the chain.
class Transform {
public:
    const Vector3& LocalPosition() const;
    const Quaternion& LocalRotation() const {
        if (driver) driver->Settle();
        return localRotation;
    }
    const Vector3& LocalScale() const {
        if (driver) driver->Settle();
        return localScale;
    }
    Vector3 LocalAngles() const { return LocalRotation().Angles(); }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(const Vector3& scale);
    void SetLocalAngles(const Vector3& angles) { SetLocalRotation(Quaternion::Euler(angles)); }
    void SetLocalPose(const Vector3& position, const Quaternion& rotation);

    Vector3 Position() const { return World().position; }
    Quaternion Rotation() const { return World().rotation; }
    Vector3 Angles() const { return Rotation().Angles(); }
    /// The scale along the own axes that the whole chain gives.
    Vector3 WorldScale() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetAngles(const Vector3& angles) { SetRotation(Quaternion::Euler(angles)); }
    void SetPose(const Vector3& position, const Quaternion& rotation);

    /// Unit vectors; setting one turns the object.
    Vector3 Forward() const { return Rotation() * Vector3::Forward; }
    Vector3 Up() const { return Rotation() * Vector3::Up; }
    Vector3 Right() const { return Rotation() * Vector3::Right; }
    void SetForward(const Vector3& direction) { SetRotation(Quaternion::Look(direction)); }
    void SetUp(const Vector3& direction) { SetRotation(Quaternion::FromTo(Vector3::Up, direction)); }
    void SetRight(const Vector3& direction) { SetRotation(Quaternion::FromTo(Vector3::Right, direction)); }

    /// Points take the whole pose, vectors rotation and scale, directions the rotation only.
    Vector3 PointToWorld(const Vector3& point) const;
    Vector3 PointToLocal(const Vector3& point) const;
    Vector3 VectorToWorld(const Vector3& vector) const;
    Vector3 VectorToLocal(const Vector3& vector) const;
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(const Vector3& direction) const { return Rotation().Inverse() * direction; }
    /// Rotation and scale of the whole chain.
    const Matrix3& LinearToWorld() const { return World().linear; }
    Matrix4 ToWorld() const { return Matrix4::Pose(World().linear, World().position); }

    void Move(const Vector3& by, Space space = Space::Own);
    void Turn(const Vector3& angles, Space space = Space::Own);
    void Turn(const Vector3& axis, float degrees, Space space = Space::Own);
    void TurnAround(const Vector3& point, const Vector3& axis, float degrees);
    void LookAt(const Vector3& point, const Vector3& up = Vector3::Up);

    /// Raised by every write to any pose: who follows objects only looks again when it has moved on.
    static uint64_t Changes() { return changes; }
    static void CountChange() { ++changes; }

    /// Who looks after few objects among many is told which of them were written, with all that hangs below.
    void Follow(PoseFollower& follower);
    void Unfollow(PoseFollower& follower);
    /// Tells the followers of everything written since the last time.
    static void TellFollowers();

    /// For canvas elements, which work out the position themselves.
    void SetDriver(PoseDriver* now) { driver = now; }
    PoseDriver* Driver() const { return driver; }
    // For the driver itself: what stands there now, and writes that don't tell it.
    const Transform* TransformAbove() const { return above; }
    const Vector3& StandingPosition() const { return localPosition; }
    void PlaceLocal(const Vector3& position);
    /// Nothing happens when all is as it was.
    void PlaceLocal(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

protected:
    Transform() = default;
    ~Transform();
    void Hang(Transform* below, Keep keep);
    void CopyPose(const Transform& other);

private:
    struct WorldPose {
        Vector3 position;
        Quaternion rotation;
        Matrix3 linear;
    };
    const WorldPose& World() const;
    void Written() {
        ++changes;
        if (isFollowed && writtenPlace < 0) List();
    }
    void List();
    void MarkFollowed();
    void TellBelow();

    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    Transform* above = nullptr;
    PoseDriver* driver = nullptr;
    PoseFollower* followers = nullptr;
    bool isFollowed = false;  ///< here or below
    int writtenPlace = -1;    ///< in the list of what was written; -1: not in it
    mutable WorldPose world;
    mutable uint64_t worldAsOf = 0;

    static uint64_t changes;
};

}  // namespace engine
