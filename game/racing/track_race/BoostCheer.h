#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/core/ui/AnimatedObject.h"

/// Cheers whenever the player's racer is shot forward: by arrows on the road or at the end of a drift. Each time the
/// picture jumps; a word comes for the first one, and a greater one for several in a row without a loss between them.
/// Others come with a loss and with a long way through the air.
class BoostCheer : public engine::Component {
public:
    using Words = std::vector<engine::Ref<AnimatedObject>>;

    Words words;          ///< for the first boost after a loss; start anew each time
    Words greatWords;     ///< for so many in a row; without them the others come each time
    Words lossWords;      ///< when it loses speed at once
    Words airWords;       ///< after a moment in the air
    Words streamWords;    ///< for the one behind another racer; none: as the others
    Words crashWords;     ///< when it leaves the race for good
    int greatRow = 4;     ///< boosts
    float leap = 0.15f;   ///< share of its usual speed that the racer gains at once
    float loss = 0.13f;   ///< the same that it loses
    float jolt = 0.3f;    ///< of the picture, 0..1
    float quietTime = 4;  ///< seconds from a loss that is told to the next one

    void OnUpdate() override;

private:
    void Say(const Words& said) const;
    void Cheer();
    void Lose();
    void Fly(bool isFlying);
    void Stop(bool isCrash);

    float before = 0;  ///< speed in the last frame
    float flown = 0;   ///< seconds in the air
    int row = 0;       ///< boosts since the last loss
    double lastLoss = -100;
};
