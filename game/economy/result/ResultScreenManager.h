#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Color.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/bridge/EventManager.h"

class AnimatedObject;
class GuiImageAnim;
class GuiRectAnim;
class LevelVariantBar;
class MultiplierIndicator;
class PlaceListIndicator;
class ResultPageParticleController;
class Window_Confetti;
namespace engine {
class ScrollView;
class UiGraphic;
class UiImage;
class UiText;
}  // namespace engine

/// The page at the end of a run: turns points and distance into coins, offers a multiple of them for a rewarded video
/// and leads to the next run. The sums are fixed when the page is first shown; a page pays once, either the plain sum
/// or the multiple.
class ResultScreenManager : public Utils::SceneSingleton<ResultScreenManager> {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Texts = std::vector<engine::Ref<engine::UiText>>;
    using Panel = engine::Ref<GuiRectAnim>;
    using Tweens = std::vector<engine::Ref<AnimatedObject>>;

    static constexpr int DEFAULT_MULTIPLIER_MIN = 3, DEFAULT_MULTIPLIER_MAX = 4;

    /// Whether the level was finished.
    static inline engine::Static<engine::Event<bool>> OnResultPageShowEvent;

    // What the page shows. Each part is optional; fields that belong to one place on the screen form a record.

    /// The sums, row by row. Durations in seconds.
    struct Sums {
        bool showAnimations = false;            ///< the numbers count up
        bool forceShowProgressBarAnim = false;  ///< at least the distance does
        Panel distanceAnim, rewardAnim, bonusAnim, highscoreAnim;
        Panel rewardGemsAnim;  ///< none: no gems are won
        engine::Ref<engine::UiText> distanceTxt, rewardTxt, bonusTxt, rewardGemsTxt;
        engine::Ref<engine::UiText> highscoreTxt;  ///< none: no best distance is kept
        Objects newRecordObjects;                  ///< shown beside a new best distance
        float distanceAnimDuration = 0.5f;
        float rewardAnimDuration = 0.25f, bonusAnimDuration = 0.25f, rewardGemsAnimDuration = 0.25f;
        Objects carMoreCoinsObjects;  ///< shown with the vehicle bonus
    };
    /// The way that was covered, as a bar along which a pointer moves.
    struct WayBar {
        engine::Ref<engine::UiImage> progressBarFill, barTargetImage;
        engine::Ref<engine::SceneObject> barPointer, barPointerStart, barPointerEnd;
        engine::Ref<engine::SceneObject> barPointerNormal, barPointerCrash;  ///< while it goes well, and else
        float barPointerDelay = 0, barPointerEndDelay = 0;                   ///< seconds
        Tweens barStartAnims, barEndAnims;
        engine::Ref<engine::SceneObject> yellowBar;  ///< of an unfinished level
        engine::Ref<engine::UiText> distanceLeftTxt;
    };
    /// How the run went.
    struct Outcome {
        engine::Ref<engine::UiText> titleTxt;
        engine::Ref<engine::SceneObject> winObject, failObject;
        Objects winObjects, failObjects;
        Objects newLevelObjects;  ///< of a run that unlocked the next level, not just its next variant
        engine::Ref<GuiImageAnim> winImageAnim, levelWinBgAnim;
        Panel startAnim;
        std::vector<Panel> heroAnims;
        engine::Ref<engine::SceneObject> slappingHero;
        Objects starObjects;
        Tweens starAnims;
        Panel downGradientAnim;
        engine::Ref<Window_Confetti> windowConfetti;
        Objects additionalConfetti;
        engine::Ref<ResultPageParticleController> particleController;
    };
    /// The ways to take the coins.
    struct Buttons {
        Panel getButtonAnim, continueButtonAnim;
        Texts getButtonTxt;
        std::vector<engine::Ref<engine::UiGraphic>> getButtonBgs;
        engine::Ref<engine::SceneObject> getButtonOffset;
        float COLLECT_BUTTON_DELAY_DEFAULT = 0.75f;  ///< seconds
    };
    /// A multiple of the coins for a rewarded video.
    struct Video {
        bool showMultiplierWithDistance = false;
        Panel videoButtonAnim, multiplierContentAnim, videoAdRewardAnim;
        engine::Ref<engine::UiText> videoRewardTxt, videoMultiplierTxt, earnedVideoRewardTxt;
        engine::Ref<MultiplierIndicator> multiplierIndicator;
    };
    /// The way to the next level.
    struct NextLevel {
        bool useNextLevelProgressAnim = false;  ///< levels have variants: progress counts them
        bool useSimpleProgressImage = false;    ///< the picture fills with the progress
        float nextImageButtonSpeed = 0.5f;      ///< of its fill, per second
        Panel nextLevelButtonAnim, nextLevelButton2Anim;
        engine::Ref<engine::SceneObject> nextLevelButtonOffset;
        engine::Ref<engine::UiText> nextLevelTxt, nextLevelImageTxt;
        std::string goLabelKey = "go", comingSoonLabelKey = "coming_soon";
        engine::Ref<engine::UiImage> nextLevelImage, nextLevelImageBg, nextLevelButtonImage;
        Objects nextLevelNormalContents, nextLevelVideoContents, levelIcons;
        engine::Ref<LevelVariantBar> levelVariantBar;
    };
    /// The places of a race.
    struct Standings {
        bool useOpponentIndicatorController = false;
        engine::Ref<PlaceListIndicator> placeListIndicator;  ///< copied for each further racer
        engine::Ref<engine::ScrollView> placeListScroll;
    };

    int firstTotalRewardFloor = 100, secondTotalRewardFloor = 100;  ///< metres for 3 coins each, then for 2 each
    Sums sums;
    WayBar wayBar;
    Outcome outcome;
    Buttons buttons;
    Video video;
    NextLevel nextLevel;
    Standings standings;

