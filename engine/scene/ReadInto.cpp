/*
 * Reads a JSON value into memory that a ValueType describes. ReadInto picks the reader: a
 * registered notation first, then references, whole numbers and the remaining kinds. Readers of
 * containers and records call ReadInto again for their parts, so it recurses along the shape of
 * the data. A false result means that the value doesn't fit, and the fault is reported as deep
 * inside as possible, while sound neighbours still load.
 */
#include <algorithm>
#include <charconv>
#include <limits>
#include <span>
#include <typeindex>

#include "engine/core/Describe.h"
#include "engine/scene/FileReader.h"

namespace engine {

namespace {

using OwnNotations = std::unordered_map<std::type_index, FileValue::ReadValue>;
OwnNotations& Notations() {
    // Made on first use, because registrations in other files run during static setup, whose order
    // across files isn't fixed.
    static auto* notations = new OwnNotations;
    return *notations;
}

// Each reads one kind and says whether the value is of that kind; members with faults of their own are left out.

bool ReadNumber(const FileValue& from, void* into, const ValueType& type) {
    // JSON has no number for infinity, so two texts stand for it. Any other text is refused.
    const bool isInfinite = from.Text() == "infinity" || from.Text() == "-infinity";
    if (!from.IsNumber() && !isInfinite) return false;
    const double infinity = std::numeric_limits<double>::infinity();
    type.SetNumber(into, !isInfinite ? from.Number() : from.Text().front() == '-' ? -infinity : infinity);
    return true;
}

bool ReadCharacter(const FileValue& from, void* into, const ValueType& type) {
    // One byte, not one letter: a character that takes two bytes in UTF-8 doesn't fit. The
    // unsigned cast keeps byte 200 at 200 rather than -56.
    return from.Text().size() == 1 && type.SetWhole(into, static_cast<unsigned char>(from.Text().front()));
}

bool ReadEnum(const FileValue& from, void* into, const ValueType& type) {
    const EnumType* members = type.Enumeration();
    // Only flags may be given as a list. Members 1 and 4 combine to 5, and an empty list gives 0.
    if (!members || (from.IsList() && !members->isFlags)) return false;
    int64_t all = 0;
    const size_t count = from.IsList() ? from.Count() : 1;
    for (size_t i = 0; i < count; ++i) {
        const auto member = members->Parse(from.IsList() ? from.At(i).Text() : from.Text());
        if (!member) return false;
        all |= *member;
    }
    return type.SetWhole(into, all);
}

bool ReadRecord(const FileValue& from, void* into, const ValueType& type) {
    if (!from.IsObject()) return false;
    FileReader::ReadFields(from, into, *type.Class());
    return true;
}

bool ReadList(const FileValue& from, void* into, const ValueType& type) {
    if (!from.IsList()) return false;
    // Shrinking to nothing first keeps old elements from showing through where a new one leaves
    // out fields.
    type.Resize(into, 0);
    type.Resize(into, from.Count());
    // The result is ignored on purpose of the container: an element that doesn't fit has reported
    // itself and keeps its index, so later ones don't shift.
    for (size_t i = 0; i < from.Count(); ++i) from.At(i).ReadInto(type.At(into, i), *type.Element());
    return true;
}

/// Lists within lists, one level for each dimension; `place` counts the elements read.
bool ReadDimension(const FileValue& from, void* into, const ValueType& type, std::span<const size_t> lengths,
                   size_t& place) {
    // The innermost level is reached. The last dimension runs fastest: in a 2 by 3 array, element
    // [1][0] is place 3.
    if (lengths.empty()) return from.ReadInto(type.At(into, place++), *type.Element());
    // Every row must be as long as the first, from which the lengths were taken.
    if (!from.IsList() || from.Count() != lengths.front()) return false;
    for (size_t i = 0; i < from.Count(); ++i)
        if (!ReadDimension(from.At(i), into, type, lengths.subspan(1), place)) return false;
    return true;
}

bool ReadArray(const FileValue& from, void* into, const ValueType& type) {
    std::vector<size_t> lengths = type.Lengths(into);
    FileValue part = from;
    // Follows the first element down, one level for each dimension: [[1,2,3],[4,5,6]] gives 2 and
    // 3. An empty list gives 0 for itself and for all levels below it.
    for (size_t& length : lengths) {
        length = part.Count();
        part = part.At(0);
    }
    type.MakeArray(into, lengths);
    size_t place = 0;
    // The lengths are asked for again, since the array may not have taken on those requested; then
    // the value doesn't fit.
    return type.Lengths(into) == lengths && ReadDimension(from, into, type, lengths, place);
}

bool ReadKey(const std::string& text, void* into, const ValueType& type) {
    if (type.kind == Kind::Text) {
        *static_cast<std::string*>(into) = text;
        return true;
    }
    if (type.kind == Kind::Enum) {
        const auto member = type.Enumeration() ? type.Enumeration()->Parse(text) : std::nullopt;
        return member && type.SetWhole(into, *member);
    }
    int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "12" passes, "12a" and an empty text don't.
    return type.IsWhole() && error == std::errc() && end == text.data() + text.size() && type.SetWhole(into, number);
}

bool ReadMap(const FileValue& from, void* into, const ValueType& type) {
    if (!from.IsObject()) return false;
    type.Resize(into, 0);
    for (size_t i = 0; i < from.Count(); ++i) {
        const Value key(*type.Key());
        // Keys in JSON are always text and are converted to the map's key type. A key that can't
        // be converted is reported and skipped, and the rest of the map loads.
        if (ReadKey(from.Key(i), key.Data(), *type.Key()))
            from.At(i).ReadInto(type.Insert(into, key.Data()), *type.Element());
        else
            from.At(i).Fault("\"" + from.Key(i) + "\" is no key of this map");
    }
    return true;
}

bool ReadOptional(const FileValue& from, void* into, const ValueType& type) {
    type.Resize(into, 0);
    // Null is a proper value here and leaves the optional empty.
    if (from.IsNull()) return true;
    type.Resize(into, 1);
    return from.ReadInto(type.At(into, 0), *type.Element());
}

/// A record behind a pointer: of the declared class or of the derived one that "type" names.
bool ReadOwned(const FileValue& from, void* into, const ValueType& type) {
    type.Resize(into, 0);
    if (from.IsNull()) return true;
    if (!from.IsObject()) return false;
    const Type* made = type.Class();
    // "type" names a class unless the declared class has a field of that name; then it is read as
    // that field.
    const bool namesType = from["type"] && !made->Field("type");
    if (namesType) made = Types::FindBelow(*made, from["type"].Text());
    if (!made || !type.Create(into, *made)) {
        (namesType ? from["type"] : from).Fault("no class here that derives " + type.Class()->name);
        // True although nothing was made: the fault is already reported, and the pointer stays
        // empty.
        return true;
    }
    const Instance held = type.Target(into);
    // Uses the type of the object actually made, so fields of the derived class are found. The key
    // "type" is passed over, or it would be reported as an unknown field.
    FileReader::ReadFields(from, held.object, *held.type, {namesType ? "type" : ""});
    return true;
}

std::string NameOfType(const ValueType& type) {
    return type.Class()         ? type.Class()->name
           : type.Enumeration() ? type.Enumeration()->name
                                : Types::ReadableName(type.cpp);
}

}  // namespace

bool FileValue::AddValue(const std::type_info& type, ReadValue read) {
    Notations()[type] = std::move(read);
    return true;
}

bool FileValue::ReadInto(void* into, const ValueType& type) const {
    // Remembers the number of faults, so that a value whose part has already complained adds no
    // second, vaguer message. If one number of a vector is wrong, that number is reported and the
    // vector is not.
    const size_t before = reader->faults.size();
    const auto read = [&] {
        if (const auto own = Notations().find(type.cpp); own != Notations().end()) return own->second(*this, into);
        if (type.IsRef()) return FileReader::ReadReference(*this, into, type);
        // Enums are kept out, as files give them by member name and not by number.
        if (type.IsWhole() && type.kind != Kind::Enum) return IsWhole() && type.SetWhole(into, Whole());
        switch (type.kind) {
            case Kind::Bool:
                return IsBool() && type.SetWhole(into, Flag());
            case Kind::Char:
                return ReadCharacter(*this, into, type);
            case Kind::Float:
            case Kind::Double:
            case Kind::Decimal:
                return ReadNumber(*this, into, type);
            case Kind::Text:
                if (IsText()) *static_cast<std::string*>(into) = Text();
                return IsText();
            case Kind::Enum:
                return ReadEnum(*this, into, type);
            case Kind::Record:
                return ReadRecord(*this, into, type);
            case Kind::Pointer:
                return ReadOwned(*this, into, type);
            case Kind::Optional:
                return ReadOptional(*this, into, type);
            case Kind::List:
                return ReadList(*this, into, type);
            case Kind::Array:
                return ReadArray(*this, into, type);
            case Kind::Map:
                return ReadMap(*this, into, type);
            case Kind::Event:
                return FileReader::ReadCalls(*this, type.Wired(into));
            default:
                return false;
        }
    };
    if (read()) return true;
    if (reader->faults.size() == before) Fault("this is no " + NameOfType(type));
    return false;
}

void FileReader::ReadFields(const FileValue& from, void* object, const Type& type,
                            std::initializer_list<std::string_view> otherKeys) {
    // Walks the keys of the file, not the fields of the class, so a field that the file leaves out
    // keeps its value. The value must be an object, because Key doesn't check; both callers here
    // make sure of it.
    for (size_t i = 0; i < from.Count(); ++i) {
        const std::string& key = from.Key(i);
        if (std::ranges::find(otherKeys, key) != otherKeys.end()) continue;
        const Field* field = type.Field(key);
        // A field that isn't meant for scenes is reported just like one that doesn't exist.
        if (field && field->inScene)
            from.At(i).ReadInto(field->Get(object), *field->type);
        else
            from.At(i).Fault(type.name + " has no field " + key);
    }
}

}  // namespace engine
