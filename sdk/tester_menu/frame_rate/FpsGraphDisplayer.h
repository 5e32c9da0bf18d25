#pragma once
#include <array>
#include <memory>
#include <optional>

#include "engine/panels/ScreenDraw.h"
#include "sdk/tester_menu/configuration/FPSCounterSettings.h"
#include "sdk/tester_menu/frame_rate/FrameTimeBuffer.h"

namespace Quorvane::TesterGUI::FpsCounter {

/// Paints frame times as a graph and draws it over the game with two lines of statistics.
class FpsGraphDisplayer {
public:
    using Settings = Configuration::FPSCounterSettings;

    FpsGraphDisplayer(std::shared_ptr<Settings> settings, std::shared_ptr<const FrameTimeBuffer> buffer);
    FpsGraphDisplayer(const FpsGraphDisplayer&) = delete;
    ~FpsGraphDisplayer();

    // The edges as shares of the screen, y from the top. Start and end may stand in either order.

    void SetXStart(float share) { SetEdge(xStart, share); }
    void SetXEnd(float share) { SetEdge(xEnd, share); }
    void SetYStart(float share) { SetEdge(yStart, share); }
    void SetYEnd(float share) { SetEdge(yEnd, share); }
    /// In shares of the screen, else in pixels.
    void SetRect(const engine::Rect& rect, bool normalized);
    /// In pixels from the top left corner.
    const engine::Rect& CurrentRect() const { return currentRect; }

    float Opacity() const { return settings->opacity; }
    void SetOpacity(float opacity);

    /// Does nothing before the next repaint is due.
    void RedrawTexture();
    /// Belongs into `OnDrawScreen`.
    void Draw();
    engine::Texture* Texture() const { return texture; }

private:
    void SetEdge(float& edge, float share);
    void RecaluclateRect();

    void PrepareTexture();
    void PaintSample(std::vector<engine::Color32>& pixels, int column, float sample) const;
    /// From the bottom up.
    void PaintColumn(std::vector<engine::Color32>& pixels, int column, int rows, engine::Color32 color) const;
    /// As transparent as the whole graph.
    engine::Color32 Faded(engine::Color32 color) const;
    void UpdateStats();

    const std::shared_ptr<Settings> settings;
    const std::shared_ptr<const FrameTimeBuffer> buffer;
    const int width, height;  ///< of the texture
    const engine::Ref<engine::Texture> texture;
    std::vector<engine::Color32> mPixelsBg;  ///< from the bottom row up
    double lastRefresh = 0;                  ///< unscaled time

    float xStart = 0, xEnd = 0, yStart = 0, yEnd = 0;
    engine::Rect currentRect;

    float averageTime = 0;  ///< smoothed
    std::array<std::string, 2> stats;
    std::optional<engine::ScreenDraw::LabelStyle> labelStyle;
};

}  // namespace Quorvane::TesterGUI::FpsCounter
