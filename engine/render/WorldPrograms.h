#pragma once
#include <map>

#include "engine/render/GpuProgram.h"

namespace engine {

class Mesh;
class Renderer;
class Sight;

/// The programs that draw the world: one for each set of abilities, so that nothing costs time where it isn't seen.
class WorldPrograms {
public:
    enum Ability : unsigned { Lit = 1, Shadowed = 2, Shaped = 4, DepthOnly = 8, Cut = 16, Swift = 32, Pictured = 64 };

    /// What all of them are told for each view, laid out as they read it.
    struct View {
        Matrix4 worldToClip, worldToShadow;
        Vector4 nearShadow, eye, lightAbove, lightBelow, sunColor, toSun, fogRange, subject;
    };

    WorldPrograms();  ///< throws when the device refuses the richest
    void SetView(const View& view) const;
    /// Puts one into use.
    const GpuProgram& Use(unsigned abilities);

    /// Shaped when weights bend the surface, else 0.
    static unsigned NeededFor(const Renderer& renderer, const Mesh& mesh);
    /// With the program in use, at the pose of the renderer's object and no finer than it is seen; the edges of a box
    /// or cylinder rounded by so much along its axes.
    static void DrawPart(const GpuProgram& program, const Renderer& renderer, const Mesh& mesh, size_t part,
                         const Sight& sight, const Vector3& rounding = {});
    /// Of triangles drawn so far.
    static size_t CornersDrawn();

private:
    std::map<unsigned, GpuProgram> programs;
    uint32_t viewBuffer = 0;
};

}  // namespace engine
