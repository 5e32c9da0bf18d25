#pragma once
#include <functional>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

namespace engine {
class UiImage;
class UiText;
class UiTexture;
}  // namespace engine

/// Shows the maker's other apps over the whole screen where no ad is ready: a picture or a clip, closed by the player
/// after a countdown. At the end the app's end card repeats.
class DisplayAppPanel : public engine::Component {
public:
    using Callback = std::function<void(const DisplayAppEntry&)>;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    std::vector<DisplayAppCrossPromoInfo> customCrossPromo;  ///< join the catalogue
    bool muteSound = true;                                   ///< the game is silent meanwhile
    engine::Ref<engine::SceneObject> cameraObject;
    Objects contents;
    engine::Ref<engine::UiText> closeButtonTxt;  ///< seconds left, then an X
    bool progressAsLoading = false;              ///< the countdown fills up instead of running out
    std::vector<engine::Ref<engine::UiImage>> closeButtonProgressObjects;
    Objects closeButtonEndObjects;  ///< take the place of the text when it can be closed
    engine::Ref<engine::UiImage> interstitialImage;
    int32_t interstitialTimeToClose = 2;    ///< seconds
    bool canUseInterstitialAsVideo = true;  ///< a picture may stand in for a rewarded video
    engine::Ref<engine::UiTexture> videoImage;
    int32_t videoTimeToClose = 15;  ///< seconds

    bool canUseCloseButton = false;
    bool isEndCardShowing = false;
    DisplayAppEntry currentInterstitialInfo, currentVideoInfo;  ///< at most one of them is set

    static bool CanShowAnyInterstitial();
    static bool CanShowAnyVideoReward();
    static bool TryShowInterstitial(Callback onClick, Callback onClose);
    static bool TryShowRewardVideo(Callback onClick, Callback onClose);

    /// The scene's panel covers the screen.
    static bool IsShowing() { return instance && !instance->CanShowAd(); }

    /// False: nothing shows and nothing was changed.
    bool ShowInterstitial(Callback onClick, Callback onClose);
    bool ShowRewardVideo(Callback onClick, Callback onClose);
    /// Whether the scene has what is needed.
    bool CanUsePanel(bool forInterstitial, bool forVideo) const;
    bool CanShowAd() const { return !currentInterstitialInfo && !currentVideoInfo; }
    bool ShowEndCard(const DisplayAppEntry& entry);
    void SetContent(bool state);

    void ButtonInterstitial() { OpenPage(); }
    void ButtonRewardVideo() { OpenPage(); }
    void ButtonClose();

    void OnCreate() override;
    void OnDestroy() override;

private:
    DESCRIBED;

    bool ShowPicture(const DisplayAppEntry& entry);
    bool ShowClip(const DisplayAppEntry& entry);
    /// The last step: undoes everything when there was nothing to show.
    bool Begin(bool hasContent, int32_t timeToClose);
    void OpenPage();

    void Play(engine::VideoClip* clip, bool loop);
    void VideoPlayerLoopReached(engine::VideoPlayer* player);
    void CreateRenderTexture(int width, int height);
    void ClearRenderTexture();

    engine::Routine CloseTimerCor(int32_t timeToClose);
    void SetProgress(float left);
    void SetCloseButtonReady(bool ready);

    static inline engine::Static<engine::Ref<DisplayAppPanel>> instance;

    Callback OnInterstitialClickAction, OnInterstitialCloseAction, OnVideoClickAction, OnVideoCloseAction;
    engine::Ref<engine::VideoPlayer> videoPlayer;
    engine::Ref<engine::RenderTexture> renderTexture;
};
