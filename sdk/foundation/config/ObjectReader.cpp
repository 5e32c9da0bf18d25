/*
 * Fills objects from a property tree by means of reflection. Read chooses by the kind of the
 * value; objects, pointers, lists, arrays and maps have their own methods, which come back to Read
 * for nested trees. Plain texts end in JsonDeserializer::TryParseValueType, and one that does not
 * fit is logged while the reading goes on. Field lists of classes and default values of types stay
 * in the reader, so objects of one class share that work.
 */
#include "sdk/foundation/config/ObjectReader.h"

#include <algorithm>

#include "sdk/foundation/config/ICustomJsonSerialization.h"
#include "sdk/foundation/config/IDeserializationCallback.h"
#include "sdk/foundation/config/JsonProperty.h"
#include "sdk/foundation/config/JsonSerializer.h"
#include "sdk/foundation/config/JsonUtility.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Serialization::Json {

static void LogMismatch(const std::string& fieldName, const std::string& text) {
    Log::Error("Can't parse and match type for field: " + fieldName + " with value '" + text + "'");
}

static bool TryRead(const ValueType& type, void* value, const PropertyTree::Property& property) {
    return JsonDeserializer::TryParseValueType(type, property.Value(), value, JsonProperty::TypeOf(property));
}

/// A text that does not fit leaves the default.
static void GetSerializedValue(const ValueType& type, void* value, const PropertyTree::Property& property,
                               const std::string& fieldName) {
    if (!TryRead(type, value, property)) LogMismatch(fieldName, property.Value());
}

// Where several fields have the same name, the first one listed is kept, so a name leads to one
// field.
ObjectReader::Members::Members(const Type& type)
    : isCustom(type.Is<ICustomJsonSerialization>()), hasCallback(type.Is<IDeserializationCallback>()) {
    for (const Field* field : JsonUtility::GetSerializableFields(type))
        if (std::ranges::find(fields, field->name, &Field::name) == fields.end()) fields.push_back(field);
}

// The search by name starts behind the last hit and goes round. With fields a, b, c a hit on b
// sets `expected` to 2, so c is found at once; after c it is 3, and 3 % 3 begins at a again.
// Without fields the loop does not run, so there is no division by zero.
const Field* ObjectReader::Members::Find(std::string_view key) {
    for (size_t i = 0; i < fields.size(); ++i) {
        const size_t place = (expected + i) % fields.size();
        if (fields[place]->name != key) continue;
        expected = place + 1;
        return fields[place];
    }
    // Aliases count only after all names have failed. An empty key is refused, since it would
    // match the first field whose alias is empty.
    const auto aliased = std::ranges::find(fields, key, &Field::alias);
    return aliased == fields.end() || key.empty() ? nullptr : *aliased;
}

// Falls back to the declared class when the name is absent, unknown, or that of an abstract class
// or one that does not derive from the declared one.
const Type& ObjectReader::ClassOf(const PropertyTree& tree, const Type& declared) {
    const auto* name = tree.Properties().Find(JsonSerializer::EncodedTypeKey);
    const Type* named = name ? ReflectionUtility::FindStoredType((*name)->Value()) : nullptr;
    return named && !named->isAbstract && named->Is(declared) ? *named : declared;
}

void ObjectReader::Read(const ValueType& type, void* value, const Tree& tree) {
    switch (type.kind) {
        case Kind::Record:
            if (type.cpp == typeid(Value))
                ReadAny(*static_cast<Value*>(value), *tree);
            else
                ReadObject(type.Target(value), tree);
            break;
        case Kind::Pointer:
            ReadPointer(type, value, tree);
            break;
        case Kind::List:
            ReadList(type, value, *tree);
            break;
        case Kind::Array:
            ReadArray(type, value, *tree);
            break;
        case Kind::Map:
            ReadMap(type, value, *tree);
            break;
        case Kind::Optional:
            // The optional needs an element before there is a place to read into.
            type.Resize(value, 1);
            Read(*type.Element(), type.At(value, 0), tree);
            break;
        default:
            Log::Error("Can't read an object as a value of type " + Types::ReadableName(type.cpp));
    }
}

void ObjectReader::ReadPointer(const ValueType& type, void* pointer, const Tree& tree) {
    // A pointer to a tree shares the node itself, so later changes to that node show on both
    // sides.
    if (type.cpp == typeid(Tree)) {
        *static_cast<Tree*>(pointer) = tree;
        return;
    }
    const Type& wanted = ClassOf(*tree, *type.Class());
    if (type.Create(pointer, wanted))
        ReadObject(type.Target(pointer), tree);
    else
        Log::Error("Can't create an object of type " + wanted.fullName);
}

void ObjectReader::ReadObject(Instance object, const Tree& tree) {
    // The reference outlasts nested reads that add further classes: an unordered_map leaves its
    // elements in place when it grows.
    Members& own = members.try_emplace(object.type, *object.type).first->second;
    // A custom class takes over the whole tree; neither the loops nor the callback below are
    // reached for it.
    if (own.isCustom) return ReflectionUtility::Cast<ICustomJsonSerialization>(object)->Deserialize(tree);

    for (const auto& [key, property] : tree->Properties())
        if (const Field* field = own.Find(key)) ReadField(*field, field->Get(object.object), *property);
    // Groups come after texts. If a text and a group lead to the same field, one by name and one
    // by alias, the group has the last word.
    for (const auto& [key, child] : tree->PropertyTrees())
        if (const Field* field = own.Find(key)) {
            Renew(*field->type, field->Get(object.object));
            Read(*field->type, field->Get(object.object), child);
        }
    // Has to come last, when the fields and the objects nested in them have been read.
    if (own.hasCallback) ReflectionUtility::Cast<IDeserializationCallback>(object)->OnDeserialization();
}

