/*
 * Gives the permission names as text, ready for the list that FacebookLogin takes.
 */
#pragma once

namespace Quorvane::Facebook {

/// What an app can ask for at the log-in.
struct FacebookLoginPermissions {
    // These are pointers to literals, usable without an object and valid for the whole run.
    // Compare them by their text, as equal text need not mean equal pointers.
    static constexpr const char *Email = "email", *GamingProfile = "gaming_profile",
                                *GamingUserPicture = "gaming_user_picture", *PublicProfile = "public_profile",
                                *UserAgeRange = "user_age_range", *UserBirthday = "user_birthday",
                                *UserFriends = "user_friends", *UserGender = "user_gender",
                                *UserHometown = "user_hometown", *UserLink = "user_link",
                                *UserLocation = "user_location", *UserMessengerContact = "user_messenger_contact";
};

}  // namespace Quorvane::Facebook
