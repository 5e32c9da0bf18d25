/*
 * Checks how a rectangle's anchors, offset and size work together with its parent, its scene
 * object's position and the canvas's scale. Most values are read straight after a write, with no
 * frame between, so they must be up to date at once. The extra size is what a rectangle has beyond
 * the span of its anchors: negative for a child smaller than its stretched area. The canvas tests
 * change the device's screen size and convert between pixels and a rectangle's own coordinates.
 */
#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/storage/Resources.h"
#include "tests/support/Screen.h"

using namespace engine;

TEST(UiRect, StretchedChildFollowsItsParentAtOnce) {
    Screen screen;
    UiRect* parent = Element("Parent", screen).Size(400, 100);
    Element child("Child", parent->Host());
    child.Full().At(7, 3);
    UiRect* rect = child;
    rect->SetExtraSize({-20, 0});

    parent->SetWidth(900);
    // The width is the parent's 900 less 20, and the height follows the parent in full.
    EXPECT_EQ(rect->Size(), Vector2(880, 100));
    EXPECT_EQ(rect->AnchorOffset(), Vector2(7, 3));

    rect->SetSize({300, 50});
    // Setting the size of a stretched child changes only the extra part: 300 - 900 and 50 - 100.
    EXPECT_EQ(rect->ExtraSize(), Vector2(-600, -50));
}

TEST(UiRect, WrittenLocalPositionStaysToTheBit) {
    Screen screen;
    UiRect* parent = Element("Parent", screen).Size(333.3f, 777.7f);
    UiRect* rect = Element("Child", parent->Host());
    // Anchors and parent sizes with awkward fractions would show any rounding if the position were
    // worked out again from the offset.
    rect->SetAnchors({0.1f, 0.7f}, {0.3f, 0.9f});
    const Vector3 written(0.1f, 123.456789f, -1.7f);
    rect->Host()->SetLocalPosition(written);
    RunFrames(2);
    const Vector3 read = rect->Host()->LocalPosition();
    // Compared field by field, so no tolerance can hide a difference.
    EXPECT_TRUE(read.x == written.x && read.y == written.y && read.z == written.z);

    const Vector2 offset = rect->AnchorOffset();
    parent->SetSize({1000, 1000});
    // Once the parent changes, the offset is what stays and the local position is derived from it
    // anew.
    EXPECT_EQ(rect->AnchorOffset(), offset);
    EXPECT_NE(rect->Host()->LocalPosition(), written);
}

TEST(UiRect, ReparentingKeepsPlaceAndSizeOrTheAnchoredValues) {
    Screen screen;
    UiRect* small = Element("Small", screen).Size(200, 200).At(-300, 0);
    UiRect* large = Element("Large", screen).Size(600, 600).At(200, 0);
    Element element("Moved", small->Host());
    UiRect* rect = element.Full();
    const Vector3 place = rect->Position();

    // By default the place and size on the screen are kept. Under the parent of 600 the stretched
    // child then needs 200 - 600 = -400 extra, and an offset of -300 - 200 = -500.
    rect->Host()->SetParent(large->Host());
    EXPECT_EQ(rect->Size(), Vector2(200, 200));
    EXPECT_EQ(rect->Position(), place);

    rect->Host()->SetParent(small->Host(), Keep::Local);
    // Keep::Local carries these very numbers over to the small parent, so this time the place and
    // size on the screen change instead.
    EXPECT_EQ(rect->ExtraSize(), Vector2(-400, -400));
    EXPECT_EQ(rect->AnchorOffset(), Vector2(-500, 0));
}

TEST(UiRect, AddedAtRunTimeItKeepsTheLocalPose) {
    Screen screen;
    SceneObject* object = SceneObject::Create("Plain", screen);
    object->SetLocalPosition({10, 20, 30});
    // The rectangle takes over the pose the object had, including its depth of 30, instead of
    // jumping to its anchors.
    object->Add<UiRect>();
    EXPECT_EQ(object->LocalPosition(), Vector3(10, 20, 30));
}

TEST(UiRect, ACopyKeepsItsPlaceAndSize) {
    Screen screen;
    Element element("Card", screen);
    UiRect* rect = element.Size(120, 40).At(5, 6);
    UiRect* twin = Copy(rect, screen);
    EXPECT_EQ(twin->Size(), Vector2(120, 40));
    EXPECT_EQ(twin->AnchorOffset(), Vector2(5, 6));
    EXPECT_EQ(twin->Position(), rect->Position());
}

TEST(UiRect, StandsInSceneFilesInPlaceOfThePosition) {
    // An empty rect gives the default of 100 x 100. The bar is anchored along the whole upper
    // edge, so its width is 1080 - 80, and its pivot, the middle of its top side, lies 20 below
    // 1920.
    Resources::Provide("Scenes/Menu.json", R"({"scene": "Menu", "objects": [
        {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
            {"name": "Plain", "rect": {}},
            {"name": "Bar", "rect": {"min": [0, 1], "max": [1, 1], "pivot": [0.5, 1], "at": [0, -20], "size": [-80, 60]}}
        ]}]})");
    Scenes::Load("Menu");
    RunFrames(1);
    EXPECT_EQ(FindObject("Plain")->Get<UiRect>()->Size(), Vector2(100, 100));
    const auto* bar = FindObject("Bar")->Get<UiRect>();
    EXPECT_EQ(bar->Size(), Vector2(1000, 60));
    EXPECT_EQ(bar->Position(), Vector3(540, 1900, 0));
}

