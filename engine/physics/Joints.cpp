/*
 * Keeps bodies tied together, by spring impulses or by a constraint of the physics library.
 * Prepare compares the actors of both bodies with those it tied last, ties anew when they differ,
 * then calls Pull. Release undoes the tie when the joint is disabled, loses a body or an actor
 * leaves. SpringJoint works in Pull alone; CharacterJoint builds its constraint in Tie and
 * rebuilds it when a centre of mass moves.
 */
#include "engine/physics/Joints.h"

#include "engine/core/Clock.h"
#include "engine/physics/Simulation.h"

namespace engine {

void Joint::OnEnable() {
    Simulation::The().Join(*this);
}
void Joint::OnDisable() {
    Release();
    Simulation::The().Leave(*this);
}

void Joint::Prepare() {
    const Body *ownBody = Get<Body>(), *otherBody = connectedBody;
    // A null connectedBody alone means the world. hadOther tells this from a body that was tied
    // and is gone, which ends the joint instead of pinning it to the world.
    if (!ownBody || (hadOther && !otherBody)) {
        Release();
        Destroy(this);  // one of its ends is gone
        return;
    }
    BodyActor *nowOwn = ownBody->Actor(), *nowOther = otherBody ? otherBody->Actor() : nullptr;
    // The joint itself stays, and ties again once the actors are back.
    if (!nowOwn || (otherBody && !nowOther)) return Release();
    if (nowOwn != own || nowOther != other) {
        Release();
        own = nowOwn;
        other = nowOther;
        hadOther = other;
        if (other) Simulation::The().SetJoined(*own, *other, true);
        Tie(*own, other);
    }
    Pull(*own, other);
}

void Joint::BodyLeaves(const BodyActor& body) {
    // Forgets the pointers at once, or Prepare could take a new actor at the same address for the
    // old one.
    if (&body == own || &body == other) Release();
}

void Joint::Release() {
    if (!own) return;
    Untie();
    if (other) Simulation::The().SetJoined(*own, *other, false);
    own = other = nullptr;
}

void SpringJoint::Pull(BodyActor& own, BodyActor* other) {
    const Vector3 from = own.body.Host()->PointToWorld(anchor);
    const Vector3 to = other ? other->body.Host()->PointToWorld(connectedAnchor) : connectedAnchor;
    const float distance = Distance(from, to);
    // Positive beyond the maximum, negative below the minimum, zero between: with 1 and 3, a
    // distance of 5 gives 2 and 0.5 gives -0.5. A maximum below the minimum counts as the minimum.
    const float stretch = distance - Clamp(distance, minDistance, std::fmax(minDistance, maxDistance));
    if (stretch == 0 || distance == 0) return;
    const Vector3 toward = (to - from) / distance;

    float lightness = 0, closing = 0;
    const auto look = [&](const btRigidBody& rigid, const Vector3& at, float side) {
        lightness += rigid.getInvMass() > 0 ? rigid.computeImpulseDenominator(ToLibrary(at), ToLibrary(toward)) : 0;
        const btVector3 velocity = rigid.getVelocityInLocalPoint(ToLibrary(at) - rigid.getCenterOfMassPosition());
        closing += side * velocity.dot(ToLibrary(toward));
    };
    look(own.rigid, from, 1);
    if (other) look(other->rigid, to, -1);

    // What the spring will be like at the end of the step decides, so that a stiff one doesn't swing itself up.
    const float step = Clock::StepTime();
    // Solves for the closing speed after the impulse, hence the divisor. With step 0.02, spring
    // 10, damper 0.2, stretch 2, lightness 1 and no motion, resistance is 0.4 and the impulse 0.4
    // / 1.008, about 0.397.
    const float resistance = damper + spring * step;
    const float impulse = step * (spring * stretch - resistance * closing) / (1 + step * resistance * lightness);
    const auto push = [&](btRigidBody& rigid, const Vector3& at, float side) {
        rigid.activate();
        rigid.applyImpulse(ToLibrary(toward * (side * impulse)), ToLibrary(at) - rigid.getCenterOfMassPosition());
    };
    push(own.rigid, from, 1);
    if (other) push(other->rigid, to, -1);
}

CharacterJoint::CharacterJoint() = default;
CharacterJoint::~CharacterJoint() = default;

void CharacterJoint::Tie(BodyActor& own, BodyActor* other) {
    const Vector3 x = Normalized(axis);
    const Vector3 y = Normalized(ProjectOnPlane(swingAxis, x));
    const Vector3 z = Cross(x, y);
    const Vector3 at = own.stretch * anchor;
    const btTransform ownFrame({x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z}, ToLibrary(at));
    const btTransform otherPose = other ? other->Frame() : btTransform::getIdentity();
    // Taken at the first tie only, so that a later one, in whatever pose, keeps the limits where
    // they were.
    if (!rest) {
        const btTransform seen = otherPose.inverse() * own.Frame() * ownFrame;
        rest = Rest{FromLibrary(seen.getOrigin()), FromLibrary(seen.getRotation())};
    }
    ownCentre = own.centre;
    otherCentre = other ? other->centre : Vector3();

    // The library's twist goes equally far both ways: its middle is turned to that of the limits.
    const float middle = (twistLow + twistHigh) / 2;
    // Limits of -20 and 70 have their middle at 25, so this frame turns by 25 degrees and the span
    // below becomes 45 each way.
    const btTransform otherFrame =
        ToLibrary(rest->position - otherCentre, rest->rotation * Quaternion::AxisAngle(Vector3::Right, middle));
    const btTransform toCentre(btQuaternion::getIdentity(), -ToLibrary(ownCentre));
    auto made = std::make_unique<btConeTwistConstraint>(
        own.rigid, other ? other->rigid : btTypedConstraint::getFixedBody(), toCentre * ownFrame, otherFrame);
    // The library's first span is the swing about z and its second the one about y, our swingAxis,
    // so swing1 goes second.
    made->setLimit(swing2 * ToRadians, swing1 * ToRadians, (twistHigh - twistLow) / 2 * ToRadians);
    Simulation::The().World().addConstraint(made.get());
    constraint = std::move(made);
}

void CharacterJoint::Untie() {
    // The world holds a bare pointer, so the constraint must leave it before it is deleted.
    if (constraint) Simulation::The().World().removeConstraint(constraint.get());
    constraint = nullptr;
}

void CharacterJoint::Pull(BodyActor& own, BodyActor* other) {
    if (own.centre == ownCentre && (!other || other->centre == otherCentre)) return;
    Untie();  // the library measures from the centres of mass
    Tie(own, other);
}

void CharacterJoint::Rejoin(BodyActor& own) {
    if (!projection || !constraint || own.isKinematic) return;
    constexpr float slack = 0.02f;  // metres
    const btRigidBody &a = constraint->getRigidBodyA(), &b = constraint->getRigidBodyB();
    const btVector3 gap = b.getWorldTransform() * constraint->getBFrame().getOrigin() -
                          a.getWorldTransform() * constraint->getAFrame().getOrigin();
    const float width = gap.length();
    // Moves only the own body, and only by the excess: a gap of 0.1 m shifts it by 0.08 and leaves
    // 0.02.
    if (width > slack) own.rigid.getWorldTransform().getOrigin() += gap * (1 - slack / width);
}

}  // namespace engine

DESCRIBE(engine::Joint, engine::Component) {
    FIELDS(connectedBody, anchor);
}
DESCRIBE(engine::SpringJoint, engine::Joint) {
    FIELDS(connectedAnchor, spring, damper, minDistance, maxDistance);
}
DESCRIBE(engine::CharacterJoint, engine::Joint) {
    FIELDS(axis, swingAxis, swing1, swing2, twistLow, twistHigh, projection);
}
