/*
 * Measures frames in the middle of a real run, which StartARun sets up for both benchmarks. One
 * compares a whole frame with its physics alone and allows 1.5 times the time. The other counts
 * the corners drawn for a picture, a number that doesn't depend on the machine's speed. Each lifts
 * the finger and empties the world at the end, so that nothing carries over.
 */
#include "benchmarks/Compare.h"
#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"
#include "engine/render/Picture.h"
#include "engine/render/Render.h"
#include "engine/render/WorldPrograms.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"

using namespace engine;

namespace {

constexpr double frameTime = 0.02;  // one physics step in each frame
constexpr int bodies = 300;

void Frames(double seconds) {
    for (double time = 0; time < seconds; time += frameTime) Loop::Step(frameTime);
}

/// The game's first level with a vehicle on its ramp and a heap of boxes beside the road that never sleeps.
void StartARun() {
    World::StartAfresh();
    Clock::ByHand();
    Device::facts.headless = true;
    Package::Build(PROJECT_FOLDER "/content", "Edition01", Paths::Root() + "/package");
    // The package has to be built and in use before its first scene can be looked up below.
    Device::UsePackage(Paths::Root() + "/package");
    Scenes::Load(Package::Fact("firstScene"));
    Frames(5);
    SceneObject* ground = SceneObject::Create("Ground");
    ground->SetPosition({65, -5, 5});
    ground->Add<BoxCollider>()->size = {40, 10, 40};
    for (int i = 0; i < bodies; ++i) {
        SceneObject* box = SceneObject::Create("Box");
        // Box 257 goes to (67.35, 2.54, 5.25). The heap stays well within the ground, which
        // reaches from 45 to 85 in x and from -15 to 25 in z.
        box->SetPosition({60 + float(i % 10) * 1.05f, 0.5f + float(i / 100) * 1.02f, float(i / 10 % 10) * 1.05f});
        box->Add<BoxCollider>();
        box->Add<Body>()->Actor()->rigid.forceActivationState(DISABLE_DEACTIVATION);
    }
    GameManager::Instance()->StartGameplay();
    // The finger stays down through the measuring; the benchmarks lift it when they are done.
    Input::Feed(InputEvent::Press(0, {5, 5}));
    Frames(3);
}

void FrameOfARun(benchmark::State& state) {
    StartARun();
    Compare(
        state, 1.5, [] { return TimeOf([] { Loop::Step(frameTime); }); },
        [] {
            // This steps the same world as the frames do, so each round carries the run on twice.
            return TimeOf([] {
                Physics::Step();
                Physics::TellEvents();
            });
        },
        150);
    // Compare keeps the fastest round, so frames after the end of the run could pass for the
    // result.
    if (!GameManager::inGameplay) state.SkipWithError("the run was over before its end was measured");
    Input::Feed(InputEvent::Release(0));
    World::StartAfresh();
}
COMPARES(FrameOfARun);

/// What a processor has to go through that draws the pictures itself. The same on every machine.
void CornersOfARunsPicture(benchmark::State& state) {
    constexpr size_t limit = 250'000;
    StartARun();
    QualityManager::Instance()->SetHqEnabled(false);
    // After this error the loop below doesn't enter its body, and the cleanup still runs.
    if (!Render::Open(Render::Start::Offscreen)) state.SkipWithError("nothing can be drawn here");
    for (auto _ : state) {
        Loop::Step(frameTime);
        // The counter is a running total, so the picture's share is the difference across Finish.
        const size_t before = WorldPrograms::CornersDrawn();
        state.SetIterationTime(TimeOf([] { Picture::Finish(); }));
        const size_t corners = WorldPrograms::CornersDrawn() - before;
        state.counters["corners"] = double(corners);
        state.counters["limit"] = double(limit);
        if (corners > limit) state.SkipWithError("has more than it may");
    }
    Input::Feed(InputEvent::Release(0));
    Render::Close();
    World::StartAfresh();
}
COMPARES(CornersOfARunsPicture);

}  // namespace
