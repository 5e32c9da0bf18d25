/*
 * Gives the labels the position and scale of one of two stored layouts, on trans or, without it,
 * on the component's own object.
 */
#include "game/level/ui/ButtonLabels.h"

using namespace engine;

void ButtonLabels::SetSymmetrical(bool symmetrical) {
    SceneObject& labels = trans ? *trans : *Host();
    labels.SetLocalPosition(symmetrical ? symmetricLocalPos : asymmetricLocalPos);
    labels.SetLocalScale(symmetrical ? symmetricLocalScale : asymmetricLocalScale);
}

DESCRIBE(ButtonLabels, Component) {
    FIELDS(symmetricLocalPos, symmetricLocalScale, asymmetricLocalPos, asymmetricLocalScale, trans);
}