    // Sums of the run, in coins and gems
    int totalReward = 0;  ///< points and distance
    int totalBonus = 0, totalBonusByCar = 0, totalGemsReward = 0;
    int totalDistance = 0;  ///< metres
    int currentVideoMultiplier = 4, totalVideoReward = 0;
    bool finishedLevel = false;
    bool itsCarWithMoreCoinsBonus = false;
    bool firstTimeLevelUnlocked = false;           ///< by this run
    bool allLevelsAndVariantsWasUnlocked = false;  ///< before this run
    bool itsFreeRewardVideo = false;
    // Still to be done, once each.
    bool needToAddResultCoins = false, needToAddResultCoinsForVideo = false, needToIncreaseCurrentLevelIndex = false;
    bool videoAdWasUsed = false;

    // Feeding the page during the run
    /// Adds the size of a negative number, too.
    void AddTotalReward(int val);
    /// Takes a negative number off, down to 0, when it may.
    void AddTotalReward(int val, bool canUseNegativePoints);
    void AddTotalGemsReward(int val);
    void AddDistanceToTotalReward();
    /// Not any more once the page is up: it shows one distance everywhere, though the rider may still slide on.
    void SetTotalDistance(int metres) {
        if (!needToAddResultCoins) totalDistance = metres;
    }

    float TotalReward() const { return float(totalReward); }
    float TotalGemsReward() const { return float(totalGemsReward); }
    /// Without a video.
    int BaseTotal() const { return totalReward + totalBonus + totalBonusByCar; }
    float Progress01() { return finishedLevel ? 1 : Progress01(float(totalDistance)); }
    float Progress01(float vehiclePos);
    /// Where the level ends, metres; -1 without an end.
    float endPos();
    /// Metres; one for each mode.
    static int BestScore();
    static void SetBestScore(int metres);

    void ShowResultPage();
    void HideResultPage();
    void AddResultCoins(EventManager::EventType eventType, bool withCoinsAnim);
    void AddCoinsForVideo(EventManager::EventType eventType, bool withCoinsAnim);

    void ButtonGet();
    void ButtonContinue();
    void ButtonNextLevel();
    void ButtonVideoAd();
    void ButtonVideoAdAction();
    void LoadNextLevel();
    // Results of rewarded videos
    void AddVideoReward();
    void VideoAdCancelOrFail();
    void ButtonNextLevelForVideoSuccess() { LoadNextLevel(); }

    void ShowConfetti(float duration);
    void SetResultPageParticles(bool on);
    void UpdatePlacesOnResultPage();
    void UpdateGetButtonBg();
    void UpdateNextLevelButton();
    void SetNextLevelButtonContents();
    bool IsVideoButtonShown() const;

    /// Above the sums, as a share of the screen's height; 1 while they are away.
    float FreeHeight() const;

    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board board);

    void OnStart() override;

private:
    DESCRIBED;

    // The payout
    void WinGems();
    bool IsRunFinished() const;
    void FindCarBonus();
    void ComputeReward();
    void ShareOutUpgradePrice(float factor);
    void AddUpgradeTopUp();
    void UnlockNextLevel();
    int DrawVideoMultiplier() const;
    void Pay(int coins, int multiplier, EventManager::EventType eventType, bool withCoinsAnim);

    // What the page shows
    void ClearTexts();
    void ShowOutcome();
    void ShowHighscore();
    std::string HighscoreText(int best, bool isNew) const;
    void WriteGetButtons();
    void WriteVideoReward();
    void WriteTitle();
    std::string Title();
    void WriteDistanceLeft();
    float PlayerZ() const;
    float PlayerProgress();
    void ShowNextImage(float progress);

    // The sequence that reveals it
    engine::Routine BoardAnimation();
    engine::Routine WaitForFinishShow();
    engine::Routine ShowHeroes();
    void StartCounting();
    void PlacePlayers(const std::vector<engine::Component*>& players);
    engine::Routine ShowPlaces();
    engine::Routine WaitForTap();
    engine::Routine ShowDistance();
    engine::Routine ShowRow(Panel panel);
    engine::Routine CountSum(int sum, float duration, void (ResultScreenManager::*write)(int));
    engine::Routine CountUp(int sum, int step, void (ResultScreenManager::*write)(int));
    engine::Routine FillNextImage();
    void WriteDistance(int metres);
    void MoveBar(float progress);
    /// The normal pointer, or the crashed one.
    void ShowPointer(bool isWhole) const;
    void WriteReward(int coins);
    void WriteBonus(int coins);
    void WriteGems(int gems);
    void ShowStars();
    void Tick();
    void CheckSkip();

    // Buttons
    engine::Routine RevealButtons();
    engine::Routine RevealGetButton(float delay);
    void ShowVideoControls();
    void ShowWatchedVideo();
    void ArrangeButtons();
    void ArrangeButtonsAfterVideo();
    void ArrangeButtonsBeforeVideo();
    bool HasAutomaticVideoReward() const;
    void GiveAutomaticVideoReward();
    void PayWithoutVideo();
    void AdvanceLevel();
    bool AdvanceFinishedLevel();
    bool DoesNextLevelPayAfterVideo() const;

    float _endPos = -1001;  ///< below -1000: not looked for yet
    bool isFirstShow = true;
    bool videoWasHidePopup = false;  ///< the page was hidden while a video ran
    std::vector<engine::Color> getButtonColors;
    std::vector<engine::Ref<PlaceListIndicator>> places;

    engine::RoutineHandle sequence;
    bool skip = false;            ///< the player has seen enough
    bool waitForRelease = false;  ///< a press from before the page doesn't count
    int ticks = 0;
    float tickPitch = 1;
};
