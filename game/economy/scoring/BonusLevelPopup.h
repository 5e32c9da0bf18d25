#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class GuiImageAnim;
class GuiRectAnim;

/// Offers the bonus level on the play menu every few runs, for a rewarded video.
class BonusLevelPopup : public Utils::SceneSingleton<BonusLevelPopup> {
public:
    static inline engine::Static<bool> IsShowed{false};

    int FIRST_ATTEMPT = 4;  ///< runs before the first offer
    int INTERVAL = 10;      ///< runs between later ones
    // None: all below.
    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;

    bool CanShowPopup() const;
    void Show();
    void ForceShow() { Show(); }
    void Hide();
    void ButtonOk();
    void ButtonCancel();
    /// The video was watched.
    void OpenLiveOps();
    void Init();

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;
    engine::Routine ShowWhenDue();
};
