/*
 * Provides the built-in panels for cameras and for the pose of scene objects, and registers them
 * for their classes. Sliders start at the present value, and their handlers write straight to the
 * object while its Ref still holds. The marks at the end are what InspectorFoldout reads to choose
 * a panel.
 */
#include "sdk/tester_menu/inspector/ComponentFoldouts.h"

#include "engine/core/Describe.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "sdk/tester_menu/inspector/ComponentFoldoutAttribute.h"

using namespace engine;

namespace Quorvane::TesterGUI::Inspector {

void CameraFoldout::FillComponent(IElementFactory& factory, Object& component) {
    // A component of another class makes this cast throw std::bad_cast.
    auto& camera = dynamic_cast<Camera&>(component);
    factory.AddLabel("Camera");
    const auto slider = factory.AddSlider("Fov", 0, [changed = Ref<Camera>(&camera)](float value) {
        if (changed) changed->fieldOfView = value;
    });
    // The upper limit comes before the value, so the camera's angle meets the final range.
    slider->SetHigh(360);
    slider->SetValue(camera.fieldOfView);
}

using ReadVector = const Vector3& (Transform::*)() const;
using WriteVector = void (Transform::*)(const Vector3&);

/// A slider from `low` to `high` for one component of a vector.
static void AddAxis(IElementFactory& factory, const std::string& title, SceneObject& object, ReadVector read,
                    WriteVector write, int axis, float low, float high) {
    factory.AddSlider(title, low, high, (object.*read)()[axis],
                      [changed = Ref<SceneObject>(&object), read, write, axis](float value) {
                          if (!changed) return;
                          // The vector is read afresh at each change, so the other two axes keep
                          // what they have by then: with (1, 2, 3), moving axis 1 to 5 writes (1,
                          // 5, 3).
                          Vector3 all = (*changed.*read)();
                          all[axis] = value;
                          (*changed.*write)(all);
                      });
}

void TransformComponentFoldout::FillComponent(IElementFactory& factory, Object& component) {
    auto& object = dynamic_cast<SceneObject&>(component);
    const std::string axes = "XYZ";
    for (int axis = 0; axis < 3; ++axis) {
        // The range is taken once, from the scale at building time: 1 gives a slider from 0.5 to
        // 2.
        const float now = object.LocalScale()[axis];
        AddAxis(factory, std::string("Scale ") + axes[axis], object, &Transform::LocalScale, &Transform::SetLocalScale,
                axis, now / 2, now * 2);
    }
    for (int axis = 0; axis < 3; ++axis) {
        // Likewise fixed at building time: a position of 10 can be moved between 8 and 12.
        const float now = object.LocalPosition()[axis];
        AddAxis(factory, std::string("Pos ") + axes[axis], object, &Transform::LocalPosition,
                &Transform::SetLocalPosition, axis, now - 2, now + 2);
    }
}

DESCRIBE(IComponentFoldout) {
    IS_INTERFACE;
}
DESCRIBE(CameraFoldout, IComponentFoldout) {
    // The true makes the panel overridable: another panel marked for Camera without it wins,
    // whichever of the two is registered first.
    MARK(ComponentFoldoutAttribute{&typeid(Camera), true});
}
DESCRIBE(TransformComponentFoldout, IComponentFoldout) {
    MARK(ComponentFoldoutAttribute{&typeid(SceneObject), true});
}

}  // namespace Quorvane::TesterGUI::Inspector
