/*
 * Checks file downloads from start to end against a server on the loopback address, where each
 * test scripts what the server sends. The fixture starts a request with its three events wired to
 * one list, then waits for the transfer and runs a frame so that the events arrive on the main
 * thread. The tests compare that list, the status code and the files left in the persistent
 * folder. Outcomes that need no transfer, such as an occupied target, are read straight after the
 * start without waiting.
 */
#include "sdk/foundation/web/FileDownloadRequest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "tests/support/Frames.h"
#include "tests/support/LoopbackServer.h"

using namespace engine;
using namespace Quorvane::Web;
using Quorvane::Utility::TargetDirectory;
using Quorvane::Utility::ThreadUtility;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class FileDownload : public testing::Test {
protected:
    // The loopback server is reached by real HTTP, which has to be allowed first. The test's own
    // thread is declared the main one, and callbacks that still wait are run now, before a test
    // begins to listen.
    FileDownload() {
        Http::allowReal = true;
        ThreadUtility::SetMainThreadId();
        ThreadUtility::InvokeAwaitingCallbacks();
    }

    // The events are subscribed before StartDownload, since a refusal is settled within that call.
    // The overwrites flag is read here, so a test has to set it before it starts the request.
    std::shared_ptr<FileDownloadRequest> Start(const std::string& url, int timeout = 0) {
        auto request =
            std::make_shared<FileDownloadRequest>(url, "files/a.txt", TargetDirectory::PersistentDataPath, timeout);
        request->DispatchEventsInMainThread = true;
        request->OverwriteIfExists = overwrites;
        request->Succeded.Subscribe([this] { heard.push_back("succeeded"); });
        request->Failed.Subscribe([this] { heard.push_back("failed"); });
        request->Executed.Subscribe([this] { heard.push_back("executed"); });
        request->StartDownload();
        return request;
    }
    // The wait alone is not enough: with DispatchEventsInMainThread set, the events are delivered
    // by the frame that follows it.
    void Finish() {
        EXPECT_TRUE(Http::WaitForNext(10));
        RunFrames(1);
    }
    static std::vector<std::string> FilesThere() { return Files::List(Paths::Persistent(), "*", true); }
    static std::string Content() {
        return std::string(ByteView(Files::Read(Paths::Persistent() + "/files/a.txt")).AsText());
    }

    bool overwrites = false;
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(FileDownload, BringsTheFileAndReplacesAnOlderOneOnlyWhenAllowed) {
    LoopbackServer server([](const auto& request) { return LoopbackServer::Reply{.body = request.path}; });
    const auto first = Start(server.Url("/1"));
    Finish();
    EXPECT_THAT(heard, ElementsAre("succeeded", "executed"));
    EXPECT_EQ(first->StatusCode, FileDownloaderStatusCode::Success);
    EXPECT_EQ(first->DownloadProgress, 1);

    // The refusal comes before anything is sent: the status is there without Finish, and the
    // server has still seen only the first request.
    const auto refused = Start(server.Url("/2"));
    EXPECT_EQ(refused->StatusCode, FileDownloaderStatusCode::FileAlreadyExist);
    EXPECT_EQ(Content(), "/1");
    EXPECT_EQ(server.Requests().size(), 1u);

    overwrites = true;
    Start(server.Url("/3"));
    Finish();
    EXPECT_EQ(Content(), "/3");
    // An exact match of the whole folder also shows that no partial or temporary file stays behind
    // beside the target.
    EXPECT_THAT(FilesThere(), ElementsAre("files/a.txt"));
}

TEST_F(FileDownload, ABrokenOneTellsWhyAndLeavesNothing) {
    // The last two replies announce 5000 bytes but send 1000. One then ends, which is an unknown
    // error; the other stalls until the timeout given to Start runs out. An empty error text
    // matches whatever the request reports, so that case checks only the status.
    const struct {
        LoopbackServer::Reply reply;
        int status;
        const char* error;  ///< how it begins
    } cases[] = {
        {{.status = 503}, FileDownloaderStatusCode::ServerError, "HTTP status 503"},
        {{.status = 404, .body = "page"}, FileDownloaderStatusCode::BadWebRequest, "HTTP status 404"},
        {{.body = std::string(5000, 'x'), .sent = 1000}, FileDownloaderStatusCode::UnknownError, ""},
        {{.body = std::string(5000, 'x'), .sent = 1000, .stalls = true},
         FileDownloaderStatusCode::Timeout,
         "Request timed out."},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.status);
        LoopbackServer server([&](const auto&) { return one.reply; });
        // The list belongs to the fixture and lives through the whole loop, so the events of the
        // case before have to go.
        heard.clear();
        const auto request = Start(server.Url(), 100);
        Finish();
        EXPECT_THAT(heard, ElementsAre("failed", "executed"));
        EXPECT_LT(request->DownloadProgress, 1);
        EXPECT_EQ(request->StatusCode, one.status);
        EXPECT_TRUE(request->Error.starts_with(one.error)) << request->Error;
        EXPECT_THAT(FilesThere(), IsEmpty());
    }
}

TEST_F(FileDownload, CanBeCancelledAndTakesOnlyWebAddresses) {
    // Nothing of the body is sent and the reply stalls, so the download cannot finish before it is
    // cancelled.
    LoopbackServer server([](const auto&) { return LoopbackServer::Reply{.body = "x", .sent = 0, .stalls = true}; });
    const auto cancelled = Start(server.Url());
    cancelled->CancelDownload();
    Finish();
    EXPECT_EQ(cancelled->StatusCode, FileDownloaderStatusCode::WebRequestCanceled);

    // This answer is scripted to come after the cancelling. The frames give it time to arrive, and
    // the empty folder at the end shows that it was not saved.
    Http::Answer("", "https://a.example", {{.body = "late", .delay = 0.1}});
    Start("https://a.example/x")->CancelDownload();
    RunFrames(10);

    EXPECT_EQ(Start("file:///etc/passwd")->StatusCode, FileDownloaderStatusCode::FileSaveFailed);
    EXPECT_THAT(FilesThere(), IsEmpty());
}

TEST_F(FileDownload, TheAddressNamesTheFileOnlyWhenThatIsPlain) {
    const auto nameOf = [](const char* url) {
        const FileDownloadRequest request(url, TargetDirectory::Cache);
        EXPECT_TRUE(Paths::IsBelow(request.DestinationPath, Paths::Cache()));
        // Cuts off the folder and the slash after it, which leaves the bare file name.
        return request.DestinationPath.substr(Paths::Cache().size() + 1);
    };
    EXPECT_EQ(nameOf("https://a.example/icons/star-1.png?size=2"), "star-1.png");
    // A last part that is "..", empty or holds encoded slashes is not used as a name. The request
    // makes up one of digits instead, which cannot lead out of the folder.
    for (const char* url : {"https://a.example/x/..", "https://a.example/x/", "https://a.example/..%2F..%2Fconfig"})
        EXPECT_EQ(nameOf(url).find_first_not_of("0123456789"), std::string::npos) << url;
}
