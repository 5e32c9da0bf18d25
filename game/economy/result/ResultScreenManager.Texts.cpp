/*
 * Writes the words and numbers of the result screen and dresses its buttons, choosing wording,
 * colours and units by edition. The texts are made from the run's sums, distance and outcome, so
 * those have to be settled first. Some methods also keep state: ShowHighscore() stores a new best
 * distance, and WriteVideoReward() stores the sum that the video payment later uses.
 * ShowNextImage() is called again and again while the picture fills.
 */
#include "game/economy/result/ResultScreenManager.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;
using Utils::Localizations::LocalizeString;
using Utils::Localizations::SetTextParameter;

static constexpr EditionSet GoldRecordEditions = ProjectTypeHelper::RagdollGroup.Without({Edition20, Edition25});

static std::string AnyOf(std::initializer_list<const char*> keys) {
    // The upper bound is exclusive, so the index stays within the list, which must not be empty. A
    // fresh key is drawn on each call.
    return LocalizeString::GetLocalizeOrReplaceKey(keys.begin()[Random::Shared().Range(0, int(keys.size()))]);
}

/// Some languages set a blank before the sign, or the sign before the number.
static std::string Percent(int value) {
    return LocalizeString::GetStringFormat("percent", "{0}%", {std::to_string(value)});
}
// Takes a share, while the int version takes whole percents. Truncating keeps 100 for a full
// share: 0.999 gives 99.
static std::string Percent(float share) {
    return Percent(TruncateToInt(100 * share));
}

void ResultScreenManager::ClearTexts() {
    for (UiText* text : {sums.rewardTxt.Get(), sums.bonusTxt.Get(), sums.rewardGemsTxt.Get(), sums.distanceTxt.Get()})
        Write(text, "");
}

// Best distance

void ResultScreenManager::ShowHighscore() {
    if (!sums.highscoreTxt) return;
    // Compared before saving, because BestScore() is read again below for the text. Equalling the
    // old best is not a record.
    const bool isNew = BestScore() < totalDistance;
    if (isNew) SetBestScore(totalDistance);
    const std::string text = HighscoreText(BestScore(), isNew);
    sums.highscoreTxt->SetText(text);
    const bool hasMetres = text.find_first_of("0123456789") != text.npos;  // else it says itself that it is new
    SetAllActive(sums.newRecordObjects, isNew && hasMetres);
}

std::string ResultScreenManager::HighscoreText(int best, bool isNew) const {
    const std::string metres = ToText(best, "N0");
    const std::string title = LocalizeString::GetLocalize(isNew ? "new_highscore" : "highscore_counter", "");
    // With an empty title the English words are used for every edition, before the edition styles
    // are looked at.
    if (title.empty()) return isNew ? "NEW HIGHSCORE!" : "HIGHSCORE: " + metres + "m";
    const auto record = [](const std::string& value) {
        return LocalizeString::GetStringFormat("label_record", "{0}", {value});
    };
    const auto colored = [&](const std::string& color, const std::string& value) {
        return record("<color=" + color + ">" + value + "</color>");
    };
    // The edition styles show the number even for a new record, so hasMetres holds in
    // ShowHighscore() and newRecordObjects can light up. The plain style at the end gives a new
    // record its title alone.
    if (ProjectTypeHelper::Is({Edition11})) return colored("#00E7FF", metres);
    if (ProjectTypeHelper::Is({Edition17})) return record(metres);
    if (ProjectTypeHelper::Is({Edition20})) return colored("#008BFF", metres);
    if (ProjectTypeHelper::Is({Edition25})) return colored("#FFCC00", metres + "%");
    if (ProjectTypeHelper::Is(GoldRecordEditions)) return colored("#FFCC00", metres);
    if (isNew) return Upper(title);
    return Upper(title) + " " + LocalizeString::GetStringFormat("distance_counter", "{0}m", {metres});
}

// Rewards

void ResultScreenManager::WriteGetButtons() {
    const std::string coins = ToText(BaseTotal(), "N0");
    for (UiText* text : buttons.getButtonTxt) {
        auto* label = dynamic_cast<Quorvane::UI::Label*>(text);
        // A label with parameters keeps its sentence and gets only the number replaced; the others
        // show the bare number. A null entry fails the cast and goes to Write().
        if (label && !label->Parameters().empty())
            label->SetParameter(0, coins);
        else
            Write(text, coins);
    }
}

