#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/math/Curve.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneEvent.h"

class DoctorMiniGameTarget;

/// What all doctor mini-games share: a tool that follows the finger, targets to treat with it, the patient's patience
/// and the reward. Each game decides how a target gains progress.
class MiniGameBase : public engine::Component {
public:
    using Targets = std::vector<engine::Ref<DoctorMiniGameTarget>>;

    static inline engine::Static<engine::Ref<MiniGameBase>> Instance;  ///< the current game
    static inline engine::Static<float> MiniGameProgress{0.0f};        ///< of the whole game at its end, 0..1
    static inline engine::Static<float> Progress{0.0f};                ///< of what the tool is working on, 0..1
    static inline engine::Static<float> collectedReward{0.0f};         ///< coins of the current game
    static inline engine::Static<float> tmpCollectedReward{0.0f};      ///< the part that no pop-up has shown yet

    engine::SceneEvent<> OnStartMGEvent, OnWinMGEvent, OnLoseMGEvent;
    engine::SceneEvent<> OnDoneEvent;  ///< a target is finished
    engine::Ref<engine::SceneObject> tool;
    engine::Vector3 fingerOffset{0, 5, 0};  ///< the tool lies above the finger, metres
    Targets allMiniGameTargets;
    engine::Curve radiusCurve, patienceCurve, actionTime;  ///< over the mean upgrade level
    engine::Ref<engine::SpriteRenderer> toolProgressBar;   ///< a ring: "_Arc2" is its open part in degrees
    engine::Ref<engine::Camera> camera;
    engine::Ref<engine::SceneObject> cursorDepth;  ///< its local z is how far from the camera the finger works;
                                                   ///< none: that of the tool

    // Tuned at the start
    float currRadius = 1;                    ///< reach of the tool, metres
    float currPatienceTime = 4;              ///< seconds of treatment
    float currActionTime = 0.1f;             ///< seconds for one target
    float totalReward = 0, deltaReward = 0;  ///< coins for all targets, and for each

    bool isWin = false, isLose = false;
    bool isEndGame = false;           ///< it is over and about to be reported
    bool isDuring = false;            ///< targets can be treated
    bool miniGameStarded = false;     ///< the player has picked a tool
    bool allowTimeFlow = false;       ///< patience runs out
    float time = 0;                   ///< seconds of patience used up
    float inputDelay = 0.1f;          ///< seconds before the finger moves the tool
    engine::Vector3 pointerPosition;  ///< of the finger with its offset

    bool IsDuring() const { return isDuring; }
    /// The first spot that waits for the tool; null when none does.
    const engine::SceneObject* NextSpot() const;
    /// Where on the screen the finger has to be for the tool to lie on that place.
    engine::Vector2 FingerFor(const engine::Vector3& place) const;
    /// In place of the run's own picture.
    virtual void ShowMiniGame();
    virtual void StartMiniGame();
    virtual void MiniGameWin();
    void MiniGameLose();
    /// Pays for a target that was finished at that place.
    void ElementDone(const engine::Vector3& pos);
    /// The mean; 1 when there is nothing to do.
    static float CalculateProgress(const Targets& targets);
    /// Seconds of real time.
    void SlowMotion(float delay, float duration);

    void OnStart() override;
    void OnUpdate() override;

protected:
    /// One frame of treatment. True when it has completed the target.
    bool Treat(DoctorMiniGameTarget& target);
    void ShowOnRing(float progress) const;
    /// The ring keeps its own depth.
    void PlaceRingAt(const engine::Vector3& place) const;
    /// Ignores how deep things lie.
    static float PlanarDistance(const engine::SceneObject& a, const engine::SceneObject& b);
    /// With a soft start and stop. The way begins where the node is now, even with a delay.
    static engine::Routine Glide(engine::Ref<engine::SceneObject> node, engine::Vector3 end, float duration,
                                 engine::Space space, float delay = 0);

private:
    void ShowOwnCamera() const;
    void SetReward();
    void TuneToUpgrades();
    void MoveTool();
    void LosePatience();
    bool IsAllDone() const;
    engine::Routine FinishGame();
    static engine::Routine SlowDownLater(float delay, float duration);
};
