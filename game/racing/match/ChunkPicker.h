#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/level/Refs.h"
#include "game/racing/match/CarTypeEnum.h"
#include "game/racing/match/RisingTicks.h"

class AnimatedObject;
class CarTypeButton;
class GuiRectAnim;
namespace engine {
class Sprite;
class UiText;
}  // namespace engine

/// Shows before the race which vehicles the level offers, drawn like on a slot machine. For coins or a video the player
/// gets another level.
class ChunkPicker : public Utils::SceneSingleton<ChunkPicker> {
public:
    using Board = BoardManager::Board;

    static constexpr const char* COINS_BUTTON_STATE = "_GAME_PICKER_BUTTON_COINS_STATE";
    static constexpr bool COINS_BUTTON_STATE_VALUE = true;

    /// A vehicle was unlocked: the next showing begins with a new level.
    static inline engine::Static<bool> ForceShowPickerAnimation{false};

    bool showOnMenu = false;                                                ///< also on the play menu
    engine::Ref<engine::SceneObject> coinsButtonParent, videoButtonParent;  ///< the offers; optional
    engine::Ref<engine::SceneObject> buttonsParent;                         ///< of the vehicle buttons
    engine::Ref<AnimatedObject> blinkAnim;                                  ///< a flash with each new level; optional
    Refs<engine::UiText> priceTexts;
    Refs<GuiRectAnim> panelAnims;
    Refs<GuiRectAnim> gameplayAnims;  ///< also stand during the race
    int startPrice = 1000;            ///< coins; further levels cost more and more

    int CoinsPrice() const;

    void ButtonCoins();
    void ButtonVideo() { ShowVideo(false); }
    void ButtonLegendaryVideo() { ShowVideo(true); }
    /// Starts the race.
    void ButtonPlay();
    void PickNewLevels();
    // Results of the video
    void VideoSucces() { PickNewLevels(); }
    void VideoFail() { shortAnim = true; }

    void OnCreate() override;
    void OnStart() override { StartRoutine(FindButtons()); }

private:
    engine::Routine FindButtons();
    void FollowBoards();
    void HandleBoardShow(Board board);
    void HandleBoardHide(Board board);
    bool IsOwnBoard(Board board) const;
    void ShowBoard();
    void HideBoard();
    void HandleCarUnlocked(CarTypeEnum carType);
    void AllVideoOnMenuPlayAreCached();
    void RefreshButtons();
    void RefreshPrices();
    void ShowVideo(bool legendary);

    void ShowPickerAnimation();
    void StopPickerAnimation();
    engine::Routine PickerAnimationCor();
    engine::Routine PickerAnimationEndCor();
    engine::Routine Shuffle();
    /// Seconds between a button and the next one.
    double PauseAfter(size_t button) const;
    void ShowOnButton(size_t button, engine::Sprite* sprite);
    static engine::Sprite* FinalSprite(size_t button);
    engine::Sprite* DrawSprite(size_t button) const;

    engine::Vector2 coinsRectSize;  ///< as designed
    int usedPrice = 0;              ///< levels bought
    bool isShowed = false;
    bool isPickingAnim = false;
    bool shortAnim = false;          ///< without the shuffle
    bool itsLegendaryVideo = false;  ///< the last choice of a video holds for levels that are bought, too
    Refs<CarTypeButton> buttons;
    Board lastBoard = Board::none;
    RisingTicks ticks;
};
