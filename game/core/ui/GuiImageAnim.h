#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class Button;
class UiGraphic;
class UiGroup;
}  // namespace engine

/// An image that fades between its colour and the same colour without alpha, on real time.
class GuiImageAnim : public engine::Component {
public:
    bool DEBUG = false;  ///< logs every operation
    float speed = 0.5f;
    bool hideImmediatelyAtCreation = false;
    bool disableObjectOnHide = false;
    bool useCanvasGroup = false;        ///< fades all that lies below too
    bool ignoreImageComponent = false;  ///< the image itself stays off
    engine::SceneEvent<> OnShowStartEvent, OnShowEndEvent, OnHideStartEvent, OnHideEndEvent;

    bool show = false;  ///< shown or being shown
    engine::Color showColor, hideColor;

    void Show();
    void ShowWithoutAnim() { ShowNow("ShowWithoutAnim"); }
    void ShowImmediately() { ShowNow("ShowImmediately"); }
    void Hide();
    void HideImmediately();
    bool IsAnimating() const { return isAnimating; }
    void SetColor(const engine::Color& newShowColor);
    /// Moves the look by that share toward the shown or hidden one.
    void SetAnimColor(float factor);

    void OnCreate() override { Create(); }
    void OnUpdate() override;

private:
    DESCRIBED;

    void Create();
    void ShowNow(const char* operation);
    void StartFading(bool toShow);
    void BeHidden();
    void SetImage(bool on);
    void TakeTaps(bool on);
    void LogOperation(const char* tag, const char* operation) const;

    engine::Ref<engine::UiGraphic> image;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::UiGroup> canvasGroup;
    bool created = false, isAnimating = false;
    bool tookPointer = true;  ///< as the scene has it
    double tmpTime = 0;       ///< real time when the fade started
};
