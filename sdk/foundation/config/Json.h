#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "sdk/foundation/config/JsonDeserializer.h"
#include "sdk/foundation/config/JsonParser.h"
#include "sdk/foundation/config/JsonSerializer.h"
#include "sdk/foundation/config/JsonUtility.h"

namespace Quorvane::Serialization::Json {

/// All that turns JSON texts, trees and objects into each other.
class Json {
public:
    /// An object or array; a blank text gives an empty tree. Throws InvalidJsonFormatException.
    static std::shared_ptr<PropertyTree> GetPropertyTreeFromJson(std::string_view text) {
        return JsonParser::ParseJsonToPropertyTree(text);
    }
    static std::string GetJsonFromPropertyTree(const PropertyTree& tree, bool prettyPrint = false) {
        return Print(JsonParser::GetJsonFromPropertyTree(tree), prettyPrint);
    }

    /// Any described object, list or map.
    template <class T>
    static std::string SerializeToString(const T& value, bool prettyPrint = false) {
        return Print(JsonSerializer::Serialize(value), prettyPrint);
    }
    template <class T>
    static std::shared_ptr<PropertyTree> SerializeToPropertyTree(const T& value) {
        return GetPropertyTreeFromJson(SerializeToString(value));
    }

    /// T is a described class, a list or a map; behind a `shared_ptr` also a class that the text names.
    /// What the text does not name keeps its constructor's value. Throws InvalidJsonFormatException.
    template <class T>
    static T DeserializeFromString(std::string_view text, StringNullTreatment nulls = StringNullTreatment::Default) {
        return JsonDeserializer::Deserialize<T>(GetPropertyTreeFromJson(text), nulls);
    }
    static Utility::MadeObject DeserializeFromString(const engine::Type& type, std::string_view text,
                                                     StringNullTreatment nulls = StringNullTreatment::Default) {
        return JsonDeserializer::Deserialize(type, GetPropertyTreeFromJson(text), nulls);
    }
    template <class T>
    static T DeserializeFromPropertyTree(const std::shared_ptr<PropertyTree>& tree) {
        return JsonDeserializer::Deserialize<T>(tree, StringNullTreatment::Default);
    }
    static Utility::MadeObject DeserializeFromPropertyTree(const engine::Type& type,
                                                           const std::shared_ptr<PropertyTree>& tree) {
        return JsonDeserializer::Deserialize(type, tree, StringNullTreatment::Default);
    }

    // Older forms: a tree was called container once.
    static std::string GetJsonFromContainer(const PropertyTree& tree, bool prettyPrint = false) {
        return GetJsonFromPropertyTree(tree, prettyPrint);
    }
    template <class T>
    static std::shared_ptr<PropertyTree> SerializeToContainer(const T& value) {
        return SerializeToPropertyTree(value);
    }
    static Utility::MadeObject DeserializeFromContainer(const engine::Type& type,
                                                        const std::shared_ptr<PropertyTree>& tree) {
        return DeserializeFromPropertyTree(type, tree);
    }

    static std::string Escape(std::string_view text);
    /// Between quotes, as it is.
    static std::string Enquote(std::string_view text);

private:
    static std::string Print(std::string text, bool prettyPrint) {
        return prettyPrint ? JsonUtility::PrettyPrintJson(text) : text;
    }
};

}  // namespace Quorvane::Serialization::Json
