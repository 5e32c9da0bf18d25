#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "sdk/foundation/config/IGenericDataProvider.h"
#include "sdk/foundation/config/JsonSerializer.h"

namespace Quorvane::Serialization::Json {

/// Writes one object with all that it holds.
class JsonWriter {
public:
    JsonWriter(const JsonSerializer::Marks& leftOut, IGenericDataProvider* dataProvider)
        : leftOut(leftOut), dataProvider(dataProvider) {}

    std::string json;

    void WriteKey(std::string_view key);
    /// `field`: where the value comes from; null for elements and the whole.
    void Write(const engine::ValueType& type, void* value, const engine::Field* field);
    void WriteObject(engine::Instance object, const engine::Field* field);

private:
    /// The place of the value being written, from the whole object down: "groups/2/name".
    class Step {
    public:
        Step(JsonWriter& writer, std::string_view name);
        ~Step() { writer.currentPath.resize(length); }

    private:
        JsonWriter& writer;
        const size_t length;
    };

    void WriteScalar(const engine::ValueType& type, const void* value, bool isQuoted);
    void WriteList(const engine::ValueType& type, void* list);
    void WriteArray(const engine::ValueType& type, void* array, size_t dimension, size_t& next);
    void WriteMap(const engine::ValueType& type, void* map);
    void WriteClass(const engine::Type& type);
    void WriteTree(const PropertyTree* tree);
    void WriteGenericData(const engine::ValueType& type, const engine::Field* field, const PropertyTree* node);
    void WriteGenericObject(const engine::ValueType& type, const engine::Field* field, const PropertyTree& node);
    /// Between brackets, separated by commas.
    template <class Item>
    void WriteItems(std::string_view brackets, size_t count, Item writeItem);

    const std::vector<const engine::Field*>& FieldsOf(const engine::Type& type);

    const JsonSerializer::Marks& leftOut;
    IGenericDataProvider* const dataProvider;
    std::string currentPath;
    std::unordered_map<const engine::Type*, std::vector<const engine::Field*>> fields;
};

template <class Item>
void JsonWriter::WriteItems(std::string_view brackets, size_t count, Item writeItem) {
    json += brackets[0];
    for (size_t i = 0; i < count; ++i) {
        if (i > 0) json += ',';
        writeItem(i);
    }
    json += brackets[1];
}

/// Whether the class of an object is written with it.
bool ShouldEncodeInstanceType(const engine::Field* field, const engine::Type& type);
/// Numbers, bools, dates and texts as they stand in JSON, without quotes.
std::string ObjectValueToString(const engine::ValueType& type, const void* value);

}  // namespace Quorvane::Serialization::Json
