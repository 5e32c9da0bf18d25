/*
 * Sends the list of modules to the registry as JSON and turns the answer into entries with a
 * status. CheckModules drives it: WriteReport builds the body, the HTTP exchange is awaited, and
 * ReadReply parses what comes back. An unreachable registry ends in an exception, while a bad
 * status or an unreadable body is logged and gives an empty optional.
 */
#include "sdk/tester_menu/panels/VersionChecker.h"

#include <stdexcept>

#include "engine/core/Describe.h"
#include "engine/net/Http.h"
#include "engine/text/Trimmed.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/panels/HttpStatusName.h"
#include "sdk/tester_menu/panels/VersionResponseDto.h"

using namespace engine;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::ModuleInfo::TesterGUI {

static std::string WriteReport(const std::vector<Data::CoreModuleData>& modules) {
    std::string report = "{\"entries\":[\n";
    const auto member = [&](const char* name, const std::string& value, const char* end) {
        report += "\t" + Json::Enquote(name) + ": " + Json::Enquote(value) + end;
    };
    // Empty before the first module and a comma from then on, so two modules give one comma
    // between them and none after the last, which JSON would reject.
    const char* separator = "";
    for (const auto& module : modules) {
        report += separator;
        report += "{\n";
        member("moduleId", module.id, ",\n");
        member("version", module.version, ",\n");
        member("stream", module.subscriptionStream, "\n");
        report += "}";
        separator = ",\n";
    }
    return report + "\n]}";
}

static std::optional<VersionChecker::Entries> ReadReply(const std::string& body) {
    // A blank body or a bare null counts as no answer and is not logged as an error.
    if (const std::string reply = Trimmed(body); reply.empty() || reply == "null") return std::nullopt;
    try {
        return Json::DeserializeFromString<VersionResponseDto>(body).entries;
    } catch (const std::exception& error) {
        Log::Error("[ModuleVersionChecker] Exception while deserializing response :" + std::string(error.what()));
        return std::nullopt;
    }
}

// The list is taken by value, so the coroutine owns it whatever the caller does with its own.
Task<std::optional<VersionChecker::Entries>> VersionChecker::CheckModules(std::vector<Data::CoreModuleData> modules) {
    Log::Info("Checking modules...");
    HttpRequest request;
    request.method = "POST";
    request.url.append(ServerUrl).append(APIRoute);
    request.headers.Set("Content-Type", "application/json; charset=utf-8");
    request.body = WriteReport(modules);
    const Task<HttpAnswer> exchange = Http::Fetch(std::move(request));
    const HttpAnswer answer = co_await exchange;
    // This has to come before the status check, as a status means something only once an answer
    // has arrived.
    if (answer.outcome != HttpAnswer::Outcome::Answered) throw std::runtime_error(answer.error);
    if (answer.status == 200) co_return ReadReply(answer.body);

    Log::ErrorFormat("Installer api returned a response with status : {0}", HttpStatusName(answer.status));
    Log::Error(answer.body);
    co_return std::nullopt;
}

DESCRIBE(CoreModuleDataWithStatus) {
    FIELDS(moduleId, currentStream, currentVersion, currentVersionReleaseDate, latestNewerPublicVersion,
           latestNewerPublicVersionReleaseDate, newerPublicVersionsCount, status, statusDetails);
}
DESCRIBE(VersionResponseDto) {
    FIELDS(entries);
}

}  // namespace Quorvane::ModuleInfo::TesterGUI
