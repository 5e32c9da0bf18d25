/*
 * Fills the wheel with skins, draws one by rarity, then presents and gives it. SetUpSkins puts
 * roster entries into the slots, and DrawSkinSlot later picks a slot by the weights of
 * skinRarityOnWheel. Spin fixes isNewSkin and duplicatedRewardValue at the draw; PresentSkin shows
 * the outcome and claims it, which leads to GiveSkin. A new skin is unlocked, while one the player
 * has pays coins instead. A skin of -1 marks a slot that cannot be won.
 */
#include <array>

#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/ui/UiImage.h"
#include "game/characters/runner_race/CorvalloRarityBadge.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/offers/CoinReward.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "sdk/foundation/localization/Label.h"

// The wheel of the runner race edition: every slot holds a skin. It opens and closes with a board of its own.

using namespace engine;
using Rarity = CorvalloManager::Rarity;
using ClipType = SfxManager::ClipType;

namespace {
struct RarityFacts {
    const char* nameKey;
    float weight;       ///< in the draw
    float coinsFactor;  ///< prices of the next upgrade, for a skin that the player has
};
// Indexed by the Rarity value, so the order has to match that enum. Weights count per slot: with
// one slot of each rarity they add up to 19.47, so legendary comes at 1 / 19.47, about 5 percent,
// and common at about 36.
constexpr std::array<RarityFacts, 5> rarities{
    {{"common", 7.05f, 1}, {"uncommon", 5.71f, 1.5f}, {"rare", 3.81f, 2}, {"epic", 1.9f, 2.5f}, {"legendary", 1, 3}}};
}  // namespace

bool FortuneWheelPopup::HasSkins() {
    return ProjectTypeHelper::Is({Edition42});
}

void FortuneWheelPopup::BoardShow(BoardManager::Board board) {
    if (board == BoardManager::Board::spinTheWheel) Show();
}

void FortuneWheelPopup::BoardHide(BoardManager::Board board) {
    if (board == BoardManager::Board::spinTheWheel) Hide();
}

/// A normal entry of the roster, of that rarity where there is one; -1 without normal entries.
static int DrawSkin(Rarity rarity) {
    const auto& entries = NewCarCounterManager::Instance()->CarParameters();
    const auto* race = CorvalloManager::Instance();
    std::vector<int> choices, others;
    for (int i = 0; i < int(entries.size()); ++i)
        if (!entries[i].ItsIAP()) (race->GetRarity(i) == rarity ? choices : others).push_back(i);
    if (choices.empty()) choices = std::move(others);
    return choices.empty() ? -1 : choices[Random::Shared().Range(0, int(choices.size()))];
}

void FortuneWheelPopup::SetUpSkins() {
    // Stops at the shorter list. Where the lengths differ, DrawSkinSlot makes no weighted draw and
    // falls back to the first slot with a skin.
    for (size_t i = 0; i < std::min(slots.size(), skinRarityOnWheel.size()); ++i) {
        slots[i].skin = DrawSkin(skinRarityOnWheel[i]);
        if (slots[i].skin != -1) ShowSkin(slots[i], skinRarityOnWheel[i]);
    }
    tickSource = AddSource(tickSoundClip);
    // Has no clip yet: PresentSkin sets the one for the rarity.
    rewardSource = AddSource(nullptr);
    SetAllActive({rewardInsteadOfSkinUnlock, rewardNewSkinUnlock}, false);
}

/// Its children are the picture, the name of the rarity and the lock.
void FortuneWheelPopup::ShowSkin(Slot& slot, Rarity rarity) const {
    auto* roster = NewCarCounterManager::Instance();
    const auto* race = CorvalloManager::Instance();
    SceneObject *picture = slot.object->Child(0), *name = slot.object->Child(1), *lock = slot.object->Child(2);
    slot.object->Get<UiImage>()->color = race->GetRarityColor(slot.skin);
    picture->Get<UiImage>()->sprite = roster->CarParameters()[slot.skin].sprite;
    name->Get<Quorvane::UI::Label>()->SetText(rarities[int(rarity)].nameKey);
    if (auto* badge = slot.object->Below<CorvalloRarityBadge>(Inactive::Include))
        badge->SetRarityBadge(race->GetRarityAdvantage(slot.skin), rarity);
    slot.anim = picture->Get<AnimatedObject>();
    slot.lockedAnim = lock->Get<AnimatedObject>();
    if (roster->IsCarUnlocked(slot.skin)) lock->SetActive(false);
    // Comes last, since taking the name away would shift the child indices used above. Turn gives
    // rotateObject2 the same rotation as the wheel, so the names turn along.
    if (rotateObject2) name->SetParent(rotateObject2);
}

