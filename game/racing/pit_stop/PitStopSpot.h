#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"
#include "game/racing/track_race/GameplayAnimPositioner.h"

class BaseAnimController;
class PitStopWheel;
class SfxPlayHandler;

/// A place in the pit lane where a racer stands until its crew is done. The player drives the crew on by clicks or by
/// holding the screen; an opponent's crew needs a fixed time.
class PitStopSpot : public GameplayAnimPositioner {
public:
    /// Members of the crew who work together.
    struct AnimationParams {
        std::string pitStopClip = "Scene";
        float pitStopClipSpeed = 3;
        std::string idleClip = "Idle";
        float idleClipSpeed = 1;
        float startDelay = 0;         ///< seconds of real time
        bool useRevertAtEnd = false;  ///< ends by working backwards
        engine::Ref<SfxPlayHandler> soundClick;
        Refs<engine::ClipPlayer> animations;

        Refs<engine::Renderer> renderers;  ///< filled for those whom the player drives on

        void InitRenderers();
        void TryIdleAnimations() const;
        /// After the delay, with a spot. Given a material they wear it and get an outline.
        void EnableAnimations(PitStopSpot* spot, engine::Material* outlineMaterial, bool playClickSound) const;
        void StartAnimations(engine::Material* outlineMaterial, bool playClickSound) const;
        void ResumeAnimations() const;
        void PauseOrRevertAnimations() const;
        /// Starts working backwards if the group does so; returns the seconds that it takes.
        float CheckIfNeedRevert() const;
        /// Someone works forwards and has not passed that share of the clip.
        bool IsAnimPlaying(float acceptPercentage) const;
        void RevertCrewMaterial(engine::Material* material) const;

    private:
        engine::Routine StartLater(engine::Ref<engine::Material> outlineMaterial, bool playClickSound) const;
        template <class Call>
        void ForEachWorker(Call call) const;
    };

    /// What the crew wears for some vehicles.
    struct MaterialCrew {
        engine::Ref<engine::Material> material;
        std::vector<std::string> forVehicles;  ///< names of their objects

        /// Null for other vehicles.
        engine::Material* MaterialToReplace(std::string vehicleName) const;
    };

    using SpotHandler = engine::Handler<PitStopSpot*>;

    static constexpr const char* StartLaterName = "StartLater";
    static constexpr float TimeToPlayerForcePassClick = 3;     ///< seconds after which a click counts by itself
    static constexpr float TimeToOpponentCompletePitStop = 1;  ///< seconds of real time before each group

    // Of the player's spot.
    static inline engine::Static<engine::Event<int>> OnPitStopPlayerClick;  ///< from 1 on
    static inline engine::Static<engine::Event<float>> OnPitStopPlayerHoldInput, OnPitStopPlayerReleaseInput;  ///< 0..1
    static inline engine::Static<float> outlineCurrentFade{0.0f};  ///< pulse of the highlight, 0..1

    std::vector<AnimationParams> DefaultStartAnimations;  ///< work as soon as a racer stands
    std::vector<AnimationParams> OnClickAnimations;       ///< one for each click, or all while the screen is held
    bool useHoldForTime = false;
    float holdForTime = 4;            ///< seconds
    float releaseTimeFactor = 0.33f;  ///< speed of the progress while the screen is not held
    float outlineAnimSpeed = 5;       ///< of the pulse, radians per second
    bool useTintInsteadOutline = false;
    engine::Vector2 tintRangeMinMax{0.3f, 0.7f};  ///< alpha
    engine::Ref<engine::Material> defaultCrewMaterial;
    std::vector<MaterialCrew> materialCrews;
    Refs<engine::SceneObject> highlightsWhenPrepare;  ///< while the spot is the player's
    float pitStopSoundSpeedMultiplier = -1;           ///< above 0: the player's speed factor at the spot, to be heard

    int SlotIndex() const { return slotIndex; }
    bool IsUsed() const { return isUsed; }                  ///< a racer stands there
    bool IsProbablyUsed() const { return isProbablyUsed; }  ///< or is to come
    bool itsPlayer() const { return isPlayers; }
    BaseAnimController* SlotPlayer() const;
    int clikAnimationsCount() const { return int(OnClickAnimations.size()); }
    bool UseHoldForTime() const { return useHoldForTime; }

    void Init(int index);
    /// Reserves the spot, or gives it up.
    void PreparePitStopWheels(BaseAnimController& racer);
    void RevertPitStopWheels(BaseAnimController& racer);
    /// The racer stops here; `onStartRelease` follows when the crew is done.
    void EnableSlot(BaseAnimController& racer, SpotHandler onStartRelease);
    /// Lets the racer go; `onEndRelease` follows when it drives.
    void ReleaseSlot(SpotHandler onEndRelease);

    /// Null when the vehicle has none of its own.
    engine::Material* GetCrewMaterial(const std::string& vehicleName) const;

    void OnCreate() override;

private:
    void SetHighlightObjects(bool on) const;
    void ChooseCrewMaterial(engine::Material* material);
    void DressCrew(engine::Material* material) const;
    void HighlightByTint(bool on) const;
    bool IsTintWanted() const;
    engine::Routine AnimateOutlineFade();

    engine::Routine WaitForPlayerInput();
    engine::Routine WaitForClicks();
    engine::Routine WaitForHold();
    engine::Routine WaitForOpponentGroups();
    engine::Routine WaitForOpponentHold();

    engine::Routine WaitForRelease();
    bool IsCrewWorking() const;
    void DoReleaseSlot();

    int slotIndex = -1;
    bool isUsed = false, isProbablyUsed = false, isPlayers = false;
    engine::Ref<BaseAnimController> slotPlayer;
    SpotHandler startReleaseSlotEvent, endReleaseSlotEvent;
    engine::RoutineHandle input, pulse, release;
    Refs<PitStopWheel> pitStopWheels;
    Refs<engine::Renderer> renderers;
    engine::Ref<engine::Material> currentCrewMaterial;         ///< for the vehicle at the spot
    engine::Ref<engine::Material> currentCrewOutlineMaterial;  ///< the same, for those whom the player drives on
    float playerPitStopSpeedFactorDefault = -1;
};
