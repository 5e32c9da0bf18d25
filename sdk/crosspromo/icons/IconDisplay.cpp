/*
 * Loads an icon's file as a still picture and, for a GIF, a second time as an animation. The two
 * routines run side by side: the first puts the still picture into Tex, the second has the frames
 * decoded on the workers, makes textures of them on the main thread and then keeps changing Tex.
 * Damage in the animation is only logged and does not touch the still picture.
 */
#include "sdk/crosspromo/icons/IconDisplay.h"

#include "engine/core/Clock.h"
#include "engine/net/Url.h"
#include "engine/net/WebFetch.h"
#include "engine/scene/SceneObject.h"
#include "sdk/crosspromo/icons/GifDecoder.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/foundation/logging/Log.h"

using engine::Completion;
using engine::Routine;
using engine::Task;
using engine::WebFetch;
using engine::Workers;

namespace Quorvane::CrossPromo::InteractiveIconsUI {

IconDisplay::IconDisplay(Engine::IHostComponentService& host, std::string assetPath, std::function<void(bool)> onLoaded)
    : host(&host), assetPath(std::move(assetPath)) {
    frames.reserve(MaxFramesCount);
    // The parameter of the same name has been moved from, hence this->. Case matters: a name
    // ending in .GIF gets only its still picture.
    if (this->assetPath.ends_with(".gif")) animation = host.StartRoutine(PlayGifFromStorage());
    loading = host.StartRoutine(LoadSpriteFromStorage(std::move(onLoaded)));
}

void IconDisplay::Dispose() {
    if (host) {
        // Both routines write to the members cleared below, so they have to stop first.
        host->StopRoutine(loading);
        host->StopRoutine(animation);
    }
    engine::Destroy(Tex);
    engine::Destroy(stillPicture);
    for (const DisplayFrame& frame : frames) engine::Destroy(frame.texture);
    Tex = stillPicture = nullptr;
    frames.clear();
}

static engine::Until Ended(const std::shared_ptr<WebFetch>& request) {
    return engine::Until([request] { return request->IsDone(); });
}

Routine IconDisplay::LoadSpriteFromStorage(std::function<void(bool)> onLoaded) {
    const auto request = std::make_shared<WebFetch>(engine::Url::File(assetPath));
    co_await Ended(request);
    Tex = stillPicture = request->Picture();
    // Nothing may follow this call that touches a member.
    onLoaded(bool(Tex));  // may well be the end of this display
}

Routine IconDisplay::PlayGifFromStorage() {
    co_await LoadGifFromStorage();
    // CycleGif takes the first frame without asking, so it must not start with none.
    if (!frames.empty()) co_await CycleGif();
}

/// On its own, so that the file and the decoded pictures are given back before the animation begins.
Routine IconDisplay::LoadGifFromStorage() {
    const auto request = std::make_shared<WebFetch>(engine::Url::File(assetPath));
    co_await Ended(request);
    const auto images = std::make_shared<Images>();
    try {
        co_await LoadGifFramesAsync(request->Bytes(), images);
    } catch (const std::exception& error) {
        Log::WarningFormat("The animation {0} is damaged: {1}", assetPath, error.what());
    }
    // Reached after an error, too: the pictures before the damage are still played.
    CreateTextures(*images);
}

/// One picture at a time, so that others get their turn on the workers.
static void DecodeNext(std::shared_ptr<Codecs::GifDecoder> decoder,
                       std::shared_ptr<std::vector<Codecs::GifImage>> images, Completion<> isDone) {
    // The job holds shares of the decoder and the list, so both outlive a display that is disposed
    // of meanwhile. The next job is posted only when this one has stored its picture, so two never
    // use the decoder at once.
    Workers::Post([=] {
        try {
            const Codecs::GifImage* image = decoder->NextImage();
            if (!image) return void(isDone.Set());
            images->push_back(image->Clone());
            DecodeNext(decoder, images, isDone);
        } catch (...) {
            isDone.Fail(std::current_exception());
        }
    });
}

Task<> IconDisplay::LoadGifFramesAsync(std::string bytes, std::shared_ptr<Images> images) {
    const Utility::TimeTracker time;
    const Completion<> isDone;
    images->reserve(MaxFramesCount);
    DecodeNext(std::make_shared<Codecs::GifDecoder>(std::move(bytes)), images, isDone);
    // The workers add to the list until this is set or fails; only then may the main thread read
    // it. A failure is thrown again here.
    co_await isDone.GetTask();
    Log::InfoFormat("Gif loaded in {0}ms.", time.Millis());
}

void IconDisplay::CreateTextures(const Images& images) {
    for (const Codecs::GifImage& image : images) frames.push_back({image.delayInMilliseconds, image.CreateTexture()});
}

/// The first picture's delay counts for all.
Routine IconDisplay::CycleGif() {
    const double delay = frames.front().delayInMilliseconds / 1000.0;
    double sinceSwitch = 0;
    size_t index = 0;
    while (true) {
        sinceSwitch += engine::Clock::FrameTime();
        if (sinceSwitch > delay) {
            // The time left over is dropped. With a delay of 100 ms and frames of 16 ms, the
            // picture changes after 7 frames, thus every 112 ms. A delay of 0 changes it on each
            // frame that took any time.
            sinceSwitch = 0;
            index = (index + 1) % frames.size();
            Tex = frames[index].texture;
        }
        co_await engine::NextFrame();
    }
}

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
