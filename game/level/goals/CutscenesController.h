#pragma once
#include "engine/animation/StatePlayer.h"
#include "engine/core/Static.h"
#include "engine/physics/Joints.h"
#include "engine/render/Camera.h"
#include "engine/render/effects/Line.h"
#include "game/level/Refs.h"

class LookAtTarget;

/// The scene that plays after a won run, before the result.
class CutscenesController : public engine::Component {
public:
    static inline engine::Static<engine::Ref<CutscenesController>> Ins;  ///< the level's, or none

    engine::Ref<engine::Camera> camera;  ///< hidden until it plays
    bool dontDisableCamera = false;      ///< stays on afterwards
    Refs<engine::StatePlayer> animationsToEnable;
    float delay = 0.5f, duration = 3;  ///< seconds

    // A copy of the rider's ragdoll that hangs from a spring
    bool useRagdoll = false;
    engine::Ref<engine::SpringJoint> springJoint;
    engine::Ref<engine::SceneObject> startRagdollPosition;
    bool lookAtCamera = false;  ///< the camera looks at the rider's ragdoll

    // A rope
    bool useLine = false;
    engine::Ref<engine::SceneObject> startLine, endLine;

    // The vehicle's figure that waves from an anchor
    bool wavingAnimation = false;
    engine::Ref<engine::SceneObject> anchor;

    engine::Ref<LookAtTarget> lookAtTarget;  ///< on the camera
    engine::Ref<engine::Line> lineRender;

    static bool IsAvailable();
    /// Only a won run has one.
    static bool IsAllowed();
    /// Also false once its director is gone: the end of a run waits for it.
    static bool IsPlaying() { return Ins && Ins->play.IsRunning(); }
    /// `IsPlaying` holds when it returns.
    void PlayCutscene();
    void Initialize();

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Routine PlayCutsceneCoro();
    void ShowCamera(bool on) const;
    void HangRagdoll();
    void ShowWavingFigure();

    engine::RoutineHandle play;
};
