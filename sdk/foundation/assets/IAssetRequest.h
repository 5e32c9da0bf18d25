#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/render/Texture.h"
#include "engine/storage/AssetBundle.h"

namespace Quorvane::Assets {

enum class AssetRequestState { Idle, Downloading, Loading };

/// A resource on its way. Main thread only; it goes on when nobody holds it.
class IAssetRequest {
public:
    virtual ~IAssetRequest() = default;

    virtual AssetRequestState State() const = 0;
    virtual bool IsDone() const = 0;
    virtual bool IsSuccessful() const = 0;
    virtual const std::string& Error() const = 0;
    virtual void SetError(std::string error) = 0;
    virtual int StatusCode() const = 0;  ///< of AssetsRequestStatusCode
    virtual void SetStatusCode(int statusCode) = 0;
    virtual float Progress() const = 0;  ///< 0..1
    /// Only while it is downloading.
    virtual void CancelDownload() = 0;
};

/// How a picture is to lie in memory. The file itself decides on size and colours.
struct TextureLoadArgs {
    engine::TextureFormat Format = engine::TextureFormat::Rgba32;
    int MipCount = -1;  ///< 1: only the picture itself; -1: all smaller ones, too
    bool Linear = false;
};

class ITextureRequest : public virtual IAssetRequest {
public:
    virtual engine::Texture* LoadedTexture() const = 0;  ///< null until it has succeeded
    virtual void SetLoadedTexture(engine::Texture* texture) = 0;
    virtual const Assets::TextureLoadArgs& TextureLoadArgs() const = 0;
    virtual engine::Event<ITextureRequest&>& ProgressUpdated() = 0;
    virtual engine::Event<ITextureRequest&>& Finished() = 0;
};

class IBundleRequest : public virtual IAssetRequest {
public:
    virtual engine::AssetBundle* Bundle() const = 0;  ///< null until it has succeeded
    virtual void SetBundle(engine::AssetBundle* bundle) = 0;
    virtual engine::Event<IBundleRequest&>& ProgressUpdated() = 0;
    virtual engine::Event<IBundleRequest&>& Finished() = 0;
};

}  // namespace Quorvane::Assets
