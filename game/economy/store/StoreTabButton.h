#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "game/economy/store/StoreTabNotification.h"

class AnimatedObject;
class GuiImageAnim;
class GuiRectAnim;
namespace engine {
class UiImage;
}

/// A tab of the store: shows and hides its page.
class StoreTabButton : public StoreTabNotification {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    Objects enabledTabObjects, disabledTabObjects;  ///< shown while it is selected, and while not
    engine::Color inactiveIconColor{0.5f, 0.5f, 0.5f, 1};
    std::vector<engine::Ref<engine::UiImage>> tabImages;
    std::vector<engine::Ref<AnimatedObject>> tabAnims;
    engine::Ref<engine::SceneObject> panelContaigner;  ///< the root of the page

    /// Hides the page. Before anything else.
    void Init();
    void Show() { Show(0, false); }
    void Show(float delay, bool showWithoutAnim) { Switch(true, delay, showWithoutAnim); }
    void ShowPanel() { Draw(true); }
    void Hide() { Hide(0, false); }
    void Hide(float delay, bool hideWithoutAnim) { Switch(false, delay, hideWithoutAnim); }
    void HidePanel() { Draw(false); }
    void Clicked();

private:
    void Switch(bool on, float delay, bool withoutAnim);
    void Draw(bool on);

    std::vector<bool> tabAnimsLoop;  ///< as found
    std::vector<engine::Ref<GuiRectAnim>> guiAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;
    bool tabState = false;           ///< shown, or about to be
    bool switchWithoutAnim = false;  ///< the switch under way
};
