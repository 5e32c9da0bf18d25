#include "sdk/foundation/config/LiveUpdate.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/text/Locale.h"
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Serialization::Json::JsonDeserializer;
using Quorvane::Serialization::Json::JsonSerializer;
using Quorvane::Serialization::Json::JsonUtility;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Config {

/// Children first, then texts.
template <class Use>
static void ForEachEntry(const PropertyTree& tree, Use use) {
    for (const auto& [key, child] : tree.PropertyTrees()) use(key, child);
    for (const auto& [key, property] : tree.Properties()) use(key, property);
}

void LiveUpdate::UpdateContents(Instance object, const PropertyTree& patch) {
    const auto* controller = ReflectionUtility::Cast<IExternalUpdateController>(object);
    if (controller && !controller->WantsExternalUpdates()) return;
    if (patch.Properties().Contains(JsonSerializer::EncodedTypeKey)) return;  // a living object keeps its class

    ForEachEntry(patch, [&](const std::string& key, const auto& entry) {
        if (const Field* field = FindField(*object.type, key))
            UpdateValue(*field->type, field->Get(object.object), entry);
    });
    if (auto* notifier = ReflectionUtility::Cast<IExternalUpdateNotifier>(object)) notifier->NotifyUpdatedExternally();
}

void LiveUpdate::ResetContents(Instance object, Instance anew, const PropertyTree& gone, bool isLast) {
    const auto* controller = ReflectionUtility::Cast<IExternalUpdateController>(object);
    if (controller && !controller->WantsExternalUpdates()) return;
    if (gone.Properties().Contains(JsonSerializer::EncodedTypeKey)) return;

    ForEachEntry(gone, [&]<class Entry>(const std::string& key, const Entry& entry) {
        const Field* field = FindField(*object.type, key);
        if (!field) return;
        void* value = field->Get(object.object);
        const void* fresh = field->Get(anew.object);
        if constexpr (std::is_same_v<Entry, Tree>)
            if (field->type->kind == Kind::Record || field->type->kind == Kind::Pointer) {
                const Instance part = field->type->Target(value);
                const Instance freshPart = field->type->Target(const_cast<void*>(fresh));
                if (part && freshPart && part.type == freshPart.type && !part.type->Is<PropertyTree>())
                    return ResetContents(part, freshPart, *entry, isLast);
            }
        field->type->Copy(value, fresh);
    });
    if (!isLast) return;
    if (auto* notifier = ReflectionUtility::Cast<IExternalUpdateNotifier>(object)) notifier->NotifyUpdatedExternally();
}

const Field* LiveUpdate::FindField(const Type& type, const std::string& key) {
    const auto fields = JsonUtility::GetSerializableFields(type, {typeid(DontSerializeToConfig)});
    auto found = std::ranges::find(fields, key, &Field::name);
    if (found == fields.end() && !key.empty()) found = std::ranges::find(fields, key, &Field::alias);
    if (found != fields.end()) return *found;
    Log::Error("Could not find field `" + key + "` for object of type <" + type.fullName + ">");
    return nullptr;
}

void LiveUpdate::UpdateValue(const ValueType& type, void* value, const Tree& patch) {
    switch (type.kind) {
        case Kind::List:
        case Kind::Array:
            return UpdateContentsOfArray(type, value, *patch);
        case Kind::Map:
            return UpdateContentsOfDictionary(type, value, *patch);
        case Kind::Optional:
            if (type.Count(value) > 0) return UpdateValue(*type.Element(), type.At(value, 0), patch);
            return JsonDeserializer::DeserializeInto(type, value, patch);
        case Kind::Record:
        case Kind::Pointer: {
            const Instance object = type.Target(value);
            if (!object) return JsonDeserializer::DeserializeInto(type, value, patch);
            // A field that holds a part of the configuration itself has changed already.
            if (!object.type->Is<PropertyTree>()) UpdateContents(object, *patch);
            break;
        }
        default:
            break;
    }
}

void LiveUpdate::UpdateValue(const ValueType& type, void* value, const Property& patch) {
    const std::string& text = patch->Value();
    if (text.size() == 4 && Lower(text, Locale::Invariant()) == "null")
        JsonDeserializer::SetDefault(type, value);
    else if (!JsonDeserializer::TryParseValueType(type, text, value))
        Log::Error("The patch's text '" + text + "' is no value of type " + Types::ReadableName(type.cpp));
}

/// Nothing for a key that names no place in a list, or one far behind its end: a patch must not exhaust the memory.
static std::optional<size_t> IndexOf(const std::string& key, size_t limit) {
    size_t index = 0;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), index);
    const bool isIndex = error == std::errc() && end == key.data() + key.size() && index < limit;
    return isIndex ? std::optional(index) : std::nullopt;
}

void LiveUpdate::UpdateContentsOfArray(const ValueType& type, void* list, const PropertyTree& patch) {
    constexpr size_t largestGap = 1000;
    const size_t length = type.Count(list), limit = length + patch.Count() + largestGap;
    size_t needed = length;
    ForEachEntry(patch, [&](const std::string& key, const auto&) {
        if (const auto index = IndexOf(key, limit))
            needed = std::max(needed, *index + 1);
        else
            Log::Error("The index '" + key + "' can't be used in a list of " + std::to_string(length) + " elements");
    });
    if (needed > length && type.kind == Kind::Array)
        return Log::Error(
            "Dynamic expansion of arrays is not supported through reflection. Array will not be updated!");
    if (needed > length) type.Resize(list, needed);

    ForEachEntry(patch, [&](const std::string& key, const auto& entry) {
        if (const auto index = IndexOf(key, limit)) UpdateValue(*type.Element(), type.At(list, *index), entry);
    });
}

/// Texts only replace what is there; groups also come anew.
void LiveUpdate::UpdateContentsOfDictionary(const ValueType& type, void* map, const PropertyTree& patch) {
    if (!JsonUtility::IsKeyType(*type.Key()))
        return Log::Error("Can't update contents in dictionary of type <" + Types::ReadableName(type.cpp) +
                          ">. The key needs to be a string, enum, or a primitive");
    const Value key(*type.Key());
    const auto find = [&](const std::string& name) -> void* {
        if (!JsonDeserializer::TryParseValueType(*type.Key(), name, key.Data())) return nullptr;
        for (size_t i = 0; i < type.Count(map); ++i)
            if (type.Key()->Equal(type.KeyAt(map, i), key.Data())) return type.At(map, i);
        return nullptr;
    };
    ForEachEntry(patch, [&]<class Entry>(const std::string& name, const Entry& entry) {
        void* value = find(name);
        if (!value && std::is_same_v<Entry, Tree> && JsonDeserializer::TryParseValueType(*type.Key(), name, key.Data()))
            value = type.Insert(map, key.Data());
        if (value) UpdateValue(*type.Element(), value, entry);
    });
}

}  // namespace Quorvane::Config
