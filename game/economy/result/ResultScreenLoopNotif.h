#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/core/flow/StoredValue.h"

class GuiImageAnim;
class GuiRectAnim;

/// Tells the player that all levels have been passed: on the result page, or at the next start.
class ResultScreenLoopNotif : public engine::Component {
public:
    /// What else opens over the menu waits for it.
    static inline engine::Static<bool> IsShowed{false};

    bool showOnStart = false;
    engine::Ref<engine::SceneObject> inputBlock;
    std::vector<engine::Ref<GuiImageAnim>> guiImage;
    std::vector<engine::Ref<GuiRectAnim>> guiAnims;

    void Show();
    void Hide();
    /// The last level of a pass is the current one.
    static bool canShow();
    /// The first level of the next pass is.
    static bool canShowAtStart();
    bool wasShownOnLastSession() { return wasShown.ValueInt() == 1; }

    void OnCreate() override;
    void OnStart() override;

private:
    void ResultPageShown(bool finished);
    engine::Routine ShowAfterLogo();

    StoredValue wasShown{"RSLN_WSOLS", 0};
};
