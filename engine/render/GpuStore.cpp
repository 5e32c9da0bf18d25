/*
 * Makes and keeps the GL objects behind textures, meshes and render textures, found by the asset's
 * identifier. An entry is made on first use and refreshed when the asset's upload count or version
 * differs from the stored one, so a change costs nothing until the asset is asked for again. A
 * bound render texture has two entries: the target owns the colour texture, and the texture entry
 * borrows its name. `DropUnused` frees what vanished assets leave behind, while `Forget` drops the
 * records without a GL call.
 */
#include "engine/render/GpuStore.h"

#include <GLES3/gl3.h>

#include <unordered_map>

#include "engine/core/Ref.h"
#include "engine/render/GpuProgram.h"
#include "engine/render/MeshPieces.h"
#include "engine/render/Quality.h"

namespace engine {

namespace {

/// As the device calls them.
struct Sampling {
    // GL uses 0 for none of these values, so a fresh entry differs from every real sampling and
    // `SetSampling` sets all of it.
    int near = 0, far = 0, wrap = 0;
    bool operator==(const Sampling&) const = default;
};
struct StoredTexture {
    Ref<const Texture> texture;
    uint32_t name = 0, uploads = 0;
    bool isTarget = false;  ///< the name belongs to a render texture's target
    Sampling sampling;
};
struct StoredMesh {
    Ref<const Mesh> mesh;
    uint32_t version = 0;
    GpuMesh gpu;
};
struct StoredTarget {
    Ref<const RenderTexture> texture;
    uint32_t uploads = 0;
    GpuTarget gpu;
};

/// By the identifiers of the assets.
struct {
    std::unordered_map<uint32_t, StoredTexture> textures;
    std::unordered_map<uint32_t, StoredMesh> meshes;
    std::unordered_map<uint32_t, StoredTarget> targets;
    uint32_t white = 0;
} store;

// Works on the texture that is bound, as `SetSampling` does. The mips are made from the pixels, so
// each upload has to renew them.
void UploadPixels(const Texture& texture) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 texture.Pixels().data());
    if (texture.HasMips()) glGenerateMipmap(GL_TEXTURE_2D);
}

Sampling SamplingOf(const Texture& texture) {
    const bool isSmooth = texture.filter == TextureFilter::Linear;
    const int near = isSmooth ? GL_LINEAR : GL_NEAREST,
              wrap = texture.wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    // With a mip filter, a texture without mips would be incomplete and read as black.
    if (!texture.HasMips()) return {near, near, wrap};
    // Smooth between two sizes of a picture takes longer.
    const int far = !isSmooth            ? GL_NEAREST_MIPMAP_NEAREST
                    : Quality::level > 0 ? GL_LINEAR_MIPMAP_LINEAR
                                         : GL_LINEAR_MIPMAP_NEAREST;
    return {near, far, wrap};
}

void SetSampling(StoredTexture& stored, const Texture& texture) {
    // Worked out at each bind, so a change of filter, wrap or `Quality::level` takes hold without
    // a new upload.
    const Sampling now = SamplingOf(texture);
    if (stored.sampling == now) return;
    stored.sampling = now;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, now.near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, now.far);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, now.wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, now.wrap);
}

// Used where there is no texture: multiplying by white leaves the tint as it is.
uint32_t WhiteTexture() {
    if (store.white) return store.white;
    glGenTextures(1, &store.white);
    glBindTexture(GL_TEXTURE_2D, store.white);
    const uint32_t pixel = ~0u;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    return store.white;
}

// GL ignores the name 0, so a mesh without shapes needs no case of its own.
void DeleteMesh(GpuMesh& mesh) {
    glDeleteVertexArrays(1, &mesh.vertexArray);
    glDeleteBuffers(1, &mesh.vertices);
    glDeleteBuffers(1, &mesh.triangles);
    glDeleteTextures(1, &mesh.shapes);
    mesh = {};
}

void DeleteTarget(GpuTarget& target) {
    glDeleteFramebuffers(1, &target.framebuffer);
    glDeleteTextures(1, &target.color);
    glDeleteRenderbuffers(1, &target.depth);
    target = {};
}

GpuTarget MakeTarget(const RenderTexture& target) {
    GpuTarget gpu;
    glGenTextures(1, &gpu.color);
    glBindTexture(GL_TEXTURE_2D, gpu.color);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, target.Width(), target.Height());
    glGenRenderbuffers(1, &gpu.depth);
    glBindRenderbuffer(GL_RENDERBUFFER, gpu.depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, target.Width(), target.Height());
    int before = 0;
    // Making a target must not redirect drawing that is under way, so the framebuffer bound before
    // is put back at the end.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &gpu.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, gpu.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, gpu.color, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, gpu.depth);
    // A scissor rectangle would limit the clear, and new storage has undefined content. The test
    // stays off afterwards.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, uint32_t(before));
    return gpu;
}

