/*
 * Tests small helper components for vehicles and levels one at a time, each in a scene with just
 * the objects it needs. Many steps call a trigger method or raise an event directly, and time runs
 * only where physics or a delay is involved. A small listener records what an event reports, and a
 * helper lists which children of an object are switched on. Objects whose component acts on
 * activation are built inactive and switched on when they are complete.
 */
#include <gmock/gmock.h>

#include "engine/storage/Resources.h"
#include "game/vehicles/car/DetachTrailer.h"
#include "game/vehicles/car/DrawedRampController.h"
#include "game/vehicles/car/EnableAllColliders.h"
#include "game/vehicles/car/EnableObjectsByProbability.h"
#include "game/vehicles/car/EnableRandomChild.h"
#include "game/vehicles/car/RigidEventSender.h"
#include "game/vehicles/car/RolledObjectHelper.h"
#include "game/vehicles/car/RollerTrigger.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "tests/support/Edition.h"
#include "tests/support/Run.h"

using namespace engine;

namespace {

// Keeps the names in order of arrival, so a test can check the sequence and the number of calls
// along with the names.
struct Ear : Component {
    std::vector<std::string> heard;
    void Hear(Collider* collider) { heard.push_back(collider->ObjectName()); }
};

// Returns the indices in ascending order and goes by each child's own flag, so an inactive parent
// doesn't hide them from the result.
std::vector<int> ShownChildren(const SceneObject& object) {
    std::vector<int> shown;
    for (int i = 0; i < object.ChildCount(); ++i)
        if (object.Child(i)->IsActiveSelf()) shown.push_back(i);
    return shown;
}

}  // namespace

// One contact has to yield two reports, first the collider that was hit and then the vehicle's
// own. With sending switched off the same fall must yield none.
TEST(ContactRelay, NamesBothCollidersWhileAllowed) {
    for (const bool isAllowed : {true, false}) {
        SceneObject* vehicle = Thing("Vehicle").At(0, 1, 0).Dynamic().Place();
        Thing("Door", vehicle).Box(1, 1, 1);
        Thing("Floor").Box(5, 1, 5);
        auto* ear = vehicle->Add<Ear>();
        vehicle->Add<RigidEventSender>()->OnCollisionEnterEvent.Subscribe(ear, &Ear::Hear);
        // The switch is static, so it applies to every sender and is set anew in each pass.
        RigidEventSender::AllowSendEvents = isAllowed;
        RunFor(0.5);
        EXPECT_EQ(ear->heard, isAllowed ? std::vector<std::string>({"Floor", "Door"}) : std::vector<std::string>());
        Destroy(vehicle);
    }
}

// The roller ignores props until afterJump is set, then flattens the small one for a while and
// leaves the large one alone. Losing a listed wheel switches the roller off.
TEST(Roller, SquashesSmallPropsAfterTheJump) {
    PlayEdition(Edition01);
    RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
    car->carDamageController = SceneObject::Create("Damage", car->Host())->Add<CarDamageController>();
    auto* roller = Thing("Roller", car->Host()).Place()->Add<RollerTrigger>();
    roller->disableOnWheelDetach = {"Front left"};
    SceneObject* small = Thing("Small").At(0, 2, 0).Box(3, 2, 3).Dynamic().Place();
    SceneObject* large = Thing("Large").At(9, 2, 0).Box(5, 2, 3).Dynamic().Place();
    // Enters both props by hand, so the result depends on their size and the jump flag, not on
    // where they stand.
    const auto roll = [&] {
        for (SceneObject* prop : {small, large}) roller->OnTriggerEnter(*prop->Get<Collider>());
    };
    roll();
    EXPECT_FALSE(small->Get<Body>()->kinematic);
    car->afterJump = true;
    roll();
    EXPECT_TRUE(small->Get<Body>()->kinematic);
    EXPECT_NEAR(small->WorldScale().y, 0.15f, 0.001f);
    // The prop shrinks towards its lower end. It stood at 2 with a scale of 1, which puts that end
    // at 2 - 0.5 = 1.5, and with a scale of 0.15 the centre comes to 1.5 + 0.075 = 1.575.
    EXPECT_NEAR(small->Position().y, 1.5f + 0.5f * 0.15f, 0.001f);
    EXPECT_FALSE(large->Get<Body>()->kinematic);

    // Three seconds later the prop must be an ordinary body again, moved by physics and solid.
    RunFor(3);
    EXPECT_FALSE(small->Get<Body>()->kinematic);
    EXPECT_FALSE(small->Get<Collider>()->isTrigger);

    // The rear wheel isn't in disableOnWheelDetach, so its loss must leave the roller on.
    car->carDamageController->WheelDetachEvent.Raise("Rear left");
    EXPECT_TRUE(roller->Host()->IsActive());
    car->carDamageController->WheelDetachEvent.Raise("Front left");
    EXPECT_FALSE(roller->Host()->IsActive());
}

