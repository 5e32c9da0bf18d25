#include "engine/physics2d/Simulation2D.h"

#include "engine/physics2d/Physics2D.h"
#include "engine/scene/SceneWork.h"

namespace engine {

namespace {
constexpr int StepsPerStep = 4;
constexpr float OwnStep = Clock::StepTime() / StepsPerStep;

ColliderActor2D& ActorOf(b2Fixture& fixture) {
    return *reinterpret_cast<ColliderActor2D*>(fixture.GetUserData().pointer);
}

/// Layers and ignored pairs; shapes of one body never meet.
bool CanMeet(const ColliderActor2D& a, const ColliderActor2D& b) {
    return a.Rigid() != b.Rigid() && Layers::Collide(a.layer, b.layer) &&
           !Collider2D::PairIgnored(a.collider, b.collider);
}

uint64_t KeyOf(const Collider2D& a, const Collider2D& b) {
    return uint64_t(std::min(a.Id(), b.Id())) << 32 | std::max(a.Id(), b.Id());
}
}  // namespace

Simulation2D::Simulation2D() : world({0, 0}) {
    world.SetAutoClearForces(false);
    world.SetContactListener(this);
    world.SetContactFilter(this);
    const b2BodyDef still;
    ground = world.CreateBody(&still);
}

Simulation2D& Simulation2D::The() {
    static auto* simulation = new Simulation2D;  // outlives every component
    return *simulation;
}

b2Joint* Simulation2D::Make(b2JointDef& def) {
    if (!def.bodyB) def.bodyB = ground;
    def.collideConnected = false;
    return world.CreateJoint(&def);
}

// Coming and going

void Simulation2D::Join(Body2D& body) {
    BodyActor2D& actor = body.Actor();
    b2BodyDef def;
    def.type = b2_dynamicBody;
    def.position = ToLibrary(body.Position());
    def.angle = body.Angle() * ToRadians;
    actor.rigid = world.CreateBody(&def);
    actor.rigid->SetLinearVelocity(ToLibrary(actor.velocity));
    actor.rigid->SetAngularVelocity(actor.spin * ToRadians);
    actor.knownMass = 0;
    bodies.push_back(&actor);
    for (Collider2D* collider : body.Colliders())  // they stood still without it
        if (collider->actor) {
            DropFixtures(*collider->actor);
            collider->actor->body = &actor;
        }
    poseChanges = 0;
}

void Simulation2D::Leave(Body2D& body) {
    BodyActor2D& actor = body.Actor();
    if (!actor.rigid) return;
    UntieAll(actor);
    actor.velocity = {};  // shown again it is at rest
    actor.spin = 0;
    for (ColliderActor2D* collider : colliders)
        if (collider->body == &actor) {
            DropFixtures(*collider);
            collider->body = nullptr;
        }
    world.DestroyBody(std::exchange(actor.rigid, nullptr));
    std::erase(bodies, &actor);
    poseChanges = 0;
}

void Simulation2D::Join(Collider2D& collider) {
    collider.actor = std::make_unique<ColliderActor2D>(ColliderActor2D{collider});
    colliders.push_back(collider.actor.get());
    poseChanges = 0;
}

void Simulation2D::Leave(Collider2D& collider) {
    if (!collider.actor) return;
    DropFixtures(*collider.actor);
    std::erase(colliders, collider.actor.get());
    collider.actor.reset();
}

void Simulation2D::Join(Joint2D& joint) {
    joints.push_back(&joint);
}

void Simulation2D::Leave(Joint2D& joint) {
    Untie(joint);
    std::erase(joints, &joint);
}

void Simulation2D::Refilter(Collider2D& collider) {
    if (collider.actor)
        for (b2Fixture* fixture : collider.actor->fixtures) fixture->Refilter();
}

// Taking over what the scene says

void Simulation2D::Refresh() {
    if (layerChanges != Layers::Changes()) {
        layerChanges = Layers::Changes();
        for (ColliderActor2D* collider : colliders) Refilter(collider->collider);
    }
    if (poseChanges == Transform::Changes()) return;
    for (BodyActor2D* body : bodies) RefreshBody(*body);
    for (ColliderActor2D* collider : colliders) RefreshCollider(*collider);
    poseChanges = Transform::Changes();
}

void Simulation2D::RefreshBody(BodyActor2D& actor) {
    const Body2D& body = actor.body;
    b2Body& rigid = *actor.rigid;
    const SceneObject& object = *body.Host();
    const Vector3 position = object.Position();
    const Quaternion rotation = object.Rotation();
    if (std::memcmp(&position, &actor.writtenPosition, sizeof position) ||
        std::memcmp(&rotation, &actor.writtenRotation, sizeof rotation)) {
        rigid.SetTransform(ToLibrary(position.XY()), body.Angle() * ToRadians);
        rigid.SetAwake(true);
        actor.writtenPosition = position;
        actor.writtenRotation = rotation;
    }
}

void Simulation2D::RefreshCollider(ColliderActor2D& actor) {
    const Collider2D& collider = actor.collider;
    const SceneObject& object = *collider.Host();
    if (actor.body && !object.IsBelow(actor.body->body.Host())) {
        DropFixtures(actor);
        actor.body = nullptr;
    }
    if (!actor.body) {
        if (Body2D* body = collider.AttachedBody(); body && body->Actor().rigid) {
            DropFixtures(actor);
            actor.body = &body->Actor();
        } else if (!actor.ground) {
            const b2BodyDef still;
            actor.ground = world.CreateBody(&still);
        }
    }

    const b2Transform frame = actor.Rigid()->GetTransform();
    std::vector<Piece2D> form = collider.Pieces();
    const Vector3 scale = object.WorldScale();
    for (Piece2D& piece : form) {
        for (Vector2& point : piece.points)
            point = FromLibrary(b2MulT(frame, ToLibrary(object.PointToWorld(point).XY())));
        piece.radius *= std::max(std::fabs(scale.x), std::fabs(scale.y));
    }
    if (std::exchange(actor.layer, object.layer) != object.layer) Refilter(actor.collider);
    if (actor.fixtures.empty() || form != actor.form) {
        DropFixtures(actor);
        if (!actor.body) {
            const b2BodyDef still;
            actor.ground = world.CreateBody(&still);
        }
        actor.form = std::move(form);
        actor.isTrigger = collider.isTrigger;
        MakeFixtures(actor);
    }
    for (b2Fixture* fixture : actor.fixtures) {
        if (actor.isTrigger != collider.isTrigger) fixture->SetSensor(collider.isTrigger);
        fixture->SetFriction(collider.material ? collider.material->friction : 0.4f);
        fixture->SetRestitution(collider.material ? collider.material->bounciness : 0);
    }
    actor.isTrigger = collider.isTrigger;
}

namespace {
/// Corners that the library takes: none closer than its own tolerance.
std::vector<b2Vec2> Corners(const Piece2D& piece) {
    std::vector<b2Vec2> corners;
    for (Vector2 point : piece.points)
        if (corners.empty() || b2Distance(corners.back(), ToLibrary(point)) > b2_linearSlop)
            corners.push_back(ToLibrary(point));
    if (!piece.isLine && corners.size() > 1 && b2Distance(corners.front(), corners.back()) <= b2_linearSlop)
        corners.pop_back();
    return corners;
}

/// Calls `use` with each library shape of a piece; flat ones are left out.
template <class Use>
void WithShapes(const Piece2D& piece, Use use) {
    if (piece.points.size() == 1) {
        b2CircleShape circle;
        circle.m_p = ToLibrary(piece.points.front());
        circle.m_radius = piece.radius;
        if (piece.radius > 0) use(circle);
        return;
    }
    const std::vector<b2Vec2> corners = Corners(piece);
    if (piece.isLine) {
        for (size_t i = 1; i < corners.size(); ++i) {
            b2EdgeShape edge;
            edge.SetTwoSided(corners[i - 1], corners[i]);
            use(edge);
        }
        return;
    }
    float area = 0;
    for (size_t i = 2; i < corners.size(); ++i)
        area += b2Cross(corners[i - 1] - corners[0], corners[i] - corners[0]) / 2;
    if (std::fabs(area) < b2_linearSlop * b2_linearSlop) return;
    b2PolygonShape polygon;
    polygon.Set(corners.data(), int(corners.size()));
    use(polygon);
}
}  // namespace

void Simulation2D::MakeFixtures(ColliderActor2D& actor) {
    for (const Piece2D& piece : actor.form)
        WithShapes(piece, [&](const b2Shape& shape) {
            b2FixtureDef def;
            def.shape = &shape;
            def.isSensor = actor.isTrigger;
            def.userData.pointer = reinterpret_cast<uintptr_t>(&actor);
            actor.fixtures.push_back(actor.Rigid()->CreateFixture(&def));
        });
}

void Simulation2D::DropFixtures(ColliderActor2D& actor) {
    if (actor.body && actor.body->rigid) {
        for (b2Fixture* fixture : actor.fixtures) actor.body->rigid->DestroyFixture(fixture);
        actor.body->knownMass = -1;  // the library has weighed it anew
    }
    actor.fixtures.clear();
    actor.form.clear();
    if (actor.ground) world.DestroyBody(std::exchange(actor.ground, nullptr));
}

/// Centre and inertia come from the shapes, switched-off ones included; the weight is set by hand.
void Simulation2D::RefreshMass(BodyActor2D& actor) {
    const Body2D& body = actor.body;
    if (actor.knownMass == body.mass || actor.rigid->GetType() != b2_dynamicBody) return;
    actor.knownMass = body.mass;
    const b2Transform frame = actor.rigid->GetTransform();
    b2MassData whole{0, {0, 0}, 0};
    for (Collider2D* collider : body.Colliders())
        for (Piece2D piece : collider->Pieces()) {
            for (Vector2& point : piece.points)
                point = FromLibrary(b2MulT(frame, ToLibrary(collider->Host()->PointToWorld(point).XY())));
            WithShapes(piece, [&](const b2Shape& shape) {
                b2MassData part;
                shape.ComputeMass(&part, 1);
                whole.mass += part.mass;
                whole.center += part.mass * part.center;
                whole.I += part.I;
            });
        }
    const float mass = std::max(body.mass, 0.0001f);
    if (whole.mass > 0) {
        whole.center *= 1 / whole.mass;
        whole.I *= mass / whole.mass;
    } else {
        whole.I = mass / 6;  // a box of one metre
    }
    whole.mass = mass;
    actor.rigid->SetMassData(&whole);
}

void Simulation2D::RefreshJoint(Joint2D& joint) {
    Body2D* own = joint.Get<Body2D>();
    Body2D* other = joint.connectedBody;
    const auto isIn = [](Body2D* body) { return body && body->Actor().rigid && body->Actor().rigid->IsEnabled(); };
    const bool needsOther = joint.NeedsBody() || (joint.isTied && joint.ends.other);
    const bool canHold = isIn(own) && (other ? isIn(other) : !needsOther);
    const bool isSame =
        joint.ends.own == (own ? &own->Actor() : nullptr) && joint.ends.other == (other ? &other->Actor() : nullptr);
    if (joint.joint && (!canHold || !isSame)) Untie(joint);
    if (!canHold) return;
    if (!joint.joint) {
        if (!joint.isTied || !isSame) {
            b2Body *a = own->Actor().rigid, *b = other ? other->Actor().rigid : ground;
            const b2Vec2 place = ToLibrary(own->Host()->PointToWorld(joint.anchor).XY());
            joint.ends = {&own->Actor(), other ? &other->Actor() : nullptr, FromLibrary(a->GetLocalPoint(place)),
                          FromLibrary(b->GetLocalPoint(place)), b->GetAngle() - a->GetAngle()};
            joint.isTied = true;
        }
        joint.joint = joint.Make(joint.ends);
    }
    joint.Refresh(*joint.joint);
}

void Simulation2D::Untie(Joint2D& joint) {
    if (joint.joint) world.DestroyJoint(std::exchange(joint.joint, nullptr));
}

void Simulation2D::UntieAll(const BodyActor2D& actor) {
    for (Joint2D* joint : joints)
        if (joint->joint && (joint->ends.own == &actor || joint->ends.other == &actor)) Untie(*joint);
}

// One step

void Simulation2D::Push(BodyActor2D& actor) {
    const Body2D& body = actor.body;
    b2Body& rigid = *actor.rigid;
    const b2BodyType type = body.type == Body2D::Type::Dynamic     ? b2_dynamicBody
                            : body.type == Body2D::Type::Kinematic ? b2_kinematicBody
                                                                   : b2_staticBody;
    if (rigid.GetType() != type) {
        const bool stoodStill = rigid.GetType() == b2_staticBody;
        rigid.SetType(type);
        if (stoodStill) {
            rigid.SetLinearVelocity(ToLibrary(actor.velocity));
            rigid.SetAngularVelocity(actor.spin * ToRadians);
        }
        if (type == b2_staticBody) {
            actor.velocity = {};
            actor.spin = 0;
        }
        actor.knownMass = -1;
    }
    if (rigid.IsEnabled() != body.simulated) {
        if (!body.simulated) UntieAll(actor);
        rigid.SetEnabled(body.simulated);
        rigid.SetAwake(true);
    }
    if (rigid.IsFixedRotation() != body.frozenRotation) {
        rigid.SetFixedRotation(body.frozenRotation);
        actor.knownMass = -1;
    }
    rigid.SetBullet(body.detection != Detection::Discrete);
    if (rigid.GetGravityScale() != body.gravityScale) rigid.SetAwake(true);
    rigid.SetGravityScale(body.gravityScale);
    RefreshMass(actor);

    const Vector2 force = std::exchange(actor.force, {}), impulse = std::exchange(actor.impulse, {});
    const float torque = std::exchange(actor.torque, 0), angularImpulse = std::exchange(actor.angularImpulse, 0);
    const auto goal = std::exchange(actor.goal, {});
    const auto goalAngle = std::exchange(actor.goalAngle, {});
    if (!body.simulated || type == b2_staticBody) return;

    if (type == b2_dynamicBody && rigid.IsAwake()) {
        rigid.SetLinearVelocity(std::max(0.0f, 1 - body.drag * Clock::StepTime()) * rigid.GetLinearVelocity());
        rigid.SetAngularVelocity(std::max(0.0f, 1 - body.angularDrag * Clock::StepTime()) * rigid.GetAngularVelocity());
    }
    if (force.SquaredLength() > 0) rigid.ApplyForceToCenter(ToLibrary(force), true);
    if (torque != 0) rigid.ApplyTorque(torque, true);
    if (impulse.SquaredLength() > 0) rigid.ApplyLinearImpulseToCenter(ToLibrary(impulse), true);
    if (angularImpulse != 0) rigid.ApplyAngularImpulse(angularImpulse, true);

    if (goal || goalAngle) rigid.SetAwake(true);
    if (goalAngle) rigid.SetTransform(rigid.GetPosition(), *goalAngle * ToRadians);
    if (!goal) return;
    if (type == b2_dynamicBody) {
        rigid.SetTransform(ToLibrary(*goal), rigid.GetAngle());
    } else {  // on its way it pushes what it meets
        actor.velocityAfterMove = rigid.GetLinearVelocity();
        rigid.SetLinearVelocity(1 / Clock::StepTime() * (ToLibrary(*goal) - rigid.GetPosition()));
    }
}

void Simulation2D::WritePose(BodyActor2D& actor) {
    b2Body& rigid = *actor.rigid;
    if (actor.velocityAfterMove) rigid.SetLinearVelocity(*std::exchange(actor.velocityAfterMove, {}));
    if (rigid.GetType() == b2_staticBody || !rigid.IsEnabled()) return;
    SceneObject& object = *actor.body.Host();
    const Vector3 position = object.Position();
    const Vector3 angles = object.Angles();
    const Vector2 now = FromLibrary(rigid.GetPosition());
    const float angle = rigid.GetAngle() * ToDegrees;
    const auto isAt = [&](const Vector3& place, float turn) {
        return place.x == now.x && place.y == now.y && std::fabs(AngleDifference(turn, angle)) <= 0.0001f;
    };
    // One that has not moved by itself follows its object, which its parents may have taken along.
    if (rigid.GetType() == b2_kinematicBody && isAt(actor.writtenPosition, actor.writtenRotation.Angles().z))
        return RefreshBody(actor);
    if (!isAt(position, angles.z))
        object.SetPose({now.x, now.y, position.z}, Quaternion::Euler(angles.x, angles.y, angle));
    actor.writtenPosition = object.Position();
    actor.writtenRotation = object.Rotation();
}

void Simulation2D::Step() {
    if (bodies.empty() && colliders.empty()) return;
    poseChanges = 0;  // fields of colliders may have changed without a pose
    Refresh();
    for (BodyActor2D* body : bodies) Push(*body);
    for (Joint2D* joint : joints) RefreshJoint(*joint);
    world.SetGravity(ToLibrary(Physics2D::gravity));
    meetings.clear();
    for (int i = 0; i < StepsPerStep; ++i) {
        world.Step(OwnStep, 8, 3);
        NoteBreaks();
    }
    world.ClearForces();
    std::ranges::stable_sort(bodies, {}, [](const BodyActor2D* actor) {  // parents first
        int depth = 0;
        for (const SceneObject* object = actor->body.Host(); object; object = object->Parent()) ++depth;
        return depth;
    });
    for (BodyActor2D* body : bodies) WritePose(*body);
    CollectContacts();
    CollectTriggers();
    poseChanges = Transform::Changes();
}

void Simulation2D::NoteBreaks() {
    for (Joint2D* joint : joints)
        if (joint->joint && joint->joint->GetReactionForce(1 / OwnStep).Length() > joint->breakForce) {
            broken.emplace_back(joint);
            Untie(*joint);
        }
    for (Joint2D* joint : broken) std::erase(joints, joint);
}

// Who touches whom

bool Simulation2D::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    return CanMeet(ActorOf(*a), ActorOf(*b));
}

