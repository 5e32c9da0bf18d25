/*
 * Steps effects through frames of a fixed length and checks their counts and the shapes they hand
 * to a camera. Particles, skid marks, lines and trails all fill a WorldShapes, whose corners come
 * in threes, so the number of triangles tells how many quads were drawn. Most figures follow from
 * two triangles for each particle or strip segment.
 */
#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/render/WorldShapes.h"
#include "engine/render/effects/Line.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/SkidMarks.h"
#include "engine/render/effects/Trail.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

template <class T>
T* Place(const char* name) {
    return SceneObject::Create(name)->Add<T>();
}

/// A system that has not begun yet.
ParticleSystem* Particles(float duration, float lifetime) {
    auto* object = SceneObject::Create("Particles");
    // Adding a component to an active object would begin it with its default fields. Hidden first
    // and shown last, the system begins with the values set here.
    object->SetActive(false);
    auto* system = object->Add<ParticleSystem>();
    system->duration = duration;
    system->lifetime = {lifetime, lifetime};
    system->loop = false;
    object->SetActive(true);
    return system;
}

size_t Triangles(const Renderer& renderer) {
    // Each call leaves another camera in the scene; the shapes are asked for directly, so no frame
    // has to run.
    auto* camera = Place<Camera>("Camera");
    camera->SetPosition({0, 5, -10});
    WorldShapes shapes;
    renderer.AddShapes(*camera, shapes);
    return shapes.corners.size() / 3;
}

}  // namespace

TEST(ParticleSystem, PlaysUntilTheLastParticleHasDied) {
    ParticleSystem* system = Particles(1, 2);
    // Emission lasts 1 second and a particle lives for 2, so the end comes at about 3 seconds. The
    // checks fall at 1.0, with all ten emitted, at 2.9, with the last still alive, and at 3.1.
    RunFrames(10, 0.1);
    EXPECT_EQ(system->EmittedTotal(), 10);
    RunFrames(19, 0.1);
    EXPECT_TRUE(system->IsPlaying());
    RunFrames(2, 0.1);
    EXPECT_FALSE(system->IsPlaying());
    EXPECT_EQ(system->Count(), 0);

    system->Play();
    // With game time stopped, 100 frames bring the system no nearer to its end.
    Clock::SetTimeScale(0);
    RunFrames(100, 0.1);
    EXPECT_TRUE(system->IsPlaying());
}

TEST(ParticleSystem, CanGoOnWhileTheGameStandsStill) {
    ParticleSystem* system = Particles(1, 2);
    system->inRealTime = true;
    Clock::SetTimeScale(0);
    // After 2 real seconds all ten particles are still there; 12 more frames reach 3.2, past the
    // death of the last.
    RunFrames(20, 0.1);
    EXPECT_EQ(system->Count(), 10);
    RunFrames(12, 0.1);
    EXPECT_FALSE(system->IsPlaying());
}

TEST(ParticleSystem, FacesTheEyeWhereverItsCameraStands) {
    ParticleSystem* system = Particles(1, 2);
    system->startSize = {1, 1};
    system->Emit(1);
    auto* camera = Place<Camera>("Camera");
    camera->SetPosition({0, 0, 20});  // turned away from the particle
    // The view comes from a place and direction other than the camera's own. The quad must face
    // that view: flat along x, and half its size of 1 to either side along z.
    camera->LookFrom({-20, 0, 0}, Quaternion::Look(Vector3::Right));
    WorldShapes shapes;
    system->AddShapes(*camera, shapes);
    // Starts from a real corner with no extent, so the origin is not counted in by mistake. With
    // no corners at all, at(0) throws.
    Bounds seen{shapes.corners.at(0).position, {}};
    for (const auto& corner : shapes.corners) seen.Include(corner.position);
    EXPECT_NEAR(seen.extents.x, 0, 1e-3f);
    EXPECT_NEAR(seen.extents.z, 0.5f, 1e-3f);
}

