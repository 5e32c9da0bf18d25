/*
 * Waits for the delay, then sets the layer by name; an unknown name is logged, and unparenting
 * still takes place.
 */
#include "game/vehicles/props/ChangeLayer.h"

using namespace engine;

Routine ChangeLayer::Change() {
    co_await Seconds(delay);
    const int layer = Layers::Number(newLayer);
    if (layer >= 0)
        Host()->layer = layer;
    else
        Log::Error("no layer " + newLayer + " for " + Host()->Path());
    if (unparent) Host()->SetParent(nullptr);
}

DESCRIBE(ChangeLayer, Component) {
    FIELDS(newLayer, unparent, delay);
}