/// A pair of pixels for each vertex of each shape: its move and the turn of its normal.
uint32_t UploadShapes(const Mesh& mesh) {
    constexpr size_t width = 1024;  // as the vertex program counts
    std::vector<Vector4> pixels;
    // Needs a move and a turn for each vertex. The order is what the vertex program counts on:
    // shape, vertex, then the pair.
    for (const Mesh::Shape& shape : mesh.shapes)
        for (size_t i = 0; i < mesh.vertices.size(); ++i)
            for (const Vector3& v : {shape.moves[i], shape.turns[i]}) pixels.push_back({v.x, v.y, v.z, 0});
    // Rounds up to whole rows: 2 shapes of 600 vertices make 2400 pixels, so 3 rows with 672
    // pixels of filler.
    const size_t height = (pixels.size() + width - 1) / width;
    pixels.resize(width * height);
    uint32_t texture = 0;
    glGenTextures(1, &texture);
    glActiveTexture(GL_TEXTURE0 + int(TextureUnit::Shapes));  // the picture to draw with stays where it is
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, int(width), int(height), 0, GL_RGBA, GL_FLOAT, pixels.data());
    // GLES 3.0 by itself can't smooth 32-bit float textures; any other filter would leave this one
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glActiveTexture(GL_TEXTURE0);
    return texture;
}

/// The true forms of all parts, the edges, then what is coarser.
std::vector<uint32_t> ArrangeTriangles(const Mesh& mesh, GpuMesh& gpu) {
    std::vector<uint32_t> triangles;
    const auto add = [&](const std::vector<uint32_t>& some) {
        triangles.insert(triangles.end(), some.begin(), some.end());
        // The row starts where the list ended before the insert, counted in indices, not bytes.
        return GpuMesh::Row{triangles.size() - some.size(), int(some.size())};
    };
    std::vector<std::vector<MeshPiece>> parts;
    for (const Mesh::Part& part : mesh.parts) {
        // Taken before the pieces are added, so it holds the part's start. Their true forms follow
        // without a gap, which lets one row cover the whole part, provided that together they have
        // as many indices as `part.triangles`.
        GpuMesh::Part& own = gpu.parts.emplace_back(GpuMesh::Row{triangles.size(), int(part.triangles.size())});
        for (const MeshPiece& piece : parts.emplace_back(MeshPiece::Of(mesh, part)))
            own.pieces.push_back({piece.bounds, {{0, add(piece.forms[0].triangles)}}});
    }
    // The count is enough, since the edges begin right where the true forms end.
    gpu.edgeCount = add(mesh.edges).count;
    // Goes level by level within a part, so equally coarse forms of its pieces lie together.
    // Pieces A and B with 3 and 2 forms give A1, B1, A2; level 3 then finds nothing and ends the
    // loop.
    for (size_t part = 0; part < parts.size(); ++part)
        for (size_t form = 1, wasFound = true; std::exchange(wasFound, false); ++form)
            for (size_t piece = 0; piece < parts[part].size(); ++piece) {
                const std::vector<MeshPiece::Form>& forms = parts[part][piece].forms;
                if (form >= forms.size()) continue;
                gpu.parts[part].pieces[piece].forms.push_back({forms[form].missed, add(forms[form].triangles)});
                wasFound = true;
            }
    return triangles;
}

GpuMesh UploadMesh(const Mesh& mesh) {
    struct Vertex {
        Vector3 position, normal;
        Vector2 uv;
    };
    std::vector<Vertex> vertices(mesh.vertices.size());
    // Normals and uvs may be missing or too few; the vertices left over get substitutes, so the
    // layout is the same for each mesh.
    for (size_t i = 0; i < vertices.size(); ++i)
        vertices[i] = {mesh.vertices[i], i < mesh.normals.size() ? mesh.normals[i] : Vector3::Up,
                       i < mesh.uvs.size() ? mesh.uvs[i] : Vector2()};
    GpuMesh gpu;
    const std::vector<uint32_t> triangles = ArrangeTriangles(mesh, gpu);
    gpu.vertexCount = int(vertices.size());
    gpu.shapeCount = int(mesh.shapes.size());
    if (gpu.shapeCount > 0) gpu.shapes = UploadShapes(mesh);

    glGenVertexArrays(1, &gpu.vertexArray);
    glGenBuffers(1, &gpu.vertices);
    glGenBuffers(1, &gpu.triangles);
    // The vertex array records the element buffer and the attributes set while it is bound, so it
    // has to be bound before them.
    glBindVertexArray(gpu.vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, gpu.vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gpu.triangles);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(uint32_t)), triangles.data(),
                 GL_STATIC_DRAW);
    const auto attribute = [](uint32_t place, int size, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<const void*>(offset));
    };
    // Locations as in `worldVertex`. Its location 3, the vertex colour, gets no array here, so it
    // reads GL's current value for that attribute.
    attribute(0, 3, offsetof(Vertex, position));
    attribute(1, 3, offsetof(Vertex, normal));
    attribute(2, 2, offsetof(Vertex, uv));
    return gpu;
}

}  // namespace

