/*
 * Draws small scenes into an offscreen device and checks single pixels of the pictures saved from
 * them. Scenery builds the camera and the red box; Pictures adds a device shared by its whole
 * suite. A test changes the scene, runs frames so that the change takes effect, then saves,
 * decodes and samples a picture. The last tests need no scene: they cover the encoding, wrapping
 * and scaling of textures and the reading of meshes from text.
 */
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Light.h"
#include "engine/render/Quality.h"
#include "engine/render/Render.h"
#include "engine/render/ScreenQuads.h"
#include "engine/render/Sprite.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "tests/support/Frames.h"
#include "tests/support/OffscreenDevice.h"

using namespace engine;

namespace {

/// A camera before a red box that fills the middle of the picture.
struct Scenery : testing::Test {
    void SetUp() override {
        Device::facts.screenSize = {90, 160};
        // Must come before Shader::Find("Flat") below. Materials that set no _Color of their own
        // come out white, the default given here.
        Resources::Provide(
            "Shaders/Flat.json",
            R"({"asset": "Shader", "name": "Flat", "program": "unlit", "properties": {"_Color": [1, 1, 1]}})");
        camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->Host()->tag = "MainCamera";
        camera->background = Color::Blue;
        auto* object = SceneObject::Create("Box");
        object->SetPosition({0, 0, 3});
        auto* box = object->Add<MeshRenderer>();
        box->mesh = Mesh::Box();
        Material* red = Make<Material>(Shader::Find("Flat"));
        red->SetColor("_Color", Color::Red);
        box->SetMaterial(red);
    }

    static Texture* SavedPicture() {
        const std::string path = Paths::Root() + "/picture.png";
        EXPECT_TRUE(Render::SavePicture(path));
        return Texture::Decode(Files::Read(path));
    }
    // Takes fractions of the picture from 0 to 1. Scaling by the size minus one keeps 1 on the
    // last pixel instead of past it: in a 90 by 160 picture, 0.5 and 0.5 give column 44 and row
    // 79.
    static Color32 At(const Texture& picture, float x, float y) {
        const int column = int(x * float(picture.Width() - 1)), row = int(y * float(picture.Height() - 1));
        return picture.Pixels()[size_t(row * picture.Width() + column)];
    }

    Camera* camera;
};

// Opens the device once for the suite, since the static member outlives each test. If it did not
// open, the assertion in SetUp ends the test before the scene is built.
struct Pictures : Scenery {
    static void SetUpTestSuite() { device = std::make_unique<OffscreenDevice>(); }
    static void TearDownTestSuite() { device = nullptr; }
    void SetUp() override {
        ASSERT_TRUE(device->isOpen);
        Scenery::SetUp();
    }
    static inline std::unique_ptr<OffscreenDevice> device;
};

constexpr Color32 red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};

}  // namespace

TEST_F(Pictures, ShowABoxBeforeTheBackground) {
    RunFrames(2);
    const Texture* picture = SavedPicture();
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 90);
    EXPECT_EQ(picture->Height(), 160);
    EXPECT_EQ(At(*picture, 0.5f, 0.5f), red);
    EXPECT_EQ(At(*picture, 0, 0), blue);
}

// The red quad is added last and covers everything, yet green wins inside its cut: the layer
// decides the order, not the time of adding. Row 15 lies within the cut's 80 rows, row 143 beyond
// them.
TEST_F(Pictures, ShowTheScreenLayersInOrderAndCut) {
    RunFrames(1);
    ScreenQuads::Add(
        ScreenLayer::Panels,
        {.corners = ScreenQuad::Corners({0, 0, 90, 160}), .color = Color::Green, .cut = Rect{0, 0, 90, 80}});
    ScreenQuads::Add(ScreenLayer::Canvases, {.corners = ScreenQuad::Corners({0, 0, 90, 160}), .color = Color::Red});
    const Texture* picture = SavedPicture();
    EXPECT_EQ(At(*picture, 0.1f, 0.1f), green);
    EXPECT_EQ(At(*picture, 0.1f, 0.9f), red);
    // Quads last for one frame, so after another one the background shows again.
    RunFrames(1);
    EXPECT_EQ(At(*SavedPicture(), 0.1f, 0.1f), blue);
}

