/*
 * Holds the GLSL text for drawing the world, depth, whole pictures and screen rectangles;
 * `GpuProgram` puts the version and the defines in front of it. The world's vertex stage hands
 * place, tint, shadow place and fog to its fragment stage, and SWIFT moves light and fog from the
 * pixels to the corners. Names and numbers in here are a contract with the C++ side: uniform names
 * with the list in GpuProgram.cpp, attribute locations 0 to 2 and the 1024 wide texture of shapes
 * with GpuStore.cpp.
 */
#pragma once

/// The renderer's programs. What they can do is switched by names that are defined before them:
/// LIT by the sun and the sky, SHADOWED, SHAPED by weights, DEPTH_ONLY, PICTURED with a texture, CUT by alpha or a
/// window, SWIFT with light and fog from the corners.
namespace engine::sources {

/// Before each program that draws the world: what all of them are told once for each view.
inline constexpr const char* view = R"(
layout(std140) uniform View {
    mat4 worldToClip;
    mat4 worldToShadow;  // place on the wide shadow map and depth, 0 to 1
    vec4 nearShadow;     // from there to the fine map of what is near: shift, and scale as w
    vec4 eye;
    vec4 lightAbove, lightBelow, sunColor, toSun;
    vec4 fogRange;
    vec4 subject;  // centre and radius of what has to be seen; 0 = nothing
};
)";

// Shapes come first, then rounding, then the world matrix. The move and turn of a vertex are
// neighbours in rows of 1024 texels: with 600 vertices, vertex 100 of shape 1 is at (600 + 100) *
// 2 = 1400, so texel (376, 1) and the next; the even width keeps pairs in one row. Rounding counts
// on corners at plus or minus 0.5: with 0.1, a vertex at x = 0.5 stays if its normal points along
// x and moves to 0.4 if it points across. With `foot.z` = 1, light runs from 0.74 at the lowest
// point to 1.1 at full height.
inline constexpr const char* worldVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 vertexColor;
uniform mat4 toWorld;
uniform mat3 normalToWorld;
uniform vec4 pictureArea;  // offset, scale
uniform vec4 color;
uniform float tileMetres;  // 0 = the picture follows the form, else it lies over the world, repeated so often
uniform vec3 foot;         // world height of the object's lowest point, how high it is, how much it is shaded there
uniform vec3 rounding;     // how far the edges of a box or cylinder are rounded along its axes; 0 = not
out vec2 pictureUv;
out vec4 tint;
out vec3 worldNormal;
out vec3 worldPosition;
out vec2 screenPlace;  // height over the middle of the picture and depth
out vec3 shadowPlace, shadowLift;
out float fogShare, flatness;
#ifdef SHAPED
uniform highp sampler2D shapes;  // for each vertex of each shape how it moves and how its normal turns
uniform int shapeCount, vertexCount;
uniform float shapeWeights[16];
#endif
void main() {
    vec3 place = position, facing = normal;
#ifdef SHAPED
    for (int shape = 0; shape < shapeCount; ++shape) {
        int at = (shape * vertexCount + gl_VertexID) * 2;
        ivec2 texel = ivec2(at % 1024, at / 1024);
        place += texelFetch(shapes, texel, 0).xyz * shapeWeights[shape];
        facing += texelFetch(shapes, texel + ivec2(1, 0), 0).xyz * shapeWeights[shape];
    }
#endif
    float bend = 0.0;
    if (rounding.x > 0.0) {
        place += (normal - 2.0 * position) * rounding;
        facing = normal / rounding;
        bend = 1.0 - max(max(abs(normal.x), abs(normal.z)), abs(normal.y));
    }
    vec4 world = toWorld * vec4(place, 1.0);
    gl_Position = worldToClip * world;
#ifdef DEPTH_ONLY
    gl_Position.z = max(gl_Position.z, -1.0);  // what stands between the sun and the map
#endif
    screenPlace = gl_Position.yw;
    pictureUv = uv * pictureArea.zw + pictureArea.xy;
    tint = vertexColor * color;
#ifdef LIT
    // Less light reaches what is low between other things.
    float share = clamp((world.y - foot.x) / max(foot.y, 0.01), 0.0, 1.0);
    tint.rgb *= (1.0 + foot.z * mix(-0.26, 0.1, share)) * (1.0 + 0.6 * bend);
#endif
    worldNormal = normalToWorld * facing;
    worldPosition = world.xyz;
    if (tileMetres > 0.0) {
        vec3 side = abs(worldNormal);
        bool lies = side.y > max(side.x, side.z);
        pictureUv = (lies ? world.xz : side.x > side.z ? world.zy : world.xy) / tileMetres;
    }
#ifdef SWIFT
    fogShare = (gl_Position.w - fogRange.x) / max(fogRange.y - fogRange.x, 0.001);
#ifdef LIT
    vec3 normal = normalize(worldNormal);
    flatness = normal.y * normal.y;
    tint.rgb *= mix(lightBelow.rgb, lightAbove.rgb, normal.y * 0.5 + 0.5) + sunColor.rgb * max(dot(normal, toSun.xyz), 0.0);
#endif
#endif
#ifdef SHADOWED
    shadowPlace = (worldToShadow * world).xyz;
    shadowLift = normalize(mat3(worldToShadow) * worldNormal);
#endif
}
)";

