#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/UiText.h"
#include "game/level/Refs.h"

class AnimatedObject;
class BaseAnimController;

/// Says goodbye to whom the player has passed or knocked off the road, and lets those who pass him do the same.
class PassNotice : public engine::Component {
public:
    Refs<engine::UiText> passedTexts, lostTexts;
    Refs<AnimatedObject> passedAnims, lostAnims;  ///< start with them
    float holds = 0.35f;                          ///< seconds that a place is his until it counts
    float quietTime = 2;                          ///< seconds from one to the next, and from the start

    void OnUpdate() override;

private:
    using Racers = std::vector<engine::Ref<BaseAnimController>>;

    void Tell(const Racers& now, int place);
    void Say(bool hasPassed, const std::string& nick) const;

    Racers before;     ///< in the order that was told last
    int told = 0;      ///< the player's place then; 0: no race
    float lasted = 0;  ///< seconds that he has another one
    float quiet = 0;   ///< seconds since the last word
};
