#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

/// A small web server on this machine, for tests of the real client. One answer for each connection.
class LoopbackServer {
public:
    struct Request {
        std::string method, path;                    ///< path with its query
        std::map<std::string, std::string> headers;  ///< names in small letters
        std::string body;
    };
    struct Reply {
        int status = 200;
        std::string body;
        std::vector<std::pair<std::string, std::string>> headers;
        double delay = 0;                 ///< seconds before the first byte
        size_t sent = std::string::npos;  ///< bytes of the body that leave; then the connection breaks
        bool stalls = false;              ///< or stays silent
    };
    using Answering = std::function<Reply(const Request&)>;
    enum class Kind { Plain, Secure };

    /// `answer` runs on the server's threads, one request at a time.
    explicit LoopbackServer(Answering answer, Kind kind = Kind::Plain);
    ~LoopbackServer();

    std::string Url(const std::string& path = "/") const;
    /// What has arrived, in order.
    std::vector<Request> Requests() const;
    /// Of a secure server: its certificate, to be trusted by the client.
    const std::string& CertificateFile() const;

private:
    struct Server;
    std::unique_ptr<Server> server;
};
