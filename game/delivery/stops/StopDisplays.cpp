#include "game/delivery/stops/StopDisplays.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/Text3D.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/PlayersVehicle.h"

using namespace engine;

// The sign at the stop

void CompletedIndicator::SetFactor(float f) {
    if (transToScale) transToScale->SetLocalScale(Lerp(v0, v1, f));
}

std::string CompletedIndicator::Progress(int delivered, int capacity, const char* slash) {
    const auto* level = TrainLevelManager::Instance();
    const bool isCut = level && !level->tellsSurplus;
    return std::to_string(isCut ? std::min(delivered, capacity) : delivered) + slash + std::to_string(capacity);
}

void CompletedIndicator::SetValues(int delivered, int capacity) {
    if (label) label->text = Progress(delivered, capacity, " / ");
    SetFactor(Share(delivered, capacity));
    if (auto* level = TrainLevelManager::Instance()) level->UpdateCargoPreview();
}

void GivesWayToCamera::OnLateUpdate() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    float share = InverseLerp(goneAt, wholeFrom, Distance(camera->Position(), Position()));
    if (edge > 0) {
        const float x = camera->WorldToViewport(Position()).x;
        share = std::fmin(share, InverseLerp(edge / 3, edge, std::fmin(x, 1 - x)));
    }
    Host()->SetLocalScale(size * std::fmax(share, 0.001f));
}

static Static<Ref<StaysInPicture>> lastWord;

bool StaysInPicture::IsShown() {
    constexpr float seen = 0.15f;  // its clip lets it grow from next to nothing, which is still a speck
    const bool wasSaid = std::exchange(isSaid, Host()->ChildCount() > 0 && Host()->Child(0)->LocalScale().x > seen);
    if (isSaid && !wasSaid) lastWord.Value() = this;
    const StaysInPicture* last = lastWord.Value();
    return isSaid && (!last || last == this || !last->isSaid);
}

void StaysInPicture::OnLateUpdate() {
    const Camera* camera = Camera::Main();
    const SceneObject* parent = Host()->Parent();
    if (!camera || !parent) return;
    constexpr float distance = 10, passing = 12;  // metres from the camera; what is closer would fly out
    // The thumb hides what is lower, and a plane in the air must not be covered.
    const RailcarController* unit = PlayersFirstUnit();
    const float lowest = unit && unit->isAPlaneVehicle && PlayersVehicle()->IsInTheAir() ? 0.74f : 0.5f;
    if (const Vector3 now = camera->WorldToViewport(parent->PointToWorld(place)); now.z > passing)
        seen = {Clamp(now.x, room.x, 1 - room.x), Clamp(now.y, lowest, 1 - room.y)};
    Host()->SetPosition(camera->ViewportToWorld({seen.x, seen.y, distance}));
    constexpr float usualWidth = 6.5f;  // metres of the picture there; a camera that zooms in sees less
    const float width =
        Distance(camera->ViewportToWorld({0, 0.5f, distance}), camera->ViewportToWorld({1, 0.5f, distance}));
    const float shown = IsShown() ? size : 0.001f;
    Host()->SetLocalScale(Vector3::One * (shown * width / usualWidth / std::fmax(parent->WorldScale().x, 0.001f)));
}

// The panel on the screen

void CargoInfoPanel::Init() {
    if (initialized) return;
    initialized = true;
    SetActive(isCompletedObject, false);
    SetActive(missingWagonObject, false);
}

void CargoInfoPanel::SetValues(TrainStopTrigger* stopTrigger) {
    const auto* game = TrainGameManager::Instance();
    if (isCompleted || !stopTrigger || !game) return;
    Init();
    cargoType = stopTrigger->cargoTypeToInteraction;
    railcarType = game->GetRailcarType(cargoType);
    if (cargoIcon) cargoIcon->sprite = game->GetCargoSprite(cargoType);
    if (const auto* unit = game->GetRailcarInfo(railcarType))
        for (UiImage* icon : railcarIcons)
            if (icon) icon->sprite = unit->GetSprite(true);

    const int delivered = stopTrigger->railcarsDelivered(), capacity = stopTrigger->railcarsCapacity;
    const char* slash = dontUseSpacesInProgressTxt ? "/" : " / ";
    if (progressTxt) progressTxt->SetText(CompletedIndicator::Progress(delivered, capacity, slash));
    if (progressFill) progressFill->fill = CompletedIndicator::Share(delivered, capacity);

    isCompleted = delivered >= capacity;
    const bool hasUnit = game->mainTrain && game->mainTrain->GetRailcarWithCargoCount(cargoType) > 0;
    if (isCompleted) SetActive(isCompletedObject, true);
    SetActive(missingWagonObject, !isCompleted && !hasUnit);
    SetActive(infoObject, !isCompleted && hasUnit);
    HidePopups();
}

void CargoInfoPanel::HidePopups() {
    for (GuiRectAnim* popup : {missingPopup.Get(), completedPopup.Get(), infoPopup.Get()})
        if (popup) popup->Hide();
}

void CargoInfoPanel::SwitchPopup(GuiRectAnim* popup) {
    if (auto* sounds = SfxManager::Instance()) sounds->PlayButtonDownSound();
    StopRoutine("ShowPopupCor");
    if (!popup) return;
    if (popup->show) return popup->Hide();
    popup->Show();
    StartRoutine(ShowPopupCor(), "ShowPopupCor");
}

void CargoInfoPanel::MissingButtonDown() {
    SwitchPopup(missingPopup);
}
void CargoInfoPanel::CompletedButtonDown() {
    SwitchPopup(completedPopup);
}
void CargoInfoPanel::InfoButtonDown() {
    SwitchPopup(infoPopup);
}

Routine CargoInfoPanel::ShowPopupCor() {
    co_await RealSeconds(3);
    HidePopups();
}

DESCRIBE(CompletedIndicator, Component) {
    FIELDS(transToScale, v0, v1, label);
}
DESCRIBE(GivesWayToCamera, Component) {
    FIELDS(goneAt, wholeFrom, edge);
}
DESCRIBE(StaysInPicture, Component) {
    FIELDS(size, room);
}
DESCRIBE(CargoInfoPanel, Component) {
    FIELDS(cargoIcon, progressFill, progressTxt, dontUseSpacesInProgressTxt, progressInfo, isCompletedObject,
           missingWagonObject, infoObject, railcarIcons, missingPopup, completedPopup, infoPopup, missingPopupTxt,
           completedPopupTxt);
    OPERATIONS(MissingButtonDown, CompletedButtonDown, InfoButtonDown);
}
