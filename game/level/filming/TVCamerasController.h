#pragma once
#include <string>
#include <vector>

#include "engine/ui/Toggle.h"
#include "engine/ui/UiText.h"
#include "game/level/filming/TVCamera.h"

/// Lets the player choose a TV camera that shows the next run.
class TVCamerasController : public engine::Component {
public:
    // One entry for each set-up of the camera.
    std::vector<engine::Vector3> cameraDeltaPos;  ///< from the followed object, metres
    std::vector<uint8_t> lerp;                    ///< 1: trails it, 0: rides with it
    std::vector<float> lerpSpeed;
    std::vector<std::string> cameraName;

    int currentCameraIndex = 0;  ///< -1 while a level is made: the gameplay camera
    engine::Ref<TVCamera> tvCamera;
    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::UiText> cameraNameText;

    void SwitchCamera();
    void ApplyTVCamera();
    /// For scene editing: shows the set-ups at once, then the gameplay camera.
    void SwitchCameraInEditor();

    void OnCreate() override;

private:
    int Count() const { return int(cameraDeltaPos.size()); }
    void ShowName() const;
    void HandleLanguage(const std::string&) { ShowName(); }
    void HandleGameplayStart();
};
