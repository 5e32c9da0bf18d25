// What the phone and the outside services show over the game, drawn in a window.
#include "engine/device/Device.h"
#include "engine/device/OnDisplay.h"
#include "engine/render/ScreenQuads.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

// An empty entry stands for a picture that couldn't be read, so a missing file isn't looked for
// again in each frame.
Static<std::map<std::string, Ref<Texture>>> pictures;

Texture* PictureOf(const std::string& path) {
    // The entry is made before the file is read, and an empty path simply keeps its null.
    const auto [place, isNew] = pictures.try_emplace(path);
    if (isNew && !path.empty())
        if (const auto bytes = Files::TryRead(path)) place->second = Texture::Decode(*bytes);
    return place->second;
}

void Fill(const Rect& area, const Color& color, Texture* texture = nullptr) {
    ScreenQuad quad{ScreenQuad::Corners(area), color};
    quad.texture = texture;
    ScreenQuads::Add(ScreenLayer::ScreenDraw, quad);
}

void Write(const Rect& area, const std::string& text) {
    TextStyle style;
    // A fiftieth of the screen's height, but not under 12: a height of 960 gives 19, one of 500
    // gives 12 instead of 10.
    style.size = std::max(12, int(Device::facts.screenSize.y / 50));
    style.align = Align::Center;
    style.richText = false;
    style.wrap = true;
    style.box = area.Size();
    ScreenQuads::AddText(ScreenLayer::ScreenDraw, LayOut(text, style), nullptr, {{area.x, area.Top()}});
}

// Full screens and pages are opaque and get a line of text and perhaps a button; the other kinds
// let the game shine through and show their text just when there is no picture.
void ShowItem(const OnDisplay::Item& item) {
    const bool isWhole = item.kind == OnDisplay::Kind::FullScreen || item.kind == OnDisplay::Kind::Page;
    const Rect area = OnDisplay::Area(item), button = OnDisplay::CloseButton();
    Fill(area, {0.1f, 0.1f, 0.14f, isWhole ? 1.0f : 0.85f});
    Texture* picture = PictureOf(item.picture);
    if (picture) {
        const Vector2 size(float(picture->Width()), float(picture->Height()));
        // The smaller ratio keeps the whole picture inside: 200 by 100 in an area of 100 by 100
        // becomes 100 by 50, centred.
        const Vector2 fitting = size * std::min(area.width / size.x, area.height / size.y);
        const Vector2 corner = area.Center() - fitting * 0.5f;
        Fill({corner.x, corner.y, fitting.x, fitting.y}, Color::White, picture);
    }
    if (!isWhole) {
        if (!picture) Write(area, item.text);
        return;
    }
    const double left = item.since + item.seconds - Clock::RealTime();
    // Rounded up, so 2.3 seconds left read as 3, and held at 0 once the time is over. Without a
    // duration there is no countdown.
    const std::string countdown = item.seconds > 0 ? "\n" + std::to_string(std::max(0, int(std::ceil(left)))) : "";
    Write({0, button.y, button.x, button.height}, item.text + countdown);
    if (!item.close) return;
    Fill(button, {0.35f, 0.35f, 0.4f, 1});
    Write(button, "Close");
}

/// Behind the other hooks of its phase by its name, so in front of them on the screen.
void ShowPhoneItems() {
    if (!OnDisplay::isDrawn) return;
    for (const OnDisplay::Item& item : OnDisplay::Items()) ShowItem(item);
}
PHASE_HOOK(Phase::Draw, ShowPhoneItems);

}  // namespace

}  // namespace engine
