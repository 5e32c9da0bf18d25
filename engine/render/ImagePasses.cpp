/*
 * Runs a camera's command list and copies one picture onto another, with programs built from the
 * shaders of materials. Run walks the steps in order: a target step changes the framebuffer and
 * viewport that GL holds, and with them where later clears and draws land. Draw and Copy both ask
 * OwnProgram for a cached program, make it current and let SetProperties fill its uniforms before
 * they draw. Where a material brings no program, Draw hands the material to the WorldPicture and
 * Copy uses the plain program.
 */
#include "engine/render/ImagePasses.h"

#include <GLES3/gl3.h>

#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/GpuSources.h"
#include "engine/render/GpuStore.h"
#include "engine/render/WorldPicture.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {

constexpr const char* sourceName = "_MainTex";

/// The listed properties as uniforms, and what each program finds besides them.
std::string Declarations(const Shader& shader) {
    // One uniform follows for each property: a colour named _Tint gives "uniform vec4 _Tint;". The
    // shader's own text must not declare these names again.
    std::string text = "in vec2 pictureUv;\nout vec4 result;\n";
    for (const auto& [name, property] : shader.properties) {
        const char* type = property.kind == ShaderProperty::Kind::Number  ? "float "
                           : property.kind == ShaderProperty::Kind::Color ? "vec4 "
                                                                          : "sampler2D ";
        text += "uniform " + (type + name) + ";\n";
    }
    // Only when unlisted, since a second declaration of the same name would not compile.
    if (!shader.properties.Find(sourceName)) text.append("uniform sampler2D ").append(sourceName).append(";\n");
    return text;
}

void BindFor(const Camera& camera, uint32_t framebuffer) {
    const Rect area = camera.PixelArea();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(RoundToInt(area.x), RoundToInt(area.y), camera.PixelWidth(), camera.PixelHeight());
}

void Clear(const CommandList::ClearTargetStep& step) {
    // glClear heeds the scissor box but not the viewport. Without the box, a camera that fills
    // only part of its target would wipe all of it.
    int area[4];
    glGetIntegerv(GL_VIEWPORT, area);
    glEnable(GL_SCISSOR_TEST);
    glScissor(area[0], area[1], area[2], area[3]);
    glClearColor(step.color.r, step.color.g, step.color.b, step.color.a);
    // A depth mask left off by an earlier draw would keep glClear from touching the depth.
    glDepthMask(true);
    glClear(GL_COLOR_BUFFER_BIT | (step.depth ? GL_DEPTH_BUFFER_BIT : 0));
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace

ImagePasses::ImagePasses()
    : plain("", sources::imageVertex,
            "uniform sampler2D picture;\nin vec2 pictureUv;\nout vec4 result;\n"
            "void main() { result = texture(picture, pictureUv); }") {}

// The key is the defines plus the shader's name. It leaves out vertexSource, so callers with
// different vertex sources must pass different defines too.
const GpuProgram* ImagePasses::OwnProgram(const Material* material, const std::string& defines,
                                          const char* vertexSource) {
    const Shader* shader = material ? material->GetShader() : nullptr;
    if (!shader || shader->fragment.empty()) return nullptr;
    const auto [entry, isNew] = own.try_emplace(defines + shader->name);
    // A failed build leaves its null entry in the map, so later calls return null here without
    // building or logging again.
    if (!isNew) return entry->second.get();
    const auto* source = Resources::Find<TextFile>(shader->fragment);
    try {
        // Sends a missing text down the same path as a refused program: one log line, then null.
        if (!source) throw std::runtime_error("there is no " + shader->fragment);
        entry->second = std::make_unique<GpuProgram>(defines, vertexSource, Declarations(*shader) + source->text);
    } catch (const std::exception& fault) {
        Log::Error("shader " + shader->name + ": " + fault.what());
    }
    return entry->second.get();
}

// The program must be in use and the material must have a shader. Both callers ensure this by
// going on only with a program from OwnProgram. A number or colour in the overrides beats the
// material's.
void ImagePasses::SetProperties(const GpuProgram& program, const Material& material, const ShaderValues& overrides) {
    int unit = int(TextureUnit::FirstOwn);
    for (const auto& [name, property] : material.GetShader()->properties) {
        if (property.kind == ShaderProperty::Kind::Number) {
            const double* written = overrides.numbers.Find(name);
            program.Set(name, written ? float(*written) : material.GetFloat(name));
        } else if (property.kind == ShaderProperty::Kind::Color) {
            const Color* written = overrides.colors.Find(name);
            program.Set(name, written ? *written : material.GetColor(name));
        } else if (name != sourceName) {
            // Textures take units upwards from FirstOwn: two of them get FirstOwn and the one
            // after it.
            glActiveTexture(GL_TEXTURE0 + unit);
            GpuStore::BindTexture(material.GetTexture(name));
            program.SetUnit(name, unit++);
        }
    }
    // Copy binds its source to the active unit right after this call.
    glActiveTexture(GL_TEXTURE0);
}

void ImagePasses::Run(const CommandList& list, const Camera& camera, uint32_t framebuffer, WorldPicture& world) {
    BindFor(camera, framebuffer);
    for (const CommandList::Step& step : list.Steps()) {
        if (const auto* target = std::get_if<CommandList::SetTargetStep>(&step)) {
            if (!target->texture) {
                // No texture means back to the camera, with its own area as the viewport.
                BindFor(camera, framebuffer);
                continue;
            }
            glBindFramebuffer(GL_FRAMEBUFFER, GpuStore::Get(*target->texture).framebuffer);
            glViewport(0, 0, target->texture->Width(), target->texture->Height());
        } else if (const auto* clearing = std::get_if<CommandList::ClearTargetStep>(&step)) {
            Clear(*clearing);
        } else {
            Draw(std::get<CommandList::DrawStep>(step), camera, world);
        }
    }
    // An element buffer bound later would otherwise be recorded in whatever vertex array the last
    // draw left bound.
    glBindVertexArray(0);
}

void ImagePasses::Draw(const CommandList::DrawStep& step, const Camera& camera, WorldPicture& world) {
    const Renderer* renderer = step.renderer;
    // A negative part would become a huge number in the casts to size_t below.
    if (!renderer || !renderer->IsOn() || step.part < 0) return;
    const Mesh* mesh = renderer->Surface();
    const bool isBent = mesh && WorldPrograms::NeededFor(*renderer, *mesh);
    // The SHAPED line is part of the cache key, so one shader can own two programs: one for bent
    // meshes and one for the rest.
    const std::string defines = std::string(isBent ? "#define SHAPED\n" : "") + sources::view;
    const GpuProgram* program = OwnProgram(step.material, defines, sources::worldVertex);
    if (!program) return world.DrawAgain(*renderer, size_t(step.part), camera, step.material);
    program->Use();
    SetProperties(*program, *step.material, renderer->Overrides());
    world.DrawAgain(*renderer, size_t(step.part), camera, *program);
}

void ImagePasses::Copy(const RenderTexture& source, const Material* material) {
    const GpuProgram* program = OwnProgram(material, "", sources::imageVertex);
    (program ? *program : plain).Use();
    if (program) {
        SetProperties(*program, *material, {});
        // SetProperties passes over _MainTex, so its unit is set here.
        program->SetUnit(sourceName, int(TextureUnit::Picture));
    }
    GpuStore::BindTexture(&source);
    // These three stay off on return; whoever draws next must set what it needs.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glBindVertexArray(0);
    // One triangle without a vertex array: the vertex shader has only the vertex number to place
    // its corners by.
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace engine
