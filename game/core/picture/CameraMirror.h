#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/render/Camera.h"
#include "game/core/flow/StoredValue.h"

// The player's option to see the game mirrored, left to right.

/// The option itself.
class CameraMirrorController {
public:
    static constexpr const char* CameraMirrorVerticalPrefs = "CameraMirrorVertical";
    static inline engine::Static<engine::Event<bool>> CameraVerticallyMirrorEvent;  ///< now mirrored

    static bool CameraMirrorVerticalEnabled() { return _cmve.ValueBool(); }
    static void SetCameraMirrorVerticalEnabled(bool on) { _cmve.SetBool(on); }
    static void FlipMirrorCameraInVertically();

private:
    static inline engine::Static<StoredValue> _cmve{CameraMirrorVerticalPrefs, 0};
};

/// Calls `Apply` at its creation and after each change of the option.
class CameraMirrorListener : public engine::Component {
public:
    void OnCreate() override;

protected:
    virtual void Apply(bool isMirrored) = 0;
};

/// Mirrors the picture of the camera beside it.
class CameraMirror : public CameraMirrorListener {
public:
    /// The camera's angle of view changes with the speed.
    void OnLateUpdate() override { Apply(CameraMirrorController::CameraMirrorVerticalEnabled()); }

protected:
    void Apply(bool isMirrored) override;
};

/// The option's button.
class CameraMirrorButton : public engine::Component {
public:
    void VerticalCameraMirrorClicked() { CameraMirrorController::FlipMirrorCameraInVertically(); }
};

/// Shows some objects only as they are, and others only mirrored.
class CameraMirrorObjectEnabler : public CameraMirrorListener {
public:
    std::vector<engine::Ref<engine::SceneObject>> normalMirrorVerticallyObjects, flippedMirrorVerticallyObjects;

protected:
    void Apply(bool isMirrored) override;
};

/// Mirrors objects back, so that texts stay readable.
class CameraMirrorObjectScaler : public CameraMirrorListener {
public:
    std::vector<engine::Ref<engine::SceneObject>> mirrorVerticallyObjects;

    void OnCreate() override;

protected:
    void Apply(bool isMirrored) override;

private:
    std::vector<engine::Vector3> defaultScale;
};