TEST(Canvas, FollowsTheScreen) {
    Screen screen({2160, 3840});
    UiRect* element = Element("Centre", screen);
    UiRect* whole = Element("Whole", screen).Full();
    EXPECT_EQ(screen.canvas->Area()->Size(), Vector2(1080, 1920));
    // Positions are in pixels while sizes are in canvas units: twice the screen gives the same
    // size but a doubled position.
    EXPECT_EQ(element->Position(), Vector3(1080, 1920, 0));

    Device::facts.screenSize = {1440, 2960};
    // No frame has run since the screen changed, so the canvas must notice it when asked.
    EXPECT_TRUE(whole->ContainsScreen({0, 2960}) && whole->ContainsScreen({1440, 0}));
    EXPECT_FALSE(whole->ContainsScreen({-1, 100}));

    Device::facts.screenSize = {1080, 2400};
    // The width gives scale 1 and the height 1.25. The smaller is used, so the canvas is never
    // less than 1080 x 1920 units.
    EXPECT_EQ(screen.canvas->Area()->Size(), Vector2(1080, 2400));
    EXPECT_EQ(element->Position(), Vector3(540, 1200, 0));

    Device::facts.screenSize = {1440, 1920};
    EXPECT_EQ(screen.canvas->Area()->Size(), Vector2(1440, 1920)) << "a tablet's: nothing sticks out at the top";

    Device::facts.screenSize = {1080, 2400};
    // Now the height alone decides: the scale is 2400 / 1920 = 1.25, and 1080 / 1.25 = 864.
    screen.canvas->fit = 1;
    EXPECT_EQ(screen.canvas->Area()->Size(), Vector2(864, 1920));
}

TEST(Canvas, FromATemplateFillsTheOneAbove) {
    Resources::Provide("Ui/Popup.json", R"({"template": "Popup", "objects": [
        {"name": "Popup", "rect": {"min": [0, 0], "max": [1, 1], "size": [0, 0]}, "components": [{"type": "Canvas"}]}]})");
    Resources::Provide("Scenes/Menu.json", R"({"scene": "Menu", "objects": [
        {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [{"template": "Ui/Popup", "name": "Popup"}]}]})");
    // Half size, so a scale applied a second time by the inner canvas would show in its size or
    // its own scale.
    Device::facts.screenSize = {540, 960};
    Scenes::Load("Menu");
    RunFrames(1);
    const auto* popup = FindObject("Popup")->Get<UiRect>();
    EXPECT_EQ(popup->Size(), Vector2(1080, 1920));
    // The outer canvas has scaled already; the nested one only fills it.
    EXPECT_EQ(popup->Host()->LocalScale(), Vector3::One);
}

TEST(Canvas, ScreenPointsThereAndBack) {
    Screen screen({1080, 1920});
    SceneObject* eye = SceneObject::Create("Camera");
    eye->tag = "MainCamera";
    eye->Add<Camera>();
    eye->SetPose({3, 2, -5}, Quaternion::Euler(10, 20, 0));
    Element element("Turned", screen);
    UiRect* rect = element.Size(300, 200).At(100, -50);
    // Turning and scaling happen about the pivot, so its pixel stays the same while the way back
    // has to undo both.
    rect->Host()->SetLocalAngles({0, 0, 30});
    rect->Host()->SetLocalScale({1.5f, 0.5f, 1});

    for (CanvasSpace space : {CanvasSpace::Screen, CanvasSpace::Camera, CanvasSpace::World}) {
        screen.canvas->space = space;
        if (space == CanvasSpace::World) {
            // Five units in front of the camera, and scaled down so that 1080 units are 2.16 wide.
            screen.canvas->Host()->SetPose({3, 2, 0}, Quaternion::Euler(0, 10, 0));
            screen.canvas->Host()->SetLocalScale({0.002f, 0.002f, 0.002f});
        }
        const Vector2 pixel = rect->ToScreen();
        Vector2 own;
        ASSERT_TRUE(rect->FromScreen(pixel, own)) << NameOf(space);
        // ToScreen gives the pivot's pixel, which is the origin of the rectangle's own
        // coordinates, so the way back must end near zero.
        EXPECT_LT(own.Length(), 0.05f) << NameOf(space);
        EXPECT_TRUE(rect->ContainsScreen(pixel));
        if (space != CanvasSpace::World) {
            // The centre (540, 960) plus the offset (100, -50). In world space the pixel depends
            // on the camera, so no fixed value is expected there.
            EXPECT_LT(Distance(pixel, Vector2(640, 910)), 0.1f) << NameOf(space);
        }
    }
    SceneObject* lost = SceneObject::Create("No canvas");
    Vector2 own;
    // Without a canvas there is no way to convert, which is reported as false.
    EXPECT_FALSE(lost->Add<UiRect>()->FromScreen({1, 1}, own));
}
