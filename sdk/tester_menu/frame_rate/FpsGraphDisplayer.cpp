#include "sdk/tester_menu/frame_rate/FpsGraphDisplayer.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/text/Format.h"

using namespace engine;

namespace Quorvane::TesterGUI::FpsCounter {

FpsGraphDisplayer::FpsGraphDisplayer(std::shared_ptr<Settings> given, std::shared_ptr<const FrameTimeBuffer> samples)
    : settings(std::move(given)),
      buffer(std::move(samples)),
      width(buffer->length),
      height(std::max(settings->textureHeight, 4)),
      texture(Make<engine::Texture>(width, height)) {
    texture->filter = TextureFilter::Point;
    SetRect(settings->initialRectNormalized, true);
    PrepareTexture();
}

FpsGraphDisplayer::~FpsGraphDisplayer() {
    if (texture) Destroy(texture);
}

void FpsGraphDisplayer::SetEdge(float& edge, float share) {
    edge = share;
    RecaluclateRect();
}

void FpsGraphDisplayer::SetRect(const Rect& rect, bool normalized) {
    const Vector2 whole = normalized ? Vector2(1, 1) : Device::facts.screenSize;
    xStart = rect.x / whole.x;
    xEnd = (rect.x + rect.width) / whole.x;
    yStart = rect.y / whole.y;
    yEnd = (rect.y + rect.height) / whole.y;
    RecaluclateRect();
}

void FpsGraphDisplayer::RecaluclateRect() {
    const Vector2 screen = Device::facts.screenSize;
    currentRect = {std::min(xStart, xEnd) * screen.x, std::min(yStart, yEnd) * screen.y,
                   std::abs(xEnd - xStart) * screen.x, std::abs(yEnd - yStart) * screen.y};
}

void FpsGraphDisplayer::SetOpacity(float opacity) {
    settings->opacity = opacity;
    PrepareTexture();
}

Color32 FpsGraphDisplayer::Faded(Color32 color) const {
    color.a = uint8_t(Clamp01(settings->opacity) * color.a);
    return color;
}

void FpsGraphDisplayer::PrepareTexture() {
    constexpr int stripes = 16;
    constexpr float guides[] = {0.3f, 0.6f};
    constexpr Color32 newest{128, 128, 128, 128};  // shows where the last frames are

    mPixelsBg.assign(size_t(width) * size_t(height), Faded(settings->bgColor));
    for (int column = 0; column < width; column += std::max(width / stripes, 1))
        PaintColumn(mPixelsBg, column, height, Faded(settings->bgColorAlt));
    if (width > 1) PaintColumn(mPixelsBg, width - 2, height, newest);
    for (const float guide : guides)
        std::fill_n(mPixelsBg.begin() + int(float(height) * guide) * width, width, Faded(settings->guidesColor));
}

void FpsGraphDisplayer::PaintColumn(std::vector<Color32>& pixels, int column, int rows, Color32 color) const {
    for (int row = 0; row < rows; ++row) pixels[size_t(row * width + column)] = color;
}

void FpsGraphDisplayer::RedrawTexture() {
    const double now = Clock::UnscaledTime();
    if (now - lastRefresh < settings->textureRefreshInterval) return;
    lastRefresh = now;
    UpdateStats();
    std::vector<Color32> pixels = mPixelsBg;
    for (int column = 0; column < width; ++column) PaintSample(pixels, column, (*buffer)[column]);
    texture->SetPixels(std::move(pixels));
    texture->Upload();
}

void FpsGraphDisplayer::PaintSample(std::vector<Color32>& pixels, int column, float sample) const {
    constexpr float base = 0.011111111f, full = 0.1f;  // seconds at the base line and those that fill the height
    constexpr float baseRows = 3;
    if (sample == FrameTimeBuffer::specialMarkerValue)
        return PaintColumn(pixels, column, height - 1, Faded(settings->markerColor));
    const float rows = std::ceil((sample - base) * (float(height) / full)) + baseRows;
    PaintColumn(pixels, column, int(std::min(rows, float(height))), Faded(settings->plotColor));
}

static std::string Milliseconds(float seconds) {
    return seconds == 0 ? "NaN" : ToText(std::ceil(seconds * 1000)) + "ms";
}

static std::string FramesPerSecond(float seconds) {
    return seconds == 0 ? "NaN" : ToText(std::nearbyint(10 / seconds) / 10) + " FPS";
}

void FpsGraphDisplayer::UpdateStats() {
    constexpr float weight = 0.1f;
    const float last = std::max(buffer->LastAddedValue(), 0.0f);  // a marker has no length
    if (averageTime == 0) averageTime = last;
    averageTime = last * weight + averageTime * (1 - weight);

    auto [shortest, longest] = buffer->GetMinMaxFromRange();
    if (shortest > longest) shortest = longest = 0;  // no frame yet
    const auto both = [](float time) { return Milliseconds(time) + "/" + FramesPerSecond(time); };
    stats[0] = "Low: " + both(longest) + " High: " + both(shortest);
    stats[1] = "Current average  " + FramesPerSecond(averageTime) + " last time " + Milliseconds(last) + " ";
}

void FpsGraphDisplayer::Draw() {
    const int size = settings->fontSize;
    RecaluclateRect();  // the screen may have another size now
    if (!labelStyle) labelStyle = ScreenDraw::LabelStyle{size, {1, 1, 1, settings->opacity * 1.5f}};
    ScreenDraw::Picture(currentRect, texture);
    for (size_t i = 0; i < stats.size(); ++i)
        ScreenDraw::Text(
            {currentRect.x + 5, currentRect.y + 5 + float(i) * float(size + 3), currentRect.width, float(size + 5)},
            stats[i], *labelStyle);
}

}  // namespace Quorvane::TesterGUI::FpsCounter
