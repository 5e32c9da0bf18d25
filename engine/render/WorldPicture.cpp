/*
 * Renders one camera's picture of the world with OpenGL ES. Draw settles the values of the view in
 * BeginView, clears, lets Collect turn the visible renderers into a sorted list of items, then
 * paints the list with the sky put in before the first blended item. Meshes and loose triangles
 * both pass through BeginSurface, which picks a program and sets blending and depth writing.
 * Direction, scale, fog and subject of the view stay in members, so DrawAgain relies on a Draw
 * that came before it.
 */
#include "engine/render/WorldPicture.h"

#include <GLES3/gl3.h>

#include "engine/render/Camera.h"
#include "engine/render/GlyphAtlas.h"
#include "engine/render/GpuSources.h"
#include "engine/render/GpuStore.h"
#include "engine/render/Light.h"
#include "engine/render/Quality.h"
#include "engine/render/Renderer.h"
#include "engine/render/SceneLook.h"
#include "engine/render/Sky.h"

namespace engine {

namespace {

/// As the programs take it: position, uv and colour.
struct ShapeVertex {
    Vector3 position;
    Vector2 uv;
    Color32 color;
};

// Codes other than 0, 5 and 10 end as GL_ONE, so 1 gets there through the default. AddMesh writes
// 5 and 10 for ordinary transparency, and BeginSurface reads a target of 1 as added light.
uint32_t BlendFactor(int code) {
    switch (code) {
        case 0:
            return GL_ZERO;
        case 5:
            return GL_SRC_ALPHA;
        case 10:
            return GL_ONE_MINUS_SRC_ALPHA;
        default:
            return GL_ONE;
    }
}

// Null when no enabled sun exists. The comparison is strict, so of two equally strong suns the one
// found first stays.
const Light* StrongestSun() {
    const Light* strongest = nullptr;
    for (const Light* light : FindAll<Light>())
        if (light->IsEnabled() && light->kind == Light::Kind::Sun &&
            (!strongest || light->intensity > strongest->intensity))
            strongest = light;
    return strongest;
}

Vector3 Rgb(const Color& color) {
    return {color.r, color.g, color.b};
}
Vector4 With(const Vector3& v, float w = 0) {
    return {v.x, v.y, v.z, w};
}

/// The surroundings' light from one side: what the sky or the ground throws back carries something of its colour.
Vector3 LightFrom(const SceneLook& scene, PropertyId side, float strength) {
    const Vector3 ambient = Rgb(scene.ambient) * strength;
    if (!scene.sky || !scene.sky->Has(side)) return ambient;
    const Vector3 color = Rgb(scene.sky->GetColor(side));
    // The floor of 0.01 keeps a black side from dividing by zero. The colour is scaled until its
    // brightest channel is 1 and then mixed a quarter into white: (0.2, 0.4, 0.8) becomes (0.25,
    // 0.5, 1) and tints the ambient light by (0.81, 0.875, 1).
    const float brightest = std::max({color.x, color.y, color.z, 0.01f});
    return ambient * Lerp(Vector3::One, color / brightest, 0.25f);
}

}  // namespace

WorldPicture::WorldPicture() {
    glGenVertexArrays(1, &shapeArray);
    glGenBuffers(1, &shapeBuffer);
    glBindVertexArray(shapeArray);
    // Has to be bound before the attributes are described, as glVertexAttribPointer records the
    // buffer that is bound at that moment.
    glBindBuffer(GL_ARRAY_BUFFER, shapeBuffer);
    const auto attribute = [](uint32_t place, int size, uint32_t type, bool isShare, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, isShare, sizeof(ShapeVertex), reinterpret_cast<const void*>(offset));
    };
    // Place 1 gets no array here; DrawCorners gives it one constant value for a whole draw.
    attribute(0, 3, GL_FLOAT, false, offsetof(ShapeVertex, position));
    attribute(2, 2, GL_FLOAT, false, offsetof(ShapeVertex, uv));
    // Normalised, so that bytes from 0 to 255 reach the program as 0 to 1.
    attribute(3, 4, GL_UNSIGNED_BYTE, true, offsetof(ShapeVertex, color));
}

