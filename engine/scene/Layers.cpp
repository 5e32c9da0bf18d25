#include "engine/scene/Layers.h"

#include <array>

#include "engine/core/Static.h"

namespace engine {

namespace {
struct LayerTable {
    std::array<std::string, 32> names{"Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI"};
    std::array<uint32_t, 32> content;
    std::array<uint32_t, 32> now;
    uint32_t changes = 0;

    LayerTable() {
        content.fill(~0u);
        now = content;
    }
};
Static<LayerTable> table;

void Write(std::array<uint32_t, 32>& rows, int a, int b, bool on) {
    const uint32_t first = 1u << a, second = 1u << b;
    rows[a] = on ? rows[a] | second : rows[a] & ~second;
    rows[b] = on ? rows[b] | first : rows[b] & ~first;
}
bool IsLayer(int layer) { return layer >= 0 && layer < 32; }
}  // namespace

int Layers::Number(std::string_view name) {
    for (int i = 0; i < 32; ++i)
        if (!name.empty() && table.names[i] == name) return i;
    return -1;
}

std::string Layers::Name(int layer) { return IsLayer(layer) ? table.names[layer] : ""; }

LayerMask Layers::Mask(std::initializer_list<std::string_view> names) {
    LayerMask mask = LayerMask::None;
    for (std::string_view name : names)
        if (const int layer = Number(name); layer >= 0) mask.bits |= 1u << layer;
    return mask;
}

bool Layers::Collide(int a, int b) { return IsLayer(a) && IsLayer(b) && (table.now[a] >> b & 1); }

void Layers::SetCollide(int a, int b, bool on) {
    if (!IsLayer(a) || !IsLayer(b) || Collide(a, b) == on) return;
    Write(table.now, a, b, on);
    ++table.changes;
}

uint32_t Layers::Changes() { return table.changes; }

void Layers::Define(int layer, std::string_view name) {
    if (IsLayer(layer)) table.names[layer] = name;
}

void Layers::SetContent(int a, int b, bool collide) {
    if (!IsLayer(a) || !IsLayer(b)) return;
    Write(table.content, a, b, collide);
    SetCollide(a, b, collide);
}

void Layers::Reset() {
    table.now = table.content;
    ++table.changes;
}

}  // namespace engine
