/*
 * Prepares the materials for both rows together, then runs one endless routine for each row. A
 * round darkens the row, lights its lamps in order and leaves them lit for a moment.
 */
#include "game/vehicles/triggers/BoostScript.h"

using namespace engine;

void BoostScript::OnCreate() {
    Lamps lamps = renderers1;
    lamps.insert(lamps.end(), renderers2.begin(), renderers2.end());
    PrepareMaterials(lamps);
    StartRoutine(AnimCoro(renderers1, halos1));
    StartRoutine(AnimCoro(renderers2, halos2));
}

Routine BoostScript::AnimCoro(Lamps renderers, Halos halos) {
    // Three lamps at animSpeed 1 take 1.5 s a round: 0.3 dark, 0.9 lighting up and 0.3 more.
    const double step = 0.3 * animSpeed;
    while (true) {
        for (size_t i = 0; i < renderers.size(); ++i) Switch(renderers, halos, i, false);
        co_await Seconds(step);
        for (size_t i = 0; i < renderers.size(); ++i) {
            Switch(renderers, halos, i, true);
            co_await Seconds(step);
        }
        co_await Seconds(step);
    }
}

void BoostScript::Switch(const Lamps& renderers, const Halos& halos, size_t number, bool on) const {
    Light(renderers[number], on);
    // A row may have fewer halos than lamps.
    if (number < halos.size() && halos[number]) halos[number]->SetActive(on);
}

DESCRIBE(BoostScript, Component) {
    FIELDS(powerFactor, minVelocityMagnitude, defaultMat, defaultColor, highlightColor, renderers1, renderers2, halos1,
           halos2, animSpeed);
}
