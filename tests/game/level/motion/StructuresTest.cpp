/*
 * Checks parts of a building that react to bodies in their volumes: gates that open, hinged leaves
 * that swing, rooms whose walls come loose, and props that ride on stairs. A Visitor is put into
 * the volume at the origin for a while and taken out again, and its layer, tag and components
 * decide whether the structure answers. The stairs also depend on the static
 * GameManager::inGameplay, which the test therefore sets at the start of each round.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/level/motion/GateController.h"
#include "game/level/motion/HingeRotate.h"
#include "game/level/motion/ParentToStairsControler.h"
#include "game/level/motion/RoomController.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/VehicleLayers.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// Something that goes into volumes at the origin and out again.
struct Visitor {
    // Waits 50 m off, clear of the volumes, and without weight, so it does not fall while it
    // waits.
    SceneObject* object = Thing("Visitor").At(0, 0, 50).Box(1, 1, 1).Dynamic().Weightless().Place();

    void ComeFor(double seconds) const {
        object->Get<Body>()->SetPosition({});
        RunFor(seconds);
        object->Get<Body>()->SetPosition({0, 0, 50});
        // Time for the volume to notice the exit before the caller checks or comes again.
        RunFor(0.1);
    }
};

float YawOf(const SceneObject* leaf) {
    // Signed around 0, so a leaf at 350 degrees reads -10 and can be compared with limits on both
    // sides.
    return AngleDifference(0, leaf->LocalAngles().y);
}

}  // namespace

TEST(Gates, OpenForSolidThings) {
    const int car = VehicleLayers::CarLayerValue();
    // The MainCamera tag shuts a body out even on the car layer. dontCloseAfterPlayer holds the
    // gate after the car layer alone: a prop at such a gate still sees it close.
    const struct {
        const char* name;
        int layer;
        std::string tag;
        bool staysOpen;       ///< once the player was there
        float opened, later;  ///< degrees after 2 s inside and 3 s later
    } cases[] = {
        {"the vehicle", car, "", false, 90, 0},
        {"a prop", 0, "", false, 90, 0},
        {"a camera on the vehicle", car, "MainCamera", false, 0, 0},
        {"the vehicle at a gate that stays open", car, "", true, 90, 90},
        {"a prop at a gate that stays open", 0, "", true, 90, 0},
    };
    for (const auto& visit : cases) {
        GateController* gate;
        SceneObject* volume = Thing("Gate").Box(4, 4, 4).Trigger().With(gate).Place();
        gate->door = SceneObject::Create("Door");
        gate->dontCloseAfterPlayer = visit.staysOpen;
        const Visitor visitor;
        visitor.object->layer = visit.layer;
        visitor.object->tag = visit.tag;
        RunFor(0.5);
        visitor.ComeFor(2);
        EXPECT_NEAR(YawOf(gate->door), visit.opened, 1) << visit.name;
        RunFor(3);
        EXPECT_NEAR(YawOf(gate->door), visit.later, 1) << visit.name;
        // The next case uses the same spot at the origin, so both must be gone by then; the frame
        // lets the destruction take effect.
        Destroy(volume);
        Destroy(visitor.object);
        RunFrames(1);
    }
}

TEST(Hinges, SwingBetweenTheirLimits) {
    auto* hinge = SceneObject::Create("Leaf")->Add<HingeRotate>();
    // The names run against the signs: MaxTiltAngle bounds the negative side and MinTiltAngle the
    // positive one, so 10 and 30 give a swing from -10 to 30.
    hinge->MaxTiltAngle = 10;
    hinge->MinTiltAngle = 30;
    float lowest = 0, highest = 0;
    for (int i = 0; i < 200; ++i) {
        RunFrames(1);
        lowest = std::min(lowest, YawOf(hinge->Host()));
        highest = std::max(highest, YawOf(hinge->Host()));
    }
    EXPECT_NEAR(lowest, -10, 0.01f);
    EXPECT_NEAR(highest, 30, 0.01f);
}

TEST(Hinges, RestUntilPushed) {
    HingeRotate* hinge;
    Thing("Leaf").Box(4, 4, 4).Trigger().With(hinge).Place();
    hinge->onlyOnTriggerEnter = true;
    const Visitor visitor;
    RunFor(0.2);
    visitor.ComeFor(0.2);
    EXPECT_EQ(YawOf(hinge->Host()), 0) << "it pushes nothing";
    // A body moves the leaf through this component, so the visit is made once without it and once
    // with it.
    visitor.object->Add<AffectOnKinematicRigids>();
    visitor.ComeFor(0.1);
    EXPECT_NE(YawOf(hinge->Host()), 0);
    RunFor(0.5);
    EXPECT_FALSE(hinge->IsEnabled()) << "it has settled";
}

TEST(Rooms, FallWhenEntered) {
    RoomController *room, *neighbour = SceneObject::Create("Neighbour")->Add<RoomController>();
    // Its own object serves as the parent, so the neighbour has a valid but empty set of walls.
    neighbour->wallParent = neighbour->Host();
    Thing("Room").Box(4, 4, 4).With(room).Place();
    room->wallParent = SceneObject::Create("Walls");
    // At x = 20 the wall is out of the visitor's reach, so its release must come from the room.
    const SceneObject* wall = Thing("Wall", room->wallParent).At(20, 0, 0).Box(1, 1, 1).Kinematic().Place();
    room->disableRooms = {neighbour};
    const Visitor visitor;
    RunFor(0.2);
    visitor.ComeFor(0.1);
    EXPECT_TRUE(wall->Get<Body>()->kinematic);
    visitor.object->Add<AffectOnKinematicRigids>();
    visitor.ComeFor(0.1);
    EXPECT_FALSE(wall->Get<Body>()->kinematic);
    EXPECT_FALSE(neighbour->IsEnabled());
}

TEST(Stairs, CarryTheirPropsDuringTheRun) {
    // Two things end the ride: the run stops, or something on the car layer hits the prop while
    // the run goes on.
    for (const bool isHit : {false, true}) {
        GameManager::inGameplay = false;
        // Lies at y = -1 between the prop and the stairs at -2, so the nearest thing below is not
        // the parent to take.
        Thing("Floor").At(0, -1, 0).Box(2, 0.1f, 2).Place();
        SceneObject* flight = Thing("Flight").Kinematic().Place();  // it moves all its steps
        SceneObject* stairs = Thing("schodki (2)").At(0, -2, 0).Box(2, 0.1f, 2).Place();
        stairs->SetParent(flight);
        ParentToStairsControler* rider;
        const SceneObject* prop = Thing("Suitcase").Box(1, 1, 1).Trigger().Kinematic().With(rider).Place();
        rider->raycastPoint = rider->Host();
        RunFor(0.1);
        EXPECT_EQ(prop->Parent(), nullptr);
        GameManager::inGameplay = true;
        RunFor(0.1);
        EXPECT_EQ(prop->Parent(), stairs);
        if (isHit) {
            const Visitor car;
            car.object->layer = VehicleLayers::CarLayerValue();
            car.ComeFor(0.1);
        } else {
            GameManager::inGameplay = false;
            RunFor(0.1);
        }
        EXPECT_EQ(prop->Parent(), nullptr) << isHit;
        // Changing parents must leave the prop where it stood in the world.
        EXPECT_EQ(prop->Position(), Vector3()) << isHit;
        Destroy(flight);
        Destroy(rider->Host());
        RunFrames(1);
    }
}
