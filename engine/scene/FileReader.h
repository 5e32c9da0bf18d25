#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/FileValue.h"

namespace engine {

/// One JSON text while its values are read, and what was found wrong with them.
class FileReader {
public:
    /// A text that is no JSON has no root and one fault.
    FileReader(std::string_view text, std::string place);
    virtual ~FileReader() = default;

    FileValue Root() { return {document.get(), this}; }
    /// The value as JSON text.
    static std::string Write(const FileValue& value);

    /// Reads the members of an object into the fields of a described class, all but the keys named.
    static void ReadFields(const FileValue& from, void* object, const Type& type,
                           std::initializer_list<std::string_view> otherKeys = {});

    /// The object behind a text such as "#door/Handle". Null with a fault when there is none.
    virtual SceneObject* FindObject(std::string_view reference, const FileValue& asked);

    /// Each with file and place.
    const std::vector<std::string>& Faults() const { return faults; }
    void LogFaults() const;

private:
    friend class FileValue;

    static bool ReadReference(const FileValue& from, void* into, const ValueType& type);
    static bool ReadCalls(const FileValue& from, WiredCalls* into);
    static void ReadCall(const FileValue& from, std::vector<WiredCall>& calls);

    std::shared_ptr<const void> document;
    std::string place;
    std::vector<std::string> faults;
};

}  // namespace engine
