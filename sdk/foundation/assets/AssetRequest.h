/*
 * Holds the state of a request and adds the events and results that callers see. The loader moves
 * the request through its states and ends it with Finish. LoadingRequest wraps the base methods so
 * that the stored values change first and the listeners are called afterwards; the two classes at
 * the end add the loaded object.
 */
#pragma once
#include "sdk/foundation/assets/IAssetFileDownloadRequest.h"
#include "sdk/foundation/assets/IAssetRequest.h"

namespace Quorvane::Assets {

/// What the service and its loader do with a request that a caller holds.
class AssetRequest : public virtual IAssetRequest {
public:
    std::weak_ptr<IAssetFileDownloadRequest> FileDownloadRequest;  ///< while it is downloading

    AssetRequestState State() const override { return state; }
    void SetState(AssetRequestState now) { state = now; }
    bool IsDone() const override { return isDone; }
    bool IsSuccessful() const override { return isSuccessful; }
    const std::string& Error() const override { return error; }
    void SetError(std::string now) override { error = std::move(now); }
    int StatusCode() const override { return statusCode; }
    void SetStatusCode(int now) override { statusCode = now; }
    float Progress() const override { return progress; }
    // Virtual, so that the calls from Finish and CancelDownload in this class also reach the
    // listeners of LoadingRequest.
    virtual void SetProgress(float now) { progress = now; }

    virtual void Finish(bool success);
    void CancelDownload() override;

private:
    AssetRequestState state = AssetRequestState::Idle;
    bool isDone = false, isSuccessful = false;
    std::string error;
    int statusCode = 0;
    float progress = 0;
};

/// Tells its listeners how it goes on.
template <class Interface>
class LoadingRequest : public AssetRequest, public Interface {
public:
    engine::Event<Interface&>& ProgressUpdated() override { return progressUpdated; }
    engine::Event<Interface&>& Finished() override { return finished; }

    void SetProgress(float now) override {
        AssetRequest::SetProgress(now);
        progressUpdated.Raise(*this);
    }
    // The base runs first and raises the last progress update, so listeners of `finished` come
    // after it and see the final flags, error and status.
    void Finish(bool success) override {
        AssetRequest::Finish(success);
        finished.Raise(*this);
    }
    void CancelDownload() override {
        // Read before the base call, which sets the state to Idle. A refused cancel raises
        // nothing.
        const bool isCancelled = State() == AssetRequestState::Downloading;
        AssetRequest::CancelDownload();
        if (isCancelled) finished.Raise(*this);
    }

private:
    engine::Event<Interface&> progressUpdated, finished;
};

// Does not destroy its texture: whoever takes it has to, as AssetPicture does.
class TextureRequest : public LoadingRequest<ITextureRequest> {
public:
    explicit TextureRequest(const Assets::TextureLoadArgs& loadArgs = {}) : loadArgs(loadArgs) {}

    engine::Texture* LoadedTexture() const override { return texture; }
    void SetLoadedTexture(engine::Texture* now) override { texture = now; }
    const Assets::TextureLoadArgs& TextureLoadArgs() const override { return loadArgs; }

private:
    // A copy of its own, so the arguments may be temporary and stay the same until decoding.
    const Assets::TextureLoadArgs loadArgs;
    engine::Ref<engine::Texture> texture;
};

// Does not unload its bundle; once handed over, that is up to the code that uses it.
class BundleRequest : public LoadingRequest<IBundleRequest> {
public:
    engine::AssetBundle* Bundle() const override { return bundle; }
    void SetBundle(engine::AssetBundle* now) override { bundle = now; }

private:
    engine::Ref<engine::AssetBundle> bundle;
};

}  // namespace Quorvane::Assets
