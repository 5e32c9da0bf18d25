/*
 * Checks the two inspector panels, which show the scene's objects as nested sections and let a
 * tester edit their components. The basic panel builds its controls from a component's described
 * fields and operations; the other looks up a panel declared for the component's type. The types
 * in Trial supply a component with different kinds of field and a second camera panel. Tests open
 * sections by title from the outside in, then change a control and read the component, or the
 * other way round.
 */
#include "sdk/tester_menu/inspector/InspectorFoldout.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Journal.h"
#include "engine/render/Camera.h"
#include "sdk/tester_menu/inspector/ComponentFoldoutAttribute.h"
#include "sdk/tester_menu/inspector/ComponentFoldouts.h"
#include "tests/sdk/tester_menu/FilledPanel.h"

using namespace engine;
using namespace Quorvane::TesterGUI::Inspector;

namespace Trial {

// One field for each treatment: numbers become sliders, the vector a plain text, and the private
// one must not appear.
struct Motor : Component {
    float power = 1;
    float torque = 5;
    int gear = 1;
    bool isRunning = true;
    Vector2 place{1, 2};
    int secret = 0;

    void Stop() { isRunning = false; }
    void Break() { throw std::runtime_error("no oil"); }
};

DESCRIBE(Motor, Component) {
    FIELDS(power);
    // The declared range sets the slider's ends; power, which has none, gets an upper end of 1.
    FIELD(torque).Range(2, 8);
    FIELDS(gear, isRunning, place);
    FIELD(secret).Private();
    OPERATIONS(Stop, Break);
}

/// Takes the place of the inspector's own panel.
struct OwnCameraPanel : CameraFoldout {
    // Calls the base as well, so the usual camera sliders follow the extra label.
    void FillComponent(Quorvane::TesterGUI::IElementFactory& factory, Object& component) override {
        factory.AddLabel("Own panel");
        CameraFoldout::FillComponent(factory, component);
    }
};

DESCRIBE(OwnCameraPanel, CameraFoldout) {
    // Claims the Camera type, which already has a panel. This one is used, and the duplicate is
    // noted in the journal.
    MARK(ComponentFoldoutAttribute{&typeid(Camera)});
}

}  // namespace Trial

/// Opens sections one after another, each below the last one.
template <class Panel>
static std::shared_ptr<panels::Foldout> Open(const Panel& panel, std::initializer_list<const char*> titles) {
    std::shared_ptr<panels::Foldout> section;
    for (const char* title : titles) {
        // Looks inside the section opened last, or in the whole panel for the first title. A
        // section fills when it is opened, so each must be opened before the next can be found.
        section = Panel::template FindIn<panels::Foldout>(section ? *section : *panel.factory.Content(), title);
        if (!section) throw std::runtime_error(std::string("no section ") + title);
        section->SetValue(true);
    }
    return section;
}

using Basic = FilledPanel<BasicInspectorFoldout>;
using Declared = FilledPanel<InspectorFoldout>;

TEST(Inspector, GrowsLevelByLevel) {
    SceneObject* level = SceneObject::Create("Level");
    SceneObject* ramp = SceneObject::Create("Ramp", level);
    const Basic panel;
    // The title counts the children, while an object without any, such as "Ramp ", ends in a
    // space.
    const auto section = Open(panel, {"Level (1)"});
    EXPECT_EQ(section->Count(), 3) << "active, components, children";
    section->SetValue(false);
    section->SetValue(true);
    EXPECT_EQ(section->Count(), 3) << "built once";

    const auto child = Open(panel, {"Level (1)", "[Children (1)]", "Ramp "});
    child->Find<panels::Toggle>("", "toggleNested")->SetValue(false);
    // The toggle acts on the child alone; its parent stays active.
    EXPECT_FALSE(ramp->IsActiveSelf());
    EXPECT_TRUE(level->IsActiveSelf());

    Scenes::Create("Garage");
    // A new panel is built after the second scene exists, and the scenes then become sections of
    // their own.
    const Basic both;
    EXPECT_TRUE(Open(both, {"Garage"})) << "several scenes have sections of their own";
}

TEST(Inspector, EditsWhateverAComponentShows) {
    auto* motor = SceneObject::Create("Car")->Add<Trial::Motor>();
    const Basic panel;
    const auto section = Open(panel, {"Car ", "[Components (2)]", "[Motor]"});
    const auto slider = [&](const char* field) { return Basic::FindIn<panels::Slider>(*section, field); };
    EXPECT_EQ(slider("power")->High(), 1);
    EXPECT_EQ(slider("torque")->Low(), 2);
    EXPECT_EQ(slider("torque")->High(), 8);
    EXPECT_EQ(motor->torque, 5) << "looking changes nothing";
    slider("torque")->SetValue(6.5f);
    EXPECT_EQ(motor->torque, 6.5f);
    // The upper end has to be raised before a value of 3.9 can be set. The field is an int, so it
    // takes 3.
    slider("gear")->SetHigh(5);
    slider("gear")->SetValue(3.9f);
    EXPECT_EQ(motor->gear, 3);
    EXPECT_TRUE(Basic::FindIn<panels::Label>(*section, "place: (1, 2)"));
    EXPECT_FALSE(slider("secret"));

    // Raises the click event directly, which needs no layout or position on screen.
    const auto press = [&](const char* method) { Basic::FindIn<panels::Button>(*section, method)->clicked.Raise(); };
    press("Stop");
    EXPECT_FALSE(motor->isRunning);
    press("Break");
    // The exception from Break has to be caught before it reaches the event, which would otherwise
    // report a failed handler.
    EXPECT_FALSE(Journal::Has("event handler")) << "a failing method is no error of the menu";

    Destroy(motor->Host());
    RunFrames(1);
    // The controls outlive their component. Using them now must neither throw nor reach the
    // destroyed object, so nothing is read from it here.
    slider("torque")->SetValue(3);
    press("Stop");
}

TEST(Inspector, ShowsComponentsByTheirDeclaredPanels) {
    SceneObject* object = SceneObject::Create("View");
    // Set before the panel is built, because the slider's range is worked out from the position
    // found then.
    object->SetLocalPosition({0, 10, 0});
    auto* camera = object->Add<Camera>();
    object->Add<AudioSource>();
    const Declared panel;
    const auto components = Open(panel, {"View ", "[Components (3)]"});
    // A component without a declared panel still gets a line that says so.
    EXPECT_TRUE(Declared::FindIn<panels::Label>(*components, "[AudioSource] Component foldout not declared"));
    EXPECT_TRUE(Declared::FindIn<panels::Label>(*components, "Own panel"));
    EXPECT_TRUE(Journal::Has("InspectorFoldout duplicate foldout for component Camera (defined in "));

    const auto slider = [&](const char* title) { return Declared::FindIn<panels::Slider>(*components, title); };
    EXPECT_EQ(slider("Fov")->High(), 360);
    EXPECT_EQ(slider("Fov")->Value(), 60);
    slider("Fov")->SetValue(90);
    EXPECT_EQ(camera->fieldOfView, 90);

    EXPECT_EQ(slider("Scale X")->Low(), 0.5f);
    // The range follows the current value: a scale of 1 may go from half to double, and a position
    // of 10 up to 12.
    EXPECT_EQ(slider("Scale X")->High(), 2);
    EXPECT_EQ(slider("Pos Y")->High(), 12);
    slider("Pos Y")->SetValue(8.5f);
    // Moving one axis leaves the other two as they were.
    EXPECT_EQ(object->LocalPosition(), Vector3(0, 8.5f, 0));
}
