/*
 * Builds racer identities from a file of names and groups of flags, where each group uses a range
 * of lines in that file. SetUp runs once, on creation or on an earlier request, and also makes the
 * match race opponent that opponentParams returns from then on. Races with many opponents fill a
 * queue first and then take from it; an empty queue falls back to a fresh identity. RegionFlag
 * works apart from this and looks up the flag of the device's region.
 */
#include "game/racing/match/OpponentNames.h"

#include <ranges>
#include <set>

#include "engine/device/Device.h"
#include "engine/math/Random.h"
#include "engine/text/Locale.h"
#include "game/services/bridge/RegionUtils.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

void OpponentNames::OnCreate() {
    SceneSingleton::OnCreate();
    SetUp();
}

/// Others may ask before the creation call.
void OpponentNames::SetUp() {
    // Marked as done first, because GenerateOpponentParams below calls SetUp again and would
    // otherwise recurse without end.
    if (std::exchange(isAwaked, true)) return;
    // Blank lines are kept, so positions in the list match the line numbers in flagParams.
    if (namesFile)
        for (const auto line : std::views::split(namesFile->text, '\n')) names.emplace_back(line.begin(), line.end());
    _op = GenerateOpponentParams(false);
}

const PlayerParamsClass& OpponentNames::opponentParams() {
    SetUp();
    return _op;
}

static bool HappensRarely() {
    return Random::Shared().Value() < 0.25f;
}

PlayerParamsClass OpponentNames::GenerateOpponentParams(bool ignoreInternetCheck) {
    SetUp();
    if (flagParams.empty() || (!ignoreInternetCheck && !Device::IsOnline())) return {};
    const int groups = int(flagParams.size());
    const FlagParams& mainGroup = flagParams.front();
    // About three in four racers come from the first group and the other groups share the rest:
    // with five groups, each of the other four gets about 6%.
    const FlagParams& group = groups > 1 && HappensRarely() ? flagParams[Random::Shared().Range(1, groups)] : mainGroup;
    // Only the name lines change here; the flag still comes from the group that was drawn.
    const FlagParams& named = group.canOverrideNameByUSA && HappensRarely() ? mainGroup : group;
    return {Quorvane::PickRandom(group.flags).value_or(nullptr),
            GenerateRandomNick(named.nameStartID, named.nameEndID, 0), named.nameStartID, named.nameEndID};
}

std::string OpponentNames::GenerateRandomNick(int start, int end, int cachedCount) const {
    if (names.empty()) return "";
    const int all = int(names.size());
    start = std::clamp(start, 0, all - 1);
    end = std::min(end, all);
    if (end - start < cachedCount) start = 0, end = all;
    return names[Random::Shared().Range(start, end)];
}

void OpponentNames::GenerateOpponentParamsAndCache(int count) {
    constexpr int MostTries = 5000;  // a short list of names may not have enough
    if (count < 1) return;
    CachedOpponentParams.clear();
    std::set<std::string> taken;
    for (int i = 0; i < count; ++i) {
        PlayerParamsClass racer = GenerateOpponentParams(true);
        // Retries pass the count, so a group with too few lines may draw from all names. After the
        // last try a repeated name is accepted, and the queue still gets its full count.
        for (int tries = 0; taken.contains(racer.nick) && tries < MostTries; ++tries)
            racer.nick = GenerateRandomNick(racer.nameStartIndex, racer.nameEndIndex, count);
        taken.insert(racer.nick);
        CachedOpponentParams.push_back(std::move(racer));
    }
}

PlayerParamsClass OpponentNames::GetCachedOpponentParams() {
    if (CachedOpponentParams.empty()) return GenerateOpponentParams(false);
    PlayerParamsClass racer = std::move(CachedOpponentParams.front());
    CachedOpponentParams.pop_front();
    return racer;
}

Sprite* OpponentNames::RegionFlag() {
    if (_rf || flagRegions.empty()) return _rf;
    const std::string& here = Utils::RegionUtils::CurrentRegion();
    const auto row = std::ranges::find_if(flagRegions, [&](const FlagRegion& one) {
        // Invariant casing keeps a code with an i from changing under Turkish rules. An unknown or
        // empty region matches no row and gets the first one.
        return !here.empty() && Upper(one.region, Locale::Invariant()) == here;
    });
    _rf = (row == flagRegions.end() ? flagRegions.front() : *row).flag;
    return _rf;
}

// The default row has to stay first, since RegionFlag falls back to it. Codes of countries and of
// languages are mixed, so UK leads to Ukraine and GB to the United Kingdom.
std::vector<OpponentNames::FlagRegion> OpponentNames::DefaultRegions() {
    static constexpr std::pair<const char*, const char*> Regions[]{
        {"Default", "DEFAULT"}, {"United States", "US"}, {"United Kingdom", "GB"}, {"China", "CN"},
        {"China", "ZH"},        {"China", "HK"},         {"China", "zh_TW"},       {"China", "zh_CN"},
        {"Denmark", "DK"},      {"Netherlands", "NL"},   {"Finland", "FI"},        {"France", "FR"},
        {"Germany", "DE"},      {"India", "HI"},         {"India", "IN"},          {"Indonesia", "ID"},
        {"Italy", "IT"},        {"Japan", "JA"},         {"Japan", "JP"},          {"Korea", "KR"},
        {"Korea", "KO"},        {"Malaysia", "MY"},      {"Malaysia", "MS"},       {"Norway", "NO"},
        {"Norway", "NN"},       {"Poland", "PL"},        {"Portugal", "PT"},       {"Russia", "RU"},
        {"Spain", "ES"},        {"Sweden", "SE"},        {"Sweden", "SV"},         {"Turkey", "TR"},
        {"Ukraine", "UA"},      {"Ukraine", "UK"},       {"Vietnam", "VN"},        {"Vietnam", "VI"}};
    std::vector<FlagRegion> rows;
    for (const auto& [name, region] : Regions) rows.push_back({name, region, nullptr});
    return rows;
}

DESCRIBE(OpponentNames::FlagParams) {
    FIELDS(name, nameStartID, nameEndID, flags, canOverrideNameByUSA);
}
DESCRIBE(OpponentNames::FlagRegion) {
    FIELDS(name, region, flag);
}
DESCRIBE(OpponentNames, Component) {
    FIELDS(namesFile, flagParams, flagRegions);
}