TEST(ParticleSystem, EmitsAlsoWhenStopped) {
    ParticleSystem* system = Particles(1, 0.5f);
    system->Stop();
    system->maxParticles = 25;
    system->Emit({.position = Vector3(1, 2, 3), .color = Color::Red}, 20);
    // Only 5 of these 10 fit under the limit of 25. LastEmit still reports the number asked for.
    system->Emit(10);
    EXPECT_EQ(system->Count(), 25);
    EXPECT_EQ(system->LastEmit().count, 10);
    EXPECT_EQ(Triangles(*system), 50u);
    RunFrames(6, 0.1);
    EXPECT_FALSE(system->IsPlaying());

    // Four particles at 0.2 seconds and four more at 0.3 make 8. The total runs on over Play and
    // counts only what was really emitted: 25 + 8 = 33.
    system->bursts = {{.time = 0.2f, .count = 4, .cycles = 2, .interval = 0.1f}};
    system->rate = 0;
    system->Play();
    RunFrames(5, 0.1);
    EXPECT_EQ(system->EmittedTotal(), 33);
    // Hiding the object drops its particles at once and stops the system.
    system->Host()->SetActive(false);
    EXPECT_EQ(system->Count(), 0);
    EXPECT_FALSE(system->IsPlaying());
}

TEST(SkidMarks, StripsFollowTheirIds) {
    auto* marks = Place<SkidMarks>("Marks");
    // Passing -1 as the last argument begins a new strip; passing an earlier id joins the mark to
    // that one.
    const int first = marks->Add({0, 0, 0}, Vector3::Up, 1, -1);
    const int second = marks->Add({0, 0, 1}, Vector3::Up, 0.5f, first);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
    // A mark of no strength is not stored and gives -1, which ends the strip if it is passed on.
    EXPECT_EQ(marks->Add({0, 0, 2}, Vector3::Up, 0, second), -1);
    EXPECT_EQ(Triangles(*marks), 2u);

    int last = -1;
    // Ids go on counting past the capacity while the oldest marks make room, so the two marks from
    // above are gone after this loop.
    for (int i = 0; i < SkidMarks::Capacity; ++i) last = marks->Add({1, 0, float(i)}, Vector3::Up, 1, last);
    EXPECT_EQ(last, SkidMarks::Capacity + 1);
    marks->Add({0, 0, 3}, Vector3::Up, 1, second);
    // The new mark pushes out the loop's oldest one, leaving Capacity - 1 marks joined by Capacity
    // - 2 segments. The new mark has nothing to join and adds no triangle.
    EXPECT_EQ(Triangles(*marks), 2u * (SkidMarks::Capacity - 2)) << "the second mark is gone: a strip of its own";
}

TEST(Line, KeepsOnlyPointsThatBendIt) {
    auto* line = Place<Line>("Line");
    line->points = {{0, 0, 0}, {1, 0.1f, 0}, {2, 0, 0}, {3, 2, 0}, {4, 0, 0}, {5, 0, 0}};
    // The second point is only 0.1 off the line between its neighbours and goes. (4, 0, 0) stays,
    // as it lies 0.71 from the line between (3, 2, 0) and the end.
    line->Simplify(0.5f);
    EXPECT_EQ(line->points, (std::vector<Vector3>{{0, 0, 0}, {2, 0, 0}, {3, 2, 0}, {4, 0, 0}, {5, 0, 0}}));
    EXPECT_EQ(Triangles(*line), 8u);
    // No point is 5 away from the line between the ends, so just the ends are left.
    line->Simplify(5);
    EXPECT_EQ(line->points.size(), 2u);
}

TEST(Trail, LeavesAStripThatFadesAway) {
    auto* trail = Place<Trail>("Trail");
    trail->time = 1;
    for (int i = 0; i < 5; ++i) {
        trail->Host()->Move({0, 0, 1});
        RunFrames(1, 0.1);
    }
    // Five moves leave five segments of two triangles each.
    EXPECT_EQ(Triangles(*trail), 10u);
    trail->emitting = false;
    // Two seconds without new points outlast the trail's time of 1, so even its newest part has
    // faded.
    RunFrames(20, 0.1);
    EXPECT_EQ(Triangles(*trail), 0u);
}
