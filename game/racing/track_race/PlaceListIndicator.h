#pragma once
#include "engine/scene/SceneEvent.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/level/Refs.h"

class AnimatedObject;
class BaseAnimController;
struct PlayerParamsClass;
class ThirdPersonController;

/// One row of the standings after a race: place, flag, nick, and the distance covered or the finish time.
class PlaceListIndicator : public engine::Component {
public:
    engine::Ref<engine::UiText> placeIndexTitle, nameTitle, distanceTitle;
    engine::Ref<engine::UiImage> icon;  ///< the flag
    bool useTimeInsteadDistance = false;

    Refs<engine::SceneObject> firstPlaceObjects, secondPlaceObjects, thirdPlaceObjects;  ///< each on its place only
    Refs<engine::SceneObject> playerBackgrounds, opponentBackgrounds;
    Refs<AnimatedObject> firstPlaceAnims, playerAnims, playerFirstPlaceAnims;
    engine::SceneEvent<> OnPlayerSetEvent;  ///< the row is that of the player in a track race

    bool itsPlayer = false;
    bool itsFirstPlace = false, itsSecondPlace = false, itsThirdPlace = false;

    void Init(BaseAnimController* player);
    void Init(ThirdPersonController* player);
    /// An "X" for who did not finish.
    void SetPlayerFinishTime(BaseAnimController* player);
    void OnAnimStop(BaseAnimController* player);

private:
    void Identify(const PlayerParamsClass& identity, int place);
    void SetPlace(int place);
    void MoveUp();
    void WriteResult(BaseAnimController& player);
    void Decorate();

    bool isFinished = false;  ///< of a racer with a time
};
