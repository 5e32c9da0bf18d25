/*
 * Registers the marker that SceneCar2D looks for above a collider.
 */
#include "game/vehicles/slingshot/SceneContainer2D.h"

using namespace engine;

DESCRIBE(SceneContainer2D, Component) {}
