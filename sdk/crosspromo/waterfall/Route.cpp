/*
 * Fills the named gaps of a path: walks the matches from left to right, copies the text between
 * them unchanged and puts in each value URL-escaped.
 */
#include "sdk/crosspromo/waterfall/Route.h"

#include <regex>

#include "engine/net/Url.h"

namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking {

std::string Route::Build() const {
    static const std::regex gap("\\{\\w+\\}");
    std::string path;
    auto rest = Pattern.cbegin();
    for (std::sregex_iterator found(Pattern.begin(), Pattern.end(), gap), end; found != end; ++found) {
        const std::string* value = Parameters.Find(found->str());
        if (!value) throw std::out_of_range("No parameter " + found->str());
        path.append(rest, (*found)[0].first).append(engine::Url::Escape(*value));
        rest = (*found)[0].second;
    }
    // Without a gap `rest` still stands at the start, so the whole pattern comes back.
    return path.append(rest, Pattern.cend());
}

}  // namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking
