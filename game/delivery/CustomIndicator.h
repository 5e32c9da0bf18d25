#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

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
