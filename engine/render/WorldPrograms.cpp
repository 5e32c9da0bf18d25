/*
 * Keeps one shader program for each combination of abilities and issues the indexed draws of mesh
 * parts. Use builds a combination when it is first asked for and makes it current, while SetView
 * fills the uniform buffer meant for all of them. DrawPart sets uniforms on a program that must
 * already be in use, then draws the part whole or piece by piece.
 */
#include "engine/render/WorldPrograms.h"

#include <GLES3/gl3.h>

#include "engine/render/GpuSources.h"
#include "engine/render/GpuStore.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sight.h"

namespace engine {

namespace {

// Shared by all instances and never reset, so the cost of one picture is the difference between
// two readings.
size_t cornersDrawn = 0;

constexpr size_t mostShapes = 16;  // as the vertex program counts

/// The weights that the program takes, as shares.
std::vector<float> SharesOf(const Renderer& renderer, const Mesh& mesh) {
    const std::span<const float> weights = renderer.ShapeWeights();
    // The shortest of the three decides; further weights are dropped. Weights are percentages, so
    // 50 becomes 0.5.
    std::vector<float> shares(std::min({weights.size(), mesh.shapes.size(), mostShapes}));
    for (size_t i = 0; i < shares.size(); ++i) shares[i] = weights[i] / 100;
    return shares;
}

void DrawRow(const GpuMesh::Row& row) {
    if (row.count == 0) return;
    cornersDrawn += size_t(row.count);
    // With an index buffer bound the pointer is an offset in bytes: first = 300 means 1200.
    glDrawElements(GL_TRIANGLES, row.count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(row.first * sizeof(uint32_t)));
}

/// The pieces that are seen, each as coarse as nobody notices. Rows that follow each other are drawn at once.
void DrawPieces(const GpuMesh::Part& part, const Renderer& renderer, const Sight& sight) {
    const Matrix3& linear = renderer.Host()->LinearToWorld();
    // The greatest stretch of the three axes, so that an error in the mesh's units is never
    // underrated in the world.
    const float scale =
        std::sqrt(std::max({linear.x.SquaredLength(), linear.y.SquaredLength(), linear.z.SquaredLength()}));
    GpuMesh::Row row{};
    for (const GpuMesh::Piece& piece : part.pieces) {
        const Bounds bounds = renderer.ToWorld(piece.bounds);
        if (part.pieces.size() > 1 && !sight.Shows(bounds)) continue;
        const float slack = sight.Slack(bounds);
        // Finds the first form that is too coarse and takes the one before. With errors of 0, 0.01
        // and 0.05, a scale of 2 and a slack of 0.03, that is the second. Forms must go from fine
        // to coarse, and the first must be within the slack, or std::prev has nothing to step back
        // to.
        const auto finer =
            std::ranges::find_if(piece.forms, [&](const GpuMesh::Form& form) { return form.missed * scale > slack; });
        const GpuMesh::Row& next = std::prev(finer)->triangles;
        // A row of 300 from 0 and one that starts at 300 merge; one that starts at 900 draws what
        // has gathered and begins anew. The empty first row is ignored by DrawRow.
        if (next.first != row.first + size_t(row.count)) DrawRow(std::exchange(row, {next.first, 0}));
        row.count += next.count;
    }
    DrawRow(row);
}

}  // namespace

WorldPrograms::WorldPrograms() {
    // Programs with Swift or DepthOnly are still built at their first use.
    Use(Lit | Shadowed | Shaped | Cut | Pictured);
    glGenBuffers(1, &viewBuffer);
}

void WorldPrograms::SetView(const View& view) const {
    // Also binds the buffer to the general target, which glBufferData writes to.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, viewBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof view, &view, GL_STREAM_DRAW);
}

const GpuProgram& WorldPrograms::Use(unsigned abilities) {
    auto program = programs.find(abilities);
    if (program == programs.end()) {
        constexpr std::pair<Ability, const char*> names[] = {
            {Lit, "LIT"}, {Shadowed, "SHADOWED"}, {Shaped, "SHAPED"},    {DepthOnly, "DEPTH_ONLY"},
            {Cut, "CUT"}, {Swift, "SWIFT"},       {Pictured, "PICTURED"}};
        std::string defines;
        for (const auto& [ability, name] : names)
            if (abilities & ability) defines.append("#define ").append(name).append("\n");
        const char* fragment = abilities & DepthOnly ? sources::depthFragment : sources::worldFragment;
        // A map never moves its entries, so references handed out earlier stay valid as programs
        // are added.
        program = programs.try_emplace(abilities, defines + sources::view, sources::worldVertex, fragment).first;
    }
    program->second.Use();
    return program->second;
}

unsigned WorldPrograms::NeededFor(const Renderer& renderer, const Mesh& mesh) {
    if (mesh.shapes.empty()) return 0;
    const std::vector<float> shares = SharesOf(renderer, mesh);
    // Weights that are all 0 leave the surface as it is and spare the costlier program.
    return std::ranges::any_of(shares, [](float share) { return share != 0; }) ? +Shaped : 0;
}

void WorldPrograms::DrawPart(const GpuProgram& program, const Renderer& renderer, const Mesh& mesh, size_t part,
                             const Sight& sight, const Vector3& rounding) {
    const SceneObject& object = *renderer.Host();
    program.Set(Uniform::ToWorld, object.ToWorld());
    // The inverse transpose keeps normals upright on the surface under uneven scales.
    program.Set(Uniform::NormalToWorld, object.LinearToWorld().Inverse().Transposed());
    program.Set(Uniform::Rounding, rounding);
    const GpuMesh& gpu = GpuStore::Get(mesh);
    const bool isBent = NeededFor(renderer, mesh);
    if (isBent) {
        const std::vector<float> shares = SharesOf(renderer, mesh);
        program.Set(Uniform::ShapeCount, int(shares.size()));
        program.Set(Uniform::VertexCount, gpu.vertexCount);
        program.Set(Uniform::ShapeWeights, shares);
        glActiveTexture(GL_TEXTURE0 + int(TextureUnit::Shapes));
        glBindTexture(GL_TEXTURE_2D, gpu.shapes);
        // Back to unit 0, where other code expects to bind its textures.
        glActiveTexture(GL_TEXTURE0);
    }
    glBindVertexArray(gpu.vertexArray);
    glVertexAttrib4f(3, 1, 1, 1, 1);
    // Bent or rounded parts are drawn whole, without choosing pieces. The corners of the edges
    // follow directly after the part's own, so a longer count takes them in.
    if (isBent || rounding.x > 0)
        DrawRow({gpu.parts[part].all.first, gpu.parts[part].all.count + (rounding.x > 0 ? gpu.edgeCount : 0)});
    else
        DrawPieces(gpu.parts[part], renderer, sight);
}

size_t WorldPrograms::CornersDrawn() {
    return cornersDrawn;
}

}  // namespace engine
