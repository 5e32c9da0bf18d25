#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/ui/BoardManager.h"

namespace engine {
class Button;
}
class GuiImageAnim;
class GuiRectAnim;

/// Folds a row or column of sliding panels into one point and unfolds them again, one after another.
class GuiRectSwitcher : public engine::Component {
public:
    engine::Curve guiSpeedCurve = engine::Curve::EaseInOut(0, 0.7f, 10, 0.2f);  ///< over the panel's number
    bool defaultValue = false;                                                  ///< unfolded at the start
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> content;  ///< holds the panels; none: the own object
    bool hideWithBoard = false;
    engine::Ref<GuiImageAnim> backgroundImageAnim;
    bool useOppsiteDir = false;

    bool toggleValue = false;  ///< unfolded

    void SwitchToggle();
    void ButtonClick();
    void OnBoardShow(BoardManager::Board board);

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;

    void MeasureShift();
    /// Where the panel of that number folds to, from its show position.
    engine::Vector2 FoldedAt(int number) const { return posShift * -float(number + 1); }

    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<engine::SceneObject>> guiParents;  ///< of each panel
    engine::Vector2 posShift;                                  ///< from one panel's parent to the next one's
};
