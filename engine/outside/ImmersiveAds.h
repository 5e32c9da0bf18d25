#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {

class Camera;
class Material;
class Sprite;
class Texture;

enum class ImmersiveKind { Display3D, Canvas };

/// Ads of an outside network that stand in the game's world or on its canvases.
class ImmersiveAds {
public:
    static Static<Ref<Camera>> camera;  ///< through which the network sees its ads
    /// Whether there are ads, until the next new phone. Without one the maker's own apps show.
    static bool fills;
};

/// A loaded ad: a plain panel on an object of its own, hidden until it is shown. Parent, pose and scale are those of
/// `Host()`, on a canvas anchors and pivot those of its UiRect. It goes with its scene unless it is kept.
class ImmersiveAd : public Component {
public:
    /// Width through height.
    float AspectRatio() const { return aspectRatio; }
    void SetMaterial(Material* material);
    void Show();
    void Destroy();
    /// Leaves its parent and survives every scene load.
    void KeepAcrossScenes();

    static ImmersiveAd* Make(ImmersiveKind kind, int width, int height);

private:
    void OnDestroy() override;

    float aspectRatio = 1;
    Ref<Texture> picture;
    Ref<Sprite> sprite;
};

/// Fetches ads of one unit, kind and shape, again and again.
class ImmersiveLoader : public Object {
public:
    ImmersiveLoader(std::string adUnitId, ImmersiveKind kind, int width, int height);

    void Load();

    Event<Ref<ImmersiveAd>> Loaded;
    Event<std::string> LoadFailed;
    Event<> Clicked;
    Event<int64_t, std::string> Paid;  ///< millionths of a currency, and its code

private:
    void EndLoad();

    const std::string adUnitId;
    const ImmersiveKind kind;
    const int width, height;
};

/// The network's own place for an ad in a scene: it loads an ad and shows it below its object.
class ImmersivePlacement : public Component {
public:
    std::string adUnitId;
    ImmersiveKind kind = ImmersiveKind::Display3D;
    std::vector<Vector2> shapes{{6, 5}};  ///< widths and heights of the ads it can ask for
    int selectedIndex = 0;                ///< the one it asks for
    Ref<ImmersiveAd> loadedAd;

    void Load();
    void DestroyAd();

    SceneEvent<Ref<ImmersiveAd>> Loaded;
    SceneEvent<std::string> LoadFailed;
    SceneEvent<> Clicked;
    SceneEvent<int64_t, std::string> Paid;

private:
    void TakeAd(Ref<ImmersiveAd> ad);
    void TellFailure(std::string error) { LoadFailed.Raise(std::move(error)); }
    void TellClick() { Clicked.Raise(); }
    void TellPaid(int64_t micros, std::string currency) { Paid.Raise(micros, std::move(currency)); }

    std::shared_ptr<ImmersiveLoader> loader;
};

}  // namespace engine
