#pragma once
#include "game/vehicles/triggers/BoostPad.h"

/// A boost pad between two rows of lamps that light up one after the other.
class BoostScript : public BoostPad {
public:
    using Halos = std::vector<engine::Ref<engine::SceneObject>>;

    Lamps renderers1, renderers2;
    Halos halos1, halos2;  ///< beside the lamps of the same number
    float animSpeed = 1;   ///< 0.3 s from lamp to lamp, times this

    engine::Routine AnimCoro(Lamps renderers, Halos halos);

    void OnCreate() override;

private:
    void Switch(const Lamps& renderers, const Halos& halos, size_t number, bool on) const;
};
