#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {

class BillboardPlacement;
class Camera;

/// The outside network that fills the billboards of the 3D world.
class Billboards {
public:
    static bool IsStarted();
    /// At once.
    static void Start();

    static Static<bool> consentDialog;  ///< the network asks for consent itself
    static Static<Ref<Camera>> camera;  ///< through which it sees and hits its billboards
    static Static<bool> takesTaps;      ///< for all billboards together

    using PlacementEvent = Static<Event<Ref<BillboardPlacement>>>;
    static PlacementEvent PlacementLoaded, PlacementVisible, PlacementViewable, PlacementClicked, PlacementFailed;
    static PlacementEvent ContentLoaded, ContentClicked, ContentFailed;

    /// Whether there are ads, until the next new phone. Without one the maker's own apps show.
    static bool fills;
};

/// A billboard that the network may fill: asked for each time it is switched on. Its collider stands beside it.
class BillboardPlacement : public Component {
public:
    bool takesTaps = true;

    SceneEvent<> ContentLoaded, ContentFailed;
    SceneEvent<bool> RenderChanged;

    void OnEnable() override;

private:
    friend class Billboards;
    void Ask();
    void EndLoad();

    uint32_t asked = 0;  ///< only the last question is answered
};

}  // namespace engine
