/*
 * Checks which trigger and contact calls objects hear, how often and with what content. A
 * listening component counts its calls and keeps the last details; tests place it on a volume, a
 * body or a single shape, change something and run frames, since the calls are counted per step.
 * The tests cover bodies that sleep, jump, turn kinematic or change between trigger and solid,
 * where a pair must neither be lost nor reported twice. Counters are set back by hand where one
 * listener serves several cases.
 */
#include <gtest/gtest.h>

#include "engine/physics/CharacterController.h"
#include "engine/physics/Contact.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// Counts the calls that its object hears.
struct Ear : Component {
    int enters = 0, stays = 0, exits = 0;
    int contactEnters = 0, contactStays = 0, contactExits = 0;
    std::string story;
    Vector3 relativeVelocity, normal;
    std::function<void(Collider&)> whenEntered;

    void OnTriggerEnter(Collider& other) override {
        ++enters;
        story += other.ObjectName() + " ";
        // The hook runs within the enter call, which lets a test change bodies while events are
        // still being handed out.
        if (whenEntered) whenEntered(other);
    }
    void OnTriggerStay(Collider&) override { ++stays; }
    void OnTriggerExit(Collider&) override { ++exits; }
    void OnContactEnter(const Contact& contact) override {
        ++contactEnters;
        relativeVelocity = contact.relativeVelocity;
        // The points may be empty, and then the normal of an earlier contact stays.
        if (!contact.points.empty()) normal = contact.points[0].normal;
    }
    void OnContactStay(const Contact&) override { ++contactStays; }
    void OnContactExit(const Contact&) override { ++contactExits; }
};

/// A weightless body of five shapes in a row, on their own objects.
SceneObject* Train(float z, float speed) {
    SceneObject* train = Thing("Train").At(0, 0, z).Dynamic(100).Weightless().Place();
    // The waggons stand at -2 to 2 along the train, 0.2 apart, so each shape crosses a border at
    // its own time.
    for (int i = 0; i < 5; ++i) Thing("Waggon", train).At(0, 0, float(i) - 2).Box(0.8f, 0.8f, 0.8f).Place();
    train->Get<Body>()->SetVelocity({0, 0, speed});
    return train;
}

}  // namespace

TEST(PhysicsEvents, ATriggerOnAKinematicBodyNoticesEverythingThatIsThere) {
    // The pointer has no value until With(ear) fills it, so the chain below must run first.
    Ear* ear;
    Thing("Volume").Box(10, 10, 10).Trigger().Kinematic().With(ear).Place();
    Thing("Ground").At(0, -5, 0).Box(50, 2, 50).Place();
    Thing("Other volume").At(4, 0, 0).Box(4, 4, 4).Trigger().Kinematic().Place();
    Thing("Sleeper").At(0, 2, 0).Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>()->Sleep();
    Thing("Runner").At(-3, 0, 0).Place()->Add<CharacterController>();
    RunFrames(1);
    // The volume finds a static ground, another trigger, a sleeping body and a character, and
    // reports them in the order they were placed.
    EXPECT_EQ(ear->story, "Ground Other volume Sleeper Runner ");
    // The step that enters does not also count as a stay; that begins with the second step.
    EXPECT_EQ(ear->stays, 0);
    RunFrames(1);
    EXPECT_EQ(ear->enters, 4);
    EXPECT_EQ(ear->stays, 4);
}

