/*
 * Brings the library's bodies and fixtures into line with the scene. Refresh compares change
 * counters and returns early when nothing has moved; otherwise it places the bodies first and then
 * the colliders, whose forms are measured in the frame of their body. A changed form means new
 * fixtures, which also makes the known mass void, so that RefreshMass works it out again at the
 * next push.
 */
#include "engine/physics2d/Simulation2D.h"

namespace engine {

void Simulation2D::Refresh() {
    // Layer rules count on their own, since they can change while no object moves.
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
    // Compared bit by bit with the pose noted last, so the slightest move from outside counts,
    // while a body left alone is neither placed anew nor woken.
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
    // The object was moved out from under its body. The fixtures must go while the actor still
    // knows that body, as they are destroyed through it.
    if (actor.body && !object.IsBelow(actor.body->body.Host())) {
        DropFixtures(actor);
        actor.body = nullptr;
    }
    if (!actor.body) {
        // A body that has no library body yet can't carry fixtures; until then the collider stands
        // on a still one of its own.
        if (Body2D* body = collider.AttachedBody(); body && body->Actor().rigid) {
            DropFixtures(actor);
            actor.body = &body->Actor();
        } else if (!actor.ground) {
            const b2BodyDef still;
            actor.ground = world.CreateBody(&still);
        }
    }

    // Points go from the object to the world and from there into the body's frame. With an
    // unturned body at (5, 0), a world point (6, 1) becomes (1, 1). So a collider that travels
    // with its body keeps its form, while one on still ground, whose frame is the world, changes
    // it with each move.
    const b2Transform frame = actor.Rigid()->GetTransform();
    std::vector<Piece2D> form = collider.Pieces();
    const Vector3 scale = object.WorldScale();
    for (Piece2D& piece : form) {
        for (Vector2& point : piece.points)
            point = FromLibrary(b2MulT(frame, ToLibrary(object.PointToWorld(point).XY())));
        // A circle stays a circle under uneven scale and takes the larger side: (2, -3) makes the
        // radius three times as large.
        piece.radius *= std::max(std::fabs(scale.x), std::fabs(scale.y));
    }
    if (std::exchange(actor.layer, object.layer) != object.layer) Refilter(actor.collider);
    if (actor.fixtures.empty() || form != actor.form) {
        DropFixtures(actor);
        // DropFixtures has destroyed the ground too. The new one also lies at the origin, so the
        // form worked out above still fits it.
        if (!actor.body) {
            const b2BodyDef still;
            actor.ground = world.CreateBody(&still);
        }
        // Stored only after DropFixtures, which clears the form. MakeFixtures reads both the form
        // and the trigger flag from the actor.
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
    // A closed outline also has an edge from the last corner to the first, which must not be too
    // short either.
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
    // Adds up a fan of triangles from the first corner. Fewer than three corners give 0. The sign
    // depends on the direction of the outline, so only the size is tested.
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
            // The library copies the shape, so a local one will do. The density stays 0, because
            // RefreshMass sets the weight.
            def.shape = &shape;
            def.isSensor = actor.isTrigger;
            def.userData.pointer = reinterpret_cast<uintptr_t>(&actor);
            actor.fixtures.push_back(actor.Rigid()->CreateFixture(&def));
        });
}

void Simulation2D::DropFixtures(ColliderActor2D& actor) {
    // If the library body is gone, its fixtures went with it, and only the list is left to clear.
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
    // Setting -1 as the known mass elsewhere forces a new calculation here.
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
                // With density 1 the mass equals the area. The inertia is taken about the body's
                // origin, as SetMassData expects, so the parts can simply be added.
                shape.ComputeMass(&part, 1);
                whole.mass += part.mass;
                whole.center += part.mass * part.center;
                whole.I += part.I;
            });
        }
    const float mass = std::max(body.mass, 0.0001f);
    if (whole.mass > 0) {
        whole.center *= 1 / whole.mass;
        // Inertia grows in step with mass. A unit box about its centre has 1/6 at mass 1, so a
        // body of 3 kg gets 0.5.
        whole.I *= mass / whole.mass;
    } else {
        whole.I = mass / 6;  // a box of one metre
    }
    whole.mass = mass;
    actor.rigid->SetMassData(&whole);
}

}  // namespace engine