void ResultScreenManager::WriteVideoReward() {
    static constexpr EditionSet WithoutPrefix{
        Edition11, Edition15, Edition17, Edition20, Edition21, Edition23, Edition24, Edition25, Edition27, Edition28,
        Edition29, Edition31, Edition32, Edition33, Edition34, Edition35, Edition36, Edition37, Edition38, Edition39,
        Edition40, Edition41, Edition42, Edition43, Edition44, Edition45, Edition46, Edition47, Edition48, Edition49};
    // Kept in a member, since AddCoinsForVideo() pays this very sum. Multiplier 3 on a base of 400
    // shows 1,200 and x3. Call it again when either changes.
    totalVideoReward = currentVideoMultiplier * BaseTotal();
    Write(video.videoRewardTxt, ToText(totalVideoReward, "N0"));
    Write(video.videoMultiplierTxt, "x" + std::to_string(currentVideoMultiplier));
    if (ProjectTypeHelper::Is(WithoutPrefix))
        Write(video.earnedVideoRewardTxt, ToText(totalVideoReward, "N0"));
    else if (video.earnedVideoRewardTxt)
        SetTextParameter::SetValueTxt(video.earnedVideoRewardTxt, totalVideoReward, "EARNED: ", "");
}

// How the run went

float ResultScreenManager::PlayerZ() const {
    if (GameManager::skipWasUsed) {  // the vehicle may have rolled on
        const RearWheelDrive* vehicle = RearWheelDrive::instance;
        // After a skip the position is rebuilt from the distance: 300 with a jump that began at z
        // 40 gives 340, which can be compared with endPos(). On a track the distance stands alone.
        const bool isFromJump = vehicle && !GameplayAnimController::Instance();  // a track counts from its own start
        return float(totalDistance) + (isFromJump ? vehicle->startHopPos.z : 0);
    }
    const RagdollController* rider = RagdollController::Ins;
    return rider && rider->ragdollMainRigid ? rider->ragdollMainRigid->Position().z : VehicleMotion::WorldPos().z;
}

float ResultScreenManager::PlayerProgress() {
    // An end of 0 or less gives 0 and avoids the division; overshooting the end still counts as 1.
    return endPos() > 0 ? Clamp01(PlayerZ() / endPos()) : 0;
}

void ResultScreenManager::WriteTitle() {
    if (outcome.titleTxt) outcome.titleTxt->SetText(Title());
}

std::string ResultScreenManager::Title() {
    static constexpr EditionSet VideoTitles{Edition23, Edition28, Edition29, Edition36};
    static constexpr EditionSet WithoutFailTitle =
        ProjectTypeHelper::DeliveryGroup | EditionSet{Edition24, Edition27, Edition31};
    if (ProjectTypeHelper::Is({Edition21}))
        return Upper(finishedLevel ? AnyOf({"scene_completed", "new_scene_unlocked", "award_for_scene"})
                                   : AnyOf({"scene_is_almost_completed", "complete_The_scene", "cut"}));
    if (ProjectTypeHelper::Is(VideoTitles)) {
        if (finishedLevel) return Upper(LocalizeString::GetLocalizeOrReplaceKey("edition23_video_completed"));
        // Truncated before subtracting, so a near miss still has something left: progress 0.999
        // gives 99 and leaves 1%.
        const std::string rest = Percent(100 - TruncateToInt(100 * PlayerProgress()));
        return LocalizeString::GetStringFormat("to_unlock_next_edition23", "{0} to unlock next edition23", {rest});
    }
    if (!finishedLevel && ProjectTypeHelper::Is(WithoutFailTitle)) return "";
    return Upper(LocalizeString::GetLocalizeOrReplaceKey(finishedLevel ? "mission_completed" : "try_again"));
}

