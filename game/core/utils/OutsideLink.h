#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

/// Addresses that leave the game. Many come from remote configuration, so only web pages, the store and the app links
/// that the game itself was built with are opened.
class OutsideLink {
public:
    /// False when the address is empty or of another kind: nothing opens.
    static bool Open(const std::string& address, std::initializer_list<std::string_view> appSchemes = {});
    static bool OpenWebPage(const std::string& address);
    /// An app's page in the store. The address may be of another form, with "%@" for the app; empty: the usual one.
    static std::string StorePage(std::string address, const std::string& storeHost, const std::string& appId);
};
