#pragma once
#include "engine/scene/Component.h"

/// Opens the consent manager.
class UsercentricsButton : public engine::Component {
public:
    void ButtonClick();
    void OnStart() override;
};
