/*
 * Turns off a marker's renderer on creation, if it has one.
 */
#include "game/racing/paths/PathMarker.h"

#include "engine/render/Renderer.h"

using namespace engine;

void PathMarker::OnCreate() {
    if (auto* mesh = Get<Renderer>()) mesh->SetEnabled(false);
}

DESCRIBE(PathMarker, Component) {}
