#pragma once
#include "engine/scene/Component.h"

// What scenes carry for the authoring tools and for other devices; it does nothing here.

/// Whether the tools may use the escape key as a shortcut.
class Shortcuts : public engine::Component {
public:
    bool canUseButtonESC = true;
};

/// Another pose for its object on some devices.
class DeviceParameters : public engine::Component {
public:
    bool usePos = false;
    engine::Vector3 newLocalPos;
    bool useRot = false;
    engine::Vector3 newLocalRot;  ///< degrees
    bool useScale = false;
    engine::Vector3 newLocalScale{1, 1, 1};
};

/// Makes room for the notch of other devices.
class iPhoneNotchMoveinator : public engine::Component {};
