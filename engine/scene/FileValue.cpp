/*
 * Gives typed access to parsed JSON without showing the library in the header. A FileValue is a
 * pointer into the document that its FileReader owns, plus that reader, so it must not outlive it.
 * Asking for the wrong kind or a missing key yields empty results instead of failing, and
 * complaints gather in the reader until they are logged.
 */
#include "engine/scene/FileValue.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/scene/FileReader.h"

namespace engine {

using Json = nlohmann::ordered_json;

static const Json& Node(const void* node) {
    return *static_cast<const Json*>(node);
}

// Values

bool FileValue::IsNull() const {
    return node && Node(node).is_null();
}
bool FileValue::IsBool() const {
    return node && Node(node).is_boolean();
}
bool FileValue::IsNumber() const {
    return node && Node(node).is_number();
}
bool FileValue::IsWhole() const {
    // A number such as 3.0 counts as whole, 3.5 doesn't.
    return IsNumber() && (Node(node).is_number_integer() || std::trunc(Number()) == Number());
}
bool FileValue::IsText() const {
    return node && Node(node).is_string();
}
bool FileValue::IsList() const {
    return node && Node(node).is_array();
}
bool FileValue::IsObject() const {
    return node && Node(node).is_object();
}

bool FileValue::Flag() const {
    return IsBool() && Node(node).get<bool>();
}
double FileValue::Number() const {
    return IsNumber() ? Node(node).get<double>() : 0;
}
int64_t FileValue::Whole() const {
    // A fraction is cut off, 2.7 giving 2, so callers to whom that matters ask IsWhole first.
    return IsNumber() ? Node(node).get<int64_t>() : 0;
}

const std::string& FileValue::Text() const {
    // Static, because a reference to it is returned.
    static const std::string none;
    return IsText() ? Node(node).get_ref<const std::string&>() : none;
}

size_t FileValue::Count() const {
    return IsList() || IsObject() ? Node(node).size() : 0;
}

FileValue FileValue::At(size_t index) const {
    // Count is 0 for anything but lists and objects, so this also guards the access below. The
    // absent value keeps the reader, and lookups can be chained on it.
    if (index >= Count()) return {nullptr, reader};
    return {IsList() ? &Node(node)[index] : &Node(node).get_ref<const Json::object_t&>().begin()[index].second, reader};
}

const std::string& FileValue::Key(size_t index) const {
    // Unchecked: the value must be an object and the index below Count.
    return Node(node).get_ref<const Json::object_t&>().begin()[index].first;
}

FileValue FileValue::operator[](std::string_view key) const {
    if (IsObject())
        for (const auto& [name, value] : Node(node).get_ref<const Json::object_t&>())
            if (name == key) return {&value, reader};
    return {nullptr, reader};
}

// Faults

static bool FindPath(const Json& here, const void* wanted, std::string& path) {
    // Compares addresses, not contents, so an equal value elsewhere in the document isn't mistaken
    // for this one. List members appear by index, as in "/apart/0/1".
    if (&here == wanted) return true;
    if (!here.is_structured()) return false;
    const size_t length = path.size();
    for (const auto& [key, value] : here.items()) {
        path += "/" + key;
        if (FindPath(value, wanted, path)) return true;
        path.resize(length);
    }
    return false;
}

void FileValue::Fault(const std::string& text) const {
    std::string path;
    // Values don't know their place; the document is searched for it when a fault arises. An
    // absent value and the root get no path.
    if (node) FindPath(Node(reader->document.get()), node, path);
    reader->faults.push_back(reader->place + ": " + (path.empty() ? "" : path + ": ") + text);
}

// Texts

FileReader::FileReader(std::string_view text, std::string place) : place(std::move(place)) {
    constexpr bool throws = true, withComments = true;
    try {
        // If parsing throws, the document stays null and Root() is false, which ReadText checks
        // before it reads.
        document = std::make_shared<Json>(Json::parse(text, nullptr, throws, withComments));
    } catch (const Json::exception& error) {
        const std::string what = error.what();
        faults.push_back(this->place + ": " + what.substr(what.find("] ") + 2));  // without the library's number
    }
}

std::string FileReader::Write(const FileValue& value) {
    return value ? Node(value.node).dump() : "";
}

void FileReader::LogFaults() const {
    for (const std::string& fault : faults) Log::Error(fault);
}

bool FileValue::ReadText(const std::string& json, const std::string& place, void* into, const ValueType& type) {
    FileReader reader(json, place);
    // True may still come with logged faults, from members inside a value that fits as a whole.
    const bool fits = reader.Root() && reader.Root().ReadInto(into, type);
    reader.LogFaults();
    return fits;
}

}  // namespace engine
