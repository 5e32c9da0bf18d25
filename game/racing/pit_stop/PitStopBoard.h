#pragma once
#include "engine/render/Material.h"
#include "engine/ui/UiImage.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

class GuiImageAnim;
class GuiRectAnim;

/// The popup that leads the player through a pit stop: a mark for each click, or a bar that fills while the screen is
/// held. The banner ad makes room for it.
class PitStopBoard : public Utils::SceneSingleton<PitStopBoard> {
public:
    static inline engine::Static<bool> IsShowed{false};

    // None: all below.
    Refs<GuiRectAnim> guiRectAnims;
    Refs<GuiImageAnim> guiImageAnims;
    engine::Ref<engine::SceneObject> pitStopSteepObject;  ///< a step, to be copied; its first child is the mark
    Refs<engine::UiImage> progressBar;
    engine::Ref<engine::SceneObject> progressBarStart, progressBarEnd, progressBarMiddleObject;  ///< a marker's way
    float progressBarSpeed = 3;                         ///< share of the way per second
    Refs<engine::SceneObject> miniTutorialObjects;      ///< until the player does the right thing
    engine::Ref<engine::Material> selecteTintMaterial;  ///< of the current step; pulses like the crew
    engine::Vector2 tintRangeMinMax{0.3f, 0.7f};        ///< alpha

    void InitPopup(int pitStopCount, bool useTimeClick);
    void ShowPopup();
    void HidePopup();

    void PitStopPlayerClick(int currentClick);
    void PitStopPlayerHoldInput(float progress);
    void PitStopPlayerReleaseInput(float progress);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine AnimateOutlineFade();
    void ShowProgress(float progress) const;
    void ShowTutorial(bool on) const;

    float progressBarValue = 0;
    Refs<engine::UiImage> pitStopImages;  ///< on the marks
    bool showBannerAtHide = false;
};
