/*
 * Builds a flat slingshot scene in code on top of the main scene and plays it with fed finger
 * events. The cars are made before the sling, since the sling takes their pointers when it is
 * placed. Pull and then LetGo perform a shot; Stretch and BandEnd read what the sling shows
 * meanwhile. Places are given in level coordinates and turned into pixels through the main camera.
 */
#pragma once
#include "engine/input/Input.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/render/Camera.h"
#include "engine/render/Text3D.h"
#include "engine/render/effects/Line.h"
#include "engine/ui/UiText.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/camera_2d/CameraMove2D.h"
#include "game/vehicles/slingshot/StartSlingshotButton.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"

/// Something flat: a box, standing still or with a body of its own.
inline engine::SceneObject* Box2D(const char* name, engine::Vector2 place, engine::Vector2 size,
                                  const char* layer = "Default", engine::SceneObject* parent = nullptr) {
    auto* object = engine::SceneObject::Create(name, parent);
    object->layer = engine::Layers::Number(layer);
    // This is a place in the world even under a parent, which is why a car's body repeats the
    // place of its carrier.
    object->SetPosition(place);
    object->Add<engine::BoxCollider2D>()->size = size;
    return object;
}

/// The side-view camera, 30 metres before the game.
inline CameraMove2D* CameraRig2D() {
    auto* rig = engine::SceneObject::Create("Rig");
    auto* eye = engine::SceneObject::Create("Eye", rig);
    eye->tag = "MainCamera";
    // The same 30 metres as cameraDistance0 below; change both together.
    eye->SetLocalPosition({0, 0, -30});
    eye->Add<engine::Camera>();
    // The settings are filled in by the callback that Placed receives, here and for the sling and
    // its hint.
    return Placed<CameraMove2D>(rig, [](CameraMove2D& camera) {
        camera.cameraDistance0 = {0, 0, -30};
        camera.cameraDistance1 = {0, 0, -60};
        camera.minBounds0 = camera.minBounds1 = {-100, -100};
        camera.maxBounds = {1000, 100};
        camera.maxDeltaSpeedMagnitude = 8;
        camera.camDistanceSensitivity = 0.02f;
    });
}

/// The main scene of the slingshot edition with a sling 10 metres above level ground, whose cars wait beside it.
struct SlingshotLevel {
    static constexpr engine::Vector2 Rest{0, 10};  ///< of the band

    CameraMove2D* camera;
    SlingshotController* sling;
    std::vector<CarSlingshotController*> cars;
    StartSlingshotButton* hint;

    explicit SlingshotLevel(int carCount, MultiProject::MultiProjectTypeEnum edition = Edition08) {
        MainScene{
            .edition = edition,
            .components = R"({"type": "LiveOpsManager", "liveOpsType": "Slingshot2D", "missionsParameters": [{}]})"}
            .Open();
        // Edition08 plays as the ordinary game, any other edition as a live event. This is set
        // once the main scene is open.
        GameManager::liveOps = edition != Edition08;
        // The manager comes with the main scene's components, so this cannot move above Open.
        Missions().missionTxt = engine::SceneObject::Create("Mission")->Add<engine::UiText>();
        camera = CameraRig2D();
        // Centred at -5 and 10 high, the ground has its top at y = 0, and so Rest at y = 10 lies
        // 10 metres above it. It reaches from x = -2000 to 2000.
        Box2D("Ground", {0, -5}, {4000, 10}, "ground2D");
        for (int i = 0; i < carCount; ++i) cars.push_back(Car());
        sling = PlaceSling();
        // Raised by hand after the cars and the sling exist, so that listeners find the level
        // complete.
        LevelSelectController::LevelLoadedEvent.Raise("Level01", true, {});
        RunFrames(2);
    }

    static LiveOpsManager& Missions() { return *LiveOpsManager::Instance(); }