void WorldPicture::Draw(const Camera& camera, uint32_t framebuffer) {
    const Rect area = camera.PixelArea();
    const int x = RoundToInt(area.x), y = RoundToInt(area.y), width = camera.PixelWidth(),
              height = camera.PixelHeight();
    // Leaves before BeginView, so an empty area also keeps the values of the view drawn before.
    if (width <= 0 || height <= 0) return;
    BeginView(camera, framebuffer);
    glViewport(x, y, width, height);
    // glClear ignores the viewport and heeds only the scissor; without it, a camera with a part of
    // the screen would wipe the rest.
    glScissor(x, y, width, height);
    glEnable(GL_SCISSOR_TEST);
    Clear(camera);
    TurnToGlass(camera);
    Collect(camera);
    // What is opaque covers the sky, which spares painting it there.
    const auto firstBlended = std::ranges::find_if(items, [](const Item& item) { return item.look.IsBlended(); });
    for (auto item = items.begin(); item != firstBlended; ++item) DrawItem(*item);
    if (camera.clear == CameraClear::Sky) DrawSky(camera);
    // Queue and sorting order rank above blending in the sort, so unblended items of a later queue
    // can also stand in this second half and are drawn after the sky.
    for (auto item = firstBlended; item != items.end(); ++item) DrawItem(*item);
    glBindVertexArray(0);
    glDisable(GL_SCISSOR_TEST);
}

