#pragma once
#include <string>

#include "engine/ui/UiText.h"
#include "game/level/Refs.h"

class AnimatedObject;
class CorvalloManager;
class GameplayAnimController;

/// Shows the player's place during a race, as in "2nd of 5", and moves when it changes.
class ChangePlayerPlaceAnim : public engine::Component {
public:
    bool setAtStart = false;  ///< shows the place as soon as it follows a race
    bool canUseUpperCase = false;
    engine::Ref<AnimatedObject> anim;  ///< plays at each change
    Refs<engine::UiText> positionTexts;
    Refs<engine::UiText> ordinalTexts;          ///< "st", "nd"; only written along with the number
    Refs<engine::SceneObject> positionObjects;  ///< one for each place
    Refs<engine::UiText> maxPositionCount;      ///< the number of racers

    /// Follows the player of the runner race.
    void InitInCorvallo();
    void OnPositionChange(int oldPosition, int newPosition);
    static std::string GetOrdinalValue(int place);

    void OnStart() override;

private:
    void Write(const Refs<engine::UiText>& texts, const std::string& text) const;
    std::string RacerCount() const;

    engine::Ref<GameplayAnimController> gameAnim;
    engine::Ref<CorvalloManager> runners;
};
