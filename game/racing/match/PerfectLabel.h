#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

class AnimatedObject;
class CarType;
namespace engine {
class UiText;
}

/// Praises each perfect swap of the match race and shows how many there were in a row.
class PerfectLabel : public engine::Component {
public:
    static inline engine::Static<int> lastTypeIndex{-1};  ///< the praise shown last, in this race or an earlier one

    Refs<AnimatedObject> anims;
    Refs<engine::SceneObject> labelTypes;             ///< one of them shows
    Refs<engine::UiText> indicatorValues;             ///< the tween of each plays with every change
    std::vector<engine::Color> indicatorValueColors;  ///< by value
    Refs<engine::SceneObject> indicatorObjects;       ///< as many show as the value says, and the first

    void SetPerfectValue(int value);

    void OnStart() override;

private:
    void CarTypeChanged(CarType* carType, bool itsPerfect, int perfectCount);
    void ShowPraise();
};