void WorldPicture::Clear(const Camera& camera) {
    if (camera.clear == CameraClear::Nothing) return;
    // glClear obeys the depth mask, and the last surface drawn may have switched it off.
    glDepthMask(true);
    const Color& color = camera.background;
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(camera.clear == CameraClear::Depth ? GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
}

void WorldPicture::BeginView(const Camera& camera, uint32_t framebuffer) {
    const Matrix4 projection = camera.Projection();
    sight = Sight(projection * camera.View(), camera.PixelHeight(), Quality::level > 0 ? 0.3f : 0.5f);
    // A negative determinant means that the projection flips the picture along one axis, which
    // turns the winding of every triangle. DrawMesh makes up for it.
    isMirrored = projection.m[0][0] * projection.m[1][1] < projection.m[1][0] * projection.m[0][1];
    towardEye = camera.EyeRotation() * -Vector3::Forward;
    // Half the height times the vertical scale: 1080 pixels and a scale of 1 give 540 pixels for a
    // metre at one metre.
    pixelsAtOne = float(camera.PixelHeight()) / 2 * projection.m[1][1];
    // Copied anew for each view, so the changes below neither reach the camera nor pile up.
    subject = camera.subject;
    // Measured along the view direction, and before the radius may be zeroed below: a subject that
    // opens nothing still keeps its depth.
    subjectDepth = subject.radius > 0 ? Dot(subject.centre - camera.EyePosition(), -towardEye) : 0;
    // A radius of 0 is what tells BeginSurface and the programs that nothing is to be opened.
    if (!subject.opensThings) subject.radius = 0;
    subject.parts.push_back(camera.Host());  // what hangs on the camera stays as well
    const SceneLook& scene = SceneLook::Current();
    // The alpha carries whether there is fog at all.
    fogColor = scene.fog.color.WithAlpha(scene.fog.on);
    const Light* sun = StrongestSun();
    // A sun shines along its object's forward axis, so the way to it is the opposite. Without one
    // the direction is up and the colour sent below is black.
    const Vector3 toSun = sun ? -sun->Host()->Forward() : Vector3::Up;
    isShadowed = sun && ShadowMap::IsWanted();
    // Comes before SetView, which takes the shadow matrices from it and must leave this camera's
    // values in the buffer that the programs share.
    if (isShadowed) shadows.Draw(camera, toSun, programs);

    programs.SetView({.worldToClip = projection * camera.View(),
                      .worldToShadow = shadows.FromWorld(),
                      .nearShadow = shadows.ToNear(),
                      .eye = With(camera.EyePosition()),
                      .lightAbove = With(LightFrom(scene, "_SkyColor", 1.1f)),
                      .lightBelow = With(LightFrom(scene, "_GroundColor", 0.75f)),
                      .sunColor = With(sun ? Rgb(sun->color) * sun->intensity : Vector3()),
                      .toSun = With(toSun),
                      .fogRange = {scene.fog.start, scene.fog.end, 0, 0},
                      .subject = With(subject.centre, subject.radius)});
    // Bound last, so that the picture goes to its own target whatever the shadows were drawn into.
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}

void WorldPicture::DrawSky(const Camera& camera) {
    const Material* sky = SceneLook::Current().sky;
    if (!sky) return;
    SurfaceLook look = SurfaceLook::Of(sky, {}, {});
    look.program = Shader::Program::Unlit;
    look.color = Color::White;
    look.writesDepth = false;
    glEnable(GL_DEPTH_TEST);
    // The range below puts the whole dome at depth 1, the value the buffer is cleared to. GL_LESS
    // would reject it everywhere; GL_LEQUAL lets it through just where nothing nearer was drawn.
    glDepthFunc(GL_LEQUAL);
    glDepthRangef(1, 1);
    // BeginSurface reads fogColor, so it is swapped out to keep the fog off the sky and put back
    // for the blended items that follow.
    const Color fog = std::exchange(fogColor, Color::Clear);
    // Halfway between the clip planes: for 0.3 and 1000 the dome lies 500.15 away.
    DrawShapes(SkyDome(*sky, camera.EyePosition(), (camera.nearPlane + camera.farPlane) / 2), look);
    fogColor = fog;
    // DrawItem sets neither the depth function nor, for shapes, the range, so both have to be
    // restored here.
    glDepthRangef(0, 1);
    glDepthFunc(GL_LESS);
}

void WorldPicture::Collect(const Camera& camera) {
    items.clear();
    closenesses.clear();
    // Looks are kept for one picture only, so that a changed material shows in the next.
    looks.clear();
    std::erase_if(things, [](const auto& one) { return !one.second; });
    const std::array<Plane, 6> planes = camera.Planes();
    for (const Renderer* renderer : FindAll<Renderer>()) {
        if (!renderer->IsEnabled() || !camera.layers.Has(renderer->Host()->layer)) continue;
        const Bounds bounds = renderer->WorldBounds();
        const Mesh* mesh = renderer->Surface();
        // Effects have no size that could be asked for: they are always drawn.
        const bool hasSize = mesh || bounds.extents.SquaredLength() > 0;
        if (hasSize && !IsInside(planes, bounds)) continue;
        // Depth along the view direction, not the straight distance; negative for what lies behind
        // the eye.
        const float distance = Dot(bounds.center - camera.EyePosition(), -towardEye);
        // Without smooth edges a speck only flickers.
        const bool isSpeck = mesh && bounds.extents.Length() * pixelsAtOne < distance;
        // With 540 pixels at one metre, a mesh whose extents are 0.1 long counts as a speck beyond
        // 54 metres.
        if (isSpeck && Quality::level == 0) continue;
        if (mesh)
            AddMesh(*renderer, *mesh, distance, Closeness(*renderer, camera));
        else
            AddShapes(*renderer, camera, distance);
    }
    // Unblended items go from near to far, so that the depth test spares hidden pixels; blended
    // ones from far to near, since each mixes with what is already there. Blended items at 5 and
    // 20 metres get the keys -5 and -20, so the farther comes first. Equal ones keep the order in
    // which they were found.
    std::ranges::stable_sort(items, {}, [](const Item& item) {
        const bool isBlended = item.look.IsBlended();
        return std::tuple(item.look.queue, item.sortingOrder, isBlended, isBlended ? -item.distance : item.distance);
    });
}

SurfaceLook WorldPicture::LookOf(const Material* material, const Renderer& renderer) {
    const auto find = [&] { return SurfaceLook::Of(material, renderer.Overrides(), SceneLook::Current().values); };
    // A renderer with its own values can't share a look that is stored by material alone.
    if (!renderer.Overrides().IsEmpty()) return find();
    const auto [look, isNew] = looks.try_emplace(material);
    if (isNew) look->second = find();
    // Handed out as a copy, so AddMesh can fade it without changing the stored one.
    return look->second;
}

void WorldPicture::AddMesh(const Renderer& renderer, const Mesh& mesh, float distance, float closeness) {
    const Glass* glass = GlassOf(renderer);
    // The stronger of the two reasons to fade wins. From 1 on nothing would be seen, so no item is
    // made.
    const float clearness = std::max(glass ? glass->share : 0, closeness);
    if (clearness >= 1) return;
    for (size_t part = 0; part < mesh.parts.size(); ++part) {
        // Parts beyond the renderer's materials get a null material, but are still listed.
        const Material* material = part < renderer.Materials().size() ? renderer.Materials()[part].Get() : nullptr;
        items.push_back(
            {LookOf(material, renderer), material, &renderer, &mesh, part, renderer.sortingOrder, distance, {}});
        // Points into items, so it holds only until the next push_back.
        SurfaceLook& look = items.back().look;
        if (clearness <= 0) continue;
        look.color.a *= 1 - clearness;
        if (look.IsBlended()) continue;
        // A solid surface that fades has to become a blended one: it moves to queue 3000 or later,
        // behind the solid ones in the sort, and no longer writes depth, so that what lies behind
        // it can still be drawn.
        look.source = 5;
        look.target = 10;
        look.queue = std::max(look.queue, 3000);
        look.writesDepth = false;
        // The threshold sinks along with the alpha: a cut of 0.5 at an alpha of 0.75 becomes
        // 0.375. Left as it was, it would cut away more and more of the fading surface.
        look.alphaCut *= look.color.a;
    }
}

void WorldPicture::AddShapes(const Renderer& renderer, const Camera& camera, float distance) {
    WorldShapes shapes;
    renderer.AddShapes(camera, shapes);
    if (shapes.IsEmpty()) return;
    const Material* material = renderer.FirstMaterial();
    SurfaceLook look =
        material ? SurfaceLook::Of(material, renderer.Overrides(), SceneLook::Current().values) : SurfaceLook::Plain();
    if (shapes.texture) look.texture = shapes.texture;
    // Without a material nothing has read the renderer's overrides yet, so the colour is taken
    // from them here.
    if (const Color* color = renderer.Overrides().colors.Find("_Color"); color && !material) look.color = *color;
    // The null mesh is what makes DrawItem treat this as shapes.
    items.push_back(
        {std::move(look), material, &renderer, nullptr, 0, renderer.sortingOrder, distance, std::move(shapes)});
}

void WorldPicture::DrawItem(const Item& item) {
    glEnable(GL_DEPTH_TEST);
    // Set before any surface begins, as BeginSurface reads it for meshes and shapes alike.
    role = RoleOf(item);
    if (!item.mesh) return DrawShapes(item.shapes, item.look);
    const GpuProgram& program = BeginSurface(item.look, WorldPrograms::NeededFor(*item.renderer, *item.mesh));
    const Bounds bounds = item.renderer->WorldBounds();
    const Vector3 size = bounds.Size();
    // What lies, such as a piece of a road, goes on in the next one.
    const float upright = SmoothStep(0, 1, 2 * size.y / std::max(std::max(size.x, size.z), 0.01f) - 0.4f);
    // Has to follow BeginSurface, which resets it to zero.
    program.Set(Uniform::Foot, Vector3{bounds.Low().y, size.y, upright * Clamp01(size.y)});
    // Squeezed into the nearest hundredth of the depth range, it covers nearly everything else
    // while its own parts still hide each other.
    if (item.look.isBeforeAll) glDepthRangef(0, 0.01f);
    DrawMesh(*item.renderer, *item.mesh, item.part, program, Rounding(item));
    glDepthRangef(0, 1);
}

/// Nothing that was made has sharp edges. They stay as wide whatever the scale, and are left out where they would be
/// finer than a pixel.
Vector3 WorldPicture::Rounding(const Item& item) const {
    if (item.mesh->edges.empty() || item.look.program != Shader::Program::Lit) return {};
    const Matrix3& linear = item.renderer->Host()->LinearToWorld();
    const Vector3 size{linear.x.Length(), linear.y.Length(), linear.z.Length()};
    const float least = std::min({size.x, size.y, size.z}), most = std::max({size.x, size.y, size.z});
    // A piece of the ground goes on in the next one.
    const Vector3 extents = item.renderer->WorldBounds().extents;
    // A scale of 0 would divide by zero below. A slab with extents of 5, 0.1 and 5 counts as
    // ground, since 5 exceeds 1.5; a table top with 1, 0.05 and 1 doesn't.
    if (least <= 0 || std::min(extents.x, extents.z) > std::max(3 * extents.y, 1.5f)) return {};
    // For scales of 1 the radius is the least of 0.25, 0.09 and 0.35, thus 0.09. Thin things are
    // held by the first bound, huge ones by the last.
    const float radius = std::min({0.25f * least, 0.05f + 0.04f * most, 0.35f});
    const float pixels = radius * pixelsAtOne / std::max(item.distance, 0.1f);
    // Grows in over the width of one pixel instead of popping up. A radius of 0.09 at 60 metres,
    // with 540 pixels at one metre, takes 0.81 pixels; above level 0 that shows 0.31 of it.
    const float shown = radius * Clamp01(pixels - (Quality::level > 0 ? 0.5f : 1.0f));
    // Divided by the scales because the object's matrix multiplies them in again.
    return shown <= 0 ? Vector3() : Vector3{shown / size.x, shown / size.y, shown / size.z};
}

const GpuProgram& WorldPicture::BeginSurface(const SurfaceLook& look, unsigned abilities) {
    if (look.program == Shader::Program::Lit) abilities |= WorldPrograms::Lit | (isShadowed * WorldPrograms::Shadowed);
    // Whatever isn't wholly the subject may have to open in front of it, which needs the cutting
    // program even without an alpha cut.
    if (look.alphaCut > 0 || (subject.radius > 0 && role != SubjectRole::Whole)) abilities |= WorldPrograms::Cut;
    if (Quality::level == 0) abilities |= WorldPrograms::Swift;
    if (look.texture) abilities |= WorldPrograms::Pictured;
    const GpuProgram& program = programs.Use(abilities);
    program.Set(Uniform::Color, look.color);
    program.Set(Uniform::PictureArea, Vector4{look.offset.x, look.offset.y, look.scale.x, look.scale.y});
    program.Set(Uniform::TileMetres, look.tileMetres);
    program.Set(Uniform::AlphaCut, look.alphaCut);
    program.Set(Uniform::LeastAlpha, look.IsBlended() ? 0.0f : 1.0f);
    program.Set(Uniform::SubjectRole, int(role));
    // Uniforms stay in a program between draws, so the value of an earlier mesh would otherwise
    // carry over.
    program.Set(Uniform::Foot, Vector3());
    const bool isAdded = look.target == 1;  // light on top of the fog that lies behind it
    // Black keeps the fog's colour from being added a second time, while its alpha still dims the
    // light with distance.
    program.Set(Uniform::FogColor, isAdded ? Color::Black.WithAlpha(fogColor.a) : fogColor);
    glActiveTexture(GL_TEXTURE0);
    GpuStore::BindTexture(look.texture);
    glDepthMask(look.writesDepth);
    if (look.IsBlended()) {
        glEnable(GL_BLEND);
        // Alpha has factors of its own so that coverage adds up: 0.5 over 0.5 gives 0.5 + 0.5 *
        // 0.5 = 0.75.
        glBlendFuncSeparate(BlendFactor(look.source), BlendFactor(look.target), GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    } else {
        glDisable(GL_BLEND);
    }
    return program;
}

void WorldPicture::DrawMesh(const Renderer& renderer, const Mesh& mesh, size_t part, const GpuProgram& program,
                            const Vector3& rounding) {
    glEnable(GL_CULL_FACE);
    // Clockwise is the front. A mirrored object or a mirrored picture turns that round; both
    // together cancel out.
    glFrontFace((renderer.Host()->LinearToWorld().Determinant() < 0) != isMirrored ? GL_CCW : GL_CW);
    WorldPrograms::DrawPart(program, renderer, mesh, part, sight, rounding);
}

void WorldPicture::DrawAgain(const Renderer& renderer, size_t part, const Camera& camera, const Material* material) {
    // Overwrites the list of the last picture. Going through AddMesh again leaves out what has
    // faded away entirely.
    items.clear();
    if (const Mesh* mesh = renderer.Surface())
        AddMesh(renderer, *mesh, 0, Closeness(renderer, camera));
    else
        AddShapes(renderer, camera, 0);
    for (Item& item : items) {
        if (item.part != part) continue;
        // Replaces the whole look, including any fading that AddMesh worked into it.
        item.look = SurfaceLook::Of(material, renderer.Overrides(), SceneLook::Current().values);
        DrawItem(item);
    }
}

void WorldPicture::DrawAgain(const Renderer& renderer, size_t part, const Camera& camera, const GpuProgram& program) {
    // BeginSurface isn't called on this path, as the program is the caller's, so the state it
    // would set is set here.
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glDisable(GL_BLEND);
    if (const Mesh* mesh = renderer.Surface()) {
        if (part < mesh->parts.size()) DrawMesh(renderer, *mesh, part, program);
        return;
    }
    WorldShapes shapes;
    renderer.AddShapes(camera, shapes);
    // Shapes already come in world coordinates, hence the identity.
    program.Set(Uniform::ToWorld, Matrix4());
    glDisable(GL_CULL_FACE);
    DrawCorners(shapes.corners);
}

void WorldPicture::DrawShapes(const WorldShapes& shapes, const SurfaceLook& look) {
    // Glyphs read the atlas, so the program needs pictures even when the look has no texture.
    const GpuProgram& program = BeginSurface(look, shapes.glyphs.empty() ? 0 : +WorldPrograms::Pictured);
    program.Set(Uniform::ToWorld, Matrix4());
    program.Set(Uniform::NormalToWorld, Matrix3());
    // Shapes are seen from both sides.
    glDisable(GL_CULL_FACE);
    DrawCorners(shapes.corners);
    if (shapes.glyphs.empty()) return;

    std::vector<WorldShapes::Corner> corners;
    WorldShapes quads;
    for (const WorldShapes::Glyph& glyph : shapes.glyphs) {
        if (!glyph.font) continue;
        const PlacedGlyph& placed = glyph.glyph;
        constexpr float sharpSize = 64;  // pixels, for texts seen from near by
        // The last argument enlarges the glyph to 64 pixels: a size of 16 gives 4. Sizes below 1
        // count as 1, which avoids dividing by zero.
        const auto place = GlyphAtlas::Find(*glyph.font, placed.character, placed.size, placed.style,
                                            sharpSize / float(std::max(placed.size, 1)));
        if (!place) continue;
        // Takes x and y from 0 to 1 across the glyph, and finds the place in the world and the one
        // in the atlas together.
        const auto corner = [&](float x, float y) {
            return WorldShapes::Corner{glyph.pen + glyph.right * (place->box.x + x * place->box.width) +
                                           glyph.up * (place->box.y + y * place->box.height),
                                       {place->area.x + x * place->area.width, place->area.y + y * place->area.height},
                                       placed.color};
        };
        quads.Quad(corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0));
    }
    // Glyph areas are atlas coordinates already; the look's offset and scale would shift them.
    program.Set(Uniform::PictureArea, Vector4{0, 0, 1, 1});
    GlyphAtlas::Bind();
    DrawCorners(quads.corners);
}

void WorldPicture::DrawCorners(const std::vector<WorldShapes::Corner>& corners) {
    if (corners.empty()) return;
    std::vector<ShapeVertex> vertices;
    vertices.reserve(corners.size());
    for (const WorldShapes::Corner& corner : corners) vertices.push_back({corner.position, corner.uv, corner.color});
    glBindVertexArray(shapeArray);
    glBindBuffer(GL_ARRAY_BUFFER, shapeBuffer);
    // New storage for each draw, so the driver needn't wait for earlier draws that still read the
    // old one.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(ShapeVertex)), vertices.data(), GL_STREAM_DRAW);
    // Stands in for the normal: all corners face the eye.
    glVertexAttrib3f(1, towardEye.x, towardEye.y, towardEye.z);
    glDrawArrays(GL_TRIANGLES, 0, int(vertices.size()));
}

}  // namespace engine
