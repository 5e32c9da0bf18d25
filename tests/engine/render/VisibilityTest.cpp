/*
 * Checks what renderers and cameras report about the frames that were run. Boxes are placed in
 * view, behind the cameras or on a masked layer, and IsVisible and OnInvisible must agree with
 * that. The camera test counts the copies its image filters cause in a frame. Nothing is known
 * before a frame has run, so each test runs frames before it asks.
 */
#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Render.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct Listener : Component {
    int lost = 0;
    void OnInvisible() override { ++lost; }
};

// Hands the image on by a plain copy, so each run of the filter can be counted in
// Render::Copies().
struct ImageFilter : Component {
    void OnImage(RenderTexture* source, RenderTexture* target) override { Render::Copy(source, target); }
};

MeshRenderer* PlaceBox(const Vector3& position) {
    SceneObject* object = SceneObject::Create("Box");
    object->SetPosition(position);
    auto* box = object->Add<MeshRenderer>();
    box->mesh = Mesh::Box();
    return box;
}

}  // namespace

TEST(Visibility, TellsOnceWhenTheLastCameraLosesSight) {
    SceneObject::Create("Left")->Add<Camera>();
    SceneObject::Create("Right")->Add<Camera>();
    MeshRenderer* leaving = PlaceBox({0, 0, 5});
    MeshRenderer* hidden = PlaceBox({0, 0, 5});
    auto* leavingListener = leaving->Host()->Add<Listener>();
    auto* hiddenListener = hidden->Host()->Add<Listener>();
    EXPECT_FALSE(leaving->IsVisible());
    RunFrames(2);
    EXPECT_TRUE(leaving->IsVisible());
    EXPECT_EQ(leavingListener->lost, 0);

    // Moves behind both cameras. Two of them lose it and three frames pass, yet the listener may
    // hear of it only once.
    leaving->SetPosition({0, 0, -5});
    // Hiding the object makes it invisible too, but its listener is not told.
    hidden->Host()->SetActive(false);
    RunFrames(3);
    EXPECT_FALSE(leaving->IsVisible());
    EXPECT_FALSE(hidden->IsVisible());
    EXPECT_EQ(leavingListener->lost, 1);
    EXPECT_EQ(hiddenListener->lost, 0);
}

TEST(Visibility, AnswersTheFirstQuestionForTheLastFrame) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    MeshRenderer* seen = PlaceBox({0, 0, 5});
    MeshRenderer* otherLayer = PlaceBox({0, 0, 5});
    otherLayer->Host()->layer = 9;
    // Clears bit 9 of the mask, so this camera passes over the box on layer 9.
    camera->layers.bits = ~(1u << 9);
    RunFrames(1);
    // Nobody asked before the frame ran, and the answer must still be right for it.
    EXPECT_TRUE(seen->IsVisible());
    EXPECT_FALSE(otherLayer->IsVisible());
    // A box placed just now was in no frame yet, so it is not visible, although it stands in view.
    EXPECT_FALSE(PlaceBox({0, 0, 5})->IsVisible());
}

TEST(Camera, PassesItsImageOnOnceAFrame) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->Host()->Add<ImageFilter>();
    camera->Host()->Add<ImageFilter>()->SetEnabled(false);
    RunFrames(2);
    // Two frames ran, but the list holds one copy: it covers the last frame only, and the disabled
    // filter adds none.
    ASSERT_EQ(Render::Copies().size(), 1u);
    EXPECT_EQ(Render::Copies()[0].source->Width(), camera->PixelWidth());
    camera->SetEnabled(false);
    RunFrames(1);
    EXPECT_TRUE(Render::Copies().empty());
}
