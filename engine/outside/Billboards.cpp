/*
 * Asks for ads on behalf of billboards and reports the outcome 0.3 seconds later. Placements
 * switched on before Start wait for its loop, and later ones ask from OnEnable. Whether an ad
 * comes is decided by `fills` at the moment the answer is due.
 */
#include "engine/outside/Billboards.h"

#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

static Static<bool> isStarted(false);
Static<bool> Billboards::consentDialog(true);
Static<Ref<Camera>> Billboards::camera;
Static<bool> Billboards::takesTaps(true);
Billboards::PlacementEvent Billboards::PlacementLoaded, Billboards::PlacementVisible, Billboards::PlacementViewable,
    Billboards::PlacementClicked, Billboards::PlacementFailed;
Billboards::PlacementEvent Billboards::ContentLoaded, Billboards::ContentClicked, Billboards::ContentFailed;
bool Billboards::fills = false;

static void EmptyBillboards() {
    Billboards::fills = false;
}
RESTART_HOOK(RestartStage::NewPhone, EmptyBillboards);

bool Billboards::IsStarted() {
    return isStarted;
}

void Billboards::Start() {
    RecordCall(Journal::Kind::Sdk, "Billboards.Start");
    // Repeated starts are recorded but do not ask again for the placements.
    if (isStarted) return;
    isStarted = true;
    for (BillboardPlacement* placement : FindAll<BillboardPlacement>())
        if (placement->IsOn()) placement->Ask();
}

void BillboardPlacement::OnEnable() {
    if (Billboards::IsStarted()) Ask();
}

void BillboardPlacement::Ask() {
    constexpr double delay = 0.3;
    // Each question gets its own number, and only the newest is answered. Switching on, off and on
    // again within the delay makes `asked` 2, so the first timer, holding 1, does nothing.
    RunLater(delay, [self = Ref(this), number = ++asked] {
        if (self && self->IsOn() && self->asked == number) self->EndLoad();
    });
}

void BillboardPlacement::EndLoad() {
    if (Billboards::fills) {
        // Listeners to the whole network hear of it before those of this placement.
        Billboards::PlacementLoaded.Raise(this);
        Billboards::ContentLoaded.Raise(this);
        ContentLoaded.Raise();
        RenderChanged.Raise(true);
    } else {
        Billboards::PlacementFailed.Raise(this);
        Billboards::ContentFailed.Raise(this);
        ContentFailed.Raise();
    }
}

DESCRIBE(BillboardPlacement, Component) {
    FIELDS(takesTaps, ContentLoaded, ContentFailed, RenderChanged);
}

}  // namespace engine
