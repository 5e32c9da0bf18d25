#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "sdk/crosspromo/icons/GifImage.h"
#include "sdk/foundation/core/IHostComponentService.h"

namespace Quorvane::CrossPromo::InteractiveIconsUI {

struct DisplayFrame {
    int32_t delayInMilliseconds = 0;
    engine::Ref<engine::Texture> texture;
};

/// Loads an icon's picture from a file and plays it when it is an animation. It owns its textures. Main thread only.
class IconDisplay {
public:
    engine::Ref<engine::Texture> Tex;  ///< what is to be seen now; null until something is loaded

    /// `onLoaded` hears whether there is a still picture, never inside this call.
    IconDisplay(Engine::IHostComponentService& host, std::string assetPath, std::function<void(bool)> onLoaded);
    IconDisplay(const IconDisplay&) = delete;
    ~IconDisplay() { Dispose(); }

    bool IsReady() const { return Tex || !frames.empty(); }
    /// Gives everything back; what still loads is dropped.
    void Dispose();

private:
    using Images = std::vector<Codecs::GifImage>;
    static constexpr size_t MaxFramesCount = 60;  // of usual animations; longer ones are played, too

    // These end with the display.
    engine::Routine LoadSpriteFromStorage(std::function<void(bool)> onLoaded);
    engine::Routine PlayGifFromStorage();
    engine::Routine LoadGifFromStorage();
    engine::Routine CycleGif();

    /// Fills `images`, also with what comes before an error.
    static engine::Task<> LoadGifFramesAsync(std::string bytes, std::shared_ptr<Images> images);
    void CreateTextures(const Images& images);

    const engine::Ref<Engine::IHostComponentService> host;
    const std::string assetPath;
    engine::Ref<engine::Texture> stillPicture;
    std::vector<DisplayFrame> frames;
    engine::RoutineHandle loading, animation;
};

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
