#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/vehicles/drawn_ramp/LinePart.h"

namespace engine {
class Button;
class Camera;
class Toggle;
}  // namespace engine
class AnimatedObject;
class DrawedRampController;
class GuiRectAnim;

/// The tablet on the play menu on which the player draws the ramp: a pen lays straight parts of equal length one after
/// the other, and each of them tilts one piece of the ramp. The line is stored and comes back after a failed run.
class LineCreator : public Utils::SceneSingleton<LineCreator> {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;
    using Panels = Refs<GuiRectAnim>;

    static constexpr int maxLineLength = 30;  ///< parts of a line
    static constexpr const char* chunkTextFormat = "{0}/{1}";

    static inline engine::Static<bool> RevertLastLinesAndCreateIt{false};  ///< the stored line may come back

    engine::Ref<engine::Toggle> clearLinesToggle;  ///< optional
    Refs<AnimatedObject> pulseNoLineAnims;         ///< run while no more parts can be drawn
    bool startOnlyWhenChunks = true;               ///< no run without a line
    bool clearLinesOnSucces = true;                ///< a won level begins with an empty tablet
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::UiRect> handPointer;       ///< the pen
    engine::Ref<LinePart> linePart;                ///< the first part, copied for all others
    float minPartHeight = 20, maxPartHeight = 55;  ///< canvas units
    engine::Vector2 handPointerDeltaPos{0, 500};   ///< from the pen to its tip, as the parts are placed
    engine::Ref<engine::Button> playButton;        ///< optional
    engine::Ref<engine::Button> trashButton, undoButton;
    bool alwaysUseTutorialRamp = false;             ///< else only on the first level
    engine::Ref<engine::SceneObject> tutorialRamp;  ///< its children are the parts of the first line
    float pitchStart = 0.5f, pitchDelta = 0.01f;    ///< of the tick for each further part
    Panels tabletAnim, tabletUpgradeAnim, tabletButtonAnim, tabletButtonTitlesAnim, tabletTutorialAnim,
        tabletTutorialAnim2;
    engine::Ref<GuiRectAnim> tapGuiAnim, drawGuiAnim;    ///< hints: tap to start, draw a line
    engine::Ref<engine::UiText> chunksText;              ///< optional
    engine::Ref<engine::SceneObject> videoButtonParent;  ///< optional: one more part for a video

    // Stored
    static const std::string& SavedLastLines() { return savedLastLines.ValueString(); }
    /// Drawable parts won by videos.
    static int VideoChunkCount();
    bool ClearLines() { return clearLines.ValueBool(); }
    void SetClearLines(bool on);

    // Drawing
    void PointerDown();
    void PointerUp();
    /// Takes the present places of pen and finger as the origin of the drag.
    void ResetPointerStartPos();
    void NextPart();
    bool CanMakeUndo() const { return partIndex > 0; }
    void Undo() { Undo(true); }
    void Undo(bool sound);
    void ResetLine();

    // The line
    void RevertDefaultLines() { RevertDefaultLines(true); }
    void RevertDefaultLines(bool withSound);
    /// False when there is none to bring back.
    bool RevertLines();
    void SaveLines();
    /// Null when the level has none.
    DrawedRampController* RampController();
    void InitRamp();

    // Around the tablet
    void ShowTabletButton();
    void StartGameplay();
    void TabletChunkVideoButton();
    void TabletChunkVideoSucces();
    void SetChunkText();
    void SetPulseAnim(bool state);
    void ShowTapAnim(bool force);
    void HideTapAnim(bool hideAll);

    void OnCreate() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    // Setting up
    void FollowGame();
    void MakeParts();
    void FindTutorialLine();
    static bool IsFirstLevel();
    void LevelLoaded(const std::string&, bool, const std::vector<engine::SceneObject*>&);
    void InitLineCreator();

    // Drawing
    static int Allowance();
    engine::Vector2 PointerPos() const;
    engine::Vector2 PenTip() const { return handPointer->AnchorOffset() + handPointerDeltaPos; }
    float TowardPen(const LinePart& part) const;
    void DrawPart();
    void ContinueFrom(const LinePart& part);
    void TakeAway(LinePart& part) const;
    void SetControls(bool interactable) const;

    // What happens in the game
    void EngineUpgradeEvent(int level);
    void GameplayStart();
    void OnBoardShow(BoardManager::Board board);
    void OnBoardHide(BoardManager::Board board);
    void FollowUpgradeButtons(bool on);
    void AnyUpgradeButtonsClicked(UpgradeButton::UpgradeButtonTypeEnum type);
    void HidePanelsAtOnce() const;

    static inline engine::Static<StoredValue> savedLastLines{"SavedLastLines", ""};
    static inline engine::Static<StoredValue> videoChunkCount{"VideoChunkCount", 0};
    StoredValue clearLines{"ClearLinesValue", 0};

    Refs<LinePart> lineParts, tutorialRampLines;
    engine::Ref<LinePart> currentPart;  ///< under construction
    int partIndex = 0;                  ///< parts begun
    engine::Vector2 partDefaultPos, handPointerDefaultPos;
    engine::Ref<engine::Camera> cam3D;
    engine::Ref<DrawedRampController> rampController;

    bool isReady = false;       ///< the line of this level stands
    bool canStartGame = false;  ///< the hint to start is up
    bool tabletIsShown = false;
    bool pulseAnimState = false;
    bool pointerDown = false;
    engine::Vector2 handPointerStartPos, mouseStartPos;  ///< origin of the drag
    engine::Vector2 currentPartPos0;                     ///< where the current part begins
};
