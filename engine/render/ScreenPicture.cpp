/*
 * Turns the quads and glyphs collected for the frame into triangles and draws them over the bound
 * framebuffer. Draw walks the layers from back to front, and each entry that can be shown adds six
 * vertices. These carry their own colour, kind, rounding and cut, so among the entries only a
 * change of picture forces a draw call. Glyphs read from a second texture unit and can therefore
 * share a batch with pictures.
 */
#include "engine/render/ScreenPicture.h"

#include <GLES3/gl3.h>

#include "engine/render/GlyphAtlas.h"
#include "engine/render/GpuSources.h"
#include "engine/render/GpuStore.h"

namespace engine {

namespace {

constexpr float plain = 0, pictured = 1, glyphed = 2;

bool IsUpright(const ScreenGlyph& glyph) {
    return glyph.right.y == 0 && glyph.up.x == 0;
}

}  // namespace

ScreenPicture::ScreenPicture() : program("", sources::screenVertex, sources::screenFragment) {
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &buffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    const auto attribute = [](uint32_t place, int size, uint32_t type, size_t offset) {
        // Bytes are normalised, so a colour value of 255 reaches the program as 1; floats pass
        // unchanged.
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, offsetof(Vertex, position));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    // This and the other float attributes of size 4 read two neighbouring members at once:
    // fromMiddle with halfSize, radius with kind, cutLow with cutHigh. Vertex must keep each pair
    // together and in this order.
    attribute(3, 4, GL_FLOAT, offsetof(Vertex, fromMiddle));
    attribute(4, 2, GL_FLOAT, offsetof(Vertex, radius));
    attribute(5, 4, GL_FLOAT, offsetof(Vertex, cutLow));
    glBindVertexArray(0);
}

void ScreenPicture::Draw(Vector2 screenSize) {
    glViewport(0, 0, int(screenSize.x), int(screenSize.y));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Alpha has factors of its own so that coverage adds up in the target: 0.5 drawn over 0.5
    // gives 0.75.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    program.Use();
    program.Set(Uniform::ScreenSize, screenSize);
    for (int layer = 0; layer < int(ScreenLayer::Count); ++layer)
        for (const ScreenQuads::Entry& entry : ScreenQuads::Entries(ScreenLayer(layer)))
            std::visit([this](const auto& one) { Add(one); }, entry);
    // The last batch has no later change of picture to send it off.
    Flush();
    glActiveTexture(GL_TEXTURE0);
}

void ScreenPicture::Cut(Vertex& vertex, const std::optional<Rect>& cut) {
    constexpr float farOut = 1e6f;
    // Without a cut the area reaches a million pixels each way, so every vertex has valid limits
    // and needs no extra flag.
    const Rect area = cut.value_or(Rect{-farOut, -farOut, 2 * farOut, 2 * farOut});
    vertex.cutLow = area.Position();
    vertex.cutHigh = {area.Right(), area.Top()};
}

void ScreenPicture::Add(const ScreenQuad& quad) {
    Vertex common{};
    common.color = quad.color;
    common.kind = quad.texture ? pictured : plain;
    // Corners 0 to 3 span the width and 0 to 1 the height. Measuring distances keeps this right
    // for turned quads.
    common.halfSize = {Distance(quad.corners[0], quad.corners[3]) / 2, Distance(quad.corners[0], quad.corners[1]) / 2};
    // The radius is held to half the shorter side: 30 on a quad of 100 by 40 becomes 20.
    common.radius = std::min({quad.radius, common.halfSize.x, common.halfSize.y});
    Cut(common, quad.cut);
    // Plain quads leave the current picture alone and so don't break the batch. Flush has to come
    // before the assignment, because it binds the old picture for the vertices already gathered.
    if (quad.texture && quad.texture != picture) {
        Flush();
        picture = quad.texture;
    }
    AddQuad(quad.corners, quad.textureArea, common);
}

void ScreenPicture::Add(const ScreenGlyph& glyph) {
    if (!glyph.font) return;
    const auto place = GlyphAtlas::Find(*glyph.font, glyph.character, glyph.size, glyph.style, glyph.up.Length());
    if (!place) return;
    Vertex common{};
    common.color = glyph.color;
    common.kind = glyphed;
    Cut(common, glyph.cut);
    const Rect& box = place->box;
    Vector2 low = glyph.pen + glyph.right * box.x + glyph.up * box.y;
    if (IsUpright(glyph)) low = {std::round(low.x), std::round(low.y)};  // sharp on whole pixels
    const Vector2 right = glyph.right * box.width, up = glyph.up * box.height;
    AddQuad({low, low + up, low + up + right, low + right}, place->area, common);
}

void ScreenPicture::AddQuad(const std::array<Vector2, 4>& corners, const Rect& uv, const Vertex& common) {
    constexpr std::array<Vector2, 4> shares{Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)};
    std::array<Vertex, 4> made;
    for (size_t i = 0; i < 4; ++i) {
        made[i] = common;
        made[i].position = corners[i];
        made[i].uv = uv.Position() + uv.Size() * shares[i];
        // Runs from minus to plus half the size, -50 to 50 for a width of 100, so that
        // interpolation tells each pixel where it lies from the middle.
        made[i].fromMiddle = common.halfSize * (shares[i] * 2 - Vector2::One);
    }
    for (const size_t i : {0, 1, 2, 0, 2, 3}) vertices.push_back(made[i]);
}

void ScreenPicture::Flush() {
    if (vertices.empty()) return;
    glActiveTexture(GL_TEXTURE1);
    GlyphAtlas::Bind();
    glActiveTexture(GL_TEXTURE0);
    GpuStore::BindTexture(picture);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, int(vertices.size()));
    vertices.clear();
}

}  // namespace engine
