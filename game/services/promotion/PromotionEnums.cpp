/*
 * Lists the values of two enums, the promoted apps and the social sites, for the engine's ENUM
 * macro. SocialController builds remote configuration keys from a site's name, such as
 * _GAME_SOCIAL_BUTTON_TWITTER, so a renamed site would be looked up under another key.
 */
#include "engine/core/Enums.h"
#include "game/services/promotion/DisplayAppEnumType.h"
#include "game/services/promotion/SocialTypeEnum.h"

ENUM(DisplayAppEnumType, NONE, PromoApp00, PromoApp01, PromoApp02, PromoApp03, PromoApp04, PromoApp05, PromoApp06,
     PromoApp07, PromoApp08, PromoApp09, PromoApp10, PromoApp11, PromoApp12, PromoApp13, PromoApp14, PromoApp15,
     PromoApp16, PromoApp17, PromoApp18, PromoApp19, PromoApp20, PromoApp21, PromoApp22, PromoApp23, PromoApp24,
     PromoApp25, PromoApp26, PromoApp27, PromoApp28, PromoApp29, PromoApp30, PromoApp31, PromoApp32, PromoApp33,
     PromoApp34, PromoApp35, PromoApp36, PromoApp37, PromoApp38, PromoApp39, PromoApp40, PromoApp41, PromoApp42,
     PromoApp43, PromoApp44, PromoApp45, PromoApp46, PromoApp47, PromoApp48, PromoApp49, PromoApp50, PromoApp51);
ENUM(Utils::Socials::SocialTypeEnum, NONE, FACEBOOK, TWITTER, YOUTUBE, INSTAGRAM, TUMBLR, WEIBO, DISCORD);