// The load has to take over the vehicle's speed when it is released. No frame runs between the
// event and the checks, so the release must be complete when Raise returns.
TEST(Cargo, FliesOnWithTheVehicleAndStaysKnownWhileItLives) {
    PlayEdition(Edition01);
    RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
    const auto load = [&](const char* name) {
        SceneObject* group = SceneObject::Create(name, car->Host());
        Thing("Barrel", group).At(0, 3, 0).Box(1, 1, 1).Dynamic();
        group->Add<EnableAllColliders>();
        return group;
    };
    SceneObject *first = load("First"), *second = load("Second");
    const Collider* barrel = first->Child(0)->Get<Collider>();
    Destroy(second);
    RunFrames(1);
    EXPECT_TRUE(EnableAllColliders::IsContainsCollider(barrel));

    // Drag and frozen axes are cleared so that the vehicle can really have the 20 along z that the
    // load is compared with.
    car->rigid->drag = 0;
    car->rigid->frozen = Freeze::None;
    car->rigid->SetVelocity({0, 0, 20});
    RearWheelDrive::AdditionalEvents::OnCarJumpEvent.Raise();
    EXPECT_EQ(first->Parent(), nullptr);
    EXPECT_FALSE(first->Child(0)->Get<Body>()->kinematic);
    // 16 to 24 is the vehicle's 20 with a fifth of tolerance either way.
    EXPECT_THAT(first->Child(0)->Get<Body>()->Velocity().z, testing::AllOf(testing::Ge(16), testing::Le(24)));
}

TEST(Cargo, ComesLooseWhenTheNoseTipsAndFallsApartAfterTheJump) {
    PlayEdition(Edition01);
    RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
    SceneObject* group = SceneObject::Create("Cargo", car->Host());
    // The group is inactive while it is put together, so the list of stacks is filled before the
    // component becomes active.
    group->SetActive(false);
    SceneObject* stack = Thing("Stack", group).At(0, 3, 0).Dynamic().Place();
    SceneObject* log = Thing("Log", stack).Box(1, 1, 1).Place();
    group->Add<EnableAllColliders>()->parentWithCustomKinematicsAfterJump = {stack};
    group->SetActive(true);
    car->Host()->SetAngles({300, 0, 0});
    RunFrames(1);
    EXPECT_EQ(group->Parent(), car->Host());
    RearWheelDrive::AdditionalEvents::OnParametersSetEvent.Raise();
    RunFrames(1);
    EXPECT_EQ(group->Parent(), nullptr);

    RearWheelDrive::AdditionalEvents::OnCarJumpEvent.Raise();
    RunFor(1.4);
    EXPECT_EQ(log->Parent(), stack);
    // Taken while the stack still has its body, since that body is gone after the break.
    const float speed = stack->Get<Body>()->Velocity().y;
    RunFor(0.12);
    // Must stop the test on failure: the log was created without a body, and the next lines use
    // the one it gets on coming loose.
    ASSERT_EQ(log->Parent(), nullptr);
    EXPECT_FLOAT_EQ(log->Get<Body>()->mass, 50);
    // The log leaves with 1.1 times the stack's speed. The margin of 2 allows for the change
    // during the 0.12 seconds between the two readings.
    EXPECT_NEAR(log->Get<Body>()->Velocity().y, speed * 1.1f, 2);
    EXPECT_EQ(stack->Get<Body>(), nullptr);
}

// The delay depends on the edition. For Edition01 it must fall between 0.95 and 1.05 seconds, for
// Edition16 between 1.45 and 2.55.
TEST(Trailer, ComesOffAMomentAfterTheJump) {
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        double holds, isOff;
    } cases[] = {{Edition01, 0.95, 1.05}, {Edition16, 1.45, 2.55}};
    for (const auto& one : cases) {
        World::StartAfresh();
        Clock::ByHand();
        PlayEdition(one.edition);
        SceneObject* truck = SceneObject::Create("Truck");
        SceneObject* trailer = Thing("Trailer", truck).Box(2, 2, 6).Kinematic().Place();
        trailer->Add<DetachTrailer>();
        JumpTrigger::OnJumpEvent.Raise();
        RunFor(one.holds);
        EXPECT_EQ(trailer->Parent(), truck);
        // Runs just the difference, as the time up to the first check has already passed.
        RunFor(one.isOff - one.holds);
        EXPECT_EQ(trailer->Parent(), nullptr);
    }
}

