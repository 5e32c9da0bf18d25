// Around each surface of the mask runs a line in the colour and width that its number looks up.
int NumberAt(ivec2 place) { return int(texelFetch(_MaskTex, place, 0).r * 255.0 + 0.5); }

void main() {
    result = texture(_MainTex, pictureUv);
    ivec2 size = textureSize(_MaskTex, 0), here = ivec2(pictureUv * vec2(size));
    if (any(lessThan(pictureUv, _Area.xy)) || any(greaterThan(pictureUv, _Area.zw)) || NumberAt(here) != 0) return;

    int reach = int(_MaxRadius), number = 0;
    float nearest = 1e6;
    for (int y = max(-reach, -here.y); y <= min(reach, size.y - 1 - here.y); ++y)
        for (int x = max(-reach, -here.x); x <= min(reach, size.x - 1 - here.x); ++x) {
            float away = length(vec2(x, y));
            if (away >= nearest) continue;
            int found = NumberAt(here + ivec2(x, y));
            if (found == 0 || away > texelFetch(_ParamWidthTex, ivec2(found, 0), 0).r * 32.0 + 0.5) continue;
            nearest = away;
            number = found;
        }
    if (number == 0) return;
    vec4 color = texelFetch(_ParamColorTex, ivec2(number, 0), 0);
    vec2 form = texelFetch(_ParamWidthTex, ivec2(number, 0), 0).rg;  // width and how far it fades on its way out
    float width = form.x * 32.0;
    float strength = clamp(width + 0.5 - nearest, 0.0, 1.0) * (1.0 - form.y * min(nearest / width, 1.0));
    result.rgb = mix(result.rgb, color.rgb, color.a * strength);
}
