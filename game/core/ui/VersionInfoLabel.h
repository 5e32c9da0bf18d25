#pragma once
#include "engine/scene/Component.h"

/// Shows the app's version on the text of its object, on a canvas or in the world.
class VersionInfoLabel : public engine::Component {
public:
    static constexpr const char* versionFormat = "{0} ({1})";

    bool upperCase = false;

    void OnStart() override;
};
