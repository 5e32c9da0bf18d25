#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"

class AnimatedObject;
class GuiImageAnim;
class GuiRectAnim;
enum class CorvalloRarity : int32_t;
namespace engine {
class AudioClip;
class AudioSource;
class UiText;
}  // namespace engine
namespace Quorvane::UI {
class Label;
}

/// The fortune wheel: a spin is free after a while, and costs a video, coins or gems before. It pays coins, gems,
/// tickets or upgrades; in the runner race edition it gives skins.
class FortuneWheelPopup : public Utils::SceneSingleton<FortuneWheelPopup> {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Texts = std::vector<engine::Ref<engine::UiText>>;
    using Tweens = std::vector<engine::Ref<AnimatedObject>>;
    using Panels = std::vector<engine::Ref<GuiRectAnim>>;

    struct RotateEvents {
        engine::SceneEvent<> OnStartRotate, OnSlowDownRotate, OnStopRotate;
    };

    static inline engine::Static<bool> IsShowed{false};
    static inline engine::Static<bool> IsAnyTutorialTryingShow{false}, IsAnyTutorialEnabled{false};
    static inline engine::Static<engine::Event<>> ShowEvent, HideEvent;
    /// Seconds until the next free spin.
    static inline engine::Static<engine::Event<int>> UnlockTimerStartEvent, UnlockTimerEndEvent,
        UnlockTimerUpdateTimeEvent;

    Objects tutorialObjects;  ///< none: no tutorial
    int coinsSpinCost = 300, gemsSpinCost = 10;
    Texts coinsSpinCostText, gemsSpinCostText;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;
    Panels guiRectAnims;
    Panels spinButtonAnims;

    // The wheel
    engine::Ref<engine::SceneObject> rotateObject;                                 ///< its children are the slots
    engine::Ref<engine::SceneObject> rotateObject2;                                ///< turns along
    float rotateSpeed = 500;                                                       ///< degrees per second
    engine::Curve rotateSoundPitchFactor = engine::Curve::Linear(0, 0.25f, 1, 1);  ///< over the share of that speed
    bool slotsAlwaysUp = false;
    RotateEvents OnRotateEvents;
    bool dontPlayLoopSound = false;
    engine::Ref<AnimatedObject> indicator;  ///< the pointer: ticks at every slot
    Objects lights;                         ///< change with every tick

    // Ways to spin
    bool canUseTimer = true;          ///< the free spin comes back after a while
    bool useVideoWhenNoGems = false;  ///< without the timer
    Objects videoEnableContent, videoDisableContent;

    // Rewards
    int minCoinsReward = 500;
    std::vector<int> indexToRandom{0, 1, 2, 3, 5};  ///< slots on which it can stop
    std::vector<int> indexWithTickets{4, 8};        ///< not for those who watch no videos or have enough tickets
    std::vector<int> indexWithGems{1, 3, 7};        ///< not on the very first spin
    Tweens claimAnims;
    Texts claimRewardTexts;
    engine::Ref<engine::SceneObject> claimObjectsParent;  ///< its children show what was won, slot by slot
    engine::SceneEvent<> OnShowEvent, OnHideEvent;

    // Skins
    std::vector<CorvalloRarity> skinRarityOnWheel;  ///< by slot
    engine::Ref<engine::AudioClip> tickSoundClip;
    std::vector<engine::Ref<engine::AudioClip>> rewardSoundClips;  ///< by rarity
    engine::Ref<engine::SceneObject> rewardInsteadOfSkinUnlock;    ///< coins for a skin that the player has
    engine::Ref<engine::SceneObject> rewardNewSkinUnlock;
    engine::Ref<Quorvane::UI::Label> rewardInsteadOfSkinUnlockLabel;
    Objects rewardCoinsImages, rewardGemsImages;
    engine::Ref<GuiImageAnim> claimAnimDownButtonsBlocker;  ///< only opens again where there are skins
    engine::Ref<GuiRectAnim> infoGuiRectAnim, playButtonGuiRectAnim;

    static bool IsAnyTutorialShownOrTrying() { return IsAnyTutorialTryingShow || IsAnyTutorialEnabled; }

    /// The game has it: in one edition only after a few runs.
    bool CanInitPopup();
    /// At the end of a level.
    bool CanShowPopup();
    void Show();
    void Hide();
    void ShowFortuneWheelBoard();
    void HideTutorial();

    // Buttons
    void ButtonGo();
    void ButtonGoByCoins();
    void ButtonGoByGems();
    void ButtonGoByVideo();
    void ButtonClose();
    void ButtonClaimReward();
    void VideoSucces();
    void VideoFail();

