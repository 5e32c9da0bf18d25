#pragma once
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"

namespace engine {
class UiGraphic;
}
class GuiRectAnim;

/// The switch between normal and hard mode on the play menu. Other parts keep their hard-mode progress under
/// store keys that end in "E".
class ExtremeModeController : public Utils::SceneSingleton<ExtremeModeController> {
public:
    std::vector<engine::Ref<GuiRectAnim>> extremeModeUI;     ///< the switch itself
    std::vector<engine::Ref<GuiRectAnim>> extremeModeAnims;  ///< decorations of the hard mode
    bool useSimpleSwitch = false;                            ///< two icons in place of a sliding handle
    engine::Ref<engine::SceneObject> easyIcon, hardIcon;
    engine::Ref<engine::SceneObject> handleTrans;
    engine::Vector3 handleOnPos, handleOffPos;
    engine::Ref<engine::UiGraphic> normalModeImage, extremeModeImage;  ///< the labels of the switch
    engine::Color imageOnColor, imageOffColor;
    float factor = 0;  ///< 0 = normal, 1 = hard
    float speed = 4;   ///< of the handle, per second of game time
    engine::SceneEvent<> OnModeChange;

    /// Hard mode is on. Stored.
    static bool IsExtreme();
    static void SetIsExtreme(bool on);

    void SwitchMode();
    /// Without the next level there is no hard mode.
    void CheckIfNextLevelIsUnlocked();
    void HandleBoardShow(BoardManager::Board board);
    void HandleLevelLoaded(const std::string& levelName, bool success, const std::vector<engine::SceneObject*>& roots);

    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    static bool IsNextLevelUnlocked();
    /// The switch as it stands at `factor`.
    void ShowMode() const;

    static inline engine::Static<int> isExtremeInt{-1};  ///< -1 = not read yet
};