void GpuStore::BindTexture(const Texture* texture) {
    if (!texture) return glBindTexture(GL_TEXTURE_2D, WhiteTexture());
    StoredTexture& stored = store.textures[texture->Id()];
    const auto* target = dynamic_cast<const RenderTexture*>(texture);
    const bool isNew = !stored.texture;
    stored.texture = texture;
    if (target) {
        const uint32_t color = Get(*target).color;
        stored.isTarget = true;
        // Another colour texture starts with GL's default parameters, so the remembered sampling
        // no longer holds.
        if (std::exchange(stored.name, color) != color) stored.sampling = {};
        glBindTexture(GL_TEXTURE_2D, stored.name);
    } else {
        if (isNew) glGenTextures(1, &stored.name);
        glBindTexture(GL_TEXTURE_2D, stored.name);
        if (isNew || stored.uploads != texture->Uploads()) UploadPixels(*texture);
    }
    stored.uploads = texture->Uploads();
    SetSampling(stored, *texture);
}

// The reference outlives later lookups but not the entry's removal, and a new version of the mesh
// replaces what it shows.
const GpuMesh& GpuStore::Get(const Mesh& mesh) {
    StoredMesh& stored = store.meshes[mesh.Id()];
    if (stored.mesh && stored.version == mesh.Version()) return stored.gpu;
    if (stored.mesh) DeleteMesh(stored.gpu);
    stored = {&mesh, mesh.Version(), UploadMesh(mesh)};
    return stored.gpu;
}

bool GpuStore::Has(const RenderTexture& target) {
    // Only looks, whereas `Get` would make the target.
    return target.Uploads() > 0 || store.targets.contains(target.Id());
}

const GpuTarget& GpuStore::Get(const RenderTexture& target) {
    StoredTarget& stored = store.targets[target.Id()];
    // The count starts at 0, so a target without written pixels skips the copy below and keeps its
    // cleared picture.
    if (!stored.texture) stored = {&target, 0, MakeTarget(target)};
    if (std::exchange(stored.uploads, target.Uploads()) != target.Uploads()) {
        glBindTexture(GL_TEXTURE_2D, stored.gpu.color);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, target.Width(), target.Height(), GL_RGBA, GL_UNSIGNED_BYTE,
                        target.Written().data());
    }
    return stored.gpu;
}

std::vector<Color32> GpuStore::Read(uint32_t framebuffer, int width, int height) {
    std::vector<Color32> pixels(size_t(width) * size_t(height));
    // Stays bound for the caller. GL delivers the rows from the bottom up.
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

void GpuStore::Drop(const RenderTexture& target) {
    const auto stored = store.targets.find(target.Id());
    if (stored == store.targets.end()) return;
    DeleteTarget(stored->second.gpu);
    store.targets.erase(stored);
    // The name in this entry was the colour texture just deleted with the target, so the entry
    // goes too, without a second delete.
    store.textures.erase(target.Id());
}

/// Removes the entries whose asset is gone.
template <class Entries, class Asset, class Delete>
static void DropDead(Entries& entries, Asset asset, Delete remove) {
    for (auto entry = entries.begin(); entry != entries.end();) {
        if (entry->second.*asset) {
            ++entry;
        } else {
            remove(entry->second);
            // `erase` already yields the next entry, so only the other branch steps on.
            entry = entries.erase(entry);
        }
    }
}

void GpuStore::DropUnused() {
    DropDead(store.targets, &StoredTarget::texture, [](StoredTarget& dead) { DeleteTarget(dead.gpu); });
    DropDead(store.meshes, &StoredMesh::mesh, [](StoredMesh& dead) { DeleteMesh(dead.gpu); });
    DropDead(store.textures, &StoredTexture::texture, [](StoredTexture& dead) {
        // A borrowed name is freed with its target, and GL may since have given it to another
        // texture.
        if (!dead.isTarget) glDeleteTextures(1, &dead.name);
    });
}

void GpuStore::Forget() {
    // The white texture is forgotten as well, so the next use makes everything anew.
    store = {};
}

}  // namespace engine
