#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/ValueTypes.h"

namespace engine {

class SceneObject;

/// One value in a scene, template or asset file, for classes with a notation of their own. Lives for one call.
class FileValue {
public:
    /// False for a key that the file doesn't have.
    explicit operator bool() const { return node != nullptr; }
    bool IsNull() const;
    bool IsBool() const;
    bool IsNumber() const;
    bool IsWhole() const;
    bool IsText() const;
    bool IsList() const;
    bool IsObject() const;

    /// The value as it stands; of another kind: false, 0, empty.
    bool Flag() const;
    double Number() const;
    int64_t Whole() const;
    const std::string& Text() const;
    /// Members of a list or object in file order.
    size_t Count() const;
    FileValue At(size_t index) const;
    const std::string& Key(size_t index) const;
    FileValue operator[](std::string_view key) const;

    /// Reads any described type: numbers, vectors, records, assets by path. False with a fault when it doesn't fit.
    template <class T>
    bool Read(T& into) const {
        return ReadInto(&into, ValueTypeOf<T>());
    }
    bool ReadInto(void* into, const ValueType& type) const;
    /// Reports the value with file and place; the rest of the file loads.
    void Fault(const std::string& text) const;

    /// Reads a described type from a JSON text of its own, such as the settings of a scene.
    template <class T>
    static bool ReadText(const std::string& json, const std::string& place, T& into) {
        return ReadText(json, place, &into, ValueTypeOf<T>());
    }
    static bool ReadText(const std::string& json, const std::string& place, void* into, const ValueType& type);

    /// For FILE_VALUE and OBJECT_KEY.
    using ReadValue = std::function<bool(const FileValue& value, void* into)>;
    using ReadKey = void (*)(const FileValue& value, SceneObject& object);
    static bool AddValue(const std::type_info& type, ReadValue read);
    static bool AddObjectKey(std::string key, ReadKey read);

private:
    friend class FileReader;
    FileValue(const void* node, class FileReader* reader) : node(node), reader(reader) {}

    const void* node;
    class FileReader* reader;
};

}  // namespace engine

/// FILE_VALUE(ShaderProperty, ReadProperty); beside `bool ReadProperty(const FileValue& value, ShaderProperty& into)`:
/// how files write a type that is no plain record. False: it doesn't fit.
#define FILE_VALUE(T, function)                                                                             \
    [[maybe_unused]] static const bool ENGINE_JOIN(fileValue, __COUNTER__) = ::engine::FileValue::AddValue( \
        typeid(T),                                                                                          \
        [](const ::engine::FileValue& value, void* into) { return function(value, *static_cast<T*>(into)); })
/// OBJECT_KEY("rect", ReadRect); beside `void ReadRect(const FileValue& value, SceneObject& object)`: a key that scene
/// objects may have beside their own. It is read before the components; the object stands in no scene yet.
#define OBJECT_KEY(key, function)                                            \
    [[maybe_unused]] static const bool ENGINE_JOIN(objectKey, __COUNTER__) = \
        ::engine::FileValue::AddObjectKey(key, &function)
