#pragma once
#include <memory>
#include <optional>

#include "engine/physics/Body.h"

class btConeTwistConstraint;

namespace engine {

/// Ties the body on its object to another one, or to a place in the world. Joined bodies don't touch each other.
/// It ends with either body and rests while one of them is out of the simulation.
class Joint : public Component {
public:
    Ref<Body> connectedBody;  ///< none: the world
    Vector3 anchor;           ///< in the own frame

    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Both take part from now on; `other` is null for the world.
    virtual void Tie(BodyActor& own, BodyActor* other) { (void)own, (void)other; }
    virtual void Untie() {}
    /// Before each step.
    virtual void Pull(BodyActor& own, BodyActor* other) { (void)own, (void)other; }
    /// After each step.
    virtual void Rejoin(BodyActor& own) { (void)own; }

private:
    friend class Simulation;
    void Prepare();
    void BodyLeaves(const BodyActor& body);
    void Release();

    BodyActor *own = nullptr, *other = nullptr;
    bool hadOther = false;
};

/// A spring between two points. It pulls beyond `maxDistance` and pushes below `minDistance`.
class SpringJoint : public Joint {
public:
    Vector3 connectedAnchor;  ///< in the connected body's frame, or in the world
    float spring = 10;        ///< newtons per metre
    float damper = 0.2f;      ///< newton seconds per metre
    float minDistance = 0, maxDistance = 0;

protected:
    void Pull(BodyActor& own, BodyActor* other) override;
};

/// A ball joint with limits, as between the bones of a figure. Angles in degrees, from the pose in which it was tied
/// first.
class CharacterJoint : public Joint {
public:
    Vector3 axis{1, 0, 0};       ///< of the twist, in the own frame
    Vector3 swingAxis{0, 1, 0};  ///< of the first swing
    float swing1 = 40, swing2 = 40;
    float twistLow = -20, twistHigh = 70;
    bool projection = false;  ///< no blow tears it apart

    CharacterJoint();
    ~CharacterJoint() override;

protected:
    void Tie(BodyActor& own, BodyActor* other) override;
    void Untie() override;
    void Pull(BodyActor& own, BodyActor* other) override;
    void Rejoin(BodyActor& own) override;

private:
    struct Rest {
        Vector3 position;
        Quaternion rotation;
    };
    std::optional<Rest> rest;  ///< the joint's frame as seen from the other body's object
    Vector3 ownCentre, otherCentre;
    std::unique_ptr<btConeTwistConstraint> constraint;
};

}  // namespace engine
