#include "sdk/foundation/config/JsonParser.h"

#include <stdexcept>

#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonProperty.h"
#include "sdk/foundation/config/JsonReader.h"

namespace Quorvane::Serialization::Json {

/// A key that stands there twice makes a text malformed, too.
template <class Read>
static std::shared_ptr<PropertyTree> WithOneError(Read read) try {
    return read();
} catch (const std::invalid_argument& clash) {
    throw InvalidJsonFormatException(clash.what());
}

std::shared_ptr<PropertyTree> JsonParser::ParseJsonToPropertyTree(std::string_view json) {
    return WithOneError([&] { return JsonReader(json, 0).ReadDocument(); });
}

std::shared_ptr<PropertyTree> JsonParser::ParseJsonToPropertyTree(std::string_view json, size_t start, size_t& end) {
    end = start;
    if (start >= json.size()) return std::make_shared<PropertyTree>();
    JsonReader reader(json, start);
    const char before = start > 0 ? json[start - 1] : '\0';
    if (before != '[' && before != '{') return WithOneError([&] { return reader.ReadDocument(); });
    auto tree = WithOneError([&] { return before == '[' ? reader.ReadArray() : reader.ReadObject(); });
    end = reader.Position();
    return tree;
}

/// A text that a patch put in place of a number needs its quotes all the same.
static bool IsWrittenBare(const PropertyTree::Property& property) {
    const JsonProperty* own = JsonProperty::Of(property);
    if (!own || own->EnquoteValue) return false;
    const std::string& text = own->Value();
    return text == "true" || text == "false" || text == "null" || JsonUtility::IsValidJsonNumber(text);
}

static void Write(const PropertyTree& tree, std::string& json) {
    const bool isArray = tree.HasSequentialLayout;
    const char* separator = "";
    const auto writeKey = [&](const std::string& key) {
        json += separator;
        separator = ",";
        if (!isArray) json += Json::Enquote(Json::Escape(key)) + ':';
    };
    json += isArray ? '[' : '{';
    for (const auto& [key, property] : tree.Properties()) {
        writeKey(key);
        json += IsWrittenBare(*property) ? property->Value() : Json::Enquote(Json::Escape(property->Value()));
    }
    for (const auto& [key, child] : tree.PropertyTrees()) {
        writeKey(key);
        Write(*child, json);
    }
    json += isArray ? ']' : '}';
}

std::string JsonParser::GetJsonFromPropertyTree(const PropertyTree& tree) {
    std::string json;
    Write(tree, json);
    return json;
}

}  // namespace Quorvane::Serialization::Json
