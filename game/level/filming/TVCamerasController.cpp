/*
 * Keeps an index into parallel lists of camera set-ups and hands the chosen entry to the TV
 * camera. SwitchCamera moves only the index and the shown name; the choice takes effect when a run
 * starts with the toggle on. SwitchCameraInEditor applies each step at once and passes through the
 * gameplay camera after the last one.
 */
#include "game/level/filming/TVCamerasController.h"

#include "game/economy/menus/LanguagesPanel.h"
#include "game/level/RunStart.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void TVCamerasController::OnCreate() {
    AtRunStart(this, &TVCamerasController::HandleGameplayStart);
    UI::Languages::LanguagesPanel::LanguageChangedEvent.Subscribe(this, &TVCamerasController::HandleLanguage);
    ShowName();
}

void TVCamerasController::ShowName() const {
    // at() throws outside the list, so each set-up needs a name and the index must not be -1 here.
    const std::string& name = cameraName.at(currentCameraIndex);
    if (cameraNameText) cameraNameText->SetText(Utils::Localizations::LocalizeString::GetLocalize(name, name));
}

void TVCamerasController::HandleGameplayStart() {
    if (!toggle || !toggle->IsOn()) return;
    tvCamera->Host()->SetActive(true);
    ApplyTVCamera();
}

static void SwitchGameplayCamera(bool on) {
    if (const auto* gameplay = CameraMove::Instance()) gameplay->cam->SetEnabled(on);
}

void TVCamerasController::ApplyTVCamera() {
    const int i = currentCameraIndex;
    SwitchGameplayCamera(false);
    tvCamera->SetCamera(lerp.at(i), cameraDeltaPos.at(i), lerpSpeed.at(i));
}

void TVCamerasController::SwitchCamera() {
    // Three set-ups give 0, 1, 2 and then 0 again.
    if (++currentCameraIndex >= Count()) currentCameraIndex = 0;
    ShowName();
}

void TVCamerasController::SwitchCameraInEditor() {
    if (++currentCameraIndex < Count()) return ApplyTVCamera();
    // From -1 the next call's increment lands on set-up 0.
    currentCameraIndex = -1;
    tvCamera->cam->SetEnabled(false);
    tvCamera->SetEnabled(false);
    SwitchGameplayCamera(true);
}

DESCRIBE(TVCamerasController, Component) {
    FIELDS(cameraDeltaPos, lerp, lerpSpeed, cameraName, currentCameraIndex, tvCamera, toggle, cameraNameText);
    OPERATIONS(SwitchCamera, ApplyTVCamera, SwitchCameraInEditor);
}
