#pragma once
#include "engine/scene/Component.h"

/// Has a self-sizing group laid out anew whenever it appears, and hides a title with nothing under it.
class EnableContentSizeFitterOnCreation : public engine::Component {
public:
    bool refreshOnEnable = false;
    engine::Ref<engine::SceneObject> titleObject;

    void OnCreate() override;
    void OnEnable() override;

private:
    void SetLayout(bool on) const;
    void ShowTitle() const;
    engine::Routine Refresh();
};
