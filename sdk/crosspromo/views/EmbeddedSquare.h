#pragma once
#include <functional>
#include <optional>

#include "engine/audio/VideoPlayer.h"
#include "engine/core/Task.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/SceneObject.h"
#include "sdk/crosspromo/core/IAd.h"

namespace Quorvane::CrossPromo {

/// The square video of another app within the game's own screens. Main thread only, its events too.
class EmbeddedSquare : public IAd, public std::enable_shared_from_this<EmbeddedSquare> {
public:
    using HideHandler = std::function<void(EmbeddedSquare&)>;

    bool AutoExecuteImpression = true;
    bool AutoDisplayNextCreation = true;   ///< moves on when a video ends,
    bool LoopCreationInManualMode = true;  ///< else plays it again

    EmbeddedSquare(std::string assetUrl, bool isVideo, std::shared_ptr<IAdInfo> adInfo);

    /// Plays into the texture; the host carries the player. The handler hears when the ad has gone.
    virtual void Show(engine::RenderTexture* targetTexture, engine::SceneObject* host,
                      HideHandler hideElementDisplayingAdHandler);

    std::shared_ptr<IAdInfo> DisplayedAdInfo() override { return currentlyDisplayedAdInfo; }  ///< the ad's own
    void Show() override;  ///< not supported: it needs a texture
    /// Each tap after the first one also moves on, unless the settings say otherwise.
    void Click() override;
    void Hide() override;
    void Destroy() override { Hide(); }
    void Impress() override;
    void AddTrackingParam(const std::string& key, const std::string& value) override;

private:
    void StartCreation();
    void OnVideoEnded();
    void Next();
    engine::Task<> DelayedNext(float delay);
    void NoMoreAds();

    void ReportClick();
    engine::Task<> WaitForClick(engine::Task<bool> click);
    void FollowSettingsAfterClick();

    std::string assetUrl;
    bool isVideo;
    std::shared_ptr<IAdInfo> currentlyDisplayedAdInfo;
    bool isDestroyed = false;

    engine::Ref<engine::RenderTexture> targetTexture;
    engine::Ref<engine::SceneObject> host;
    HideHandler hideElementDisplayingAd;
    engine::Ref<engine::VideoPlayer> videoPlayer;  ///< one for all videos
    engine::Event<engine::VideoPlayer*>::Token endReached = 0;

    bool isClickPending = false;
    std::optional<float> nextVideoDelay;  ///< seconds from the next tap to the next video
};

}  // namespace Quorvane::CrossPromo
