#pragma once
#include <string>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/scene/SceneEvent.h"

class AnimatedObject;
class Blender;
class EndScreenTrainAnim;
class SfxPlayHandler;
class UIRadarTarget;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine
enum class SfxClipType : int32_t;

/// The needle that swings over a row of multipliers at the end of a run. The one under it when the player asks for the
/// rewarded video is paid. Shown as a plain needle, as a mixer that runs once, or as the train of the end screen.
class MultiplierIndicator : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Anims = std::vector<engine::Ref<AnimatedObject>>;

    /// The layout type.
    static inline engine::Static<engine::Event<int>> MultiplierTypeChangedEvent;
    static inline engine::Static<int> specialMultiplierAttempt{0};  ///< pages since the last special slot

    int multiplierTypeID = 1;           ///< 0 no needle, 1 slow, 2 medium, 3 fast
    int specialMultiplierInterval = 0;  ///< every how many pages the last slot is special; 0: never
    int specialMultiplierValue = 10;
    std::vector<int> multiplierValues{2, 3, 4, 5, 6};
    std::vector<engine::Ref<engine::UiText>> multiplierTexts;  ///< one for each slot
    float globalAnimSpeed = 1, animSpeed = 1;

    // Over the needle's position, 0..1.
    engine::Curve animSpeedMultiplierCurve =
        engine::Curve::Flat({{0, 1}, {0.25f, 1}, {0.375f, 2}, {0.5f, 5}, {0.625f, 2}, {0.75f, 1}, {1, 1}});
    engine::Curve powerMultiplierIndexCurve = engine::Curve::Flat({{0, 0},
                                                                   {0.125f, 1},
                                                                   {0.25f, 2},
                                                                   {0.375f, 3},
                                                                   {0.45f, 4},
                                                                   {0.55f, 3},
                                                                   {0.625f, 2},
                                                                   {0.75f, 1},
                                                                   {0.875f, 0},
                                                                   {1, 0}});
    // The curve of slots runs over the needle's place or angle instead.
    bool useSimplePositionToPowerIndexConversion = false, useSimpleRotationToPowerIndexConversion = false;
    engine::Ref<engine::SceneObject> indicatorRotateTrans;
    engine::Curve indicatorRotateCurve = engine::Curve::Flat({{0, 90}, {0.5f, -90}, {1, 90}});  ///< degrees
    engine::Ref<engine::SceneObject> indicatorMoveTrans;
    engine::Curve indicatorMoveCurve = engine::Curve::Flat({{0, -200}, {0.5f, 200}, {1, -200}});

    // A bar of images that light up from the bottom.
    engine::Ref<engine::SceneObject> indicatorImagesParent;
    int fadeOutCount = 3;
    engine::Vector2 minMaxAlpha{0.35f, 1};
    engine::Curve indicatorAlphaTargetCurve = engine::Curve::Flat({{0, 0}, {0.5f, 1}, {1, 0}});

    std::vector<float> indicatorMoveFinallyPos;   ///< where the needle comes to rest, for each slot; or none
    bool indicatorMoveFinallyOnlyCenter = false;  ///< it never goes over to the neighbouring slot
    bool indicatorMoveFinallyUseY = false;

    // The mixer
    engine::Ref<engine::SceneObject> indicatorBlenderTrans;
    engine::Curve indicatorBlenderMoveYCurve = engine::Curve::Flat({{0, 0}, {0.5f, -450}, {1, -900}});
    bool blenderXAxis = false;
    engine::Ref<Blender> blender;
    float showBlenderTransDelay = 0.3f, blenderAnimationDelay = 0;  ///< seconds
    bool isInofflineEarnings = false;
    bool useCustomBlenderSounds = false;
    engine::Ref<SfxPlayHandler> customSoundLoop;
    std::vector<SfxClipType> customSoundAmbients;
    std::vector<float> customSoundVolumes;
    engine::Vector2 customAmbientsPitchMinMax{1, 1}, customAmbientsOffsetMinMax{1, 3};  ///< seconds between them
    engine::SceneEvent<> BlenderStartEvent, BlenderStopEvent;

    engine::Ref<EndScreenTrainAnim> endScreenTrainAnim;

    bool dontRestartAnimationAfterCancelOrFailRV = false;
    bool graduallyChangeRewardValueText = false;
    Objects inputBlockers;
    std::vector<engine::Ref<engine::Component>> defaultComponents;  ///< of the page without a needle
    Objects defaultObjects, indicatorObjects;                       ///< of the page without and with a needle
    Objects enableOnSpecialMultiplier, disableOnSpecialMultiplier;
    Anims multiplierAnims;  ///< one for each slot: plays when the needle stops there
    Anims collectAnims, animationsToEnabledWithMultiplierAnim;
    float multiplierAnimNormalSpeed = 1.5f;
    std::vector<engine::Ref<UIRadarTarget>> radarTargets;  ///< one for each slot
    engine::Ref<engine::UiText> rewardValueText;

    float positionFactor = 0;      ///< where the needle is, 0..1
    int powerMultiplierIndex = 0;  ///< the slot under it
    bool isSpecialMultiplier = false;

    bool IsSpecialMultiplier() const { return isSpecialMultiplier; }
    int MultiplierTypeID() const { return multiplierTypeID; }
    int CurrentPowerIndex() const { return powerMultiplierIndex; }
    void SetCurrentPowerIndex(int index) { powerMultiplierIndex = index; }
    float PositionNormalized() const { return positionFactor; }
    float TotalAnimationSpeed() const;

    void StartCounter() { StartCounter(false); }
    void StartCounter(int rewardValue);
    /// Goes on from where the needle stopped.
    void StartCounter(bool isContinueAfterVideoFail);
    /// The slot is final when it returns.
    void StopCounter(bool playIndexAnim);
    int GetCurrentMultiplier() const;
    void DisableInputBlockers();

    void RefreshMultiplierObjects(int typeID);
    void SetRewardValue();
    void PlayCustomBlenderSound();
    void StopCustomBlenderSounds();
    void PlayCustomBlenderAmbientSound();

    void OnStart() override { Prepare(); }
    void OnUpdate() override;

private:
    DESCRIBED;

    // Setting up
    void Prepare();
    void WriteLabels();
    void ReadRemoteValues();
    bool OffersSpecialSlot();

    // Each frame
    void DrawPowerBar();
    void PlaceNeedle();
    void PickSlot();
    void SweepNeedle();
    void RunTrain();
    /// False while it waits.
    bool RunMixer();
    void PlayMixerSounds();
    void StartMixer();
    void StopMixer();
    /// With the needle.
    void SilenceMixer();
    static bool IsVideoOffered();

    // Stopping
    engine::SceneObject* RestingNode() const;
    float& RestingAxis(engine::Vector3& position) const;
    void GoToNeighbourSlot(float place);
    engine::Routine ComeToRest();

    int currentRewardValue = -1;  ///< -1 = none
    float tmpRewardValue = -1;    ///< shown on its way to the reward
    bool started = false;         ///< prepared
    int lastTypeID = -1;
    engine::Vector3 restPosition;  ///< of the moving node as the scene has it
    std::vector<engine::Ref<engine::UiImage>> indicatorImages;
    double blenderDelay = -1;  ///< level time at which the mixer starts; -1 = not fixed
    bool blenderStarted = false, blenderStoped = false;
    bool allowCoinAudio = true;
    double customSoundNextTime = -1;
    int customSoundAmbientIndex = -1;
    engine::RoutineHandle finalMove;
};
