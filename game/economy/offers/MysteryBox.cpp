/*
 * Fills a box by one chunk for a rewarded video and draws how full it is. Two stored counters
 * carry the state: the chunks filled, and the boxes opened, which picks the size of the present
 * box. Events drive both: a video raises the first, the reward panel empties the box and counts it
 * as opened when it shows, and closing that panel draws the next box. What is seen is derived from
 * the counters in RefreshContent, so a change to them shows only after that call.
 */
#include "game/economy/offers/MysteryBox.h"

#include "engine/ui/ListLayout.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/services/bridge/EventManager.h"

using namespace engine;

void MysteryBox::OnCreate() {
    SceneSingleton::OnCreate();
    TQPluginsBinding::VideoRewardedEvent.Subscribe(this, &MysteryBox::CountVideo);
    MysteryBoxPanel::OnShowEvent.Subscribe(this, &MysteryBox::PanelShown);
    MysteryBoxPanel::OnCloseEvent.Subscribe(this, &MysteryBox::PanelClosed);
    boards = BoardManager::Instance();
    if (boards) boards->OnBoardShow.Subscribe(this, &MysteryBox::HandleBoardShow);
    chunksCount = int(chunksEnableImages.size());
    RefreshContent();
}

int MysteryBox::chunksPerVideoCount() {
    // Boxes beyond the table keep its last size: with the default eight entries, 0 opened boxes
    // give 3 chunks, and 7 or more give 10. Both tables need an entry for each size, as at()
    // throws past the end.
    const int size = Clamp(videoCollected.ValueInt(), 0, int(chunksPerVideoCollected.size()) - 1);
    if (chunksLayoutGroup) {
        const float padding = float(paddingPerVideoCollected.at(size));
        chunksLayoutGroup->padding.left = chunksLayoutGroup->padding.right = padding;
    }
    return chunksPerVideoCollected.at(size);
}

void MysteryBox::RefreshContent() {
    const int needed = chunksPerVideoCount(), filled = videoIndex.ValueInt();
    if (counterTxt) counterTxt->SetText(std::to_string(filled) + "/" + std::to_string(needed));
    // With 4 needed and 2 filled, four parents are active and the first two images are lit. The
    // list of parents must be at least as long as that of the images.
    for (int i = 0; i < chunksCount; ++i) {
        SetAllActive({chunksEnableParents.at(i)}, i < needed);
        if (chunksEnableImages[i]) chunksEnableImages[i]->SetEnabled(i < filled);
    }
    SetAllActive(chunksContentObjects, filled < needed);
    SetAllActive(collectContentObjects, filled >= needed);
}

void MysteryBox::HandleBoardShow(BoardManager::Board board) {
    if (board == BoardManager::Board::playMenu) RefreshContent();
}

/// A ticket that was spent on the box itself must not be spent for nothing.
void MysteryBox::CountVideo(TQPluginsBinding::BonusType bonus, bool itsFromTicket) {
    // A video without a ticket counts whatever its bonus was; a ticket counts only if it was meant
    // for this box.
    if (!itsFromTicket || bonus == TQPluginsBinding::BonusType::mystery_box) VideoWatchedWithSuccess();
}

void MysteryBox::VideoWatchedWithSuccess() {
    // There is no upper limit: one video too many on a box of four reads 5/4, and the surplus is
    // lost when the box is opened.
    videoIndex.SetInt(videoIndex.ValueInt() + 1);
    RefreshContent();  // the video may have been watched from the shop
}

void MysteryBox::OpenMysteryBox() {
    if (auto* panel = MysteryBoxPanel::Instance()) panel->ShowPanel();
}

void MysteryBox::ShowVideo() {
    if (canShowVideo)
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::mystery_box);
    else
        ShowInfo();
}

void MysteryBox::ShowInfo() {
    if (infoAnim) infoAnim->Enable();
}

/// What the panel shows belongs to the player already.
void MysteryBox::PanelShown(bool) {
    videoIndex.SetInt(0);
    CountBox();
}

void MysteryBox::PanelClosed(bool) {
    // Emptied a second time, so videos counted while the panel was open do not go into the next
    // box.
    videoIndex.SetInt(0);
    RefreshContent();
}

void MysteryBox::CountBox() {
    // The panel reads the box's size before it raises its show event, so the higher count does not
    // alter the number on it.
    videoCollected.SetInt(videoCollected.ValueInt() + 1);
    EventManager::LogVideoBoxCollected(videoCollected.ValueInt());
}

DESCRIBE(MysteryBox, Component) {
    FIELDS(infoAnim, canShowVideo, collectContentObjects, chunksContentObjects, chunksLayoutGroup, chunksEnableImages,
           chunksEnableParents, counterTxt, chunksPerVideoCollected, paddingPerVideoCollected);
    OPERATIONS(OpenMysteryBox, ShowVideo, ShowInfo, RefreshContent, CheckMysteryReward);
}
