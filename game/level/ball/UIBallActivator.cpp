/*
 * Switches a screen to the chosen ball: shows its object, hides the others and recolours the
 * particles. The id comes with the event or, on enabling, from BallController::CurrentID, which
 * covers a choice made earlier.
 */
#include "game/level/ball/UIBallActivator.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/level/ball/BallController.h"

using namespace engine;

void UIBallActivator::OnCreate() {
    BallController::OnChoosedBall.Subscribe(this, &UIBallActivator::Show);
}

void UIBallActivator::OnEnable() {
    Show(BallController::CurrentID);
}

/// Without an entry all stays as it is.
template <class List>
static bool Has(const List& list, int ballID, const char* name) {
    if (ballID >= 0 && ballID < int(list.size())) return true;
    Log::Error(std::string("UIBallActivator: no entry of ") + name + " for ball " + std::to_string(ballID));
    return false;
}

void UIBallActivator::Show(int ballID) {
    // The two lists are checked apart: for ball 2, a list of two gradients logs an error and keeps
    // the colours, while a third object is still shown.
    if (Has(listObjects, ballID, "listObjects"))
        for (size_t i = 0; i < listObjects.size(); ++i)
            if (listObjects[i]) listObjects[i]->SetActive(int(i) == ballID);
    if (Has(gradients, ballID, "gradients"))
        for (ParticleSystem* particles : shredderParticle)
            if (particles) particles->startColor = gradients[ballID];
}

DESCRIBE(UIBallActivator, Component) {
    FIELDS(listObjects, gradients, shredderParticle);
}
