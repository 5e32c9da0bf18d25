#include "engine/render/WorldPrograms.h"

#include <GLES3/gl3.h>

#include "engine/render/GpuSources.h"
#include "engine/render/GpuStore.h"
#include "engine/render/Renderer.h"

namespace engine {

namespace {

constexpr size_t mostShapes = 16;  // as the vertex program counts

/// The weights that the program takes, as shares.
std::vector<float> SharesOf(const Renderer& renderer, const Mesh& mesh) {
    const std::span<const float> weights = renderer.ShapeWeights();
    std::vector<float> shares(std::min({weights.size(), mesh.shapes.size(), mostShapes}));
    for (size_t i = 0; i < shares.size(); ++i) shares[i] = weights[i] / 100;
    return shares;
}

}  // namespace

WorldPrograms::WorldPrograms() {
    for (const unsigned surface : {0u, +Lit, Lit | Shadowed, +DepthOnly})
        for (const unsigned abilities : {surface, surface | Shaped}) {
            std::string defines;
            if (abilities & Lit) defines += "#define LIT\n";
            if (abilities & Shadowed) defines += "#define SHADOWED\n";
            if (abilities & Shaped) defines += "#define SHAPED\n";
            if (abilities & DepthOnly) defines += "#define DEPTH_ONLY\n";
            programs.try_emplace(abilities, defines + sources::view, sources::worldVertex,
                                 abilities & DepthOnly ? sources::depthFragment : sources::worldFragment);
        }
    glGenBuffers(1, &viewBuffer);
}

void WorldPrograms::SetView(const View& view) const {
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, viewBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof view, &view, GL_STREAM_DRAW);
}

const GpuProgram& WorldPrograms::Use(unsigned abilities) const {
    const GpuProgram& program = programs.at(abilities);
    program.Use();
    return program;
}

unsigned WorldPrograms::NeededFor(const Renderer& renderer, const Mesh& mesh) {
    if (mesh.shapes.empty()) return 0;
    const std::vector<float> shares = SharesOf(renderer, mesh);
    return std::ranges::any_of(shares, [](float share) { return share != 0; }) ? +Shaped : 0;
}

void WorldPrograms::DrawPart(const GpuProgram& program, const Renderer& renderer, const Mesh& mesh, size_t part,
                             const Vector3& rounding) {
    const SceneObject& object = *renderer.Host();
    program.Set(Uniform::ToWorld, object.ToWorld());
    program.Set(Uniform::NormalToWorld, object.LinearToWorld().Inverse().Transposed());
    program.Set(Uniform::Rounding, rounding);
    const GpuMesh& gpu = GpuStore::Get(mesh);
    if (NeededFor(renderer, mesh)) {
        const std::vector<float> shares = SharesOf(renderer, mesh);
        program.Set(Uniform::ShapeCount, int(shares.size()));
        program.Set(Uniform::VertexCount, gpu.vertexCount);
        program.Set(Uniform::ShapeWeights, shares);
        glActiveTexture(GL_TEXTURE0 + int(TextureUnit::Shapes));
        glBindTexture(GL_TEXTURE_2D, gpu.shapes);
        glActiveTexture(GL_TEXTURE0);
    }
    glBindVertexArray(gpu.vertexArray);
    glVertexAttrib4f(3, 1, 1, 1, 1);
    glDrawElements(GL_TRIANGLES, gpu.parts[part].count + (rounding.x > 0 ? gpu.edgeCount : 0), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(gpu.parts[part].offset));
}

}  // namespace engine