// Child 0 is bypassed and stays on, while the choice goes through 1, 2, 3 and wraps round to 1.
TEST(LevelDressing, ShowsChildrenInTurnOrAddsThemUp) {
    SceneObject* spot = SceneObject::Create("Spot");
    for (int i = 0; i < 4; ++i) SceneObject::Create("Choice", spot);
    auto* choice = spot->Add<EnableRandomChild>();
    choice->shuffleOnlyManually = choice->enableSequentially = choice->bypassFirstChild = true;
    for (const int expected : {1, 2, 3, 1}) {
        choice->EnableRandom();
        EXPECT_EQ(ShownChildren(*spot), (std::vector{0, expected}));
    }
    // The four calls above ended at child 1, so a double run takes the next two, 2 and 3, and
    // shows them together.
    choice->runCount = 2;
    choice->EnableRandom();
    EXPECT_EQ(ShownChildren(*spot), (std::vector{0, 2, 3}));
}

// Three spots offer the same three names, and each must end up with a different one. Their order
// is left to chance, so it isn't checked.
TEST(LevelDressing, NeverShowsTheSameObjectAtTwoSpots) {
    std::vector<std::string> shown;
    const auto fill = [&] {
        SceneObject* spot = SceneObject::Create("Spot");
        // The component must not choose before its list is complete, so the spot is switched on
        // after the loop.
        spot->SetActive(false);
        auto* filler = spot->Add<EnableObjectsByProbability>();
        filler->ensureUniqueObjectNameByKey = true;
        filler->uniqueKeyMode = EnableObjectsByProbability::UniqueKeyMode::GameObjectName;
        for (const char* name : {"Truck", "Bus", "Van"}) {
            SceneObject* object = SceneObject::Create(name, spot);
            object->SetActive(false);
            filler->objects.push_back({.gameObject = object});
        }
        spot->SetActive(true);
        // Child 0 is taken to be the chosen object, which relies on the others no longer standing
        // before it after activation.
        shown.push_back(spot->Child(0)->name);
        return spot;
    };
    fill(), fill();
    SceneObject* last = fill();
    EXPECT_THAT(shown, testing::UnorderedElementsAre("Truck", "Bus", "Van"));

    // Destroying a spot frees its name. The other two are still taken, so the fourth spot can get
    // only the name that the third one had.
    Destroy(last);
    RunFrames(1);
    fill();
    EXPECT_EQ(shown[3], shown[2]);
}

// The entry with the weight of 1000 is the one that matches the path passed in, so it has to be
// passed over in favour of the lighter one.
TEST(LevelDressing, LoadsATemplateUnlikeThePlayersVehicle) {
    Resources::Provide("Cars/Opponents/Truck/Red.json", R"({"template": "Red", "objects": [{"name": "Red"}]})");
    auto* filler = SceneObject::Create("Spot")->Add<EnableObjectsByProbability>();
    filler->dontLoadObjectLikePlayer = true;
    filler->objects = {{.prefabPath = "Bus", .probability = 1000}, {.prefabPath = "Truck\\Red"}};
    // The key is the full resource path in lower case, with the backslash turned into a slash and
    // without the file extension.
    EXPECT_EQ(filler->GetUniqueKey(filler->objects[1]), "cars/opponents/truck/red");
    filler->LoadObject("Bus");
    ASSERT_EQ(filler->Host()->ChildCount(), 1);
    EXPECT_TRUE(filler->Host()->Child(0)->IsActive());
}

TEST(DrawnRamp, TiltsItsPiecesAndMovesTheTakeOffBehindThem) {
    SceneObject* first = SceneObject::Create("Ramp");
    SceneObject* part = first;
    // Nests the pieces, each 10 beyond its parent along z. After the loop part is the third and
    // last piece.
    for (int i = 1; i < 3; ++i) {
        part = SceneObject::Create("Ramp", part);
        part->SetLocalPosition({0, 0, 10});
    }
    SceneObject* takeOff = SceneObject::Create("TakeOff");
    takeOff->SetLocalScale({1, 1, 2});
    auto* ramp = first->Add<DrawedRampController>();
    ramp->partsCount = 3;
    ramp->jumpTriggerTrans = takeOff;

    // The second piece is tilted by 30, which reads back as 330 because a rise is a negative angle
    // about x. The third has no drawn value and must be hidden, even though a 45 follows it.
    ramp->InitRamp({0, 30, DrawedRampController::Undrawn, 45});
    EXPECT_TRUE(first->Child(0)->IsActiveSelf());
    EXPECT_FALSE(part->IsActiveSelf());
    EXPECT_NEAR(first->Child(0)->Angles().x, 330, 0.01f);
    // The take-off has to end up at z 16, beyond the second piece at z 10, which is the last one
    // still shown.
    EXPECT_NEAR(takeOff->Position().z, 10 + 1 + 5, 0.01f);
}
