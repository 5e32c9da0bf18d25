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

void UIBallActivator::Show(int ballID) {
    for (size_t i = 0; i < listObjects.size(); ++i)
        if (listObjects[i]) listObjects[i]->SetActive(int(i) == ballID);
    if (ballID < 0 || ballID >= int(gradients.size())) return;
    for (ParticleSystem* particles : shredderParticle)
        if (particles) particles->startColor = gradients[ballID];
}

DESCRIBE(UIBallActivator, Component) {
    FIELDS(listObjects, gradients, shredderParticle);
}