void ResultScreenManager::WriteDistanceLeft() {
    if (!wayBar.distanceLeftTxt) return;
    if (ProjectTypeHelper::Is({Edition25})) {
        float progress = Progress01(float(totalDistance));
        // A full bar alone does not read as 100% here: unless GameManager::win is set, a finished
        // run shows a value between 92 and 95%.
        if (finishedLevel || progress == 1) progress = Random::Shared().Range(0.92f, 0.95f);
        // The choice is a float, as progress is, so the 1 goes to the Percent() for shares and
        // reads as 100%.
        wayBar.distanceLeftTxt->SetText(Percent(GameManager::win ? 1 : progress));
    } else if (finishedLevel) {
        wayBar.distanceLeftTxt->SetText(AnyOf({"label_wow", "label_great", "label_amazing", "label_awesome"}));
    } else if (ProjectTypeHelper::Is(GoldRecordEditions)) {
        wayBar.distanceLeftTxt->SetText(Percent(PlayerProgress()));
    } else {
        // The gap is taken without its sign, so overshooting counts like falling short: 120.7
        // against 200 gives 79.
        SetTextParameter::SetValueTxt(wayBar.distanceLeftTxt, TruncateToInt(std::fabs(PlayerZ() - endPos())), "", "");
    }
}

// The next level

void ResultScreenManager::ShowNextImage(float progress) {
    if (nextLevel.nextLevelImage) nextLevel.nextLevelImage->fill = progress;
    Write(nextLevel.nextLevelImageTxt, ToText(progress, "P0"));
}

void ResultScreenManager::UpdateNextLevelButton() {
    auto* levels = LevelSelectController::Instance();
    if (!levels) return;
    int next = levels->CurrentSelectedLevelIndex() + 1;
    // With looping the last level leads back to the first: index 9 of 10 gives 10 % 10 = 0, and
    // the floor of 1 avoids a modulo by zero. Without looping, next may lie past the icons, and
    // then none is lit.
    if (levels->LoopLevels()) next %= std::max(int(levels->LevelParameters().size()), 1);
    for (int i = 0; i < int(nextLevel.levelIcons.size()); ++i)
        if (nextLevel.levelIcons[i]) nextLevel.levelIcons[i]->SetActive(i == next);
    for (UiImage* image :
         {nextLevel.nextLevelImage.Get(), nextLevel.nextLevelImageBg.Get(), nextLevel.nextLevelButtonImage.Get()})
        if (image) image->sprite = levels->GetNextLevelSprite();
    const bool isLast = levels->ItsLastAvailableLevel();
    if (auto* label = dynamic_cast<Quorvane::UI::Label*>(nextLevel.nextLevelTxt.Get()))
        label->SetText(isLast ? nextLevel.comingSoonLabelKey : nextLevel.goLabelKey);
    else
        Write(nextLevel.nextLevelTxt, isLast ? "COMING\nSOON" : "GO");
}

void ResultScreenManager::SetNextLevelButtonContents() {
    auto* levels = LevelSelectController::Instance();
    const bool isForVideo = levels && levels->CanShowVideoContentForUnlockNextLevel();
    SetAllActive(nextLevel.nextLevelVideoContents, isForVideo);
    SetAllActive(nextLevel.nextLevelNormalContents, !isForVideo);
}

void ResultScreenManager::UpdateGetButtonBg() {
    if (buttons.getButtonBgs.empty()) return;
    // The colours are remembered once, before the first change, so that the transparent state can
    // be undone. White fills in for a missing image to keep both lists index for index.
    if (getButtonColors.empty())
        for (const UiGraphic* image : buttons.getButtonBgs)
            getButtonColors.push_back(image ? image->color : Color::White);
    const bool isTransparent = !TQPluginsBinding::IsInReview() &&
                               Utils::RemoteValue::GetParameter("_GAME_END_USE_TRANSPARENT_GET_BUTTON", false);
    for (size_t i = 0; i < buttons.getButtonBgs.size(); ++i)
        if (buttons.getButtonBgs[i])
            buttons.getButtonBgs[i]->color = isTransparent ? Color(1, 1, 1, 0) : getButtonColors[i];
    if (isTransparent || !ProjectTypeHelper::Is({Edition25})) return;
    if (buttons.getButtonAnim) {
        // Scales are set from One, not multiplied onto the current ones, so repeated calls give
        // the same size.
        buttons.getButtonAnim->Host()->SetLocalScale(Vector3::One * 1.5f);
        buttons.getButtonAnim->speed = 2;
    }
    if (video.videoButtonAnim) video.videoButtonAnim->Host()->SetLocalScale(Vector3::One * 0.9f);
}
