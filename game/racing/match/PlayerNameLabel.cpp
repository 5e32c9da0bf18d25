/*
 * Keeps a name label above one racer from the start of a level until its closing animation has run
 * out. The start hides the label, fills in name and place and subscribes to the race events. The
 * level start then picks the car and enables the component, and from there each update moves the
 * label and refreshes the place. The level end only starts the reversed animations; the update
 * switches the component off once they are done.
 */
#include "game/racing/match/PlayerNameLabel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/CanvasExtensions.h"
#include "game/racing/match/CameraFollow.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/OpponentNames.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;
using Race = CarTypeController;

static Race::CarTypeEvent& ChangeOf(bool opponent) {
    return opponent ? Race::OpponentCarTypeChangedEvent.Value() : Race::CarTypeChangedEvent.Value();
}

void PlayerNameLabel::OnStart() {
    for (const auto& anim : anims) {
        anim->SetShowOnEnableDisable(true);
        anim->Host()->SetActive(false);
    }
    SetEnabled(false);
    // Returning before the subscriptions is what keeps the label hidden: the level start never
    // reaches it.
    if (auto* identities = OpponentNames::Instance(); !identities || !identities->IsOpponentReady()) return;
    Identify();
    ShowPosition();
    ChangeOf(itsOpponent).Subscribe(this, &PlayerNameLabel::CarTypeChanged);
    Race::LevelStartedEvent.Subscribe(this, &PlayerNameLabel::LevelStarted);
    Race::LevelEndedEvent.Subscribe(this, &PlayerNameLabel::LevelEnded);
}

void PlayerNameLabel::Identify() {
    auto* identities = OpponentNames::Instance();
    if (itsOpponent)
        playerParams = identities->opponentParams();
    else
        playerParams = {identities->RegionFlag(), Utils::Localizations::LocalizeString::GetLocalize("you", "you")};
    for (const auto& label : labels) label->SetText(playerParams.nick);
    for (const auto& image : flags) image->sprite = playerParams.flag;
}

void PlayerNameLabel::ShowPosition() {
    const int now = itsOpponent ? Race::OpponentPosition : Race::PlayerPosition;
    // The new place is stored and compared with the old one in one go, so the texts are set only
    // on a change. The initial -1 lets the first real place through.
    if (std::exchange(positionIndex, now) == now) return;
    for (const auto& label : positionLabels) label->SetText(std::to_string(now));
}

void PlayerNameLabel::LevelStarted(CarType* player, CarType* opponent, const Refs<CarType>&) {
    if (!playerParams.IsReady()) return;
    if (!itsOpponent) Identify();  // the player may have changed the language
    carType = itsOpponent ? opponent : player;
    // Placed before it is shown, so that it does not appear at its old spot.
    FollowCar();
    for (const auto& anim : anims) anim->Host()->SetActive(true);
    SetEnabled(true);
}

void PlayerNameLabel::CarTypeChanged(CarType* newCar, bool, int) {
    // The subscription lasts from OnStart on, so changes outside the shown time are ignored here;
    // LevelStarted sets the car itself.
    if (IsEnabled()) carType = newCar;
}

void PlayerNameLabel::LevelEnded(CarType*, CarType*, bool, int) {
    if (!IsEnabled()) return;
    // The component stays enabled for now, so the label still follows the car while it animates
    // out.
    waitForDisable = true;
    for (const auto& anim : anims) anim->EnableRewers();
}

void PlayerNameLabel::FollowCar() {
    Canvas* canvas = Canvas::Above(Host());
    const Vector2 place = CanvasExtensions::WorldToCanvas(canvas, carType->WorldPosition(),
                                                          CameraFollow::Instance()->mainCamera, canvas->Area());
    content->SetLocalPosition(Vector3(place) + contentShift);
}

void PlayerNameLabel::OnUpdate() {
    FollowCar();
    ShowPosition();
    if (waitForDisable && std::ranges::none_of(anims, [](const auto& anim) { return anim->isAnimating; }))
        SetEnabled(false);
}

DESCRIBE(PlayerNameLabel, Component) {
    FIELDS(itsOpponent, content, contentShift, labels, positionLabels, flags, anims);
}
