/*
 * Moves background objects through small components that work independently of one another. Some
 * compute their pose from the level time, so it depends on the clock and not on the frame rate;
 * others add a step scaled by the frame time. The two steered tilts share one clamped method in
 * their base class and differ in axis and input. ScrollUV_Clouds finds its material in Init, which
 * other components may call before its OnStart.
 */
#include "game/level/scenery/Decoration.h"

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/SceneLook.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

namespace {

float SceneTime() {
    return float(Clock::LevelTime());
}

}  // namespace

void SelfDestruct::OnStart() {
    if (selfdestruct_in != 0) DestroyAfter(Host(), selfdestruct_in);
}

void DynamicSky::OnUpdate() {
    ShaderValues& look = SceneLook::Current().values;
    if (sky2d) {
        look.Set("_SkyShaderUvZ", double(SceneTime() * 0.01f * ssgUvRotateSpeed));
    } else {
        // The offset (1, 1) is swung around a circle, so the picture drifts in a ring and comes
        // back. Its y part goes into the shader's Z value.
        const Quaternion turn = Quaternion::AxisAngle(Vector3::Forward, SceneTime() * ssgUvRotateSpeed);
        const Vector3 shift = turn * Vector3(1, 1, 0) * ssgUvRotateDistance;
        look.Set("_SkyShaderUvX", double(shift.x));
        look.Set("_SkyShaderUvZ", double(shift.y));
    }
    // The sky follows in x and z but keeps its own height.
    if (player) SetPosition({player->Position().x, Position().y, player->Position().z});
}

void AutoController::OnUpdate() {
    Host()->TurnAround({}, Vector3::Up, speed * Clock::FrameTime());
    // The pitch swings from 15 to -15 degrees in 20 seconds and back in another 20. The heading is
    // read after TurnAround, so the orbit's turn is kept.
    Host()->SetAngles({1.5f * (10 - PingPong(SceneTime(), 20)), Host()->Angles().y, 0});
}

void AutoController::OnLateUpdate() {
    if (camRig) camRig->SetPosition(Position());
    if (!smog) return;
    const Vector3 place = smog->Position();
    // The ray starts 2 above the smog, so ground slightly higher than it is still found. With no
    // hit within 100 the smog keeps its height.
    if (const auto ground = Physics::Ray(place + Vector3::Up * 2, -Host()->Up(), 100))
        smog->SetPosition({place.x, ground->point.y, place.z});
}

void For2DRot::OnUpdate() {
    // Swings between -11.4 and 11.4 degrees, 12 seconds each way.
    Host()->SetAngles({1.9f * (PingPong(SceneTime(), 12) - 6), Host()->Angles().y, 0});
}

void Rotation::OnCreate() {
    start = Host()->Angles();
}

void Rotation::OnLateUpdate() {
    // Runs from speed * length / 2 to its negative and back: 0.5 and 40 give 10 to -10 degrees. At
    // time 0 the object is therefore already tilted away from its start angles.
    const auto rock = [](float speed, float length) { return speed * (length / 2 - PingPong(SceneTime(), length)); };
    const Vector3 turn(rock(rotSpeedX, rotLengthX), SceneTime() * rotSpeedY, rock(rotSpeedZ, rotLengthZ));
    Host()->SetAngles(start + turn);
}

void Lighthouse::OnLateUpdate() {
    Host()->Turn(Vector3::Up, 40 * Clock::FrameTime());
}

void Rotateobject::OnStart() {
    Host()->Turn(Vector3::Up, Random::Shared().Range(0.0f, 360.0f));
}
void Rotateobject::OnUpdate() {
    Host()->Turn(Vector3::Up, speed * Clock::FrameTime());
}

void SteeredTilt::OnStart() {
    start = current = Host()->LocalAngles();
}

// Adds to the stored angle instead of reading it back from the object, so the limits don't depend
// on how the engine reports angles. With a start of 0 and both limits 20, the angle stays within
// -20 to 20, and full input at 30 degrees per second gets there in two thirds of a second.
void SteeredTilt::Tilt(float Vector3::*axis, float input) {
    const float turn = input * Clock::FrameTime() * tiltSpeed;
    const float wanted = current.*axis + (invertMovement ? turn : -turn);
    current.*axis = Clamp(wanted, start.*axis - MaxTiltAngle, start.*axis + MinTiltAngle);
    Host()->SetLocalAngles(current);
}

void RotateAngleY::OnUpdate() {
    Tilt(&Vector3::y, InputWrapper::GetAxis("Horizontal"));
}

void RotateAngleZ::OnUpdate() {
    Tilt(&Vector3::z, InputWrapper::GetAxis("Vertical"));
}

void ScrollUV_Clouds::Init() {
    auto* renderer = Get<Renderer>();
    // A material found earlier is kept, which makes repeated calls harmless.
    if (mat || !renderer) return;
    const auto& materials = useSharedMaterial ? renderer->Materials() : renderer->OwnMaterials();
    // An index out of range leaves mat empty, and OnStart then switches the component off.
    if (materialIndex >= 0 && materialIndex < int(materials.size())) mat = materials[materialIndex];
}

void ScrollUV_Clouds::OnStart() {
    Init();
    if (!mat) SetEnabled(false);
}

void ScrollUV_Clouds::OnPhysicsStep() {
    if (!scroll || !mat) return;
    // Taken from the whole level time, so after a pause in scrolling the texture continues where
    // the clock puts it, not where it stopped.
    const Vector2 offset = Vector2(horizontalScrollSpeed, verticalScrollSpeed) * SceneTime();
    mat->SetOffset(scrollOnlyNormalTexture ? "_BumpMap" : "_MainTex", offset);
}

DESCRIBE(SelfDestruct, Component) {
    FIELDS(selfdestruct_in);
}
DESCRIBE(DynamicSky, Component) {
    FIELDS(ssgUvRotateSpeed, ssgUvRotateDistance, player, sky2d);
}
// The registered name differs from the class name in one letter; typing a Latin C there would make
// it another name.
DESCRIBE_AS("AutoСontroller", AutoController, Component) {
    FIELDS(speed, camRig, smog);
}  // with a Cyrillic Es
DESCRIBE(For2DRot, Component) {}
DESCRIBE(Rotation, Component) {
    FIELDS(rotSpeedX, rotLengthX, rotSpeedY, rotSpeedZ, rotLengthZ);
}
DESCRIBE(Lighthouse, Component) {}
DESCRIBE(Rotateobject, Component) {
    FIELDS(speed);
}
DESCRIBE(SteeredTilt, Component) {
    FIELDS(MaxTiltAngle, MinTiltAngle, tiltSpeed, invertMovement);
}
DESCRIBE(RotateAngleY, SteeredTilt) {}
DESCRIBE(RotateAngleZ, SteeredTilt) {}
DESCRIBE(ScrollUV_Clouds, Component) {
    FIELDS(materialIndex, useSharedMaterial, horizontalScrollSpeed, verticalScrollSpeed, scrollOnlyNormalTexture,
           scroll);
    OPERATIONS(DoActivateTrigger);
}
