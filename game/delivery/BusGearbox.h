#pragma once
#include "engine/scene/Component.h"

class GuiImageAnim;
namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

/// The lever on the screen that switches between driving and reverse.
class BusGearbox : public engine::Component {
public:
    bool currentStateD = true;             ///< drive
    engine::Ref<GuiImageAnim> d_on, r_on;  ///< lights
    engine::Ref<engine::SceneObject> knobTrans;
    engine::Vector3 knobPos0, knobPos1;                      ///< in reverse and in drive
    engine::Ref<engine::AudioClip> sound0, sound05, sound1;  ///< reverse, between, drive

    engine::Ref<engine::AudioSource> audioSource;

    void ButtonDown();
    void ButtonUp();

    void OnStart() override;

private:
    void ShowState(bool withSound);
    void SetLights(bool drive, bool reverse);
    void MoveKnob(const engine::Vector3& goal, float seconds);
    engine::Routine KnobRoutine(engine::Vector3 goal, float seconds);
    void Play(engine::AudioClip* sound);
};
