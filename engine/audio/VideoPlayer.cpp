/*
 * Stands in for playback by running a clock over a video's known length. SetUrl and SetClip look
 * up the facts and restart the time; Advance counts it up, draws the progress into the target and
 * raises endReached. The picture behind the bar is made when first needed and dropped whenever the
 * source changes.
 */
#include "engine/audio/VideoPlayer.h"

#include "engine/render/Render.h"
#include "engine/scene/FileReader.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {

/// { "asset": "VideoClip", "width": 512, "height": 512, "length": 3 }
VideoFacts ReadFacts(std::string_view text, const std::string& place) {
    VideoFacts facts;
    FileReader reader(text, place);
    if (reader.Root()) FileReader::ReadFields(reader.Root(), &facts, Types::Of<VideoFacts>(), {"asset"});
    reader.LogFaults();
    return facts;
}

/// A saved file has its facts beside it, any other video in the package under its name.
VideoFacts FactsOf(std::string address) {
    constexpr std::string_view local = "file://";
    if (address.starts_with(local)) address.erase(0, local.size());
    // A dot counts as an ending only when no slash follows it: clips/intro.mp4 loses its ending,
    // v1.2/intro stays whole.
    const size_t dot = address.find_last_of("./");
    if (dot != std::string::npos && address[dot] == '.') address.erase(dot);
    // Of a web address only the last part is left, so the bare file name finds the facts in the
    // package.
    if (address.find("://") != std::string::npos) address.erase(0, address.rfind('/') + 1);
    address += ".json";

    // A path from the root is looked for among the files only, any other among the packed texts. A
    // miss leaves the default facts.
    if (address.starts_with('/')) {
        if (const auto bytes = Files::TryRead(address)) return ReadFacts(ByteView(*bytes).AsText(), address);
    } else if (const auto* file = Resources::Find<TextFile>(address)) {
        return ReadFacts(file->text, address);
    }
    return {};
}

Object* ReadVideoClip(const PackedFile& file, const Type&) {
    auto* clip = Make<VideoClip>();
    // FactsOf takes the added ending off again, so a dot within the path itself survives.
    static_cast<VideoFacts&>(*clip) = FactsOf(file.path + ".mp4");
    return clip;
}
RESOURCE_READER(VideoClip, ReadVideoClip, ".mp4", ".webm");

}  // namespace

void VideoPlayer::SetUrl(const std::string& address) {
    still.clear();
    url = address;
    clip = nullptr;
    facts = FactsOf(url);
    // Play does nothing while isPlaying is set, so Stop has to come first to restart at 0.
    Stop();
    Play();
}

void VideoPlayer::SetClip(VideoClip* now) {
    still.clear();
    url.clear();
    clip = now;
    facts = now ? *now : VideoFacts();
    Stop();
    Play();
}

void VideoPlayer::Play() {
    if (isPlaying || (url.empty() && !clip)) return;
    isPlaying = true;
    startFrame = Clock::FrameCount();
}

void VideoPlayer::Stop() {
    isPlaying = false;
    position = 0;
}

void VideoPlayer::Advance(double seconds) {
    constexpr double rounding = 1e-5;
    if (!isPlaying || startFrame == Clock::FrameCount()) return;
    position += seconds;
    const bool hasEnded = position >= facts.length - rounding;
    // When looping, 3.02 seconds in a video of 3 become 0.02, so no time is lost.
    if (hasEnded) position = loop && facts.length > 0 ? std::fmod(position, facts.length) : 0;
    if (hasEnded && !loop) isPlaying = false;
    ShowProgress();
    // Raised last, when position and isPlaying are settled: a listener that starts another video
    // is not overwritten afterwards.
    if (hasEnded) endReached.Raise(this);
}

/// What a saved file shows when it is a picture, else a dark square.
static std::vector<Color32> StillOf(const std::string& url, int width, int height) {
    constexpr std::string_view local = "file://";
    std::vector<Color32> still(size_t(width) * size_t(height), Color32(30, 34, 46));
    const auto bytes = Files::TryRead(url.starts_with(local) ? url.substr(local.size()) : url);
    Texture* picture = bytes && !bytes->empty() ? Texture::Decode(*bytes) : nullptr;
    if (!picture) return still;
    for (int y = 0; y < height; ++y) {
        // Index of the first pixel in the nearest source row. Multiplying before dividing keeps
        // the precision: y 5 of 10 in a picture 200 high is row 100.
        const int row = y * picture->Height() / height * picture->Width();
        for (int x = 0; x < width; ++x)
            still[size_t(y * width + x)] = picture->Pixels()[size_t(row + x * picture->Width() / width)];
    }
    Destroy(picture);
    return still;
}

/// A still picture whose lower edge fills up.
void VideoPlayer::ShowProgress() {
    if (!target || !Render::IsDrawing()) return;
    const int width = target->Width(), height = target->Height();
    // One second of three on a target 512 wide gives 170 pixels. The lower bound keeps a length of
    // 0 from dividing by zero.
    const int bar = std::max(height / 40, 1), done = int(double(width) * position / std::max(facts.length, 0.001f));
    // Pixels are built and uploaded only when the bar has changed by a whole pixel.
    if (std::exchange(shownProgress, done) == done) return;
    if (still.size() != size_t(width) * size_t(height)) still = StillOf(url, width, height);
    std::vector<Color32> pixels = still;
    for (int row = 0; row < bar; ++row) std::fill_n(pixels.begin() + row * width, done, Color32(240, 196, 64));
    target->SetPixels(std::move(pixels));
    target->Upload();
}

void VideoPlayer::AdvanceAll(double seconds) {
    for (VideoPlayer* player : FindAll<VideoPlayer>())
        if (player->IsEnabled()) player->Advance(seconds);
}

ENUM(VideoSound, Direct, None);
DESCRIBE(VideoFacts) {
    FIELDS(width, height, length);
}
DESCRIBE(VideoClip, Asset, VideoFacts) {}
DESCRIBE(VideoPlayer, Component) {
    FIELDS(loop, target, sound);
}

}  // namespace engine
