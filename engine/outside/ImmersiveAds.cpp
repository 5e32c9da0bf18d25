#include "engine/outside/ImmersiveAds.h"

#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiTexture.h"

namespace engine {

ENUM(ImmersiveKind, Display3D, Canvas);

Static<Ref<Camera>> ImmersiveAds::camera;
bool ImmersiveAds::fills = false;

static void EmptyImmersiveAds() {
    ImmersiveAds::fills = false;
}
RESTART_HOOK(RestartStage::NewPhone, EmptyImmersiveAds);

ImmersiveAd* ImmersiveAd::Make(ImmersiveKind kind, int width, int height) {
    SceneObject* host = SceneObject::Create("Immersive ad");
    // The object stays switched off until Show, so nothing appears while it is still being put
    // together or waiting for a place.
    host->SetActive(false);
    auto* ad = host->Add<ImmersiveAd>();
    ad->aspectRatio = float(width) / float(height);
    ad->picture = engine::Make<Texture>(width, height);
    if (kind == ImmersiveKind::Canvas) {
        constexpr float canvasWidth = 300;
        // The width is fixed and the height follows the shape: 600 by 500 has the ratio 1.2 and
        // becomes 300 by 250.
        host->Add<UiRect>()->SetSize({canvasWidth, canvasWidth / ad->aspectRatio});
        host->Add<UiTexture>()->texture = ad->picture;
    } else {
        ad->sprite = engine::Make<Sprite>(ad->picture);
        // With as many pixels per unit as the picture is high, the sprite is one unit tall and
        // aspectRatio units wide.
        ad->sprite->pixelsPerUnit = float(height);
        host->Add<SpriteRenderer>()->sprite = ad->sprite;
    }
    return ad;
}

void ImmersiveAd::SetMaterial(Material* material) {
    // Covers both kinds: the one in the world has a renderer, the one on a canvas a graphic.
    if (auto* renderer = Get<Renderer>()) renderer->SetMaterial(material);
    if (auto* graphic = Get<UiGraphic>()) graphic->material = material;
}

void ImmersiveAd::Show() {
    Host()->SetActive(true);
}
void ImmersiveAd::Destroy() {
    engine::Destroy(Host());
}
void ImmersiveAd::KeepAcrossScenes() {
    Scenes::Keep(Host());
}

void ImmersiveAd::OnDestroy() {
    engine::Destroy(sprite);
    engine::Destroy(picture);
}

ImmersiveLoader::ImmersiveLoader(std::string adUnitId, ImmersiveKind kind, int width, int height)
    : adUnitId(std::move(adUnitId)), kind(kind), width(width), height(height) {
    // Make divides by the height and creates a texture of this size, so zero and negative sizes
    // are stopped here.
    if (width <= 0 || height <= 0) throw std::invalid_argument("An ad needs a width and a height");
}

void ImmersiveLoader::Load() {
    RecordCall(Journal::Kind::Sdk, "ImmersiveLoader.Load", adUnitId, NameOf(kind), width, height);
    constexpr double delay = 0.3;
    RunLater(delay, [self = Ref(this)] {
        if (self) self->EndLoad();
    });
}

void ImmersiveLoader::EndLoad() {
    if (ImmersiveAds::fills)
        Loaded.Raise(ImmersiveAd::Make(kind, width, height));
    else
        LoadFailed.Raise("no fill");
}

void ImmersivePlacement::Load() {
    // Without shapes a square is asked for. An index past the end takes the last shape, so 7 with
    // three shapes means index 2; a negative one turns huge in the cast and ends there too.
    const Vector2 shape = shapes.empty() ? Vector2{1, 1} : shapes[std::min(size_t(selectedIndex), shapes.size() - 1)];
    // Sides are cut to whole numbers, so one below 1 becomes 0 and the constructor throws.
    loader = std::make_shared<ImmersiveLoader>(adUnitId, kind, int(shape.x), int(shape.y));
    loader->Loaded.Subscribe(this, &ImmersivePlacement::TakeAd);
    loader->LoadFailed.Subscribe(this, &ImmersivePlacement::TellFailure);
    loader->Clicked.Subscribe(this, &ImmersivePlacement::TellClick);
    loader->Paid.Subscribe(this, &ImmersivePlacement::TellPaid);
    loader->Load();
}

void ImmersivePlacement::TakeAd(Ref<ImmersiveAd> ad) {
    // The earlier ad goes first, so the placement holds one at most. The new one gets its parent
    // before Show and thus first appears in its place.
    DestroyAd();
    loadedAd = ad;
    ad->Host()->SetParent(Host(), Keep::Local);
    ad->Show();
    Loaded.Raise(ad);
}

void ImmersivePlacement::DestroyAd() {
    if (loadedAd) loadedAd->Destroy();
    loadedAd = nullptr;
}

DESCRIBE(ImmersiveAd, Component) {}
DESCRIBE(ImmersivePlacement, Component) {
    FIELDS(adUnitId, kind, shapes, selectedIndex, Loaded, LoadFailed, Clicked, Paid);
    OPERATIONS(Load, DestroyAd);
}

}  // namespace engine
