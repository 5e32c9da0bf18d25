#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class Button;
class UiGroup;
class UiRect;
}  // namespace engine
class GuiImageAnim;

/// A panel that slides between its place on the screen and a place beyond an edge, on real time.
/// Positions are local ones, in canvas units.
class GuiRectAnim : public engine::Component {
public:
    enum class AnimDirection : int32_t { up, down, right, left, custom };

    AnimDirection myDirection = AnimDirection::up;  ///< where it comes from
    bool useOppositeExitDirection = false;          ///< leaves by the other side
    engine::Vector2 hideOrDeltaPos;                 ///< for `custom`: from the show to the hide position
    float speed = 0.5f;
    bool hideImmediatelyAtCreation = false;
    bool showShowAnimAtCreation = false;
    bool disableObjectOnHide = false;
    bool dontChangeButton = false;  ///< else the own button only works while the panel stands
    float zakladka = 0.01f;         ///< extra margin beyond the canvas edge, as a share of the canvas
    // These follow every show and hide.
    std::vector<engine::Ref<GuiRectAnim>> relatedRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> relatedImageAnims;
    std::vector<engine::Ref<engine::SceneObject>> relatedObjects;
    engine::SceneEvent<> OnShowStartEvent, OnShowEndEvent, OnHideStartEvent, OnHideEndEvent;
    bool fixFirstShow = true;  ///< the first show starts from the freshly computed hide position

    bool show = false;  ///< shown or being shown
    engine::Vector3 showPosLocal, hidePosLocal, hidePos, oppositeHidePosLocal;

    void Show() { Show(std::function<void()>()); }
    /// `onComplete` runs when the panel has arrived; at once when it is shown already.
    void Show(std::function<void()> onComplete);
    /// After that many seconds of real time; any other show or hide before takes it back.
    void Show(float delay);
    void ShowImmediately();
    void Hide() { Hide({}); }
    void Hide(std::function<void()> onComplete);
    void HideImmediately();
    bool IsAnimating() const { return isAnimating; }

    AnimDirection oppositeDirection() const;
    void UpdateHidePos();
    /// Holds for the edge directions until the next hide, which computes the edge position anew.
    void RefreshHidePos(engine::Vector2 deltaPos, bool setHidePos);
    void SetShowPosition(const engine::Vector3& position);
    void EditPositions(const engine::Vector3& delta);
    void EditHideDeltaPosition(engine::Vector2 delta);
    /// The window has another shape: the place on the screen and the one beyond its edge move with it.
    void FollowScreen();

    void OnCreate() override { Create(); }
    void OnUpdate() override;

private:
    DESCRIBED;

    /// Once, before anything else; false without a canvas above, to be tried again.
    bool Create();
    engine::Vector2 EdgeOffset(AnimDirection edge) const;
    void StartMoving(bool toShow);
    engine::Vector3 Goal() const;
    void Arrive();
    static void RunOnce(std::function<void()>& action);
    void ShowAfterDelay() { Show(); }
    void CancelDelayedShow();
    void SetButton(bool interactable);
    void TakeTaps(bool on);

    engine::Ref<engine::UiRect> canvasRect, trans;
    engine::Vector2 parentSize;  ///< for which the positions hold
    engine::Ref<engine::Button> myButton;
    engine::Ref<engine::UiGroup> group;
    bool created = false, isAnimating = false;
    bool tookTaps = true;  ///< as the scene has it
    double tmpTime = 0;    ///< real time when the movement started
    std::function<void()> onShowEndAction, onHideEndAction;
};

/// On a canvas: keeps its panels in place when the window changes its shape.
class PanelsFollowScreen : public engine::Component {
public:
    void OnRectChanged() override;
};
