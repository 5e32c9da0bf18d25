#pragma once
#include "game/characters/ragdoll/StandingRagdoll.h"

/// A stiff figure that collapses when told to.
class RagdollDriverController : public StandingRagdoll {
public:
    void EnableRagdol();
    void DisableRagdol() { SetLimp(false); }
    virtual void CallTrigger();
};
