#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Ref.h"
#include "engine/core/Task.h"
#include "engine/core/Types.h"

namespace engine {

/// Any packed file as text or as bytes.
struct TextFile : Asset {
    std::string text;
};
struct BytesFile : Asset {
    std::vector<uint8_t> bytes;
};

/// A packed file that a reader turns into an object.
struct PackedFile {
    std::string path;   ///< in the package, without the extension: "Cars/Truck"
    std::string place;  ///< for log lines: the file on disk, or the one that it was packaged from
    std::string content;
};

/// Packed data by path, whatever the case of its letters, with or without the extension.
/// Found and missing answers are cached. Main thread.
class Resources {
public:
    /// The shared object, or null without an error line. T: a text or bytes file, an asset class, a template
    /// (SceneObject).
    template <class T>
    static T* Find(std::string_view path) {
        return dynamic_cast<T*>(FindObject(path, Types::Of<T>()));
    }
    /// Done on a later frame; cancelled: an absent answer.
    template <class T>
    static Task<Ref<T>> FindLater(std::string path, CancelToken token = {}) {
        const bool goesOn = co_await NextTurn(token);
        co_return goesOn ? Ref<T>(Find<T>(path)) : Ref<T>();
    }
    static Object* FindObject(std::string_view path, const Type& wanted);
    static void ReleaseUnused() {}

    /// Makes the objects of one class and of those that derive it from files with these extensions.
    /// The object belongs to its maker's pool; an asset without a name gets the file's. What a reader throws, null and
    /// an object of another class than wanted are logged with the file: there is nothing under that path then.
    using Reader = Object* (*)(const PackedFile& file, const Type& wanted);
    static void AddReader(const std::type_info& made, std::vector<std::string> extensions, Reader reader);

    /// A file of the system that answers where the package has none: fonts.
    static void AddInstalled(std::string path, std::string place);

    /// A file that exists only in memory and goes before the packed ones: "Cars/Truck.json". For tests; gone with the
    /// next new phone.
    static void Provide(std::string_view path, std::string content);
    /// The paths of all packed files below a folder, sorted.
    static std::vector<std::string> List(std::string_view folder);
    /// The place of a file that `List` gave, for log lines.
    static std::string PlaceOf(const std::string& path);

private:
    friend class Package;
    /// The package was built anew from these files, by path. Nobody has to look for them in the folder, which the next
    /// start may be replacing.
    static void TakePackage(const std::string& package, const std::map<std::string, std::string>& sources);
    static Task<bool> NextTurn(CancelToken token);
};

}  // namespace engine

#define ENGINE_READER_NAME(line) ENGINE_READER_NAME_NOW(line)
#define ENGINE_READER_NAME_NOW(line) resourceReader##line
/// RESOURCE_READER(Texture, ReadTexture, ".png", ".jpg"); beside the reader function.
#define RESOURCE_READER(Class, function, ...)                            \
    [[maybe_unused]] static const bool ENGINE_READER_NAME(__COUNTER__) = \
        (::engine::Resources::AddReader(typeid(Class), {__VA_ARGS__}, &function), true)
