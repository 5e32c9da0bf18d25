/*
 * Builds the sky as a sphere of 16 by 24 quads around a centre, with corner colours that depend on
 * height alone.
 */
#include "engine/render/Sky.h"

namespace engine {

WorldShapes SkyDome(const Material& sky, const Vector3& center, float radius) {
    const Color above = sky.GetColor("_SkyColor"), horizon = sky.GetColor("_HorizonColor"),
                ground = sky.GetColor("_GroundColor");
    constexpr int rows = 16, steps = 24;
    const auto corner = [&](int row, int step) {
        // Row 0 is the lowest point and row 16 the top. Step 24 meets step 0 in place but carries
        // u = 1, so the picture doesn't run backwards across the seam.
        const float rise = Pi * (float(row) / rows - 0.5f), turn = 2 * Pi * float(step) / steps;
        const float height = std::sin(rise), width = std::cos(rise);
        // Haze: the horizon's colour reaches far up, and below it as far as the ground of a level may end.
        constexpr float hazeBelow = 0.2f;
        // The root makes the haze thin out quickly: at height 0.25 the blend is already half way
        // to the upper colour.
        const Color color =
            height < 0 ? Lerp(horizon, ground, (-height - hazeBelow) * 3) : Lerp(horizon, above, std::sqrt(height));
        const Vector3 direction{width * std::cos(turn), height, width * std::sin(turn)};
        return WorldShapes::Corner{center + direction * radius, {float(step) / steps, float(row) / rows}, color};
    };
    WorldShapes dome;
    for (int row = 0; row < rows; ++row)
        for (int step = 0; step < steps; ++step)
            dome.Quad(corner(row, step), corner(row + 1, step), corner(row + 1, step + 1), corner(row, step + 1));
    return dome;
}

}  // namespace engine
