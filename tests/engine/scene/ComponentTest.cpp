/*
 * Pins down when components are created, started, enabled, called and destroyed, and who is found
 * by searches. Most tests use Teller, which records each callback as "name.callback" in a shared
 * story; Told() hands the story over and empties it, so calling it first discards what the setup
 * caused. Changes are made between frames or inside a callback, and RunFrames lets the delayed
 * effects happen.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/scene/Find.h"
#include "tests/engine/scene/Teller.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Component, AChildMovedAwayFromADestroyedParentSurvives) {
    Ref<SceneObject> parent = SceneObject::Create("Parent");
    Ref<SceneObject> child = SceneObject::Create("Child", parent);
    Ref<SceneObject> sibling = SceneObject::Create("Sibling", parent);
    Destroy(parent);
    // Destroy takes effect at the end of the frame, so a child can leave until then and survive.
    // The sibling stays and goes down with the parent.
    child->SetParent(nullptr);
    EXPECT_EQ(FindObject("Parent"), parent) << "it lives on until the end of the frame";
    RunFrames(1);
    EXPECT_FALSE(parent);
    EXPECT_FALSE(sibling);
    EXPECT_TRUE(child);
}

TEST(Component, DisabledInItsStartItOnlyMissesFrames) {
    struct Resting : Component {
        std::string heard;
        void OnStart() override {
            // Disabling itself stops the updates, but the routine and the delayed call begun right
            // after it still run, and the trigger still arrives.
            SetEnabled(false);
            StartRoutine(Wait());
            CallAfter(0, &Resting::Wake);
        }
        void OnUpdate() override { heard += "update "; }
        void OnTriggerEnter(Collider&) override {}
        void Wake() { heard += "call "; }
        Routine Wait() {
            co_await NextFrame();
            heard += "routine ";
        }
    };
    auto* resting = SceneObject::Create("A")->Add<Resting>();
    RunFrames(2);
    resting->Host()->Tell(Callback::OnTriggerEnter, [&](Component&) { resting->heard += "trigger "; });
    EXPECT_EQ(resting->heard, "call routine trigger ");
}

TEST(Component, DisabledInItsCreationItStartsOnceWhenFirstEnabled) {
    struct Sleeper : Component {
        int starts = 0;
        void OnCreate() override { SetEnabled(false); }
        void OnStart() override { ++starts; }
    };
    auto* sleeper = SceneObject::Create("A")->Add<Sleeper>();
    RunFrames(2);
    EXPECT_EQ(sleeper->starts, 0);
    // The start waits for the first enabling and is not repeated by the third step, which enables
    // it again.
    for (const bool on : {true, false, true}) {
        sleeper->SetEnabled(on);
        RunFrames(1);
        EXPECT_EQ(sleeper->starts, 1);
    }
}

TEST(Component, ADelayedCallShowsTheObjectThatHidItself) {
    struct Hider : Component {
        bool routineWentOn = false;
        void OnCreate() override {
            StartRoutine(Wait(), "Wait");
            CallAfter(0.1, &Hider::Show);
            // Hiding the object ends its routines for good, but leaves delayed calls alive.
            // Otherwise nothing could call Show, and the object would stay hidden.
            Host()->SetActive(false);
        }
        void Show() { Host()->SetActive(true); }
        Routine Wait() {
            co_await NextFrame();
            routineWentOn = true;
        }
    };
    auto* hider = SceneObject::Create("A")->Add<Hider>();
    EXPECT_FALSE(hider->Host()->IsActive());
    RunFor(0.2);
    EXPECT_TRUE(hider->Host()->IsActive());
    // Being shown again does not bring the routine back.
    EXPECT_FALSE(hider->routineWentOn);
}

TEST(Component, CancelledAndRepeatedDelayedCalls) {
    Teller* teller = MakeTeller("A");
    Told();
    teller->SetEnabled(false);
    teller->CallAfter(0.04, &Teller::Call);
    // A negative delay is no error: the call comes as if it were due. Both calls of the same
    // method are kept, and both come although the component is disabled.
    teller->CallAfter(-1, &Teller::Call);
    RunFrames(3);
    EXPECT_THAT(Told(), ElementsAre("A.disable", "A.call", "A.call"));
    teller->CallAfter(0, &Teller::Call);
    // Cancelling goes by method, so a call already due in the next frame is taken back too.
    teller->CancelCalls(&Teller::Call);
    RunFrames(2);
    EXPECT_THAT(Told(), IsEmpty());
}

TEST(Component, NeighboursCanStillBeReadWhileTheyEndTogether) {
    SceneObject* root = SceneObject::Create("Root");
    Ref<Teller> manager = MakeTeller("Manager", root);
    Ref<Teller> user = MakeTeller("User", root);
    bool wasThere = false;
    // Looks at the manager from within the user's own destruction. Both end with their root, so
    // the reference must hold until all have been told, and is empty only after the frame.
    user->also = [&](std::string_view callback) { wasThere |= callback == "destroy" && manager; };
    Destroy(root);
    RunFrames(1);
    EXPECT_TRUE(wasThere);
    EXPECT_FALSE(manager);
}

TEST(Component, AFailureIsLoggedWithItsPlaceAndTheNextOneRuns) {
    MakeTeller("A")->also = [](std::string_view callback) {
        // Calling through an empty Ref fails in a way the engine catches: it logs the component,
        // the object and the callback, and B still gets its update.
        if (callback == "update") Ref<Teller>()->Call();
    };
    MakeTeller("B");
    Told();
    RunFrames(1);
    EXPECT_THAT(Told(), ElementsAre("A.start", "B.start", "A.update", "B.update"));
    EXPECT_TRUE(Journal::Has("Teller on A, OnUpdate: missing object: Teller"));
}

TEST(Component, EnablingInCreationIsToldAfterIt) {
    SceneObject* object = SceneObject::Create("A");
    // Keeps the component from being created until the object is shown, so that it can be disabled
    // and given its hook first.
    object->SetActive(false);
    Teller* teller = object->Add<Teller>();
    teller->SetEnabled(false);
    teller->also = [&](std::string_view callback) {
        // The comma keeps both steps under the if. Enabling in the middle of the creation must
        // wait, so "created" is noted before "A.enable".
        if (callback == "create") teller->SetEnabled(true), story.push_back("created");
    };
    object->SetActive(true);
    EXPECT_THAT(Told(), ElementsAre("A.create", "created", "A.enable"));
}

TEST(Component, SearchesPassOverHiddenChildrenButNotOverTheObjectAsked) {
    SceneObject* root = SceneObject::Create("Root");
    Teller* shown = MakeTeller("Shown", SceneObject::Create("Middle", root));
    SceneObject* hidden = SceneObject::Create("Hidden", root);
    Teller* below = MakeTeller("Below", hidden);
    // A disabled component is still found by every search below; only hidden objects are passed
    // over.
    shown->SetEnabled(false);
    hidden->SetActive(false);
    EXPECT_THAT(root->AllBelow<Teller>(), ElementsAre(shown));
    EXPECT_THAT(root->AllBelow<Teller>(Inactive::Include), ElementsAre(shown, below));
    // The object asked is hidden itself, but that does not count against what lies below it.
    EXPECT_EQ(hidden->Below<Teller>(), below);
    EXPECT_THAT(FindAll<Teller>(), ElementsAre(shown));
    EXPECT_THAT(FindAll<Component>(Inactive::Include), ElementsAre(shown, below));
    // A search by name skips what lies under a hidden object, while a path from a known object, as
    // in the next line, leads through it.
    EXPECT_EQ(FindObject("Below"), nullptr);
    EXPECT_EQ(root->Find("Hidden/Below"), below->Host());
}
