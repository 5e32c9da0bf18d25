#pragma once

/// The renderer's programs. LIT is defined for the lit one.
namespace engine::sources {

inline constexpr const char* worldVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 vertexColor;
uniform mat4 worldToClip, toWorld;
uniform mat3 normalToWorld;
uniform vec4 pictureArea;  // offset, scale
out vec2 pictureUv;
out vec4 tint;
out vec3 worldNormal;
out vec3 worldPosition;
void main() {
    vec4 world = toWorld * vec4(position, 1.0);
    gl_Position = worldToClip * world;
    pictureUv = uv * pictureArea.zw + pictureArea.xy;
    tint = vertexColor;
    worldNormal = normalToWorld * normal;
    worldPosition = world.xyz;
}
)";

inline constexpr const char* worldFragment = R"(
uniform sampler2D picture;
uniform vec4 color, fogColor;  // alpha of the fog: 0 = none
uniform vec2 fogRange;
uniform float alphaCut, leastAlpha;  // what covers all behind it has no alpha of its own
uniform vec3 ambient, sunColor, toSun, eye;
in vec2 pictureUv;
in vec4 tint;
in vec3 worldNormal;
in vec3 worldPosition;
out vec4 result;
void main() {
    vec4 shown = texture(picture, pictureUv) * tint * color;
    if (shown.a < alphaCut) discard;
#ifdef LIT
    shown.rgb *= ambient + sunColor * max(dot(normalize(worldNormal), toSun), 0.0);
#endif
    float share = clamp((distance(worldPosition, eye) - fogRange.x) / max(fogRange.y - fogRange.x, 0.001), 0.0, 1.0);
    result = vec4(mix(shown.rgb, fogColor.rgb, share * fogColor.a), max(shown.a, leastAlpha));
}
)";

inline constexpr const char* screenVertex = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec4 place;   // from the middle of the rectangle, half its size
layout(location = 4) in vec2 form;    // corner radius; 0 plain, 1 picture, 2 glyph
layout(location = 5) in vec4 cutArea; // lower left and upper right corner
uniform vec2 screenSize;
out vec2 pictureUv;
out vec4 tint;
out vec4 within;
flat out vec2 kind;
flat out vec4 cut;
void main() {
    gl_Position = vec4(position / screenSize * 2.0 - 1.0, 0.0, 1.0);
    pictureUv = uv;
    tint = vertexColor;
    within = place;
    kind = form;
    cut = cutArea;
}
)";

inline constexpr const char* screenFragment = R"(
uniform sampler2D picture, glyphs;
in vec2 pictureUv;
in vec4 tint;
in vec4 within;
flat in vec2 kind;
flat in vec4 cut;
out vec4 result;
void main() {
    vec4 fromPicture = texture(picture, pictureUv), fromGlyphs = texture(glyphs, pictureUv);
    if (any(lessThan(gl_FragCoord.xy, cut.xy)) || any(greaterThan(gl_FragCoord.xy, cut.zw))) discard;
    result = tint * (kind.y < 0.5 ? vec4(1.0) : kind.y < 1.5 ? fromPicture : fromGlyphs);
    if (kind.x > 0.0) {
        vec2 corner = max(abs(within.xy) - within.zw + kind.x, 0.0);
        result.a *= clamp(kind.x + 0.5 - length(corner), 0.0, 1.0);
    }
}
)";

}  // namespace engine::sources