TEST_F(Pictures, WhatHidesTheSubjectOpensAroundIt) {
    SceneObject* box = FindFirst<MeshRenderer>()->Host();
    auto* wall = SceneObject::Create("Wall")->Add<MeshRenderer>();
    wall->mesh = Mesh::Box();
    wall->SetMaterial(Make<Material>(Shader::Find("Flat")));
    // Puts the wall between the eye and the box, wide enough to cover both sampled pixels.
    wall->Host()->SetPose({0, 0, 2.42f}, {});
    wall->Host()->SetLocalScale({4, 4, 0.1f});
    const auto middleAndEdge = [] {
        RunFrames(1);
        const Texture* picture = SavedPicture();
        return std::pair(At(*picture, 0.5f, 0.5f), At(*picture, 0.5f, 0.9f));
    };
    constexpr Color32 white{255, 255, 255};
    EXPECT_EQ(middleAndEdge(), std::pair(white, white));
    // With a subject set, the wall opens only around it: the middle shows the box while the pixel
    // near the edge stays white.
    camera->subject = {{0, -0.3f, 3}, 0.8f, {box}};
    EXPECT_EQ(middleAndEdge(), std::pair(red, white));
    // A part of the subject is never opened, even if it stands before the rest.
    camera->subject.parts.push_back(wall->Host());
    EXPECT_EQ(middleAndEdge(), std::pair(white, white));
    camera->subject.parts.pop_back();
    // The hole appears within a frame, but the fading of the whole wall takes time, hence the many
    // frames.
    RunFrames(40);
    EXPECT_NE(middleAndEdge().second, white) << "all of it fades away: it would fill the picture";
    camera->subject.opensThings = false;
    EXPECT_EQ(middleAndEdge().second, white);
    // opensThings is still false here, so this shows that a wall this near goes regardless of it,
    // and within one frame.
    wall->Host()->SetPose({0, 0, 1}, {});
    const auto close = middleAndEdge();
    EXPECT_TRUE(close.first == red && close.second != white) << "close to the eye it is gone at once";
}

TEST_F(Pictures, WhatLiesOnTheSubjectFadesAwayButNoWideWall) {
    SceneObject* box = FindFirst<MeshRenderer>()->Host();
    SceneObject* board = SceneObject::Create("Board");
    board->Add<MeshRenderer>()->mesh = Mesh::Box();
    board->Get<MeshRenderer>()->SetMaterial(Make<Material>(Shader::Find("Flat")));
    board->SetPosition({0, 0, 2.4f});
    camera->subject = {{0, -0.3f, 2.6f}, 0.8f, {box}};
    // Sets the board's width, takes one picture with it in the new size, then lets 60 frames pass
    // so that fading can finish before the pixel is sampled.
    const auto beside = [&](float width) {
        board->SetLocalScale({width, 3, 0.05f});
        RunFrames(1);
        SavedPicture();
        RunFrames(60);
        return At(*SavedPicture(), 0.79f, 0.5f);
    };
    EXPECT_EQ(beside(3), red);
    // Behind the box the board no longer hides the subject, but it stays away for a while: still
    // gone after 40 frames, back after 60. The pixel sampled lies beside the box, so it shows
    // either board or background.
    board->SetPosition({0, 0, 3.9f});
    RunFrames(40);
    EXPECT_EQ(At(*SavedPicture(), 0.5f, 0.75f), blue) << "it may soon be back before him";
    RunFrames(20);
    EXPECT_EQ(At(*SavedPicture(), 0.5f, 0.75f), Color32(255, 255, 255));
    board->SetPosition({0, 0, 2.4f});
    SceneObject* sheep = SceneObject::Create("Sheep");
    // Puts board and head under one parent, so that they count as one thing although each has its
    // own renderer.
    board->SetParent(sheep);
    SceneObject* head = SceneObject::Create("Head");
    head->SetParent(sheep);
    head->Add<MeshRenderer>()->mesh = Mesh::Box();
    head->Get<MeshRenderer>()->SetMaterial(board->Get<MeshRenderer>()->FirstMaterial());
    head->SetPosition({0.85f, 0, 2.4f});
    head->SetLocalScale({0.5f, 3, 0.05f});
    EXPECT_EQ(beside(0.8f), red) << "the head goes with the wool";
    // Width 3 faded above, but 40 is taken for a wall and stays white even after 60 frames.
    EXPECT_EQ(beside(40), Color32(255, 255, 255));
}