inline constexpr const char* worldFragment = R"(
uniform sampler2D picture;
// What differs from thing to thing belongs into the vertex program: a processor that plays the graphics chip copies
// kilobytes when a value changes here.
uniform vec4 fogColor;  // alpha 0 = none
uniform float alphaCut, leastAlpha;  // what covers all behind it has no alpha of its own
uniform int subjectRole;  // 1 = belongs to the subject, 2 = smoke and the like
in vec2 pictureUv;
in vec4 tint;
in vec3 worldNormal;
in vec3 worldPosition;
in vec2 screenPlace;
in vec3 shadowPlace, shadowLift;
in float fogShare, flatness;
out vec4 result;
#ifdef SHADOWED
uniform sampler2DArrayShadow shadows;  // the fine map and the wide one
float FromMiddle(vec3 place) {
    vec3 away = abs(place - 0.5);
    return max(away.x, max(away.y, away.z));
}
float SunShare(bool isLit) {
    vec3 place = shadowPlace * nearShadow.w + nearShadow.xyz;
    float layer = 0.0, fade = 0.0;
    if (FromMiddle(place) > 0.49) {
        place = shadowPlace;
        layer = 1.0;
        fade = smoothstep(0.4, 0.5, FromMiddle(place));
    }
    float texel = 1.0 / float(textureSize(shadows, 0).x);
    place += shadowLift * texel * 1.5;  // or it would lie in its own shadow
    // A processor that plays the graphics chip skips loops, not branches.
    vec2 step = vec2(1.0, 1.0) * texel;
    float share = 0.0;
    for (int left = isLit && fade < 1.0 ? 4 : 0; left > 0; --left) {
        share += 0.25 * texture(shadows, vec4(place.xy + step, layer, place.z));
        step = vec2(-step.y, step.x);
    }
    return mix(share, 1.0, fade);
}
#endif
#ifdef CUT
// What stands between the eye and the subject gets a window: more than half = open.
float Window() {
    vec3 way = subject.xyz - eye.xyz, place = worldPosition - eye.xyz;
    float span = length(way), along = dot(place, way) / span;
    bool isEffect = subjectRole == 2;
    if (along < (isEffect ? 0.6 : 0.0) || along > span - 0.1 * subject.w) return 0.0;
    // The ground stays, also where it rises towards the eye: from above, only what is higher can hide it.
    vec3 line = eye.xyz + way * (along / span);
    float ground = subject.y + 0.15 * subject.w + 0.25 * distance(worldPosition.xz, subject.xz);
    if (worldPosition.y < min(line.y - 0.1 * subject.w, ground)) return 0.0;
    // So does what faces up below the sight, such as a steep road behind him.
    if (!isEffect && worldPosition.y < line.y && worldNormal.y > 0.7 * length(worldNormal)) return 0.0;
    // What comes close to the eye would fill the picture.
    float closeness = isEffect ? 0.0 : 1.0 - smoothstep(0.3, 0.55, length(place) / span);
    // Narrow where something only stands beside him. He lies: he is less high than wide.
    float beside = mix(0.5, 1.0, min((span - along) / subject.w, 1.0));
    float reach = subject.w * max(along / span, 0.4) * beside;  // as wide for the eye at any distance
    float share = length((worldPosition - line) * vec3(1.0, 1.8, 1.0)) / reach;
    return isEffect ? step(share, 1.0) : max(closeness, 1.0 - smoothstep(0.95, 1.3, share));
}
#endif
void main() {
    vec4 shown = tint;
#ifdef PICTURED
    shown *= texture(picture, pictureUv);
#endif
#ifdef CUT
    if (shown.a < alphaCut) discard;
    if (subject.w > 0.0 && subjectRole != 1 && Window() > 0.5) discard;
#endif
#ifdef LIT
#ifdef SWIFT
    float facingUp = flatness;
#else
    vec3 normal = normalize(worldNormal);
    float facingUp = normal.y * normal.y;
    float sun = max(dot(normal, toSun.xyz), 0.0);
#ifdef SHADOWED
    sun *= SunShare(sun > 0.0);
#endif
    shown.rgb *= mix(lightBelow.rgb, lightAbove.rgb, normal.y * 0.5 + 0.5) + sunColor.rgb * sun;
#endif
    // The ground in front of the eye is deeper in colour than what lies farther off.
    float low = min(screenPlace.x / screenPlace.y, 0.0);
    shown.rgb *= 1.0 - 0.3 * low * low * facingUp;
#endif
#ifdef SWIFT
    float share = fogShare;
#else
    float share = (distance(worldPosition, eye.xyz) - fogRange.x) / max(fogRange.y - fogRange.x, 0.001);
#endif
    shown.rgb = mix(shown.rgb, fogColor.rgb, clamp(share, 0.0, 1.0) * fogColor.a);
    result = vec4(shown.rgb, max(shown.a, leastAlpha));
}
)";

// Depth is written without any help from the fragment stage, so a depth pass needs no colour
// output, only a `main` to link with.
inline constexpr const char* depthFragment = "void main() {}";

/// A triangle over the whole picture.
inline constexpr const char* imageVertex = R"(
out vec2 pictureUv;
void main() {
    pictureUv = vec2(gl_VertexID % 2, gl_VertexID / 2) * 2.0;
    gl_Position = vec4(pictureUv * 2.0 - 1.0, 0.0, 1.0);
}
)";

// Positions are pixels from the lower left: x = 480 on a screen 1920 wide becomes 480 / 1920 * 2 -
// 1 = -0.5. `within` is interpolated, so each pixel knows where it lies in its rectangle. `kind`
// and `cut` are flat and come from a single vertex of the triangle, so all corners of a rectangle
// must carry the same values.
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

// Both textures are read before the `discard` and outside any branch, because GL leaves the choice
// of mip level undefined where neighbouring pixels take different paths. A glyph reads as white
// with its coverage as alpha, so the tint colours it. For a radius of 8 and half sizes 50 and 20,
// the place (48, 18) gives the corner (6, 6) with length 8.49, and 8.5 - 8.49 leaves almost no
// alpha; (49, 0) gives (7, 0) and stays full. Radius 0 keeps hard edges.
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
