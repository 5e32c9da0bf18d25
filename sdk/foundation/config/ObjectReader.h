#pragma once
#include <memory>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "sdk/foundation/config/JsonDeserializer.h"

namespace Quorvane::Serialization::Json {

/// Reads one tree with all that it holds into an object.
class ObjectReader {
public:
    using Tree = std::shared_ptr<PropertyTree>;

    explicit ObjectReader(StringNullTreatment nulls) : nulls(nulls) {}

    /// Into a value as its constructor leaves it.
    void Read(const engine::ValueType& type, void* value, const Tree& tree);
    void ReadObject(engine::Instance object, const Tree& tree);

    /// The class that the tree names, if it derives the declared one.
    static const engine::Type& ClassOf(const PropertyTree& tree, const engine::Type& declared);

private:
    /// What is needed of a class again and again.
    class Members {
    public:
        explicit Members(const engine::Type& type);
        /// By name, then by alias. Keys mostly come in the order of the fields.
        const engine::Field* Find(std::string_view key);

        const bool isCustom, hasCallback;

    private:
        std::vector<const engine::Field*> fields;
        size_t expected = 0;
    };

    void ReadField(const engine::Field& field, void* value, const PropertyTree::Property& property);
    void ReadList(const engine::ValueType& type, void* list, const PropertyTree& tree);
    void ReadArray(const engine::ValueType& type, void* array, const PropertyTree& tree);
    void ReadRow(const engine::ValueType& type, void* array, const PropertyTree* row, std::span<const size_t> lengths,
                 size_t& next);
    void ReadMap(const engine::ValueType& type, void* map, const PropertyTree& tree);
    void ReadAny(engine::Value& value, const PropertyTree& tree);
    void ReadPointer(const engine::ValueType& type, void* pointer, const Tree& tree);
    void Renew(const engine::ValueType& type, void* value);

    const StringNullTreatment nulls;
    std::unordered_map<const engine::Type*, Members> members;
    std::unordered_map<const engine::ValueType*, engine::Value> defaults;
};

}  // namespace Quorvane::Serialization::Json