/// The first word of a step about a pair comes before it was solved: that is the speed at which they met.
void Simulation2D::NoteMeeting(b2Contact& contact) {
    b2Fixture &a = *contact.GetFixtureA(), &b = *contact.GetFixtureB();
    if (a.IsSensor() || b.IsSensor()) return;
    Collider2D *first = &ActorOf(a).collider, *second = &ActorOf(b).collider;
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const b2Vec2 point = manifold.points[0];
    b2Vec2 velocity =
        b.GetBody()->GetLinearVelocityFromWorldPoint(point) - a.GetBody()->GetLinearVelocityFromWorldPoint(point);
    if (first->Id() > second->Id()) {
        std::swap(first, second);
        velocity = -velocity;
    }
    meetings.try_emplace(KeyOf(*first, *second), Meeting{first, second, FromLibrary(velocity)});
}

void Simulation2D::CollectContacts() {
    for (b2Contact* contact = world.GetContactList(); contact; contact = contact->GetNext()) {
        b2Fixture &a = *contact->GetFixtureA(), &b = *contact->GetFixtureB();
        if (!contact->IsTouching() || a.IsSensor() || b.IsSensor()) continue;
        Collider2D &one = ActorOf(a).collider, &other = ActorOf(b).collider;
        const bool isSwapped = one.Id() > other.Id();
        b2WorldManifold manifold;
        contact->GetWorldManifold(&manifold);
        ContactDetail detail;
        for (int i = 0; i < contact->GetManifold()->pointCount; ++i)
            detail.points.push_back(
                {FromLibrary(manifold.points[i]), FromLibrary(manifold.normal) * (isSwapped ? 1.0f : -1.0f)});
        if (const auto meeting = meetings.find(KeyOf(one, other)); meeting != meetings.end())
            detail.relativeVelocity = meeting->second.relativeVelocity;
        contacts.Add(one, other, true, std::move(detail));
    }
    for (const auto& [key, meeting] : meetings)  // also those that parted within the step
        if (meeting.first && meeting.second)
            contacts.Add(*meeting.first, *meeting.second, true, {{}, meeting.relativeVelocity});
    // A pair outlives a time without forces: no exit, no second enter.
    contacts.EndStep([](Collider2D& a, Collider2D& b) {
        const auto rests = [](const Collider2D& one) {
            const Body2D* body = one.AttachedBody();
            return !one.isTrigger && one.Actor()->IsThere() && (!body || body->type != Body2D::Type::Dynamic);
        };
        return rests(a) && rests(b) && !Collider2D::PairIgnored(a, b);
    });
}

