/*
 * Gives each object the next id and a slot in one table, through which a Ref finds it. The
 * destructor empties the slot and raises its generation before freeing it, so a Ref that stored
 * generation 1 reads as null even when a new object lives there under generation 2.
 */
#include "engine/core/Object.h"

#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Types.h"

namespace engine {

namespace {
struct ObjectTable {
    std::vector<detail::ObjectSlot> slots{1};
    std::vector<uint32_t> free;
    uint32_t lastId = 0;
};
ObjectTable& Table() {
    static auto* table = new ObjectTable;  // outlives every static that holds an object
    return *table;
}
}  // namespace

namespace detail {
ObjectSlot* objectSlots = Table().slots.data();
}

Object::Object() {
    ObjectTable& table = Table();
    id = ++table.lastId;
    if (table.free.empty()) {
        slot = uint32_t(table.slots.size());
        table.slots.emplace_back();
        // Growth may move the vector's storage, and Ref reads through this raw pointer, so it is
        // renewed after an append.
        detail::objectSlots = table.slots.data();
    } else {
        slot = table.free.back();
        table.free.pop_back();
    }
    table.slots[slot].object = this;
}

Object::~Object() {
    ObjectTable& table = Table();
    table.slots[slot].object = nullptr;
    ++table.slots[slot].generation;
    table.free.push_back(slot);
}

const Type& Object::GetType() const {
    return Types::Of(typeid(*this));
}

std::string Object::Describe() const {
    return GetType().name;
}

MissingObject::MissingObject(const std::type_info& wanted)
    : std::runtime_error("missing object: " + Types::ReadableName(wanted)) {}

}  // namespace engine
