#pragma once
#include "sdk/crosspromo/core/AndroidCallbackHandler.h"
#include "sdk/crosspromo/core/ISplitAd.h"
#include "sdk/crosspromo/views/WebViewAd.h"

namespace Quorvane::CrossPromo {

/// A page over the whole screen, with one app or several. It can be shown once.
class FullscreenAd : public WebViewAd, public ISplitAd {
public:
    using WebViewAd::Impress;
    using WebViewAd::WebViewAd;

    void Show() override;
    void Click() override = 0;
    void Destroy() override { isDestroyed = true; }
    void Impress(const std::string& appId, const std::vector<std::string>& impressionEndpoints) override;

    // For the controller, on the library's thread.
    void OnAdExecuted(bool success);
    /// The page has closed and says this.
    virtual void OnPageClosed(const std::string& data) = 0;

protected:
    /// How the web-view library shows a page of this unit, and whom it tells.
    struct Library {
        const char *unitName, *javaClass, *showMethod;
        AndroidCallbackHandler::Callback listener;
    };
    virtual Library GetLibrary() const = 0;

    void StartSplitClick(const std::string& appId, const std::vector<std::string>& clickEndpoints,
                         std::function<void(std::string)> failed);
    /// On the main thread.
    static void CallInNextFrame(std::function<void()> call);

private:
    void OpenPage();
    std::string Replacements() const;
};

}  // namespace Quorvane::CrossPromo