TEST(PhysicsEvents, AVolumeThatStandsStillNoticesWhateverBeginsToTouchIt) {
    struct Case {
        const char* text;
        std::function<void(SceneObject&)> begin;
    };
    const Case cases[] = {
        {"moved",
         [](SceneObject& crate) {
             crate.SetPosition({0, 0, 0});
         }},
        {"moved and put to sleep",
         [](SceneObject& crate) {
             crate.SetPosition({0, 0, 0});
             crate.Get<Body>()->Sleep();
         }},
        {"flown in and put to sleep there",
         [](SceneObject& crate) {
             // One step at -90 moves the crate by 90 * 0.02 = 1.8 on both axes, right to the
             // centre, and it falls asleep before another step runs.
             crate.Get<Body>()->SetVelocity({-90, -90, 0});
             RunFrames(1);
             crate.Get<Body>()->Sleep();
         }},
        {"pushed",
         [](SceneObject& crate) {
             crate.Get<Body>()->SetVelocity({-5, -5, 0});
         }},
        {"scaled",
         [](SceneObject& crate) {
             // The shape's half side grows from 0.25 to 1.25, so its corner comes to 0.55 on both
             // axes, inside the ball, though the crate's place stays the same.
             crate.SetLocalScale({5, 5, 5});
         }},
        {"a shape of it moved",
         [](SceneObject& crate) {
             // Only the child moves. The body above it stays where it was and asleep, yet the
             // volume has to notice.
             crate.Child(0)->SetLocalPosition({-1, -1, 0});
         }},
        {"shown",
         [](SceneObject& crate) {
             crate.SetActive(false);
             crate.SetPosition({0, 0, 0});
             // The frame while hidden makes sure that the crate is out of the simulation before it
             // comes back inside the volume.
             RunFrames(1);
             crate.SetActive(true);
         }},
    };
    Ear* ear;
    Thing("Volume").Ball(2).Trigger().With(ear).Place();
    for (const Case& one : cases) {
        SCOPED_TRACE(one.text);
        ear->enters = ear->exits = 0;
        // Beside the ball, but in the box around it.
        SceneObject* crate = Thing("Crate").At(1.8f, 1.8f, 0).Dynamic().Weightless().Place();
        // The nearest corner lies at 1.55 on both axes, 2.19 from the centre and so outside the
        // radius of 2. An enter in the first five frames would mean that only the surrounding
        // boxes were compared.
        Thing("Shape", crate).Box(0.5f, 0.5f, 0.5f).Place();
        crate->Get<Body>()->Sleep();
        RunFrames(5);
        EXPECT_EQ(ear->enters, 0);
        one.begin(*crate);
        RunFrames(10);
        EXPECT_EQ(ear->enters, 1);
        EXPECT_EQ(ear->exits, 0);
        crate->SetPosition({9, 0, 0});
        RunFrames(2);
        EXPECT_EQ(ear->exits, 1);
        Destroy(crate);
        RunFrames(1);
    }
}

TEST(PhysicsEvents, EachShapeOfABodyEntersAndLeavesAlsoWhenItsShapesTurnSolidInside) {
    for (const bool turnsSolid : {false, true}) {
        Ear* ear;
        SceneObject* volume = Thing("Volume").Box(4, 4, 4).Trigger().With(ear).Place();
        SceneObject* train = Train(-8, 5);
        // In the second round the shapes start as triggers and turn solid below, while they are
        // inside. That change must bring neither new enters nor early exits.
        for (Collider* collider : train->AllBelow<Collider>()) collider->isTrigger = turnsSolid;
        while (train->Position().z < 0) RunFrames(1);
        EXPECT_EQ(ear->enters, 5);
        for (Collider* collider : train->AllBelow<Collider>()) collider->isTrigger = false;
        // Three seconds at speed 5 carry the train 15 on, past the volume, so each of the five
        // shapes has left once.
        RunFor(3);
        EXPECT_EQ(ear->enters, 5);
        EXPECT_EQ(ear->exits, 5);
        Destroy(volume);
        Destroy(train);
        RunFrames(1);
    }
}

TEST(PhysicsEvents, SwitchingOffOrDestroyingAVolumeIsNoExit) {
    Ear* ear;
    SceneObject* volume = Thing("Volume").Box(4, 4, 4).Trigger().Place();
    Thing("Crate").Box(1, 1, 1).Dynamic().Weightless().With(ear).Place();
    // Each run starts from zero, so the pairs give the enters and exits of the last two frames
    // alone.
    const auto run = [&] {
        ear->enters = ear->exits = 0;
        RunFrames(2);
        return std::pair(ear->enters, ear->exits);
    };
    EXPECT_EQ(run(), std::pair(1, 0));
    volume->Get<Collider>()->SetEnabled(false);
    EXPECT_EQ(run(), std::pair(0, 0));
    // No exit was heard when the volume went off, but the crate inside enters anew once it is
    // back.
    volume->Get<Collider>()->SetEnabled(true);
    EXPECT_EQ(run(), std::pair(1, 0));
    volume->SetActive(false);
    volume->SetActive(true);  // between two steps it counts as well
    EXPECT_EQ(run(), std::pair(1, 0));
    Destroy(volume);
    EXPECT_EQ(run(), std::pair(0, 0));
}

