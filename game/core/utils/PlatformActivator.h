#pragma once
#include <vector>

#include "engine/scene/Component.h"

// Scenes are made for several platforms; this is the Android one.

/// Removes its object from the platforms that it is not meant for.
class PlatformActivator : public engine::Component {
public:
    bool iOS = true, Android = true;

    void OnStart() override { CheckActivation(); }
    /// Only the first call counts.
    void CheckActivation();

private:
    bool isChecked = false;
};

/// Also reaches the activators that are hidden and never start.
class PlatfromActivatorChecker : public engine::Component {
public:
    void OnStart() override;
};

/// Keeps the objects of this platform and takes away those of the other.
class PlatformEnabler : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> enableOnIOS, enableOnAndroid;
    bool destroyOther = true;  ///< else they are only hidden

    void OnCreate() override;
};
