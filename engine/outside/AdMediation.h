#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"

namespace engine {

enum class AdFormat { Banner, Interstitial, Rewarded };

struct MediatedAdInfo {
    std::string adUnitId, placement;
    std::optional<double> revenue;  ///< USD for one impression
    std::string precision;
};

struct MediatedAdError {
    int code = 0;
    std::string message, adUnitId;
};

struct MediatedImpression {
    std::string format, network, adUnitName, instanceName, segment, placement;
    std::optional<double> revenue;  ///< USD
};

/// The outside network that sells ad space to many others. Any key starts it, and every ad fills unless its floor is
/// too high.
class AdMediation {
public:
    static void SetDebug(bool on);
    static void SetMeta(const std::string& key, const std::string& value);
    static void SetCcpa(bool on);
    static void SetCoppa(bool on);
    static void SetGdpr(bool consents);
    static void SetSegment(const std::string& name);
    static std::string Segment();
    static bool IsCapped(AdFormat format, const std::string& placement);
    static void OpenTestSuite();
    static void CheckIntegration();

    static void Start(const std::string& appKey, const std::optional<std::string>& userId);
    static Static<Event<bool>> Started;  ///< whether ad quality is watched
    static Static<Event<std::string>> StartFailed;
    /// Raised on the device thread.
    static Static<Event<MediatedImpression>> Impression;

    /// How the network answers; a test changes it until the next new phone.
    struct Answers {
        std::string startError;  ///< not empty: starts fail with it
        bool adQuality = true;
        std::string loadError, showError;                       ///< not empty: loads or shows fail with it
        std::map<std::string, std::optional<double>> revenues;  ///< by ad unit id, in place of the usual ones
        bool rewards = true;                                    ///< a rewarded video is watched to its end
        double watchSeconds = 3;
        std::set<std::string> capped;  ///< placements
    };
    static Answers answers;
};

struct MediatedAdOptions {
    double bidFloor = 0;      ///< USD for a thousand impressions
    bool showOnLoad = false;  ///< banners only
};

/// One ad that the mediation loads and shows. All its events come later, on the main thread.
/// It may be destroyed inside one of them.
class MediatedAd : public Object {
public:
    MediatedAd(AdFormat format, std::string adUnitId, MediatedAdOptions options = {});
    MediatedAd(const MediatedAd&) = delete;
    MediatedAd& operator=(const MediatedAd&) = delete;
    ~MediatedAd() override;

    void Load();
    /// From `Loaded` until `Show`; a banner stays ready.
    bool IsReady() const { return isReady; }
    void Show(const std::string& placement = "");
    /// Takes a banner off the screen.
    void Hide();
    /// No more events; later calls only warn.
    void Destroy();

    Event<MediatedAdInfo> Loaded, Displayed, Clicked, Closed, InfoChanged;
    Event<MediatedAdError> LoadFailed;
    Event<MediatedAdInfo, MediatedAdError> DisplayFailed;
    Event<MediatedAdInfo, std::string, int> Rewarded;            ///< name and amount; before `Closed`
    Event<MediatedAdInfo> Expanded, Collapsed, LeftApplication;  ///< banners

private:
    /// Runs a step unless the ad is gone by then.
    void Later(double seconds, std::function<void(MediatedAd&)> step);
    /// What the player does with it on the screen.
    std::function<void()> ByHand(void (*step)(MediatedAd&));
    /// Warns when it was destroyed.
    bool IsUsable(const char* operation) const;
    void EndLoad();
    void Display();
    void Close(bool isWatched);
    void TakeOffScreen();
    MediatedAdInfo Info() const;
    MediatedAdError Error(int code, std::string message) const { return {code, std::move(message), adUnitId}; }

    const AdFormat format;
    const std::string adUnitId;
    const MediatedAdOptions options;
    std::string placement;
    bool isLoading = false, isReady = false, isDestroyed = false;
    bool isWanted = false;  ///< shown and not hidden since
    uint64_t onDisplay = 0;
};

}  // namespace engine
