#pragma once
#include <string>

#include "engine/ui/UiText.h"

/// Shows the lap and the number of laps.
class LapCountDisplay : public engine::Component {
public:
    std::string lapCountFormat = "{0}/{1}";
    engine::Ref<engine::UiText> lapCountLabel;

    void UpdateLabel(int lapCount, int totalLapCount);

    void OnCreate() override;
};
