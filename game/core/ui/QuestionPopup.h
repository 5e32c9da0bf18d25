#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"

namespace engine {
class UiText;
}
class GuiImageAnim;
class GuiRectAnim;

/// The one modal popup of the game: a question with up to two buttons, or a notice that closes by itself.
class QuestionPopup : public Utils::SceneSingleton<QuestionPopup> {
public:
    static inline engine::Static<bool> IsShowed{false};  ///< a popup is open

    // None: all below the popup.
    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;
    bool useUpperCase = false;
    engine::Ref<engine::UiText> titleText, messageText, okText, cancelText;
    engine::Ref<engine::SceneObject> buttonOkContent, buttonCancelContent;

    /// Nothing happens while a popup is open. No `OnCancelAction`: no Cancel button; an empty `ok`: no OK button.
    void ShowPopup(std::string title, std::string message, std::string ok, std::string cancel,
                   std::function<void()> OnOkAction, std::function<void()> OnCancelAction);
    void ShowPopup(const std::string& title, const std::string& message, const std::string& ok);
    /// Closes by itself after that many seconds; the Cancel button counts them down.
    /// `OnTimerEndAction` runs whatever closes it.
    void ShowPopup(const std::string& title, const std::string& message, int time,
                   std::function<void()> OnTimerEndAction);
    void HidePopup();
    void ClickedOk();
    void ClickedCancel();
    void StopPopupTimer();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    /// Everything of that class below the popup.
    template <class Anim>
    void Collect(std::vector<engine::Ref<Anim>>& anims) const;
    void WireButton(engine::SceneObject* content, void (QuestionPopup::*click)());
    engine::Routine Countdown(int seconds, std::string label);

    bool isShowed = false;
    std::function<void()> OnOkAction, OnCancelAction, OnTimerEndAction;
};