TEST(PhysicsEvents, APropFliesOffWhenItIsReleasedInItsOwnEnterCall) {
    Ear* ear;
    SceneObject* prop = Thing("Prop").Box(1, 1, 1).Trigger().Kinematic().With(ear).Place();
    // The prop is freed, made solid and thrown from within its own enter call, and all three
    // changes must hold for the next step.
    ear->whenEntered = [&](Collider&) {
        prop->Get<Body>()->kinematic = false;
        prop->Get<Collider>()->isTrigger = false;
        prop->Get<Body>()->SetVelocity({0, 10, 0});
    };
    // The foremost waggon reaches to -0.4 and the prop begins at -0.5, so they already overlap by
    // 0.1 when the prop turns solid.
    Train(-2.8f, 5);
    while (ear->enters == 0) RunFrames(1);
    const float height = prop->Position().y;
    RunFrames(1);
    // At speed 10 a step lifts the prop by 0.2. More than half of that must be left despite the
    // overlap.
    EXPECT_GT(prop->Position().y - height, 0.1f);
}

TEST(PhysicsEvents, ContactsReachTheBodyAndTriggersAlsoTheShapesOwnObject) {
    Ear *bodyEar, *shapeEar;
    SceneObject* body = Thing("Body").At(0, 1, 0).Dynamic().With(bodyEar).Place();
    Thing("Shape", body).Box(1, 1, 1).With(shapeEar).Place();
    Ground();
    Thing("Volume").Box(5, 5, 5).Trigger().Place();
    RunFor(1);
    EXPECT_EQ(bodyEar->contactEnters, 1);
    // A contact goes to the object that holds the body and not to the child with the shape,
    // whereas a trigger call reaches both.
    EXPECT_EQ(shapeEar->contactEnters, 0);
    EXPECT_EQ(bodyEar->enters, 1);
    EXPECT_EQ(shapeEar->enters, 1);
}

TEST(PhysicsEvents, AContactTellsTheSpeedBeforeTheBlowFromBothSides) {
    Ear *carEar, *wallEar;
    Thing("Wall").At(0, 0, 5).Box(10, 10, 1).With(wallEar).Place();
    SceneObject* car = Thing("Car").Box(1, 1, 2).Dynamic().Weightless().With(carEar).Place();
    car->Get<Body>()->SetVelocity({0, 0, 20});
    RunFor(1);
    // Each side hears the other's velocity minus its own as it was before the hit: 0 - 20 for the
    // car and 20 - 0 for the wall. The normals point towards the one that hears the call.
    EXPECT_NEAR(carEar->relativeVelocity.z, -20, 0.1f);
    EXPECT_NEAR(wallEar->relativeVelocity.z, 20, 0.1f);
    EXPECT_NEAR(carEar->normal.z, -1, 0.01f);
    EXPECT_NEAR(wallEar->normal.z, 1, 0.01f);
}

TEST(PhysicsEvents, AContactOutlivesSleepAndATimeAsAKinematicBody) {
    Ear* ear;
    Ground();
    SceneObject* crate = Thing("Crate").At(0, 0.5f, 0).Box(1, 1, 1).Dynamic().With(ear).Place();
    RunFor(4);
    EXPECT_TRUE(crate->Get<Body>()->IsSleeping());
    const int stays = ear->contactStays;
    RunFrames(10);
    // Sleep does not silence the contact: each of the ten frames still brings a stay.
    EXPECT_EQ(ear->contactStays, stays + 10);
    crate->Get<Body>()->kinematic = true;
    RunFrames(5);
    crate->Get<Body>()->kinematic = false;
    RunFrames(5);
    // Five frames as a kinematic body on static ground neither end the contact nor start a second
    // one. Only lifting the crate away does.
    EXPECT_EQ(ear->contactEnters, 1);
    EXPECT_EQ(ear->contactExits, 0);
    crate->SetPosition({0, 3, 0});
    RunFrames(2);
    EXPECT_EQ(ear->contactExits, 1);
}

