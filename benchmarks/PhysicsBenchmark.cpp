/*
 * Measures what the engine adds to Bullet's own work. The same thousand boxes are piled up once as
 * scene objects and once in a bare Bullet world, and a step of the first may take at most 1.25
 * times as long as one of the second. Both piles settle for the same number of steps before the
 * clock starts. A second benchmark times a ray cast right after a pose was written, without a
 * limit.
 */
#include "benchmarks/Compare.h"
#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"

namespace {

using namespace engine;

constexpr int Boxes = 1000, SettlingSteps = 150;

/// Ten layers of ten by ten boxes, each a little aside of the one below, so that the pile stays in touch.
Vector3 PlaceOf(int box) {
    // Box 357 is in layer 3, row 5, column 7, which puts it at (7.35, 3.56, 5.55). The shift aside
    // repeats every three layers in x and every two in z.
    const float layer = float(box / 100), row = float(box / 10 % 10), column = float(box % 10);
    return {column * 1.05f + std::fmod(layer, 3.0f) * 0.2f, 0.5f + layer * 1.02f,
            row * 1.05f + std::fmod(layer, 2.0f) * 0.3f};
}

class Pile {
public:
    Pile() {
        SceneObject* ground = SceneObject::Create("Ground");
        // Ten metres thick and centred five below zero, so its top is at height 0, where the
        // lowest boxes stand.
        ground->SetPosition({0, -5, 0});
        ground->Add<BoxCollider>()->size = {80, 10, 80};
        for (int i = 0; i < Boxes; ++i) {
            SceneObject* box = SceneObject::Create("Box");
            box->SetPosition(PlaceOf(i));
            box->Add<BoxCollider>();
            // A pile at rest would otherwise fall asleep, and its steps would cost next to
            // nothing.
            box->Add<Body>()->Actor()->rigid.forceActivationState(DISABLE_DEACTIVATION);
        }
        for (int i = 0; i < SettlingSteps; ++i) Step();
    }
    void Step() {
        Physics::Step();
        // Telling the events counts as part of the engine's step; the bare pile has no counterpart
        // to it.
        Physics::TellEvents();
    }
};

/// The same boxes in the library's hands only.
class BarePile {
public:
    BarePile() {
        world.setGravity({0, -9.81f, 0});
        // Has to come before the boxes are added, since Add reads the inertia.
        boxShape.calculateLocalInertia(1, inertia);
        Add(0, groundShape, {0, -5, 0});
        for (int i = 0; i < Boxes; ++i) Add(1, boxShape, PlaceOf(i));
        for (int i = 0; i < SettlingSteps; ++i) Step();
    }
    ~BarePile() {
        // The world holds plain pointers to the bodies, so they are taken out before the vector
        // frees them.
        for (auto& body : bodies) world.removeRigidBody(body.get());
    }
    // With zero substeps Bullet advances by exactly this time in one step, without splitting or
    // interpolating.
    void Step() { world.stepSimulation(Clock::StepTime(), 0); }

private:
    void Add(float mass, btCollisionShape& shape, const Vector3& place) {
        // A mass of zero makes a body static in Bullet, as the ground is.
        btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, mass > 0 ? inertia : btVector3(0, 0, 0));
        info.m_startWorldTransform.setIdentity();
        info.m_startWorldTransform.setOrigin(ToLibrary(place));
        info.m_friction = std::sqrt(0.6f);  // here a pair takes the product
        bodies.push_back(std::make_unique<btRigidBody>(info));
        if (mass > 0) bodies.back()->forceActivationState(DISABLE_DEACTIVATION);
        world.addRigidBody(bodies.back().get());
    }

    // The order matters: the world uses the four members above it, so it must be built after them
    // and destroyed before them.
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    // Bullet takes half extents, so these match the ground of 80 by 10 by 80 and boxes of one
    // metre.
    btBoxShape groundShape{{40, 5, 40}}, boxShape{{0.5f, 0.5f, 0.5f}};
    btVector3 inertia;
    std::vector<std::unique_ptr<btRigidBody>> bodies;
};

void StepOfAPileOfBoxes(benchmark::State& state) {
    World::StartAfresh();
    Pile pile;
    BarePile bare;
    Compare(
        state, 1.25, [&] { return TimeOf([&] { pile.Step(); }); }, [&] { return TimeOf([&] { bare.Step(); }); }, 200);
    World::StartAfresh();
}
COMPARES(StepOfAPileOfBoxes);

/// Vehicles ask many times in each frame, between writes to poses: the 2,000 shapes of a level must not be looked at
/// again each time.
void RayAfterAWrite(benchmark::State& state) {
    World::StartAfresh();
    SceneObject* level = SceneObject::Create("Level");
    for (int i = 0; i < 2000; ++i) {
        SceneObject* part = SceneObject::Create("Part", level);
        part->SetPosition({float(i % 50) * 3, 0, float(i / 50) * 3});
        part->Add<BoxCollider>();
    }
    SceneObject* mover = SceneObject::Create("Mover");
    for (auto _ : state) {
        // The mover has no collider, so the write changes a pose but none of the shapes.
        mover->Move({0, 0.001f, 0});
        // Starts straight above part 510, which lies at (30, 0, 30).
        benchmark::DoNotOptimize(Physics::Ray({30, 5, 30}, Vector3::Down, 10));
    }
    World::StartAfresh();
}
BENCHMARK(RayAfterAWrite)->Unit(benchmark::kMicrosecond);

}  // namespace