TEST_F(Pictures, FillATextureOnRequest) {
    RenderTexture* target = Make<RenderTexture>(32, 16);
    camera->target = target;
    // A disabled camera is not drawn by the frames, so only the explicit Render call can have
    // filled the texture.
    camera->SetEnabled(false);
    camera->Render();
    // Pixels lie row by row: this is row 8, column 16, the middle of the 32 by 16 texture.
    EXPECT_EQ(target->ReadPixels()[8 * 32 + 16], red);
    EXPECT_EQ(target->ReadPixels()[0], blue);
}

TEST_F(Pictures, TheSunThrowsShadowsInHighQuality) {
    // The red box stands in the middle of the view and would cover the ground behind it.
    Destroy(FindFirst<MeshRenderer>()->Host());
    Resources::Provide("Shaders/Matt.json", R"({"asset": "Shader", "name": "Matt", "program": "lit"})");
    const auto add = [](const Vector3& at, const Vector3& scale) {
        auto* box = SceneObject::Create("Box")->Add<MeshRenderer>();
        box->mesh = Mesh::Box();
        box->SetMaterial(Make<Material>(Shader::Find("Matt")));
        box->Host()->SetPosition(at);
        box->Host()->SetLocalScale(scale);
    };
    // The ground's top lies at -1 + 0.1 / 2 = -0.95, the height at which groundAt samples it.
    add({0, -1, 10}, {20, 0.1f, 20});
    add({0, 1, 10}, {2, 1, 2});
    auto* sun = SceneObject::Create("Sun")->Add<Light>();
    // Turned by 90 degrees about x, the sun shines straight down. The raised box, 2 wide, then
    // shades the ground from x -1 to 1, so 0 lies in the shadow and 2 outside it.
    sun->Host()->SetRotation(Quaternion::Euler(90, 0, 0));
    sun->intensity = 0.4f;
    const auto groundAt = [&](float x) {
        RunFrames(1);
        // The viewport position is in the same fractions that At takes, so it can be passed
        // straight on.
        const Vector3 place = camera->WorldToViewport({x, -0.95f, 10});
        return int(At(*SavedPicture(), place.x, place.y).r);
    };
    EXPECT_LT(groundAt(0), groundAt(2) - 40);
    // At the lowest level no shadow is left, and both places must be equally bright, give or take
    // one step of rounding.
    Quality::level = 0;
    EXPECT_NEAR(groundAt(0), groundAt(2), 1);
}

TEST_F(Pictures, WeightsBendAMesh) {
    Destroy(FindFirst<MeshRenderer>()->Host());
    auto* figure = SceneObject::Create("Figure")->Add<FigureRenderer>();
    figure->Host()->SetPosition({0, 0, 3});
    // The second shape moves the triangle's tip, vertex 3, down by 1.5 from y = 1. At weight 100
    // it ends at -0.5, below the middle of the picture, which turns blue; at 50 it ends at 0.25
    // and the middle stays red. The first shape is empty, so index 1 must really pick the second.
    figure->mesh = Mesh::Read("v -1 -1 0\nv 1 -1 0\nv 0 1 0\nf 3 2 1\nshape\nshape\nmove 3 0 -1.5 0\n");
    Material* paint = Make<Material>(Shader::Find("Flat"));
    paint->SetColor("_Color", Color::Red);
    figure->SetMaterial(paint);
    const auto middle = [&] {
        RunFrames(1);
        return At(*SavedPicture(), 0.5f, 0.5f);
    };
    EXPECT_EQ(middle(), red);
    figure->SetShapeWeight(1, 100);
    EXPECT_EQ(middle(), blue);
    figure->SetShapeWeight(1, 50);
    EXPECT_EQ(middle(), red);
}

// Without a device nothing of the scene is drawn: pictures keep their size and are filled with the
// camera's background, even where the box would be.
TEST_F(Scenery, GivesValidPicturesWithoutADevice) {
    RunFrames(1);
    const Texture* picture = SavedPicture();
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 90);
    EXPECT_EQ(At(*picture, 0.5f, 0.5f), blue);

    camera->target = Make<RenderTexture>(32, 16);
    camera->Render();
    EXPECT_EQ(camera->target->ReadPixels(), std::vector<Color32>(32 * 16, blue));
}

