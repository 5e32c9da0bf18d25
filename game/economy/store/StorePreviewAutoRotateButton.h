#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Lets the previews of the store turn by themselves, or not.
class StorePreviewAutoRotateButton : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> objectsWhenEnabled, objectsWhenDisabled;

    void Clicked();
    void RefreshButtonState() const;

    void OnCreate() override;
    void OnStart() override { RefreshButtonState(); }
};
