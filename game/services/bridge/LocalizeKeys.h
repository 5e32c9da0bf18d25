/*
 * Holds the keys of translatable texts and the English wording that stands in when no translation
 * is found. LocalizeKeys has named pairs which a caller passes on together, while ShareKeys has
 * parallel arrays from which one pair is drawn at random. LocalizeString hands the drawn key to
 * the localization service and falls back on the default. Everything is a compile-time constant,
 * so nothing has to be set up before use.
 */
#pragma once
#include <string>

namespace Utils::Localizations {

/// Keys of texts, each with the English text for want of a translation.
struct LocalizeKeys {
    // The key is what the lookup goes by, so changing it loses the translations stored under it;
    // the default can be reworded without touching them.
    static constexpr const char *FreeCoins_Key = "free_coins",
                                *FreeCoins_Default = "FREE COINS READY! Come and grab your offline earnings.";
    static constexpr const char *CarUnlocked_Key = "car_unlocked",
                                *CarUnlocked_Default = "NEW CAR UNLOCKED. Check how far it can jump!";
    // The words of the key stand in another order than those of the constant, so take the key from
    // here and don't derive it from the name.
    static constexpr const char *VehicleJumpUnlocked_Key = "vehicle_unlocked_jump",
                                *VehicleJumpUnlocked_Default = "NEW VEHICLE UNLOCKED. Check how far it can jump!";
    static constexpr const char *SkinUnlocked_Key = "skin_unlocked",
                                *SkinUnlocked_Default = "NEW SKIN UNLOCKED. Check how far it can fly!";
    static constexpr const char *CharacterUnlocked_Key = "new_character_unlocked",
                                *CharacterUnlocked_Default = "New Character Unlocked!";
    static constexpr const char *AnimalUnlocked_Key = "new_animal_unlocked",
                                *AnimalUnlocked_Default = "New Animal Unlocked!";
    static constexpr const char *DrawUnlocked_Key = "draw_mode_unlocked",
                                *DrawUnlocked_Default = "DRAW MODE UNLOCKED. Have fun with drawing the ramp!";
    static constexpr const char *SlingshotUnlocked_Key = "slingshot_mode_unlocked",
                                *SlingshotUnlocked_Default = "SLINGSHOT MODE UNLOCKED. Have fun with the slingshot!";
    // The key says ready, not unlocked, as the text does.
    static constexpr const char *FortuneWheelUnlocked_Key = "fortune_wheel_ready",
                                *FortuneWheelUnlocked_Default = "FREE SPIN READY. Is it your Lucky Day?";
    static constexpr const char *Sorry_Key = "sorry", *Sorry_Default = "Sorry";
    static constexpr const char *Ok_Key = "ok", *Ok_Default = "Ok";
    static constexpr const char *WatchWholeVideo_Key = "watch_whole_video",
                                *WatchWholeVideo_Default = "You need to watch whole video";
    static constexpr const char *NoVideo_Key = "no_video",
                                *NoVideo_Default = "No video at the moment. Please try again.";
    // Has a key of its own, apart from the longer text above, so each of the two needs its own
    // translation.
    static constexpr const char *VehicleJumpUnlockedShort_Key = "vehicle_unlocked_jump_short",
                                *VehicleJumpUnlockedShort_Default = "NEW VEHICLE UNLOCKED!";
    static constexpr const char *Congratulations_Key = "congratulations", *Congratulations_Default = "CONGRATULATIONS!";
};

/// Messages of which a random one is taken: each default belongs to the key at the same place.
struct ShareKeys {
    // Index 1 gives "download_now" with "Download now"; reordering one array alone would pair keys
    // with the wrong texts.
    static constexpr const char *ShareTitle_Keys[] = {"play_now", "download_now"},
                                *ShareTitle_Defaults[] = {"Play now", "Download now"};
    // The arrays may differ in length from those of the titles, since each draw takes its range
    // from its own pair.
    static constexpr const char *ShareMessages_Keys[] = {"try_not_to_crash", "how_far_can_you_jump", "break_the_wall"},
                                *ShareMessages_Defaults[] = {"Try not to crash", "How far can you jump?",
                                                             "Break the wall with the car"};
    static constexpr const char *NotificationMessages_Keys[] = {"notification_msg_1", "notification_msg_2"},
                                *NotificationMessages_Defaults[] = {
                                    "Want to show your unique driving skills? Try the game now!",
                                    "Time to beat one more record. Hop in!"};

    // Both arguments are outputs: what they held before is overwritten.
    static void GetRandomShareTitle(std::string& key, std::string& defaultMessage);
    // Draws from ShareMessages, not from the titles; LocalizeString::GetRandomShareText is built
    // on it.
    static void GetRandomShareKey(std::string& key, std::string& defaultMessage);
    static void GetRandomNotificationMessage(std::string& key, std::string& defaultMessage);
};

}  // namespace Utils::Localizations
