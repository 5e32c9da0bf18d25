#pragma once
#include <vector>

#include "engine/scene/SceneEvent.h"
#include "engine/ui/PointerEvent.h"

/// A thing in the world that is pressed like a button.
class ColliderButton : public engine::Component {
public:
    bool useEventSystem = false;  ///< what lies below a canvas element can't be pressed
    bool disableObjectOnGameplay = false;
    float maxTimeToClick = 0.5f;  ///< seconds; longer presses only count as down; 0: any
    std::vector<engine::Ref<engine::SceneObject>> onDownObjects;  ///< shown while it is pressed
    engine::SceneEvent<> OnButtonDown, OnButtonUp;
    engine::SceneEvent<> OnButtonUpAsButton;  ///< let go over the thing itself

    void OnCreate() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    void HandleGameplayStart();
    void ShowDownObjects(bool on);
    void Release(bool& isAllowed, const engine::SceneEvent<>& event);

    bool canMouseUp = false, canMouseUpAsButton = false;
    double clickTime = 0;  ///< game time of the press
};
