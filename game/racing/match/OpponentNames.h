#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/storage/Resources.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"
#include "game/racing/match/PlayerParamsClass.h"

/// Makes the identities of computer-driven racers: they look like other players online.
class OpponentNames : public Utils::SceneSingleton<OpponentNames> {
public:
    /// Countries that share names.
    struct FlagParams {
        std::string name;
        int nameStartID = 0, nameEndID = 0;  ///< lines of the names; the end is not included
        Refs<engine::Sprite> flags;
        bool canOverrideNameByUSA = false;  ///< sometimes has a name of the main group
    };
    struct FlagRegion {
        std::string name;
        std::string region;  ///< code, in any case
        engine::Ref<engine::Sprite> flag;
    };

    engine::Ref<engine::TextFile> namesFile;                 ///< one on each line
    std::vector<FlagParams> flagParams;                      ///< most racers are of the first group
    std::vector<FlagRegion> flagRegions = DefaultRegions();  ///< the first one is for all other regions

    /// The match race's; not ready offline.
    const PlayerParamsClass& opponentParams();
    bool IsOpponentReady() { return opponentParams().IsReady(); }
    /// Offline there is nobody, unless nobody asks.
    PlayerParamsClass GenerateOpponentParams(bool ignoreInternetCheck);

    /// For modes with many opponents: as many identities with different names.
    void GenerateOpponentParamsAndCache(int count);
    /// Each is given away once.
    PlayerParamsClass GetCachedOpponentParams();
    /// Of the device's region.
    engine::Sprite* RegionFlag();

    void OnCreate() override;

private:
    static std::vector<FlagRegion> DefaultRegions();
    void SetUp();
    /// Of those lines; of all when there are less of them than racers.
    std::string GenerateRandomNick(int start, int end, int cachedCount) const;

    bool isAwaked = false;
    std::vector<std::string> names;
    PlayerParamsClass _op;
    std::deque<PlayerParamsClass> CachedOpponentParams;
    engine::Ref<engine::Sprite> _rf;
};
