/*
 * Builds a GL program from two sources under a common head and sets its uniforms. The constructor
 * looks up the fixed list of locations once, so setters that take a `Uniform` only index a table,
 * while those that take a name ask GL at each call. The setters reach whatever program is in use,
 * so `Use` has to come before them.
 */
#include "engine/render/GpuProgram.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace engine {

namespace {

// In the order of `Uniform`, because the constructor pairs them by index. The assertion catches a
// wrong count but not two swapped names.
constexpr const char* uniformNames[] = {"toWorld",      "normalToWorld", "pictureArea", "color",      "alphaCut",
                                        "leastAlpha",   "fogColor",      "screenSize",  "shapeCount", "vertexCount",
                                        "shapeWeights", "subjectRole",   "foot",        "rounding",   "tileMetres"};
static_assert(std::size(uniformNames) == size_t(Uniform::Count));

// Returns a shader that compiled, or throws with the start of GL's log, cut to fit the buffer.
uint32_t Compile(uint32_t kind, const std::string& source) {
    const uint32_t shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) return shader;
    char reason[1024] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    throw std::runtime_error(std::string("shader: ") + reason);
}

}  // namespace

GpuProgram::GpuProgram(const std::string& defines, const std::string& vertexSource, const std::string& fragmentSource) {
    // The version has to be the very first line, so `defines` can only follow. Fragment shaders
    // have no default precision for floats, and neither stage has one for shadow array samplers.
    const std::string head =
        "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DArrayShadow;\n" +
        defines;
    const uint32_t vertex = Compile(GL_VERTEX_SHADER, head + vertexSource);
    const uint32_t fragment = Compile(GL_FRAGMENT_SHADER, head + fragmentSource);
    program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    glLinkProgram(program);
    // Attached shaders are only marked for deletion here and last as long as the program holds
    // them.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    int isGood = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isGood);
    if (!isGood) throw std::runtime_error("shaders don't fit together");
    // A uniform that this variant lacks gets -1, which GL silently ignores when it is set, so
    // callers needn't know the variant.
    for (size_t i = 0; i < places.size(); ++i) places[i] = glGetUniformLocation(program, uniformNames[i]);
    // The block reads from binding point 0. Programs without it, such as the one for screen
    // rectangles, skip this.
    if (const uint32_t view = glGetUniformBlockIndex(program, "View"); view != GL_INVALID_INDEX)
        glUniformBlockBinding(program, view, 0);
    // Sampler units are uniforms too and go to the program in use. This one stays in use
    // afterwards.
    Use();
    const std::pair<const char*, TextureUnit> textures[] = {{"picture", TextureUnit::Picture},
                                                            {"glyphs", TextureUnit::Glyphs},
                                                            {"shadows", TextureUnit::Shadows},
                                                            {"shapes", TextureUnit::Shapes}};
    for (const auto& [name, unit] : textures) SetUnit(name, int(unit));
}

void GpuProgram::Use() const {
    glUseProgram(program);
}

void GpuProgram::Set(Uniform which, float value) const {
    glUniform1f(places[size_t(which)], value);
}
void GpuProgram::Set(Uniform which, int value) const {
    glUniform1i(places[size_t(which)], value);
}
void GpuProgram::Set(Uniform which, Vector2 value) const {
    glUniform2f(places[size_t(which)], value.x, value.y);
}
void GpuProgram::Set(Uniform which, const Vector3& value) const {
    glUniform3f(places[size_t(which)], value.x, value.y, value.z);
}
void GpuProgram::Set(Uniform which, const Vector4& value) const {
    glUniform4f(places[size_t(which)], value.x, value.y, value.z, value.w);
}
void GpuProgram::Set(Uniform which, const Matrix3& value) const {
    // Reads nine floats in a row as three columns, so the matrix must have no gaps in memory.
    glUniformMatrix3fv(places[size_t(which)], 1, GL_FALSE, &value.x.x);
}
void GpuProgram::Set(Uniform which, const Matrix4& value) const {
    glUniformMatrix4fv(places[size_t(which)], 1, GL_FALSE, &value.m[0][0]);
}
void GpuProgram::Set(Uniform which, std::span<const float> values) const {
    glUniform1fv(places[size_t(which)], int(values.size()), values.data());
}
void GpuProgram::Set(const std::string& name, float value) const {
    glUniform1f(glGetUniformLocation(program, name.c_str()), value);
}
void GpuProgram::Set(const std::string& name, const Color& value) const {
    glUniform4f(glGetUniformLocation(program, name.c_str()), value.r, value.g, value.b, value.a);
}
void GpuProgram::SetUnit(const std::string& name, int unit) const {
    glUniform1i(glGetUniformLocation(program, name.c_str()), unit);
}

}  // namespace engine
