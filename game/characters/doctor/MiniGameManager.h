#pragma once
#include <vector>

#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/BoardManager.h"

class AnimatedObject;
class GuiRectAnim;
class HitPointAnim;

/// The main scene's side of the doctor mini-games: offers that of the selected level on the play menu, the first time
/// for a rewarded video, opens it, shows what the running game reports and ends the run with its result.
class MiniGameManager : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    // The play menu
    engine::Ref<engine::SceneObject> minigameButton;
    engine::Ref<Quorvane::UI::Label> buttonLabel;
    engine::Ref<engine::SceneObject> buttonNotificationContent, videoIconButton;  ///< while it is locked
    Refs<engine::SceneObject> miniGameIcons, miniGameIcons2;                      ///< one for each level

    // The game's own HUD
    engine::Ref<engine::UiRect> mainGamePlayPanel;  ///< gives way to the other one
    engine::Ref<GuiRectAnim> miniGamePanel;
    engine::Ref<engine::UiImage> patienceBar;
    engine::Ref<engine::Sprite> defaultPatienceSprite, orangePatienceSprite, redPatienceSprite;
    engine::Ref<AnimatedObject> patienceBarAnimation;
    engine::Ref<Quorvane::UI::Label> surgeryProgressLabel;
    engine::Ref<engine::SceneObject> fingerLoopAnimation;  ///< a hint while no finger is down; optional
    engine::Ref<engine::UiRect> fingerPlace;  ///< of the hint: moved to where the finger has to press; optional
    Refs<HitPointAnim> hitPoints;             ///< coins of a finished target pop up in a free one
    engine::Ref<engine::Canvas> canvas;       ///< theirs

    bool gameStarted = false;

    /// The one created last; may be null.
    static MiniGameManager* Instance() { return instance; }

    bool IsMiniGameUnlocked() const;
    /// Of the play menu.
    void PlayMiniGameVideoButton();
    void OpenMinigame();
    void ShowMiniGameUI();
    void SetIcons();

    /// The player has picked a tool.
    void StartMiniGame();
    void MiniGameFinished(bool isWin);
    void SetTotalProgressBar(float val);
    void SetPatienceBar(float val);
    void ShowCoin(const engine::Vector3& viewPortPos);

    /// From the middle of the canvas.
    static engine::Vector3 ViewportToCanvasPosition(const engine::Canvas& canvas,
                                                    const engine::Vector3& viewportPosition);
    /// From the pivot of the rectangle.
    static engine::Vector2 WorldToCanvasPosition(const engine::UiRect& canvas, const engine::Camera& camera,
                                                 const engine::Vector3& position);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void LevelLoaded(const std::string&, bool, const std::vector<engine::SceneObject*>&) { SetIcons(); }
    void BoardShown(BoardManager::Board board);
    void RefreshOffer();
    void SwitchIcons(int level, bool on) const;
    void PointAtNextSpot() const;

    int shownLevel = -1;  ///< whose icons are on

    static inline engine::Static<engine::Ref<MiniGameManager>> instance;
};
