/*
 * Checks how cameras map world points to pixels and back, which camera counts as the main one, and
 * how a mesh renderer's bounds follow its object. The conversion test sends one point through a
 * table of camera setups and expects the same relations in each. No frames are run, so results
 * have to follow from the current pose and settings at once.
 */
#include "engine/render/Camera.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/render/MeshRenderer.h"

using namespace engine;

namespace {

// Moved and turned about three axes, so that a swapped axis or a forgotten offset shows in the
// results.
Camera* PlaceCamera() {
    SceneObject* object = SceneObject::Create("Camera");
    object->SetPose({3, 2, -8}, Quaternion::Euler(10, 20, 5));
    return object->Add<Camera>();
}

void ExpectNear(const Vector3& a, const Vector3& b, float distance) {
    EXPECT_LT(Distance(a, b), distance) << a.x << " " << a.y << " " << a.z;
}

}  // namespace

TEST(Camera, ConvertsToTheScreenAndBack) {
    struct Case {
        const char* name;
        // A plain function pointer, so the lambdas in the table cannot capture anything; what they
        // need comes in through the camera.
        void (*setUp)(Camera& camera);
    };
    const Case cases[] = {
        {"perspective", [](Camera&) {}},
        {"orthographic", [](Camera& camera) { camera.orthographic = true; }},
        {"mirrored",
         [](Camera& camera) {
             Matrix4 mirror;
             mirror.m[0][0] = -1;
             // The mirror is applied before the projection, so it flips x in the camera's space.
             // This relies on a new matrix being the identity.
             camera.SetProjection(camera.Projection() * mirror);
         }},
        {"lower half of the screen",
         [](Camera& camera) {
             camera.viewport = {0, 0, 1, 0.5f};
         }},
        {"pushed half off the screen",
         [](Camera& camera) {
             camera.viewport = {0, 0.5f, 1, 1};
             // The area asked for reaches from 0.5 to 1.5 of the height, and only the part on the
             // screen counts, which is half of it.
             EXPECT_EQ(camera.PixelHeight(), RoundToInt(Device::facts.screenSize.y / 2));
         }},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        Camera* camera = PlaceCamera();
        one.setUp(*camera);
        const Vector3 point = camera->Position() + camera->Rotation() * Vector3(0.4f, -0.7f, 12);
        const Vector3 screen = camera->WorldToScreen(point);
        // The third screen coordinate is the depth along the view direction in world units, not a
        // value between 0 and 1. ScreenToWorld needs it to find the point again.
        EXPECT_NEAR(screen.z, 12, 1e-4);
        ExpectNear(camera->ScreenToWorld(screen), point, 1e-3f);
        const Ray ray = camera->ScreenRay(screen.XY());
        // With a direction of length 1, the length of the cross product is the point's distance
        // from the ray's line.
        EXPECT_LT(Cross(point - ray.origin, ray.direction).Length(), 1e-3f);
        const Vector3 ahead = camera->WorldToScreen(camera->Position() + camera->Host()->Forward() * 5);
        // What lies straight ahead appears in the middle of the visible area, also when the image
        // is mirrored or the area cut. Depth is left out of the comparison.
        ExpectNear({ahead.x, ahead.y}, Vector3(camera->PixelArea().Center()), 0.1f);
    }
}

TEST(Camera, PutsRightAndUpWhereTheyBelong) {
    Camera* camera = SceneObject::Create("Camera")->Add<Camera>();
    // At the origin and unturned, the camera looks along positive z, so x and y of the point go
    // right and up.
    const Vector3 screen = camera->WorldToScreen({1, 2, 10});
    EXPECT_GT(screen.x, Device::facts.screenSize.x / 2);
    EXPECT_GT(screen.y, Device::facts.screenSize.y / 2);
    // Behind the camera z is negative, and the plain division turns both sides round.
    const Vector3 behind = camera->WorldToScreen({1, 2, -10});
    EXPECT_FLOAT_EQ(behind.z, -10);
    EXPECT_LT(behind.x, Device::facts.screenSize.x / 2);
    EXPECT_LT(behind.y, Device::facts.screenSize.y / 2);
}

TEST(Camera, MainIsTheOldestOneThatIsOn) {
    EXPECT_EQ(Camera::Main(), nullptr);
    Camera* first = PlaceCamera();
    Camera* second = PlaceCamera();
    // Two cameras exist, but neither counts as the main one without the tag.
    EXPECT_EQ(Camera::Main(), nullptr);
    first->Host()->tag = second->Host()->tag = "MainCamera";
    EXPECT_EQ(Camera::Main(), first);
    first->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), second);
    // Switching off the object takes its camera out just as disabling the component does.
    second->Host()->SetActive(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

TEST(MeshRenderer, BoundsFollowTheObjectAtOnce) {
    SceneObject* object = SceneObject::Create("Box");
    auto* box = object->Add<MeshRenderer>();
    object->SetPosition({1, 2, 3});
    // Without a mesh the bounds have no size.
    ExpectNear(box->WorldBounds().Size(), {}, 1e-6f);
    box->mesh = Mesh::Box();
    object->SetLocalScale({2, 1, 2});
    object->SetRotation(Quaternion::Euler(0, 45, 0));
    ExpectNear(box->WorldBounds().center, {1, 2, 3}, 1e-5f);
    // The base of 2 by 2, turned by 45 degrees, is as wide as its diagonal, 2 * 1.414 = 2.83; the
    // height stays 1.
    ExpectNear(box->WorldBounds().Size(), {2 * std::sqrt(2.0f), 1, 2 * std::sqrt(2.0f)}, 1e-4f);
}