    // The free spin. Times in seconds.
    bool CanUseTimer() const { return canUseTimer; }
    void StartTimer();
    void StopTimer();
    int SpinCounter() { return spinCounter.ValueInt(); }
    void SetSpinCounter(int count) { spinCounter.SetInt(count); }
    bool FirstTimeShowed() { return firstTimeShowed.ValueBool(); }  ///< spun, or seen the tutorial
    void SetFirstTimeShowed(bool shown) { firstTimeShowed.SetBool(shown); }
    int PopupTimeStart() const;
    void SetPopupTimeStart(int seconds);
    int TimeIntervalForShow();  ///< longer with every spin
    int TimeToUnlock();         ///< below 0 when it has been due for a while
    bool HasTimerStarted() const { return hasTimerStarted; }
    bool PopupWasUnlockedWhenOffline() { return canUseTimer && TimeToUnlock() <= 0; }

    // The wallet holds the price of a spin.
    bool CanUseForCoins() const;
    bool CanUseForGems() const;

    /// -1 without a result.
    int RewardValue() const;
    static int RoundRewardValue(int reward);
    void AddReward();
    float GetWheelPitch(float speed) const { return rotateSoundPitchFactor.Evaluate(speed / rotateSpeed); }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    DESCRIBED;

    enum class Reward { Nothing, Coins, Gems, Tickets, Engine, Boost, OfflineEarnings, Skin };
    struct Prize {
        Reward kind = Reward::Nothing;
        int value = 0;
    };
    struct Slot {
        engine::Ref<engine::SceneObject> object;
        engine::Ref<AnimatedObject> anim;
        engine::Ref<engine::UiText> rewardText;
        Prize prize;
        // Skins
        engine::Ref<AnimatedObject> lockedAnim;
        int skin = -1;  ///< roster index
    };

    // Start
    void FindSlots();
    bool CanTeach();
    engine::Routine Teach();
    engine::Routine ShowQueued();
    engine::Routine CountDown();

    // Showing
    void PlaceSlots();
    void FillSlots();
    void ChooseSpinContent();
    void RaiseShowEvents();

    // Spinning
    void ShowVideo();
    bool IsTurning() const { return rewardID >= 0 && wasClaimReward; }
    /// Gives what was drawn at once: it was paid for.
    void FinishSpin();
    void StartSpin(bool tellsAgain = true);
    engine::Routine Spin();
    int DrawSlot();
    engine::Routine SpeedUp(float rampTime, float wholeTime);
    engine::Routine Brake(float window);
    float DegreesToGo() const;
    void Turn(float degrees);
    void Tick();
    void TuneLoopSound(float volume) const;
    void ShowResult();

    // Rewards
    Prize PrizeOf(int slot) const;
    void Give(const Prize& prize) const;
    static void Owe(const Prize& prize);
    void PayOwed();
    void PayOnce();
    void Claim();

    // Skins
    static bool HasSkins();
    void BoardShow(BoardManager::Board board);
    void BoardHide(BoardManager::Board board);
    void SetUpSkins();
    void ShowSkin(Slot& slot, CorvalloRarity rarity) const;
    engine::AudioSource* AddSource(engine::AudioClip* clip) const;
    int DrawSkinSlot() const;
    int FirstSkinSlot() const;  ///< -1 without any
    bool CanSpin() const { return !HasSkins() || FirstSkinSlot() >= 0; }
    int CoinsInsteadOfSkin() const;
    engine::Routine PresentSkin();
    void GiveSkin() const;

    StoredValue spinCounter{"WheelFortuneSpinCount", 0};
    StoredValue firstTimeShowed{"WheelFortuneFirstTime", false};
    int canInitPopup = -1;  ///< -1 = not decided yet
    bool hasTimerStarted = false;

    std::vector<Slot> slots;
    Objects claimRewardObjects;
    float slotAngle = 0;         ///< degrees
    float angle = 0, speed = 0;  ///< degrees, and degrees per second
    int currentSector = -1;      ///< under the pointer
    int rewardID = -1;           ///< slot drawn or won, until it is claimed; -1 = none
    bool wasClaimReward = true;  ///< nothing waits to be claimed
    bool wasPaid = true;         ///< what was drawn; it may be on the screen still
    bool isNewSkin = false;      ///< drawn
    bool waitingForVideoEvent = false;
    int duplicatedRewardValue = 0;  ///< coins for a skin that the player has
    engine::Ref<engine::AudioSource> tickSource, rewardSource;
};
