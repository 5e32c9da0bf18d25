#pragma once
#include "engine/panels/Document.h"

namespace engine {
class UiInput;
}

namespace Quorvane::TesterGUI {

/// Puts the menu's document in front of the game, whose own UI gets no touches meanwhile. One in the app.
class TesterGUIDocumentHandler : public engine::Component {
public:
    static inline engine::Static<bool> isVisible;  ///< the document is shown

    bool showOnStart = false;

    engine::Event<> immediateDrawEvent;  ///< in every frame, shown or not: the place for ScreenDraw
    engine::Event<> applicationQuitEvent;

    /// That of an open scene, else a new one that no scene load closes.
    static TesterGUIDocumentHandler& Instance();
    static void ShowStatic();
    static void HideStatic() {
        if (isVisible) Instance().HideDocument();
    }

    engine::panels::Document& Doc() const { return *Get<engine::panels::Document>(); }
    /// Each showing makes new elements, and the menu service binds to them. False, after a log line, when it can't.
    bool ShowDocument();
    void HideDocument();

    void OnStart() override;
    /// When the game's updates are over: the press that closes the menu doesn't reach the screen below it.
    void OnLateUpdate() override;
    void OnDrawScreen() override { immediateDrawEvent.Raise(); }
    void OnQuit() override { applicationQuitEvent.Raise(); }

private:
    bool CheckDocument();
    bool BuildUI();
    /// Switches the touches of the game's UI off and on.
    static void SetEventActive(bool flag);

    static inline engine::Static<engine::Ref<TesterGUIDocumentHandler>> instance;
    static inline engine::Static<engine::Ref<engine::UiInput>> eventSystem;  ///< the one that was switched off
    static inline engine::Static<bool> eventSystemExisted;                   ///< when the menu was shown last

    bool wasChecked = false;  ///< the document has all that it needs
    bool isShowing = false;
    bool developerConsoleWasVisible = false;
};

}  // namespace Quorvane::TesterGUI
