/*
 * Brings a texture or bundle into memory, after a download if need be, and finishes the request
 * with the result. A finished download leads into LoadResourceFromFile, which picks the way by the
 * request's type and the directory. Textures outside the package are read within the call;
 * packaged textures and bundles load over several frames as tasks. Those are listed in `loading`,
 * so that EndLoading can finish them early, and each task checks after waiting whether its request
 * is already done.
 */
#include "sdk/foundation/assets/AssetsResourcesLoader.h"

#include "engine/net/Url.h"
#include "engine/net/WebFetch.h"
#include "sdk/foundation/assets/AssetFileDownloadRequest.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;

namespace Quorvane::Assets {

using Status = AssetsRequestStatusCode;

void AssetsResourcesLoader::DownloadResourceFromRemoteAndLoad(const std::shared_ptr<AssetRequest>& request,
                                                              const Download& source, std::function<void()> ended) {
    const auto file =
        std::make_shared<AssetFileDownloadRequest>(source.url, source.relativeSavePath, source.version, source.timeout);
    request->SetState(AssetRequestState::Downloading);
    request->FileDownloadRequest = file;
    // The callbacks hold the request, so it lives until the download ends even if its caller lets
    // go of it.
    file->StartDownload([request](float progress) { request->SetProgress(progress); },
                        [request, ended](IAssetFileDownloadRequest& loaded) {
                            LoadResourceFromFile(request, loaded.DownloadedFileLocation(),
                                                 TargetDirectory::PersistentDataPath);
                            // Marks the end of the download, not of the request: a bundle has only
                            // begun to load by now.
                            if (ended) ended();
                        },
                        [request, ended](IAssetFileDownloadRequest& failed) {
                            // Error and status go in before Finish, whose listeners read them.
                            request->SetError(failed.Error());
                            request->SetStatusCode(failed.StatusCode());
                            request->SetState(AssetRequestState::Idle);
                            request->Finish(false);
                            if (ended) ended();
                        });
}

namespace {

void Fail(AssetRequest& request, int statusCode, const std::string& error) {
    request.SetStatusCode(statusCode);
    request.SetError(error);
    request.Finish(false);
}

/// Null for anything but PNG and JPEG.
Texture* Decode(const Bytes& bytes, const TextureLoadArgs& args) {
    // Both GIF headers, "GIF87a" and "GIF89a", begin with these four characters.
    if (ByteView(bytes).AsText().starts_with("GIF8")) return nullptr;
    // A MipCount of 1 passes false; any other value, 0 included, passes true.
    Texture* decoded = Texture::Decode(bytes, args.MipCount != 1);
    if (!decoded || !args.Linear) return decoded;
    // The decoded texture is not linear, so its pixels are copied into a second one that is, and
    // the first is destroyed to free its memory.
    auto* linear = Make<Texture>(decoded->Width(), decoded->Height(), decoded->Format(), decoded->HasMips(), true);
    linear->SetPixels(decoded->Pixels());
    Destroy(decoded);
    return linear;
}

void LoadTexture(TextureRequest& request, const std::string& relativePath, TargetDirectory targetDirectory) {
    const auto bytes = FileUtility::ReadBinaryFile(relativePath, targetDirectory);
    // Missing bytes only warn here; the null texture below then fails the request.
    if (!bytes) Log::WarningFormat("Resource \"{0}\" is read as null, please check if file exist.", relativePath);
    Texture* texture = bytes ? Decode(*bytes, request.TextureLoadArgs()) : nullptr;
    if (!texture)
        return Fail(request, Status::ResourceLoadFailed,
                    "Requested texture cannot be loaded. Make sure it is encoded as jpg or png.");
    request.SetLoadedTexture(texture);
    Log::InfoFormat("Loaded Texture from path {0}.", relativePath);
    request.SetStatusCode(Status::Success);
    request.Finish(true);
}

// Takes both parameters by value because the task outlives the call that starts it; references
// could dangle after the first yield.
Task<> FetchPackagedTexture(std::shared_ptr<TextureRequest> request, std::string path) {
    WebFetch fetch(Url::File(path));
    while (!fetch.IsDone()) {
        request->SetProgress(fetch.Progress());
        co_await Yield();
        // EndLoading may have finished the request during the wait, and a second Finish would call
        // its listeners again.
        if (request->IsDone()) co_return;
    }
    if (fetch.Result() == WebFetch::Outcome::Success) request->SetLoadedTexture(fetch.Picture());
    request->SetError(fetch.Error());
    // Success depends on the picture itself: a fetch that brought none fails, with the fetch's
    // error if it has a text.
    request->Finish(request->LoadedTexture() != nullptr);
}

Task<> LoadBundle(std::shared_ptr<BundleRequest> request, std::string path) {
    const BundleLoad load = AssetBundle::Load(path);
    while (!load.IsDone()) {
        // The loop goes on after the request is done, because the bundle can be unloaded only once
        // it has loaded.
        if (!request->IsDone()) request->SetProgress(load.Progress());
        co_await Yield();
    }
    AssetBundle* bundle = load.Result();
    if (request->IsDone()) {
        // Nobody will receive this bundle any more, and leaving it loaded could make a later load
        // of the same file fail.
        if (bundle) bundle->Unload(true);
        co_return;
    }
    request->SetBundle(bundle);
    if (!bundle) {
        Fail(*request, Status::ResourceLoadFailed,
             "Requested asset bundle cannot be loaded. Make sure it has not been loaded already.");
        co_return;
    }
    request->SetStatusCode(Status::Success);
    request->Finish(true);
}

/// Those that take more than a frame.
Static<std::vector<std::weak_ptr<AssetRequest>>> loading;

template <class Request>
void Start(const std::shared_ptr<Request>& request, Task<> (*load)(std::shared_ptr<Request>, std::string),
           const std::string& path) {
    // Sets no error text, so normally the request ends with UnknownError.
    if (!Core::Assets()) return request->Finish(false);  // a download may outlive the SDK
    // Entries are weak and do not keep requests alive; dropping the dead ones at each start stops
    // the list from growing.
    std::erase_if(loading.Value(), [](const auto& one) { return one.expired(); });
    loading.Value().push_back(request);
    (void)load(request, path);
}

}  // namespace

void AssetsResourcesLoader::EndLoading() {
    // The list is emptied before the walk, so a listener that starts another load adds to the new
    // list and does not disturb this loop.
    for (const auto& one : std::exchange(loading.Value(), {})) {
        const auto request = one.lock();
        if (!request || request->IsDone()) continue;
        request->SetProgress(0);
        // The task itself is not stopped: it finds the request done at its next step and ends
        // without a second Finish.
        request->Finish(false);
    }
}

// May finish the request before it returns, as with a texture outside the package, so listeners
// have to subscribe beforehand.
void AssetsResourcesLoader::LoadResourceFromFile(const std::shared_ptr<AssetRequest>& request,
                                                 const std::string& relativePath, TargetDirectory targetDirectory) {
    request->SetState(AssetRequestState::Loading);
    if (const auto texture = std::dynamic_pointer_cast<TextureRequest>(request)) {
        if (targetDirectory != TargetDirectory::StreamingAssets)
            return LoadTexture(*texture, relativePath, targetDirectory);
        const std::string path = FileUtility::GetGlobalPathToFile(relativePath, targetDirectory);
        Start(texture, &FetchPackagedTexture, path);
    } else if (const auto bundle = std::dynamic_pointer_cast<BundleRequest>(request)) {
        const std::string path = FileUtility::GetGlobalPathToFile(relativePath, targetDirectory);
        Start(bundle, &LoadBundle, path);
    } else {
        // Set back before the throw, so that the request is not left in Loading with nothing under
        // way.
        request->SetState(AssetRequestState::Idle);
        Exceptions::Throw(
            std::invalid_argument("Unsupported AssetRequest type: " + Types::ReadableName(typeid(*request)) + "."));
    }
}

}  // namespace Quorvane::Assets