TEST(PhysicsEvents, AnIgnoredPairStaysIgnoredThroughEverySwitch) {
    Ear* ear;
    SceneObject* wall = Thing("Wall").At(0, 0, 30).Box(10, 10, 1).Place();
    SceneObject* ball = Thing("Ball").Box(1, 1, 1).Dynamic().Weightless().With(ear).Place();
    Collider *a = wall->Get<Collider>(), *b = ball->Get<Collider>();
    Collider::IgnorePair(a, b);
    // Changing to a trigger and back, and switching the other shape off and on, must not make the
    // pair forget that it is ignored.
    a->isTrigger = true;
    RunFrames(1);
    a->isTrigger = false;
    b->SetEnabled(false);
    RunFrames(1);
    b->SetEnabled(true);
    // The slow ball would meet the wall at 30 in ordinary steps. The fast one covers 6 units per
    // step, so the check for fast bodies has to respect the ignored pair too.
    for (const float speed : {20.0f, 300.0f}) {
        ball->SetPosition({0, 0, 0});
        ball->Get<Body>()->SetVelocity({0, 0, speed});
        RunFor(2);
        EXPECT_NEAR(ball->Position().z, 2 * speed, 0.1f);
    }
    EXPECT_EQ(ear->enters + ear->contactEnters, 0);

    Collider::IgnorePair(a, b, false);
    // The jump keeps the speed of 300, so the ball flies at the wall again and now has to be
    // stopped by it.
    ball->SetPosition({0, 0, 0});
    RunFor(1);
    EXPECT_LT(ball->Position().z, 30);
    EXPECT_EQ(ear->contactEnters, 1);
}

TEST(PhysicsEvents, LayersThatDoNotCollideNeitherTouchNorNotice) {
    Ear* ear;
    Layers::SetCollide(8, 9, false);
    Thing("Volume").At(0, 1, 0).Box(5, 5, 5).Layer(9).Trigger().Place();
    Thing("Ground").At(0, -5, 0).Box(50, 10, 50).Layer(9).Place();
    SceneObject* crate = Thing("Crate").At(0, 0.5f, 0).Box(1, 1, 1).Layer(8).Dynamic().With(ear).Place();
    RunFor(0.2);
    // Nothing holds the crate, so it has begun to sink into the ground.
    EXPECT_LT(crate->Position().y, 0.4f);
    EXPECT_EQ(ear->enters + ear->contactEnters, 0);
    // The crate is already inside both shapes, so a layer that collides brings an enter and a
    // contact in the next step without any movement.
    crate->layer = 10;
    RunFrames(1);
    EXPECT_EQ(ear->enters, 1);
    EXPECT_EQ(ear->contactEnters, 1);
    crate->layer = 8;  // no longer a pair, but not moved apart
    RunFrames(1);
    EXPECT_EQ(ear->exits + ear->contactExits, 0);
}

TEST(PhysicsEvents, AContactNamesTheShapesThatTouch) {
    struct Names : Component {
        std::string pairs;
        void OnContactEnter(const Contact& contact) override {
            pairs += contact.own->ObjectName() + " on " + contact.other->ObjectName() + ". ";
            EXPECT_EQ(contact.points[0].own, contact.own);
        }
    };
    Ground();
    SceneObject* table = Thing("Table").At(0, 3, 0).Kinematic().Place();
    Thing("Left leaf", table).At(-2, 0, 0).Box(2, 1, 2).Place();
    Thing("Right leaf", table).At(2, 0, 0).Box(2, 1, 2).Place();
    SceneObject* tray = Thing("Tray").At(2, 4.2f, 0).Dynamic().Place();
    // The handle comes first among the shapes but touches nothing. Naming simply the first shape
    // of a body would give the wrong text.
    Thing("Handle", tray).At(0, 1, 0).Box(1, 0.2f, 1).Place();
    Thing("Bottom", tray).Box(1, 0.2f, 1).Place();
    const auto* names = tray->Add<Names>();
    RunFor(1);
    // The tray's lower face is now 0.005 above the ground, clear of the table, so the bottom makes
    // its second contact after a tiny fall.
    tray->SetPosition({2, 0.105f, 9});
    RunFor(1);
    EXPECT_EQ(names->pairs, "Bottom on Right leaf. Bottom on Ground. ");
}
