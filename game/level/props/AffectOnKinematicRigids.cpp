/*
 * Registers the marker without fields, as OnCreate looks up its rigid.
 */
#include "game/level/props/AffectOnKinematicRigids.h"

using namespace engine;

DESCRIBE(AffectOnKinematicRigids, Component) {}
