/*
 * Shows a social button or hides it as SocialController decides, and passes clicks on to it. The
 * state is set at the start and, if remote configuration wasn't ready by then, once more when it
 * is, since that may change the answer.
 */
#include "game/services/promotion/SocialButton.h"

#include "engine/ui/Button.h"
#include "game/services/promotion/SocialController.h"

using namespace engine;

namespace Utils::Socials {

void SocialButton::OnStart() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &SocialButton::ButtonClicked);
    SocialIsReady();
    if (!SocialController::IsReady) SocialController::IsReadyEvent.Subscribe(this, &SocialButton::SocialIsReady);
}

void SocialButton::SocialIsReady() {
    // The custom object comes before the parent, and the button's own object is the last choice.
    // Without a controller the chosen one is hidden.
    SceneObject* shown = customParentObject     ? customParentObject.Get()
                         : setParentObjectState ? Host()->Parent()
                                                : Host();
    auto* controller = SocialController::Instance();
    if (shown) shown->SetActive(controller && controller->GetButtonState(socialType));
}

void SocialButton::ButtonClicked() {
    if (auto* controller = SocialController::Instance()) controller->ShowSocial(socialType);
}

DESCRIBE(SocialButton, Component) {
    FIELDS(socialType, setParentObjectState, customParentObject);
    OPERATIONS(ButtonClicked);
}

}  // namespace Utils::Socials