// The text "null" resets a field only under StringNullTreatment::Default; otherwise it is parsed
// like other texts.
void ObjectReader::ReadField(const Field& field, void* value, const PropertyTree::Property& property) {
    if (nulls == StringNullTreatment::Default && property.Value() == "null")
        JsonDeserializer::SetDefault(*field.type, value);
    else
        GetSerializedValue(*field.type, value, property, field.name);
}

/// A group in the text replaces what the owner's constructor put into the field.
void ObjectReader::Renew(const ValueType& type, void* value) {
    // Without this a map, for example, would keep the constructor's entries beside those of the
    // tree.
    if (type.kind != Kind::Record && type.kind != Kind::Array) return type.Resize(value, 0);
    // The pattern is made once for each type and copied from then on. Where it holds no data, the
    // value stays as it is.
    Value& first = defaults.try_emplace(&type, type).first->second;
    if (first.Data()) type.Copy(value, first.Data());
}

/// Plain values first, whatever their keys.
void ObjectReader::ReadList(const ValueType& type, void* list, const PropertyTree& tree) {
    // The full size is set before the first read. For [{...}, 5] it is 2: the 5 goes to place 0
    // and the object to place 1.
    type.Resize(list, tree.Count());
    size_t i = 0;
    for (const auto& [key, property] : tree.Properties()) {
        if (!TryRead(*type.Element(), type.At(list, i), *property))
            LogMismatch("array[" + std::to_string(i) + "]", property->Value());
        // Counts on after a failed text too, so the entries behind it keep their places.
        ++i;
    }
    for (const auto& [key, child] : tree.PropertyTrees()) Read(*type.Element(), type.At(list, i++), child);
}

/// One length for each dimension, told by the first entry of each level.
static std::vector<size_t> ShapeOf(const PropertyTree* tree, size_t dimensions) {
    // [[1,2,3],[4,5,6]] with two dimensions gives {2, 3}: two rows, three entries in the first. A
    // level that is missing or, below the outermost, not a sequence gives 0.
    std::vector<size_t> lengths;
    for (; lengths.size() < dimensions;
         tree = tree && !tree->PropertyTrees().IsEmpty() ? tree->PropertyTrees().begin()->second.get() : nullptr)
        lengths.push_back(tree && (lengths.empty() || tree->HasSequentialLayout) ? tree->Count() : 0);
    return lengths;
}

void ObjectReader::ReadArray(const ValueType& type, void* array, const PropertyTree& tree) {
    constexpr size_t mostElements = 1'000'000;
    const std::vector<size_t> shape = ShapeOf(&tree, type.Lengths(array).size());
    size_t count = 1;
    // Cutting the product at one above the limit keeps it from overflowing: 2000 x 2000 x 3
    // becomes 1000001 at the second length and again at the third, and is refused. Once 0, it
    // stays 0.
    for (const size_t length : shape) count = length == 0 ? 0 : std::min(count * length, mostElements + 1);
    if (count > mostElements) return Log::Error("An array of more than 1000000 elements was left out");
    type.MakeArray(array, shape);

    // One running index over all dimensions: with shape {2, 3} the second row begins at 3.
    size_t next = 0;
    ReadRow(type, array, &tree, type.Lengths(array), next);
}

/// `row` may be missing: its elements stay as they are.
void ObjectReader::ReadRow(const ValueType& type, void* array, const PropertyTree* row, std::span<const size_t> lengths,
                           size_t& next) {
    // The made shape sets the bounds, not the row. With three columns a row of two entries leaves
    // its last element alone, and the fourth entry of a longer row is passed over.
    for (size_t i = 0; i < lengths[0]; ++i) {
        const std::string key = std::to_string(i);
        const Tree* child = row ? row->PropertyTrees().Find(key) : nullptr;
        if (lengths.size() > 1) {
            // Goes down without a child as well, so that `next` moves past the missing row;
            // otherwise the following rows would land too early.
            ReadRow(type, array, child ? child->get() : nullptr, lengths.subspan(1), next);
            continue;
        }
        void* element = type.At(array, next++);
        const auto* property = row ? row->Properties().Find(key) : nullptr;
        if (child)
            Read(*type.Element(), element, *child);
        else if (property)
            GetSerializedValue(*type.Element(), element, **property, "");
    }
}

void ObjectReader::ReadMap(const ValueType& type, void* map, const PropertyTree& tree) {
    // One key value serves all entries. It reaches Insert only after its text was parsed, and an
    // entry with an unfit key is logged and skipped.
    const Value key(*type.Key());
    const auto place = [&](const std::string& name) {
        const bool isKey = JsonDeserializer::TryParseValueType(*type.Key(), name, key.Data());
        if (!isKey) LogMismatch("key", name);
        return isKey ? type.Insert(map, key.Data()) : nullptr;
    };
    for (const auto& [name, property] : tree.Properties())
        if (void* value = place(name)) GetSerializedValue(*type.Element(), value, *property, "value");
    for (const auto& [name, child] : tree.PropertyTrees())
        if (void* value = place(name)) Read(*type.Element(), value, child);
}

/// Texts, lists and maps of such.
void ObjectReader::ReadAny(Value& value, const PropertyTree& tree) {
    // The container comes first, because its type and data steer the reading. Its elements are
    // again of type Value, so nested trees return here through Read.
    value = tree.HasSequentialLayout ? Value::Of(Array<Value>()) : Value::Of(Map<std::string, Value>());
    tree.HasSequentialLayout ? ReadArray(value.Type(), value.Data(), tree) : ReadMap(value.Type(), value.Data(), tree);
}

}  // namespace Quorvane::Serialization::Json
