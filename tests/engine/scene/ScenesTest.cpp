/*
 * Checks the order in which scenes close, open and replace each other. Scenes::Load and
 * Scenes::Close just note a request; the change comes with the next frame, so the tests ask, run a
 * frame and then read the story, the journal or the open scenes. A plain load replaces what is
 * open, while Mode::Add puts a scene beside it.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneCloses.h"
#include "engine/storage/Resources.h"
#include "tests/engine/scene/Teller.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct LevelAsker : Component {
    void OnCreate() override { Scenes::Load("Level", Mode::Add); }
};
// Has no fields, but a scene file can name the type because it is described; Manager and Listener
// are added in code instead.
DESCRIBE(LevelAsker, engine::Component) {}

/// A manager whose event others subscribe to; both sides end together when their scene closes.
struct Manager : Component {
    Event<> changed;
    int subscribers = 0;
};
struct Listener : Component {
    Ref<Manager> manager;
    void OnEnable() override {
        manager = FindFirst<Manager>();
        manager->changed.Subscribe(this, &Listener::Hear);
        ++manager->subscribers;
    }
    // Uses the manager without a check, so it must still be reachable here even if its object
    // ended first.
    void OnDestroy() override {
        manager->changed.Unsubscribe(this, &Listener::Hear);
        --manager->subscribers;
    }
    void Hear() {}
};

void Provide(const std::string& scene, const std::string& objects) {
    Resources::Provide("Scenes/" + scene + ".json", R"({"scene": ")" + scene + R"(", "objects": [)" + objects + "]}");
}

int CountOpen(std::string_view name) {
    return int(std::ranges::count_if(Scenes::Open(), [&](const SceneRef& scene) { return scene.Name() == name; }));
}

}  // namespace

TEST(Scenes, ALevelAskedForDuringCreationComesAfterTheStarts) {
    Provide("Main", R"({"name": "A", "components": [{"type": "Teller"}, {"type": "LevelAsker"}]},
                       {"name": "B", "components": [{"type": "Teller"}]})");
    Provide("Level", R"({"name": "L", "components": [{"type": "Teller"}]})");
    const SceneLoad load = Scenes::Load("Main");
    EXPECT_FALSE(load.IsDone());
    RunFrames(1);
    EXPECT_TRUE(load.IsDone());
    // The stages go across all objects: both are created before one is enabled. Level, asked for
    // in A.create, waits for the next frame, where L gets as far as its start before the first
    // update.
    EXPECT_THAT(Told(), ElementsAre("A.create", "B.create", "A.enable", "B.enable", "A.start", "B.start", "A.update",
                                    "B.update"));
    RunFrames(1);
    EXPECT_THAT(Told(), ElementsAre("L.create", "L.enable", "L.start", "A.update", "B.update", "L.update"));
    EXPECT_EQ(Scenes::Active().Name(), "Main");
}

TEST(Scenes, ClosingAndLoadingALevelWhileMainReloadsLeavesOneLevel) {
    Provide("Main", "");
    Provide("Level", "");
    Scenes::Load("Main");
    Scenes::Load("Level", Mode::Add);
    RunFrames(1);

    // Three requests in one frame while an old Level is open: the reload and the Close both end
    // the old one, and the new one must survive them.
    Scenes::Load("Main");
    Scenes::Close("Level");
    Scenes::Load("Level", Mode::Add);
    RunFrames(1);
    EXPECT_EQ(CountOpen("Level"), 1);
    EXPECT_EQ(CountOpen("Main"), 1);
}

TEST(Scenes, TwoReloadsInOneFrameLeaveOneLevel) {
    Provide("Main", R"({"name": "A", "components": [{"type": "LevelAsker"}]})");
    Provide("Level", R"({"name": "L"})");
    // Main asks for Level whenever it is created, so a Main opened twice could leave two Levels.
    Scenes::Load("Main");
    Scenes::Load("Main");
    RunFrames(3);
    EXPECT_EQ(CountOpen("Main"), 1);
    EXPECT_EQ(CountOpen("Level"), 1);
}

TEST(Scenes, AReloadDestroysBeforeItCreatesAndStaticsLiveOn) {
    static Static<int> runs = 0;
    Provide("Main", R"({"name": "A", "components": [{"type": "Teller"}]})");
    Scenes::Load("Main");
    RunFrames(1);
    runs = 1;
    Told();

    Scenes::Load("Main");
    RunFrames(1);
    EXPECT_THAT(Told(), ElementsAre("A.disable", "A.destroy", "A.create", "A.enable", "A.start", "A.update"));
    EXPECT_EQ(runs, 1);
    // A load leaves a Static as it is; a restart of the world puts it back to its first value.
    World::Restart();
    EXPECT_EQ(runs, 0);
}

TEST(Scenes, SubscriberAndManagerOfAClosingSceneEndInAnyOrder) {
    for (const bool managerFirst : {true, false}) {
        const SceneRef scene = Scenes::Create("Level");
        Scenes::SetActive(scene);
        // The order of creation is fixed, and the Manager goes on the first or the second object.
        // It is added before the Listener, whose OnEnable must find it.
        auto* first = SceneObject::Create("First");
        auto* second = SceneObject::Create("Second");
        (managerFirst ? first : second)->Add<Manager>();
        (managerFirst ? second : first)->Add<Listener>();
        Scenes::Close("Level");
        // Limits the search to lines written from here on, so that each round stands alone.
        const auto mark = Journal::Mark();
        RunFrames(1);
        EXPECT_FALSE(scene.IsOpen());
        EXPECT_FALSE(Journal::Has("missing object", mark));
    }
}

TEST(Scenes, AnUnknownSceneLeavesTheWorldAsItIs) {
    Teller* teller = MakeTeller("A");
    // A plain load would replace the world, but one that fails counts as done and closes nothing.
    const SceneLoad load = Scenes::Load("Nowhere");
    RunFrames(1);
    EXPECT_TRUE(load.IsDone());
    EXPECT_FALSE(load.Scene().IsOpen());
    EXPECT_TRUE(Journal::Has("there is no scene Nowhere"));
    EXPECT_TRUE(teller->Host()->IsActive());
}

TEST(Scenes, AKeptObjectOutlivesEveryLoadAndIsFound) {
    Provide("Main", "");
    SceneObject* parent = SceneObject::Create("Parent");
    parent->SetPosition({5, 0, 0});
    Ref<SceneObject> service = SceneObject::Create("Service", parent);
    Ref<SceneObject> other = SceneObject::Create("Other", parent);
    // Keeping reaches this child alone: Other, under the same parent, ends with the old scene. The
    // world position that came from the parent, (5, 0, 0), remains.
    Scenes::Keep(service);
    Scenes::Load("Main");
    RunFrames(1);
    EXPECT_FALSE(other);
    ASSERT_TRUE(service);
    EXPECT_EQ(service->Position(), Vector3(5, 0, 0));
    EXPECT_EQ(FindObject("Service"), service);
}

TEST(Scenes, AnObjectCanBeKeptAtTheLastMoment) {
    Provide("Main", "");
    Provide("Level", R"({"name": "Prize"}, {"name": "Rest"})");
    // Runs while the closing scene still has its objects, so the first root, Prize, can be moved
    // out.
    SceneCloses.Subscribe([](const SceneRef& scene) {
        if (scene.Name() == "Level") Scenes::Keep(scene.Roots().front());
    });
    for (const bool byLoad : {true, false}) {
        Scenes::Load("Level", Mode::Add);
        RunFrames(1);
        const Ref<SceneObject> prize = FindObject("Prize"), rest = FindObject("Rest");
        byLoad ? void(Scenes::Load("Main")) : Scenes::Close("Level");
        RunFrames(1);
        EXPECT_TRUE(prize) << byLoad;
        EXPECT_FALSE(rest) << byLoad;
        // Otherwise the next round would meet this Prize as well as the new one.
        Destroy(prize);
        RunFrames(1);
    }
}

TEST(Scenes, WhatIsMadeWhileASceneClosesEndsWithIt) {
    Provide("Main", "");
    // Ghost is made in the middle of the closing and must not slip into the new Main.
    MakeTeller("Old")->also = [](std::string_view callback) {
        if (callback == "destroy") MakeTeller("Ghost");
    };
    Scenes::Load("Main");
    RunFrames(1);
    EXPECT_EQ(FindFirst<Teller>(Inactive::Include), nullptr);
}

TEST(Scenes, TheMainSceneBringsBackTheContentsLayerPairs) {
    const int car = Layers::Number("car2D"), loose = Layers::Number("ignoreCarCollisions");
    EXPECT_FALSE(Layers::Collide(loose, car));
    // Set in one order and read in the other: the pair has no direction.
    Layers::SetCollide(car, loose, true);
    Provide("Level", "");
    Scenes::Load("Level", Mode::Add);
    RunFrames(1);
    EXPECT_TRUE(Layers::Collide(loose, car));
    // A plain load brings the pair back to its setting in the content; the added scene above left
    // it changed.
    Scenes::Load("Level");
    RunFrames(1);
    EXPECT_FALSE(Layers::Collide(loose, car));
}

namespace {
Static<std::string> hooks;
void NameThread() {
    hooks += "before ";
}
void UseFacade() {
    // Notes the last told callback, which shows where in the opening the hook runs.
    hooks += story.empty() ? "early" : "after " + story.back();
}
PROCESS_HOOK(BeforeFirstScene, NameThread);
PROCESS_HOOK(AfterFirstScene, UseFacade);
}  // namespace

TEST(Scenes, ProcessHooksRunOnceAroundTheFirstScene) {
    Provide("Main", R"({"name": "A", "components": [{"type": "Teller"}]})");
    Scenes::Load("Main");
    RunFrames(1);
    Scenes::Load("Main");
    RunFrames(1);
    // The later hook comes after the enables and before the starts; the second load adds nothing.
    EXPECT_EQ(hooks.Value(), "before after A.enable");
}
