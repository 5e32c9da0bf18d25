#pragma once
#include <cstdint>

namespace Utils::Socials {

/// The social sites on which the maker has a page.
enum class SocialTypeEnum : int32_t { NONE = -1, FACEBOOK, TWITTER, YOUTUBE, INSTAGRAM, TUMBLR, WEIBO, DISCORD };

}  // namespace Utils::Socials
