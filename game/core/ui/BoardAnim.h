#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "game/services/bridge/TQPluginsBinding.h"

class GuiImageAnim;
class GuiRectAnim;

/// One screen of the game: panels, images, objects and controls that come and go together.
class BoardAnim : public engine::Component {
public:
    engine::SceneEvent<> OnShowEvent, OnHideEvent;
    engine::Event<> ShowEvent, HideEvent;
    bool setZeroAtCreation = false;
    bool dontHideOther = false;       ///< lies over the board shown before
    bool dontInitAtCreation = false;  ///< one frame after the start instead
    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;
    std::vector<engine::Ref<GuiRectAnim>> controllsAnims;
    std::vector<engine::Ref<GuiRectAnim>> liveOpsHideAnims;  ///< stay hidden in live-ops mode
    std::vector<engine::Ref<GuiRectAnim>> videoButtonAnims;  ///< shown once all videos of the board can be played
    std::vector<engine::Ref<engine::SceneObject>> additionalControlAnimParent;  ///< panels below are controls too
    std::vector<engine::Ref<engine::SceneObject>> plainObjects;
    std::vector<TQPluginsBinding::BonusType> cacheBonusTypes;  ///< the rewarded videos of this board
    engine::Event<> AllVideoOnBoardAreCached;
    bool forceShowImmediately = false;
    bool dontSetDisableObjectOnHide = false;
    float videoCacheInterval = 0.5f;  ///< seconds between questions for the videos

    bool isShown = false;
    bool allVideosAreCached = false;

    void Show();
    void ShowWithoutAnim();
    void Hide();
    /// The images still fade.
    void HideImmediately();
    void HideControls();
    void HideControlsImmediately();
    void HideWithoutDimmers();
    /// Collects the controls anew.
    void RefreshAdditionalContent(bool clearEmptySlots);
    void Init();

    bool IsShowed() const { return isShown; }
    bool IsControlsShown() const { return isControlsShown; }
    void SetIsControlsShown(bool shown) { isControlsShown = shown; }
    /// Some control is on its way.
    bool IsAnimating() const;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    engine::Routine InitLater();
    void MoveToZero();
    /// Without those that the live-ops mode hides.
    std::vector<engine::Ref<GuiRectAnim>> AllowedNow(std::vector<engine::Ref<GuiRectAnim>> anims) const;
    void FinishShow(bool withoutAnim);
    void FinishHide();

    bool isControlsShown = false;
    bool showWithoutAnim = false;
    double videoCacheTime = 0;  ///< real time of the next question
};
