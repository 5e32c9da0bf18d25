/*
 * Once a frame, in the visibility phase, turns the billboards to the main camera, finds which
 * watched renderers the active cameras see, and passes the cameras' images to their components.
 * Renderers join the watched list through IsSeen, called by whoever asks or by WatchForListeners.
 * The answer is kept in the renderer itself, so that Find can compare it with the new one and tell
 * of a loss.
 */
#include "engine/render/Visibility.h"

#include "engine/render/Billboard.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Render.h"
#include "engine/render/Renderer.h"

namespace engine {

namespace {

Static<std::vector<Ref<Renderer>>> watched;
Static<uint64_t> steps;

struct View {
    LayerMask layers;
    std::array<Plane, 6> planes;
};

std::vector<View> Views() {
    std::vector<View> views;
    for (const Camera* camera : Camera::Active()) views.push_back({camera->layers, camera->Planes()});
    return views;
}

bool IsSeenBy(const std::vector<View>& views, const Renderer& renderer) {
    if (!renderer.IsEnabled()) return false;
    const Bounds bounds = renderer.WorldBounds();
    // One camera must satisfy both tests, layer and planes. Without active cameras nothing is
    // seen.
    return std::ranges::any_of(views, [&](const View& view) {
        return view.layers.Has(renderer.Host()->layer) && IsInside(view.planes, bounds);
    });
}

/// Objects with a component that hears of it have their renderers watched without a question.
void WatchForListeners() {
    // The answer of IsSeen is dropped here; the call matters because it puts the renderer on the
    // list. Repeating it each frame adds nothing twice.
    for (const detail::LivingClass* one : detail::LivingClasses())
        if (one->type->Overrides(Callback::OnInvisible))
            for (const Component* listener : one->members)
                for (Renderer* renderer : listener->GetAll<Renderer>()) Visibility::IsSeen(*renderer);
}

void TurnBillboards() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    for (Billboard* billboard : FindAll<Billboard>())
        if (billboard->IsEnabled()) billboard->SetRotation(camera->EyeRotation());
}

void PassImagesOn() {
    Render::ForgetCopies();
    for (Camera* camera : Camera::Active()) {
        RenderTexture* source = Picture::ImageOf(*camera);
        RenderTexture* target = camera->target;
        Render::BeginCopies(camera);
        camera->Host()->Tell(Callback::OnImage, [&](Component& component) {
            if (component.IsEnabled()) component.OnImage(source, target);
        });
    }
}

void FindWhatIsSeen() {
    // Billboards turn first, so that the finding tests their bounds in the new rotation.
    TurnBillboards();
    Visibility::Find();
    PassImagesOn();
}
PHASE_HOOK(Phase::Visibility, FindWhatIsSeen);

}  // namespace

uint64_t Visibility::Steps() {
    return steps;
}

void Visibility::Find() {
    WatchForListeners();
    ++steps;
    const std::vector<View> views = Views();
    std::erase(watched, nullptr);
    // Iterating over the list itself would break when a handler calls IsSeen, as push_back can
    // move its elements.
    const std::vector<Ref<Renderer>> all = watched;  // handlers may add some
    for (const Ref<Renderer>& renderer : all) {
        // A skipped renderer keeps its old answer. If it was seen, and is out of sight when its
        // object is active again, OnInvisible is told then.
        if (!renderer || !renderer->Host()->IsActive()) continue;  // hiding an object is no change
        // A disabled renderer on an active object counts as unseen, so disabling it is told as a
        // loss too.
        const bool wasSeen = std::exchange(renderer->isSeen, IsSeenBy(views, *renderer));
        if (wasSeen && !renderer->isSeen)
            renderer->Host()->Tell(Callback::OnInvisible, [](Component& component) { component.OnInvisible(); });
    }
}

bool Visibility::IsSeen(Renderer& renderer) {
    if (!std::exchange(renderer.isWatched, true)) {
        watched.push_back(&renderer);
        // An older renderer gets its first answer at once from the present cameras, as no finding
        // has covered it yet. A younger one keeps the value it has until the next finding.
        if (renderer.bornBefore < steps && renderer.IsOn()) renderer.isSeen = IsSeenBy(Views(), renderer);
    }
    return renderer.isSeen;
}

}  // namespace engine
