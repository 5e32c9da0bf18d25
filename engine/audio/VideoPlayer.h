#pragma once
#include <string>

#include "engine/core/Asset.h"
#include "engine/core/Event.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Component.h"

namespace engine {

/// What is known of a video without decoding it.
struct VideoFacts {
    int width = 720, height = 1280;
    float length = 10;  ///< seconds
};

/// A packed video. Its facts stand in a file of the same name with the ending json.
class VideoClip final : public Asset, public VideoFacts {};

enum class VideoSound { Direct, None };

/// Runs the time of a video; nothing is decoded. It starts as soon as it has something to play.
class VideoPlayer final : public Component {
public:
    bool loop = false;
    Ref<RenderTexture> target;
    VideoSound sound = VideoSound::Direct;

    /// At every end, also when not looping.
    Event<VideoPlayer*> endReached;

    void SetUrl(const std::string& address);
    const std::string& Url() const { return url; }
    void SetClip(VideoClip* now);
    VideoClip* Clip() const { return clip; }

    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }

    int Width() const { return facts.width; }
    int Height() const { return facts.height; }
    float Length() const { return facts.length; }
    /// Seconds since the beginning, in real time.
    float Position() const { return float(position); }

    /// One frame of all players.
    static void AdvanceAll(double seconds);

private:
    void Advance(double seconds);
    void ShowProgress();

    std::string url;
    Ref<VideoClip> clip;
    VideoFacts facts;
    double position = 0;
    uint64_t startFrame = 0;
    std::vector<Color32> still;  ///< as large as the target; empty until it is shown
    int shownProgress = -1;      ///< pixels
    bool isPlaying = false;
};

}  // namespace engine
