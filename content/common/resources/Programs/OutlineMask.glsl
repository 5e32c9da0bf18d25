// The number of the renderer's outline.
void main() { result = vec4(_OutlineId / 255.0, 0.0, 0.0, 1.0); }