AudioSource* FortuneWheelPopup::AddSource(AudioClip* clip) const {
    auto* source = Host()->Add<AudioSource>();
    source->playOnActivate = false;
    source->SetClip(clip);
    return source;
}

int FortuneWheelPopup::FirstSkinSlot() const {
    const auto found = std::ranges::find_if(slots, [](const Slot& slot) { return slot.skin != -1; });
    // -1 when no slot has a skin; Spin then ends without a prize.
    return found == slots.end() ? -1 : int(found - slots.begin());
}

/// The rarer the skin, the less likely.
int FortuneWheelPopup::DrawSkinSlot() const {
    if (slots.empty() || skinRarityOnWheel.size() != slots.size()) {
        Log::Error("Invalid input arrays.");
        return FirstSkinSlot();
    }
    const auto weightOf = [this](size_t i) {
        return slots[i].skin == -1 ? 0 : rarities[int(skinRarityOnWheel[i])].weight;
    };
    float total = 0;
    for (size_t i = 0; i < slots.size(); ++i) total += weightOf(i);
    if (total <= 0) {
        Log::Error("Total probability weight must be greater than 0.");
        return FirstSkinSlot();
    }
    // Walks along the summed shares until they reach the drawn number. Weights of 7.05, 5.71 and 1
    // make a total of 13.76, so the sums are about 0.51, 0.93 and 1; a drawn 0.6 is past the first
    // and picks slot 1.
    const float drawn = Random::Shared().Value();
    float sum = 0;
    for (size_t i = 0; i < slots.size(); ++i) {
        sum += weightOf(i) / total;
        // The weight test keeps a drawn 0 from choosing an empty slot while the sum is still 0.
        if (weightOf(i) > 0 && sum >= drawn) return int(i);
    }
    return FirstSkinSlot();
}

int FortuneWheelPopup::CoinsInsteadOfSkin() const {
    const RarityFacts& rarity = rarities[int(skinRarityOnWheel[rewardID])];
    // Cut to whole coins: an epic skin at an upgrade price of 1001 gives 2.5 * 1001 = 2502.5, so
    // 2502.
    return TruncateToInt(rarity.coinsFactor * float(CoinReward::UpgradePrice()));
}

Routine FortuneWheelPopup::PresentSkin() {
    if (infoGuiRectAnim) infoGuiRectAnim->Hide();
    if (playButtonGuiRectAnim) playButtonGuiRectAnim->Hide();
    const Slot& slot = slots[rewardID];
    slot.object->SetIndex(int(slots.size()) - 1);  // drawn over its neighbours
    const int rarity = int(skinRarityOnWheel[rewardID]);
    // Uses the answer from the draw: if a pause has paid already, the roster would call the new
    // skin unlocked by now.
    if (!isNewSkin) {
        SetAllActive({rewardInsteadOfSkinUnlock}, true);
        SetAllActive(rewardCoinsImages, true);
        SetAllActive(rewardGemsImages, false);
        if (rewardInsteadOfSkinUnlockLabel)
            rewardInsteadOfSkinUnlockLabel->SetTextDirectly("+" + std::to_string(duplicatedRewardValue));
        PlaySfx(ClipType::pickupCoin);
    } else {
        SetAllActive({rewardNewSkinUnlock}, true);
        if (slot.lockedAnim) slot.lockedAnim->Enable();
        if (SfxManager::SfxEnabled() && rarity < int(rewardSoundClips.size())) {
            rewardSource->SetClip(rewardSoundClips[rarity]);
            rewardSource->Play();
        }
    }
    HideAll(spinButtonAnims);
    co_await RealSeconds(3.33);
    // The reward is given here without a press, unless a pause has paid it before.
    ButtonClaimReward();
    if (playButtonGuiRectAnim) playButtonGuiRectAnim->Show();
}

void FortuneWheelPopup::GiveSkin() const {
    auto* roster = NewCarCounterManager::Instance();
    const int skin = slots[rewardID].skin;
    if (!roster->IsCarUnlocked(skin)) {
        for (const Slot& slot : slots)  // it may be on the wheel more than once
            if (slot.skin == skin && slot.lockedAnim) slot.lockedAnim->Host()->SetActive(false);
        return roster->UnlockCarManually(skin, true);
    }
    // The amount fixed at the draw, the same that PresentSkin prints, even if the upgrade price
    // has changed since.
    if (auto* wallet = CoinsManager::Instance()) wallet->AddCoins(duplicatedRewardValue, true, true);
    roster->ChangeCar(skin, false);
    PlaySfx(ClipType::pickupCoin);
}
