#pragma once
#include <vector>

#include "engine/render/Renderer.h"

// What moves by itself in the background of a scene.

/// Destroys its object some time after it starts.
class SelfDestruct : public engine::Component {
public:
    float selfdestruct_in = 4;  ///< seconds; 0: never

    void OnStart() override;
};

/// Turns the picture of the sky, and keeps the sky above the player.
class DynamicSky : public engine::Component {
public:
    float ssgUvRotateSpeed = 1;  ///< degrees per second; for a 2D sky hundredths of its width
    float ssgUvRotateDistance = 1;
    engine::Ref<engine::SceneObject> player;
    bool sky2d = false;

    void OnUpdate() override;
};

/// Flies around the middle of the world, rocking, with a camera rig and a smog that keeps to the ground.
class AutoController : public engine::Component {
public:
    float speed = 1;  ///< degrees per second
    engine::Ref<engine::SceneObject> camRig, smog;

    void OnUpdate() override;
    void OnLateUpdate() override;
};

/// Rocks about its x axis.
class For2DRot : public engine::Component {
public:
    void OnUpdate() override;
};

/// Rocks about x and z and turns about y.
class Rotation : public engine::Component {
public:
    float rotSpeedX = 0.5f, rotLengthX = 40;  ///< degrees per second; seconds of one way
    float rotSpeedY = 2.5f;
    float rotSpeedZ = -0.4f, rotLengthZ = 80;

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 start;  ///< degrees
};

/// Turns like the lamp of a lighthouse.
class Lighthouse : public engine::Component {
public:
    void OnLateUpdate() override;
};

/// Turns about its own vertical axis, from a random angle on.
class Rotateobject : public engine::Component {
public:
    float speed = 0;  ///< degrees per second

    void OnStart() override;
    void OnUpdate() override;
};

/// Turns by the player's steering, within limits.
class SteeredTilt : public engine::Component {
public:
    float MaxTiltAngle = 20, MinTiltAngle = 20;  ///< degrees below and above the start
    float tiltSpeed = 30;                        ///< degrees per second
    bool invertMovement = false;

    void OnStart() override;

protected:
    void Tilt(float engine::Vector3::*axis, float input);

private:
    engine::Vector3 start, current;  ///< degrees
};

/// To the sides.
class RotateAngleY : public SteeredTilt {
public:
    void OnUpdate() override;
};

/// Rolls with the steering forward and back.
class RotateAngleZ : public SteeredTilt {
public:
    void OnUpdate() override;
};

/// Moves the texture of a surface, as clouds drift.
class ScrollUV_Clouds : public engine::Component {
public:
    int materialIndex = 0;
    bool useSharedMaterial = false;
    float horizontalScrollSpeed = 0.25f, verticalScrollSpeed = 0.25f;  ///< widths and heights per second
    bool scrollOnlyNormalTexture = false;
    bool scroll = true;

    engine::Ref<engine::Material> mat;  ///< the one that scrolls

    /// Finds the material, once.
    void Init();
    void DoActivateTrigger() { scroll = !scroll; }

    void OnStart() override;
    void OnPhysicsStep() override;
};
