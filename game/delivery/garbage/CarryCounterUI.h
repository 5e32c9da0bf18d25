#pragma once
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// A count of its maximum, as texts and a bar that fills.
class CarryCounterUI : public engine::Component {
public:
    engine::Ref<engine::UiText> counterValueText, counterMaxText;
    engine::Ref<engine::UiImage> counterFillImage;  ///< optional
    engine::Ref<CarryCounterUI> linkedCounter;      ///< shows the same

    void SetValue(int current, int newMax);
    void AddValue(int amount);

    void OnUpdate() override;

private:
    float targetFillAmount = 0;
    int max = 0;
};
