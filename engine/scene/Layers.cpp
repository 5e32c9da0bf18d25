/*
 * Holds the names of the 32 layers and a bit table of which layers meet. The table is built on
 * first use from JSON text compiled into the program, and a snapshot of it lets Reset undo later
 * changes. Changes() gives a counter that users can compare with the last one they saw.
 */
#include "engine/scene/Layers.h"

#include <array>
#include <optional>
#include <vector>

#include "engine/core/Describe.h"
#include "engine/core/Static.h"
#include "engine/scene/FileValue.h"

namespace engine {

namespace {

/// content/layers.json
struct LayerFile {
    Map<int, std::string> names;
    std::vector<std::array<std::string, 2>> apart;
};
DESCRIBE(LayerFile) {
    FIELDS(names, apart);
}

constexpr const char* LayerText =
#include "LayerText.inc"
    ;

struct LayerTable {
    std::array<std::string, 32> names;
    // Kept symmetric: bit b of entry a equals bit a of entry b.
    std::array<uint32_t, 32> content, now;  ///< for each layer those that it meets
    uint32_t changes = 0;

    LayerTable();
    int Number(std::string_view name) const {
        // Free layers have empty names, so an empty name must not match one of them.
        for (int i = 0; i < 32; ++i)
            if (!name.empty() && names[i] == name) return i;
        return -1;
    }
    void SetCollide(int a, int b, bool on) {
        // Parting layers 3 and 5 clears bit 5 in entry 3 and bit 3 in entry 5.
        now[a] = on ? now[a] | 1u << b : now[a] & ~(1u << b);
        now[b] = on ? now[b] | 1u << a : now[b] & ~(1u << a);
        ++changes;
    }
};

bool IsLayer(int layer) {
    return layer >= 0 && layer < 32;
}

LayerTable::LayerTable() {
    LayerFile file;
    FileValue::ReadText(LayerText, "content/layers.json", file);
    for (const auto& [number, name] : file.names)
        if (IsLayer(number)) names[number] = name;
    // All layers meet until the file sets pairs apart; pairs with an unknown name are skipped.
    now.fill(~0u);
    for (const auto& [a, b] : file.apart)
        if (Number(a) >= 0 && Number(b) >= 0) SetCollide(Number(a), Number(b), false);
    content = now;
}

/// Read when it is first asked for: the program's classes are all described by then.
Static<std::optional<LayerTable>> table;
LayerTable& Table() {
    if (!table.has_value()) table.emplace();
    return *table.Value();
}

}  // namespace

int Layers::Number(std::string_view name) {
    return Table().Number(name);
}

std::string Layers::Name(int layer) {
    return IsLayer(layer) ? Table().names[layer] : "";
}

LayerMask Layers::Mask(std::initializer_list<std::string_view> names) {
    LayerMask mask = LayerMask::None;
    // Unknown names add nothing, so a list of nothing but unknown names gives None.
    for (std::string_view name : names)
        if (const int layer = Number(name); layer >= 0) mask.bits |= 1u << layer;
    return mask;
}

bool Layers::Collide(int a, int b) {
    return IsLayer(a) && IsLayer(b) && (Table().now[a] >> b & 1);
}

void Layers::SetCollide(int a, int b, bool on) {
    // Setting what already holds leaves the counter alone.
    if (IsLayer(a) && IsLayer(b) && Collide(a, b) != on) Table().SetCollide(a, b, on);
}

uint32_t Layers::Changes() {
    return Table().changes;
}

void Layers::Reset() {
    Table().now = Table().content;
    ++Table().changes;
}

}  // namespace engine
