#pragma once
#include "engine/physics/Contact.h"

/// What a contact is about: the whole body, else the thing that stands still.
inline engine::SceneObject& Touched(const engine::Contact& contact) {
    return contact.otherBody ? *contact.otherBody->Host() : *contact.other->Host();
}
