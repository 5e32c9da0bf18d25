#pragma once
#include <memory>
#include <unordered_map>

#include "engine/render/CommandList.h"
#include "engine/render/GpuProgram.h"

namespace engine {

class WorldPicture;

/// Draws what cameras are given besides the world: command lists, and pictures that are passed on by a material.
class ImagePasses {
public:
    ImagePasses();  ///< throws when the device refuses its program

    /// After the camera has drawn the world into the framebuffer.
    void Run(const CommandList& list, const Camera& camera, uint32_t framebuffer, WorldPicture& world);
    /// The whole source over the viewport of the framebuffer that is bound. Without a material: as it is.
    void Copy(const RenderTexture& source, const Material* material);

private:
    /// Null when the shader brings no program of its own, or a faulty one, of which one log line tells.
    const GpuProgram* OwnProgram(const Material* material, const std::string& defines, const char* vertexSource);
    static void SetProperties(const GpuProgram& program, const Material& material, const ShaderValues& overrides);
    void Draw(const CommandList::DrawStep& step, const Camera& camera, WorldPicture& world);

    GpuProgram plain;
    std::unordered_map<std::string, std::unique_ptr<GpuProgram>> own;  ///< by shader and what goes before it
};

}  // namespace engine