    /// The finger takes the band to a place in the level and stays there.
    void Pull(engine::Vector2 place) const {
        engine::Input::Feed(engine::InputEvent::Press(0, Finger(place)));
        // The sling's handler is called directly, so the press need not hit anything on the
        // screen.
        sling->OnSlingshotDown();
        for (int i = 0; i < 3; ++i) {
            // The pixel is worked out anew for each frame: if the camera moves meanwhile, the same
            // place in the level falls on another pixel.
            engine::Input::Feed(engine::InputEvent::Move(0, Finger(place)));
            RunFrames(1);
        }
    }
    void LetGo() const {
        engine::Input::Feed(engine::InputEvent::Release(0));
        sling->OnSlingshotUp();
        RunFrames(1);
    }
    std::string Stretch() const { return sling->slingshotTxt->text; }
    // The second point of the line, which exists from the start because PlaceSling gives the line
    // two points, both at Rest.
    engine::Vector2 BandEnd() const { return sling->line->points[1].XY(); }

private:
    static engine::Vector2 Finger(engine::Vector2 place) { return engine::Camera::Main()->WorldToScreen(place).XY(); }

    static CarSlingshotController* Car() {
        auto* carrier = engine::SceneObject::Create("Car");
        // The carrier is switched off before its parts are added, and nothing in this struct
        // switches it on.
        carrier->SetActive(false);
        carrier->SetPosition({-60, 2, 0});
        engine::SceneObject* car = Box2D("Body", {-60, 2}, {3, 1}, "car2D", carrier);
        car->Add<engine::Body2D>()->mass = 50;
        auto* controller = car->Add<CarSlingshotController>();
        controller->frontwheel = AddWheel(*car, 1);
        controller->backwheel = AddWheel(*car, -1);
        // Front wheel first, then back. Each collider sits on a child of the wheel's body, hence
        // the search below it.
        for (const auto& joint : {controller->frontwheel, controller->backwheel})
            controller->wheelColliders.push_back(joint->connectedBody->Below<engine::CircleCollider2D>());
        return controller;
    }

    static engine::WheelJoint2D* AddWheel(engine::SceneObject& car, float x) {
        // The wheel hangs on the carrier, beside the car's body and not under it, so the joint is
        // what holds the two together.
        auto* wheel = engine::SceneObject::Create("Wheel", car.Parent());
        wheel->SetPosition(car.Position() + engine::Vector3(x, -0.6f));
        auto* shape = engine::SceneObject::Create("Shape", wheel);
        shape->layer = car.layer;
        shape->Add<engine::CircleCollider2D>()->radius = 0.4f;
        auto* joint = car.Add<engine::WheelJoint2D>();
        joint->connectedBody = wheel->Add<engine::Body2D>();
        // The anchor repeats the wheel's offset from the body. For x = 1 and a body at (-60, 2)
        // the wheel sits at (-59, 1.4), and with a radius of 0.4 its lowest point is at y = 1.
        joint->anchor = {x, -0.6f};
        return joint;
    }

    SlingshotController* PlaceSling() {
        auto* object = engine::SceneObject::Create("Sling");
        object->SetPosition(Rest);
        auto* pouch = engine::SceneObject::Create("Pouch", object);
        auto* seat = engine::SceneObject::Create("Seat", pouch);
        seat->SetLocalAngles({0, -90, 0});  // the pouch looks where the car is to fly
        // Must be placed before the sling, whose settings below take the pointer.
        hint = Placed<StartSlingshotButton>(engine::SceneObject::Create("Hint"),
                                            [](StartSlingshotButton& button) { button.targetAlpha = 0.8f; });
        return Placed<SlingshotController>(object, [&](SlingshotController& all) {
            all.line = object->Add<engine::Line>();
            all.line->points = {Rest, Rest};
            all.slingshotHandle = pouch;
            all.carParent = seat;
            all.startSlingshotButton = hint;
            all.slingshotTxt = engine::SceneObject::Create("Stretch")->Add<engine::Text3D>();
            all.slingshotForce = 100000;
            for (CarSlingshotController* car : cars) all.cars.emplace_back(car);
        });
    }
};
