#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class GuiImageAnim;
namespace engine {
class AudioClip;
class AudioSource;
class UiImage;
class UiText;
}  // namespace engine

/// Keeps the throttle pressed for the player.
class CruiseControlButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> enabledIndicator;

    void SetCruiseControl(bool state);
    void SwitchCruiseControlState();
    /// The click that answers the switch.
    void ActionWithDelay();
};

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
    void OnEnable() override;
    void OnUpdate() override;

private:
    void ShowState(bool withSound);
    void SetLights(bool drive, bool reverse);
    void MoveKnob(const engine::Vector3& goal, float seconds);
    engine::Routine KnobRoutine(engine::Vector3 goal, float seconds);
    engine::Routine SlideKnob(engine::Vector3 goal, float seconds);
    void Play(engine::AudioClip* sound);

    engine::RoutineHandle gearChange;
    bool isPressed = false;
};

/// A gauge that follows its value smoothly: as text, bar, needle and warning light, whichever it has.
class CustomIndicator : public engine::Component {
public:
    float indicatorMultiplier = 1;  ///< for every value given
    engine::Ref<engine::UiImage> fillImage;
    engine::Ref<engine::UiText> textValue;
    bool useOnlyAllowedValues = false;  ///< shows the nearest ones of the lists
    bool roundTxtToInt = false;
    std::vector<float> allowedValuesFill, allowedValuesTxt;
    std::string suffix = "%";
    std::string unitKey;  ///< of a text to stand behind the value and a blank, instead of the suffix
    float maxValue = 100;
    float updateFactor = 8;                ///< share of the way per second
    engine::Vector3 rotation0, rotation1;  ///< degrees of the needle at 0 and at `maxValue`
    engine::Ref<engine::SceneObject> rotateTrans;
    bool useWordsInsteadOfValues = false;
    std::vector<std::string> allowedValuesTxtToWordsTable;  ///< one for each of `allowedValuesTxt`
    bool useWarningObject = false;
    engine::Ref<engine::SceneObject> warningObjectAnim;
    float warningObjectTreshold = 0;  ///< share of `maxValue`

    float currentValue = 0, targetValue = -1;

    void SetValue(float value) { targetValue = indicatorMultiplier * value; }
    void UpdateValue();
    static float FindClosestAllowedValue(const std::vector<float>& allowed, float value);
    static int FindIndexClosestAllowedValue(const std::vector<float>& allowed, float value);

    void OnUpdate() override;

private:
    std::string ValueText() const;
};