TEST(Texture, DecodesWhatItEncodedAndNothingElse) {
    Texture* texture = Make<Texture>(2, 2);
    // The last colour has an alpha of its own, so the round trip below also proves that alpha
    // survives.
    ASSERT_TRUE(texture->SetPixels({red, green, blue, {1, 2, 3, 4}}));
    // The number of colours must match the size: one for four pixels is refused.
    EXPECT_FALSE(texture->SetPixels({red}));
    std::vector<uint8_t> bytes = texture->EncodePng();
    ASSERT_TRUE(Texture::Decode(bytes));
    EXPECT_EQ(Texture::Decode(bytes)->Pixels(), texture->Pixels());

    EXPECT_EQ(Texture::Decode({}), nullptr);
    // Cut-off data gives null instead of a half-filled picture.
    EXPECT_EQ(Texture::Decode(std::span(bytes).first(bytes.size() / 2)), nullptr);
    // Decode takes at most 8192 pixels of width; encoding has no such limit, which lets the test
    // make the oversized picture.
    EXPECT_EQ(Texture::Decode(Make<Texture>(8193, 1)->EncodePng()), nullptr);
    EXPECT_TRUE(Texture::Decode(Make<Texture>(8192, 1)->EncodePng()));
    // Spoils the PNG signature, while all the rest stays intact.
    bytes[0] = 'x';
    EXPECT_EQ(Texture::Decode(bytes), nullptr);
}

// The same picture wraps differently depending on the type it is asked for as: clamped for a
// sprite, repeated for a plain texture.
TEST(Texture, RepeatsUnlessItIsASprites) {
    const std::vector<uint8_t> png = Make<Texture>(1, 1)->EncodePng();
    Resources::Provide("Pictures/Tile.png", {png.begin(), png.end()});
    const Sprite* sprite = Resources::Find<Sprite>("Pictures/Tile");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->texture->wrap, TextureWrap::Clamp);
    EXPECT_EQ(Resources::Find<Texture>("Pictures/Tile")->wrap, TextureWrap::Repeat);
}

TEST(Texture, ScalesBilinearly) {
    Texture* texture = Make<Texture>(2, 1);
    texture->SetPixels({{0, 0, 0}, {200, 100, 0}});
    EXPECT_EQ(texture->Scaled(2, 1)->Pixels(), texture->Pixels());
    // Target pixel x is read at x * 2 / 4, so pixel 1 falls at 0.5, halfway between the two
    // colours. Sampling from pixel centres would give a quarter of the way, 50 and 25, instead.
    EXPECT_EQ(texture->Scaled(4, 1)->Pixels()[1], Color32(100, 50, 0));
}

TEST(Mesh, ReadsWavefrontTextAsMirrored) {
    Mesh* mesh =
        Mesh::Read("v 0 0 0\nv 1 0 0\nv 1 1 0\nv 0 1 0\nvt 0 0\nusemtl a\nf 1/1 2/1 3/1 4/1\nusemtl b\nf -1 -2 9\n");
    ASSERT_TRUE(mesh);
    // The face under b names vertex 9 of 4 and is dropped, and with it the part that would have
    // been empty. The four-cornered face becomes two triangles, six corners in all.
    ASSERT_EQ(mesh->parts.size(), 1u);
    EXPECT_EQ(mesh->parts[0].triangles.size(), 6u);
    // x changes its sign on reading, so a square from 0 to 1 is centred at -0.5.
    EXPECT_EQ(mesh->Bounds().center, Vector3(-0.5f, 0.5f, 0));
    // Counter-clockwise toward +z in the file: the face still looks that way.
    EXPECT_EQ(mesh->normals[0], Vector3::Forward);
    EXPECT_EQ(Mesh::Read("no mesh"), nullptr);

    // Corners with commas are new vertices, in hundredths and as steps from the vertex added last:
    // 100,0,0 then 0,100,0 leads to (1, 1, 0), stored as (-1, 1, 0). Negative single numbers count
    // back from the end: of four vertices, -2 is index 2 and -3 index 1. The final step starts
    // from the last new vertex (0, 1, 0), not from the corner before it, and gives (0.5, 0.5, 0)
    // before mirroring.
    Mesh* inSteps = Mesh::Read("f 0,0,0 100,0,0 0,100,0 -100,0,0\nf -2 -3 50,-50,0");
    ASSERT_TRUE(inSteps);
    EXPECT_EQ(inSteps->vertices, (std::vector<Vector3>{{}, {-1, 0, 0}, {-1, 1, 0}, {0, 1, 0}, {-0.5f, 0.5f, 0}}));
    // Two corners of each triangle are swapped to make up for the mirrored x: the last face names
    // 2, 1, 4 and is stored as 2, 4, 1.
    EXPECT_EQ(inSteps->parts[0].triangles, (std::vector<uint32_t>{0, 2, 1, 0, 3, 2, 2, 4, 1}));
}
