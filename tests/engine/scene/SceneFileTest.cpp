/*
 * Checks how scene, template and asset files become objects, and how faults in them are reported.
 * The tests provide JSON as resources, load it, run a frame and look at the objects that came out.
 * Car carries fields of many kinds, and the DESCRIBE blocks tie the names in the text to its
 * members. Teller serves as a target for references and wired calls.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/math/Curve.h"
#include "engine/scene/FileValue.h"
#include "engine/scene/Find.h"
#include "engine/scene/MissingComponent.h"
#include "engine/scene/SceneFiles.h"
#include "engine/storage/Resources.h"
#include "tests/engine/scene/Teller.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

enum class Gear { Park, Drive };
ENUM(Gear, Park, Drive);
// One bit each, so that the list ["Front", "Rear"] reads as 1 | 2 = 3.
enum class Lamps { None = 0, Front = 1, Rear = 2 };
FLAGS(Lamps, Front, Rear);

struct Engine {
    // Car owns its motor through a pointer to Engine, so deleting a Turbo that way needs the
    // virtual destructor.
    virtual ~Engine() = default;
    float power = 1;
};
DESCRIBE(Engine) {
    FIELD(power);
}
struct Turbo : Engine {
    float boost = 0;
};
// Naming Engine as the base lets a Turbo in a file take `power` as well as `boost`.
DESCRIBE(Turbo, Engine) {
    FIELD(boost);
}

struct Paint : Asset {
    Color color;
};
DESCRIBE(Paint, engine::Asset) {
    FIELD(color);
}

struct Car : Component {
    Gear gear = Gear::Park;
    Lamps lamps = Lamps::None;
    int doors = 4;
    Quaternion tilt;
    LayerMask ground;
    Color glow;
    Curve torque;
    Gradient fade;
    std::vector<Ref<SceneObject>> wheels;
    Map<std::string, float> weights;
    std::unique_ptr<Engine> motor;
    // Starts filled, so that a null in the file can be seen to empty it.
    std::optional<float> limit = 5;
    engine::Array<int, 2> seats;
    Ref<Paint> paint, ownPaint;
    Ref<Teller> horn, spareHorn, shopHorn;
    SceneEvent<bool> onStop;
    float runState = 0;
    void Show(bool on) { gear = on ? Gear::Drive : Gear::Park; }
    // Takes a number and an object, for calls with several arguments; the length of the name shows
    // that the right object came.
    void Load(int more, Ref<SceneObject> from) { doors += more * int(from->name.Text().size()); }
};
DESCRIBE(Car, engine::Component) {
    FIELDS(gear, lamps, doors, tilt, ground, glow, torque, fade, wheels, weights, motor, limit, seats, paint, ownPaint,
           horn, spareHorn, shopHorn, onStop);
    // Described, but not as a field of files: one that sets runState gets the fault "Car has no
    // field runState".
    FIELD(runState).Copied();
    OPERATIONS(Show, Load);
}

/// What a package adds: objects with a size.
void ReadSize(const FileValue& value, SceneObject& object) {
    float size = 0;
    if (value.Read(size)) object.SetLocalScale({size, size, size});
}
OBJECT_KEY("size", ReadSize);

// Wraps the objects in the scene Test and opens it. The frame is needed because Scenes::Load just
// asks for the scene, which opens in the course of the next frame.
void Load(const std::string& objects) {
    Resources::Provide("Scenes/Test.json", R"({"scene": "Test", "objects": [)" + objects + "]}");
    Scenes::Load("Test");
    RunFrames(1);
}

}  // namespace

TEST(SceneFile, EveryKindOfValue) {
    Resources::Provide("Paints/Red.json", R"({"asset": "Paint", "color": [7, 0, 0]})");
    Resources::Provide("Props/Horn.json", R"({"template": "Horn", "objects": [{"components": [{"type": "Teller"}]}]})");
    // The references take several forms: "#/Wheel" goes down from the car itself, "#Wheel B" seeks
    // a name, "#horns" an id, "#horns[1]" the second Teller there, and "Props/Horn" a template
    // file. One paint comes from a file, the other is written in place.
    Load(R"(
        // a car with everything
        {"name": "Car", "tag": "Player", "layer": "Water", "at": [1, 2, 3], "turn": [0, 90, 0], "size": 2,
         "components": [{"type": "Car", "gear": "Drive", "lamps": ["Front", "Rear"], "doors": 2.0, "tilt": [0, 0, 0, 1],
            "ground": ["Default", "Water"], "glow": [0.5, 7, 0], "torque": [[0, 1], [1, 3, 0, "infinity"], [2, 5]],
            "fade": {"colors": [[0, 0, 0, 0], [1, 1, 1, 1]], "alphas": [[0, 0.5]]}, "wheels": ["#/Wheel", "#Wheel B"],
            "weights": {"empty": 900, "full": 1200}, "motor": {"type": "Turbo", "power": 80, "boost": 2}, "limit": null,
            "seats": [[1, 2, 3], [4, 5, 6]], "paint": "Paints/Red", "ownPaint": {"color": [0, 1, 0, 0.5]},
            "horn": "#horns", "spareHorn": "#horns[1]", "shopHorn": "Props/Horn"}],
         "children": [{"name": "Wheel", "active": false}, {"name": "Wheel B"}]},
        {"name": "Two horns", "id": "horns", "components": [{"type": "Teller"},
                                                           {"type": "Teller", "enabled": false}]})");
    SceneObject* object = FindObject("Car");
    ASSERT_TRUE(object);
    EXPECT_EQ(object->tag, "Player");
    EXPECT_EQ(Layers::Name(object->layer), "Water");
    EXPECT_EQ(object->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(object->Forward(), Vector3::Right);
    EXPECT_EQ(object->LocalScale(), Vector3(2, 2, 2));

    Car* car = object->Get<Car>();
    ASSERT_TRUE(car);
    EXPECT_EQ(car->gear, Gear::Drive);
    EXPECT_EQ(int(car->lamps), 3);
    // 2.0 passes as an int because it has no fraction; 2.5 would be a fault.
    EXPECT_EQ(car->doors, 2);
    EXPECT_EQ(car->ground, Layers::Mask({"Default", "Water"}));
    EXPECT_EQ(car->glow, Color(0.5f, 7, 0, 1));
    // 1.9 lies just before the key at 2, where the value jumps from 3 to 5.
    EXPECT_EQ(car->torque.Evaluate(1.9f), 3) << "an infinite slope holds the value";
    // Halfway from black to white; the single alpha key holds for the whole gradient.
    EXPECT_EQ(car->fade.Evaluate(0.5f), Color(0.5f, 0.5f, 0.5f, 0.5f));
    EXPECT_THAT(car->wheels, ElementsAre(object->Child(0), object->Child(1)));
    EXPECT_EQ(car->weights.At(1).second, 1200);
    EXPECT_EQ(dynamic_cast<Turbo&>(*car->motor).boost, 2);
    EXPECT_FALSE(car->limit);
    // Row first: row 1, column 0 of [[1, 2, 3], [4, 5, 6]] is 4.
    EXPECT_EQ(car->seats(1, 0), 4);
    EXPECT_EQ(car->paint->color.r, 7);
    // The very same asset, not an equal copy, and found by a path in lower case too.
    EXPECT_EQ(car->paint, Resources::Find<Paint>("paints/red"));
    EXPECT_EQ(car->ownPaint->color.a, 0.5f);
    const auto horns = FindObject("Two horns")->GetAll<Teller>();
    EXPECT_EQ(car->horn, horns[0]);
    EXPECT_EQ(car->spareHorn, horns[1]);
    EXPECT_FALSE(horns[1]->IsEnabled());
    // The reference leads to the template itself, which stands in no scene.
    EXPECT_EQ(car->shopHorn->Host()->GetScene(), nullptr);
}

TEST(SceneFile, WiredCallsTakeFixedOrRaisedArguments) {
    // The calls run in this order. Those with "with" take the fixed arguments, Car.Show without it
    // takes the raised `true`, Teller.Call takes none, and the entry on null is passed over.
    Load(R"({"name": "Car", "components": [{"type": "Car", "onStop": [
                {"on": "#Door", "call": "SetActive", "with": false},
                {"on": "#Door", "call": "Teller.Call"},
                {"on": "#", "call": "Car.Load", "with": [2, "#Door"]},
                {"on": null, "call": "SetActive"},
                {"on": "#", "call": "Car.Show"}]}]},
            {"name": "Door", "components": [{"type": "Teller"}]})");
    Car* car = FindFirst<Car>();
    // Empties the story of the callbacks from loading.
    Told();
    car->onStop.Raise(true);
    EXPECT_THAT(Told(), ElementsAre("Door.disable", "Door.call"));
    // 4 doors + 2 * 4 letters of "Door".
    EXPECT_EQ(car->doors, 12);
    EXPECT_EQ(car->gear, Gear::Drive);
}

TEST(SceneFile, APlacedTemplateTakesItsOverlay) {
    Resources::Provide("Cars/Truck.json", R"({"template": "Truck", "objects": [
        {"name": "Truck", "tag": "Big",
         "components": [{"type": "Car", "doors": 2, "horn": "#Cabin", "wheels": ["#Front"]}],
         "children": [{"name": "Cabin", "components": [{"type": "Teller"}]}, {"name": "Front"}]}]})");
    // Overlay entries meet the template's by child name and component type. The Car keeps its 2
    // doors and gets a gear. In the Cabin the first Teller is the template's, now switched off,
    // and the second is new, as are Step and Trailer.
    Load(R"({"template": "Cars/Truck", "name": "Parked", "at": [3, 0, 0],
             "components": [{"type": "Car", "gear": "Drive"}, {"type": "Teller", "door": "#/Cabin/Step"}],
             "children": [{"name": "Cabin", "components": [{"type": "Teller", "enabled": false}, {"type": "Teller"}],
                           "children": [{"name": "Step"}]},
                          {"name": "Trailer"}]},
            {"name": "Driver",
             "components": [{"type": "Car", "spareHorn": "#Parked/Cabin[1]", "wheels": ["#Front"]}]})");
    SceneObject* truck = FindObject("Parked");
    ASSERT_TRUE(truck);
    EXPECT_EQ(truck->tag, "Big");
    EXPECT_EQ(truck->Position(), Vector3(3, 0, 0));
    Car* car = truck->Get<Car>();
    EXPECT_EQ(car->doors, 2);
    EXPECT_EQ(car->gear, Gear::Drive);
    SceneObject* cabin = truck->Child(0);
    EXPECT_EQ(car->horn->Host(), cabin);
    EXPECT_EQ(cabin->GetAll<Teller>().size(), 2u);
    EXPECT_FALSE(cabin->Get<Teller>()->IsEnabled());
    EXPECT_EQ(truck->Get<Teller>()->door, cabin->Child(0));
    EXPECT_EQ(truck->Child(2)->name, "Trailer");
    Car* driver = FindObject("Driver")->Get<Car>();
    // From outside, "#Parked/Cabin[1]" and "#Front" reach into the placed template, even to a
    // component that the overlay added.
    EXPECT_EQ(driver->spareHorn, cabin->GetAll<Teller>()[1]);
    EXPECT_EQ(driver->wheels[0], truck->Child(1));
}

TEST(SceneFile, ASceneMayBeLaidOverAnother) {
    Resources::Provide("Scenes/Town.json", R"({"scene": "Town", "settings": {"sky": "Sky/Day"}, "objects": [
        {"name": "Garage", "children": [{"name": "Door", "components": [{"type": "Car", "doors": 2, "gear": "Drive"}]}]},
        {"name": "Street", "components": [{"type": "Teller", "door": "#Garage/Door"}, {"type": "Car"}]}]})");
    // Names what differs from Town: Garage moves, Door gets 3 doors, Street loses its Car and Sign
    // is new. What it leaves out, such as the gear and the settings, comes from Town.
    Resources::Provide("Scenes/Test.json", R"({"scene": "Test", "over": "Scenes/Town", "objects": [
        {"name": "Garage", "at": [5, 0, 0], "children": [{"name": "Door", "components": [{"type": "Car", "doors": 3}]}]},
        {"name": "Street", "components": [{"type": "Car", "removed": true}]},
        {"name": "Sign", "components": [{"type": "Teller", "door": "#Street"}]}]})");
    Scenes::Load("Test");
    RunFrames(1);

    const SceneObject* door = FindObject("Door");
    // Door has no place of its own, so it stands where Garage does.
    EXPECT_EQ(door->Position(), Vector3(5, 0, 0));
    EXPECT_EQ(door->Get<Car>()->doors, 3);
    EXPECT_EQ(door->Get<Car>()->gear, Gear::Drive);
    EXPECT_EQ(FindObject("Street")->Get<Teller>()->door, door);
    EXPECT_FALSE(FindObject("Street")->Get<Car>());
    EXPECT_EQ(FindObject("Sign")->Get<Teller>()->door, FindObject("Street"));
    EXPECT_THAT(Resources::Find<ObjectFile>("Scenes/Test")->settings, HasSubstr("Sky/Day"));
}

TEST(SceneFile, TemplatesMayReferToEachOtherInCircles) {
    // Car refers to Wreck and Wreck to Car. A loader that had to finish one before it could refer
    // to the other would go round without end.
    Resources::Provide("Cars/Car.json", R"({"template": "Car", "objects": [
        {"name": "Car", "components": [{"type": "Teller", "door": "cars/wreck"}]}]})");
    Resources::Provide("Cars/Wreck.json", R"({"template": "Wreck", "objects": [
        {"name": "Wreck", "components": [{"type": "Teller", "door": "Cars/Car"}]}]})");
    Load(R"({"template": "Cars/Car", "name": "Parked"})");
    auto* car = Resources::Find<SceneObject>("Cars/Car");
    auto* wreck = Resources::Find<SceneObject>("Cars/Wreck");
    ASSERT_TRUE(car && wreck);
    EXPECT_EQ(car->Get<Teller>()->door, wreck);
    EXPECT_EQ(wreck->Get<Teller>()->door, car);

    // Writes into the template object in memory, to see whether the next placing picks it up.
    car->tag = "Written by the game";
    Load(R"({"template": "Cars/Car", "name": "Parked"})");
    EXPECT_EQ(FindObject("Parked")->tag, "") << "scenes place what the file says";
    EXPECT_EQ(FindObject("Parked")->Get<Teller>()->door, wreck);
}

TEST(SceneFile, FaultsAreReportedWithTheirPlaceAndTheRestLoads) {
    Load(R"({"name": "Car", "components": [
                {"type": "Car", "wings": 2, "doors": 2.5, "gear": "Fly", "runState": 1, "horn": "#Nobody",
                 "onStop": [{"on": "#", "call": "Car.Explode"}], "tilt": [0, 0, 0, 1]},
                {"type": "Submarine", "depth": 3}, {"type": "Teller", "removed": true}]},
            {"name": "Twin"}, {"name": "Twin", "components": [{"type": "Teller", "door": "#Twin"}]})");
    // Has looks for a part of a line, so just the first entry spells out the file. The numbers in
    // a path count from 0 within the file's lists: /objects/2 is the second Twin.
    const char* faults[] = {
        "Scenes/Test.json: /objects/0/components/0/wings: Car has no field wings",
        "/objects/0/components/0/doors: this is no int",
        "/objects/0/components/0/gear: this is no Gear",
        "/runState: Car has no field runState",
        "/horn: there is no object #Nobody",
        "/onStop/0: Car has no operation Car.Explode",
        "/objects/0/components/1/type: there is no component Submarine",
        "/objects/0/components/2: there is no such component to remove",
        "/objects/2/components/0/door: several objects answer to #Twin",
    };
    for (const char* fault : faults) EXPECT_TRUE(Journal::Has(fault)) << fault;
    ASSERT_TRUE(FindFirst<Car>());
    // The refused 2.5 leaves the default.
    EXPECT_EQ(FindFirst<Car>()->doors, 4);
    // A component of an unknown type leaves a MissingComponent on the object, which itself still
    // loads.
    EXPECT_TRUE(FindObject("Car")->Get<MissingComponent>());
}

TEST(SceneFile, CheckFindsTheFaultsOfAllFiles) {
    Resources::Provide("Check/Good.json", R"({"asset": "Paint", "color": [1, 1, 1]})");
    Resources::Provide("Check/Typo.json", R"({"asset": "Paint", "colour": [1, 1, 1]})");
    Resources::Provide("Check/Broken.json", "{\"scene\": \"Broken\",\n \"objects\": [}");
    Resources::Provide("Check/Two.json", R"({"template": "Two", "objects": [{"name": "A"}, {"name": "B"}]})");
    // Faults come in the order of the paths, not in that of the Provide calls: Broken, Two, Typo.
    // Good has none.
    EXPECT_THAT(Content::Check("Check"),
                ElementsAre(HasSubstr("Check/Broken.json: parse error at line 2"), HasSubstr("exactly one object"),
                            "Check/Typo.json: /colour: Paint has no field colour"));
}
