#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiTexture.h"
#include "sdk/crosspromo/icons/InteractiveIcon.h"

namespace Quorvane::CrossPromo::InteractiveIconsUI {

/// One icon on a canvas. A tap opens what it offers and brings the next one.
class InteractiveIconsUiSingleDisplay : public engine::Component {
public:
    bool loadAdAtStart = true;
    int32_t priority = 1;  ///< of those that load at their start, the lowest gets the first app
    engine::Ref<engine::UiTexture> image;
    engine::Ref<engine::UiGroup> group;  ///< fades the whole display

    /// At every change of what is to be seen, also when it stays the same.
    engine::Event<InteractiveIconsUiSingleDisplay*> Shown, Hidden;

    bool IsVisible() const { return isVisible; }
    void Show();
    /// Until the next `Show`, whatever loads meanwhile.
    void Hide();
    void NextAd();
    void Unload();

    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override { DropAd(); }
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    void WaitForFirstAd();
    engine::Routine LoadWhenAvailable();
    engine::Routine GetNextAd();
    engine::Routine ShowWhenReady();
    void ShowPicture();
    void SetVisible(bool visible);
    void DropAd();

    std::shared_ptr<InteractiveIcons::InteractiveIcon> ad;
    engine::RoutineHandle loading;
    bool waitsForFirstAd = false;
    bool forceHide = false, isVisible = false;
};

/// Out of sight a group takes no input either.
void SetShown(engine::UiGroup& group, bool shown);

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