/// The library pairs no two bodies that stand still or follow their objects, so triggers look around by themselves.
void Simulation2D::CollectTriggers() {
    struct Around : b2QueryCallback {
        std::vector<b2Fixture*> fixtures;
        bool ReportFixture(b2Fixture* fixture) override {
            fixtures.push_back(fixture);
            return true;
        }
    };
    for (ColliderActor2D* trigger : colliders) {
        if (!trigger->isTrigger || !trigger->IsThere()) continue;
        for (b2Fixture* own : trigger->fixtures) {
            Around around;
            world.QueryAABB(&around, own->GetAABB(0));
            for (b2Fixture* other : around.fixtures) {
                ColliderActor2D& met = ActorOf(*other);
                if ((trigger->body || met.body) && CanMeet(*trigger, met) &&
                    b2TestOverlap(own->GetShape(), 0, other->GetShape(), 0, own->GetBody()->GetTransform(),
                                  other->GetBody()->GetTransform()))
                    triggers.Add(trigger->collider, met.collider, true);
            }
        }
    }
    triggers.EndStep([](Collider2D&, Collider2D&) { return false; });
}

void Simulation2D::TellEvents() {
    TellBreaks();
    const auto areThere = [](const Collider2D& a, const Collider2D& b) {
        return a.Actor() && b.Actor() && a.Actor()->IsThere() && b.Actor()->IsThere() &&
               CanMeet(*a.Actor(), *b.Actor());
    };
    triggers.Deliver([&](PairCall call, Collider2D& a, Collider2D& b, int) {
        if (!areThere(a, b) || !(a.isTrigger || b.isTrigger)) return;
        const auto tell = [call](SceneObject& object, Collider2D& other) {
            switch (call) {
                case PairCall::Enter:
                    return object.Tell(Callback::OnTriggerEnter2D, [&](Component& c) { c.OnTriggerEnter2D(other); });
                case PairCall::Stay:
                    return object.Tell(Callback::OnTriggerStay2D, [&](Component& c) { c.OnTriggerStay2D(other); });
                case PairCall::Exit:
                    return object.Tell(Callback::OnTriggerExit2D, [&](Component& c) { c.OnTriggerExit2D(other); });
            }
        };
        for (auto [own, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
            if (!areThere(a, b)) return;
            Body2D* body = own->AttachedBody();
            tell(*own->Host(), *other);
            if (body && body->Host() != own->Host()) tell(*body->Host(), *other);
        }
    });
    contacts.Deliver([&](PairCall call, Collider2D& a, Collider2D& b, const ContactDetail& detail) {
        if (!areThere(a, b) || a.isTrigger || b.isTrigger) return;
        for (auto [own, other, side] : {std::tuple(&a, &b, 1.0f), std::tuple(&b, &a, -1.0f)}) {
            if (!areThere(a, b)) return;
            Body2D* body = own->AttachedBody();
            Contact2D contact{own, other, other->AttachedBody(), detail.points, detail.relativeVelocity * side};
            for (Contact2D::Point& point : contact.points) point.normal *= side;
            SceneObject& object = body ? *body->Host() : *own->Host();
            switch (call) {
                case PairCall::Enter:
                    object.Tell(Callback::OnContactEnter2D, [&](Component& c) { c.OnContactEnter2D(contact); });
                    break;
                case PairCall::Stay:
                    object.Tell(Callback::OnContactStay2D, [&](Component& c) { c.OnContactStay2D(contact); });
                    break;
                case PairCall::Exit:
                    object.Tell(Callback::OnContactExit2D, [&](Component& c) { c.OnContactExit2D(contact); });
                    break;
            }
        }
    });
}

/// References to a broken joint read as none at once; its object still hears what it was.
void Simulation2D::TellBreaks() {
    for (const Ref<Joint2D>& joint : std::exchange(broken, {})) {
        if (!joint) continue;
        SceneObject& object = *joint->Host();
        const Type& type = joint->GetType();
        auto* last = static_cast<Joint2D*>(SceneWork::AddAlone(object, type));
        for (const Field& field : type.Fields())
            field.Set(dynamic_cast<void*>(last), field.Get(dynamic_cast<const void*>(joint.Get())));
        SceneWork::TakeDown({joint.Get()});
        object.Tell(Callback::OnJointBreak2D, [&](Component& c) { c.OnJointBreak2D(*last); });
        SceneWork::TakeDown({last});
    }
}

// Questions

std::vector<Hit2D> Physics2D::RayAll(Vector2 origin, Vector2 direction, float length, LayerMask mask) {
    struct Collect : b2RayCastCallback {
        std::vector<Hit2D> hits;
        LayerMask mask;
        Vector2 origin;
        float ReportFixture(b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal, float) override {
            const ColliderActor2D& actor = ActorOf(*fixture);
            if (mask.Has(actor.layer) && !fixture->TestPoint(ToLibrary(origin)))
                hits.push_back({FromLibrary(point), FromLibrary(normal), Distance(origin, FromLibrary(point)),
                                &actor.collider, actor.collider.AttachedBody()});
            return 1;
        }
    } collect;
    constexpr float WorldSize = 100000;
    const Vector2 way = Normalized(direction) * std::min(length, WorldSize);
    if (way.SquaredLength() == 0) return {};
    collect.mask = mask;
    collect.origin = origin;
    Simulation2D::The().Refresh();
    Simulation2D::The().World().RayCast(&collect, ToLibrary(origin), ToLibrary(origin + way));
    std::ranges::stable_sort(collect.hits, {}, &Hit2D::distance);
    // A collider of several pieces is hit once.
    std::vector<Hit2D> nearest;
    for (const Hit2D& hit : collect.hits)
        if (std::ranges::find(nearest, hit.collider, &Hit2D::collider) == nearest.end()) nearest.push_back(hit);
    return nearest;
}

std::optional<Hit2D> Physics2D::Ray(Vector2 origin, Vector2 direction, float length, LayerMask mask) {
    const std::vector<Hit2D> hits = RayAll(origin, direction, length, mask);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

Collider2D* Physics2D::OverlapPoint(Vector2 point, LayerMask mask) {
    Simulation2D::The().Refresh();
    for (const ColliderActor2D* actor : Simulation2D::The().Colliders())
        if (mask.Has(actor->layer) && actor->IsThere() &&
            std::ranges::any_of(actor->fixtures, [&](b2Fixture* one) { return one->TestPoint(ToLibrary(point)); }))
            return &actor->collider;
    return nullptr;
}

static void StepPhysics2D() {
    Simulation2D::The().Step();
}
PHASE_HOOK(Phase::Simulate2D, StepPhysics2D);
static void TellPhysics2D() {
    Simulation2D::The().TellEvents();
}
PHASE_HOOK(Phase::StepEvents, TellPhysics2D);

}  // namespace engine
