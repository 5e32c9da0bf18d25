/*
 * Answers HTTP requests on a loopback port, over TLS if the server has an identity. One thread
 * accepts connections and gives each its own thread, where Talk reads a single request, obtains
 * the reply, waits out its delay and writes it. One mutex guards the recorded requests, the list
 * of threads and the closing flag, and it also keeps calls of the answering function apart.
 * Destruction raises the flag, wakes the waiting threads and joins them all.
 */
#include "tests/support/LoopbackServer.h"

#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <condition_variable>
#include <csignal>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace {

/// A fresh key with a certificate for 127.0.0.1, also written to a file for the client.
class Identity {
public:
    Identity() : context(SSL_CTX_new(TLS_server_method())), key(EVP_EC_gen("P-256")), certificate(X509_new()) {
        X509_set_version(certificate, X509_VERSION_3);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        // Valid from an hour ago until an hour ahead, which tolerates a small difference between
        // clocks.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        const auto* text = reinterpret_cast<const unsigned char*>("loopback");
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, text, -1, -1, 0);
        // Issuer and subject are the same, so the certificate is self-signed and a client can take
        // it as its own trust anchor.
        X509_set_issuer_name(certificate, name);
        // The URL holds an IP address, and clients compare that with this extension rather than
        // with the common name.
        X509_EXTENSION* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(certificate, address, -1);
        X509_EXTENSION_free(address);
        // Signing comes last, since the signature covers all the fields and extensions set above.
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(context, certificate);
        SSL_CTX_use_PrivateKey(context, key);

        // mkstemp replaces the X letters in this array, so it must be writable, and `file` can
        // copy the name only afterwards.
        char place[] = "/tmp/certificateXXXXXX";
        FILE* out = fdopen(mkstemp(place), "w");
        PEM_write_X509(out, certificate);
        fclose(out);
        file = place;
    }
    ~Identity() {
        unlink(file.c_str());
        X509_free(certificate);
        EVP_PKEY_free(key);
        SSL_CTX_free(context);
    }

    SSL_CTX* const context;
    std::string file;

private:
    EVP_PKEY* const key;
    X509* const certificate;
};

/// The server's end of a connection, encrypted or not.
class Connection {
public:
    // Without a context `ssl` stays null and the plain socket is used. The handshake runs on the
    // connection's own thread; if it fails, `isOpen` turns false and later reads and writes do
    // nothing.
    Connection(int socket, SSL_CTX* context) : socket(socket), ssl(context ? SSL_new(context) : nullptr) {
        if (!ssl) return;
        SSL_set_fd(ssl, socket);
        isOpen = SSL_accept(ssl) == 1;
    }
    ~Connection() {
        SSL_free(ssl);
        close(socket);
    }

    /// False when the other end is gone before that.
    template <class Enough>
    bool ReadUntil(std::string& text, Enough enough) {
        char part[4096];
        // The condition is tested before each read, so text that has already arrived in full does
        // not wait for more.
        while (isOpen && !enough()) {
            const int count = ssl ? SSL_read(ssl, part, sizeof part) : int(recv(socket, part, sizeof part, 0));
            // Covers a closed connection, an error and the receive timeout alike.
            if (count <= 0) return false;
            text.append(part, size_t(count));
        }
        return isOpen;
    }
    void Write(std::string_view text) {
        while (isOpen && !text.empty()) {
            const int count = ssl ? SSL_write(ssl, text.data(), int(text.size()))
                                  : int(send(socket, text.data(), text.size(), MSG_NOSIGNAL));
            if (count <= 0) return void(isOpen = false);
            text.remove_prefix(size_t(count));
        }
    }
    // Sends the TLS closing notice. Talk calls this only after a whole body, so a shortened reply
    // ends without the notice and the client can tell.
    void EndProperly() {
        if (ssl && isOpen) SSL_shutdown(ssl);
    }

private:
    const int socket;
    SSL* const ssl;
    bool isOpen = true;
};

std::string SmallLetters(std::string text) {
    // tolower is undefined for negative values, which a plain char can have.
    for (char& c : text) c = char(std::tolower(uint8_t(c)));
    return text;
}

}  // namespace

struct LoopbackServer::Server {
    Answering answer;
    std::unique_ptr<Identity> identity;
    int listener = -1, port = 0;

    std::mutex lock;
    std::condition_variable closing;
    bool isClosing = false;
    std::vector<Request> requests;
    std::vector<std::thread> talks;
    std::thread acceptor;

    void Open() {
        // The port in the zeroed address is 0, so the system picks a free one and getsockname
        // reports it. The accepting thread starts only after that.
        listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        if (bind(listener, plain, length) != 0 || listen(listener, 16) != 0 ||
            getsockname(listener, plain, &length) != 0)
            throw std::runtime_error("No port for the loopback server");
        port = ntohs(address.sin_port);
        acceptor = std::thread([this] { Accept(); });
    }

    void Accept() {
        while (true) {
            const int client = accept(listener, nullptr, nullptr);
            std::lock_guard guard(lock);
            // Checked under the lock, so a client that arrives during closing is dropped and gets
            // no thread. A failed accept ends the loop.
            if (client < 0 || isClosing) {
                if (client >= 0) close(client);
                return;
            }
            // Nobody may hold the server up for ever.
            const timeval patience{10, 0};
            setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
            talks.emplace_back([this, client] { Talk(client); });
        }
    }

    void Talk(int client) {
        sigset_t broken;  // writing to a client that has gone is no reason to end the program
        sigemptyset(&broken);
        sigaddset(&broken, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &broken, nullptr);

        Connection connection(client, identity ? identity->context : nullptr);
        Request request;
        // An incomplete request is neither recorded nor answered.
        if (!Read(connection, request)) return;
        Reply reply;
        {
            // The answering function runs under this lock, so it must not call Requests of the
            // same server, which takes it too. The block ends before Wait, which needs the lock
            // again.
            std::lock_guard guard(lock);
            requests.push_back(request);
            reply = answer(request);
        }
        if (!Wait(reply.delay)) return;

        std::string head = "HTTP/1.1 " + std::to_string(reply.status) + " Status\r\nConnection: close\r\n";
        // Announces the full size even if fewer bytes are to leave. With a body of 10 and `sent`
        // of 4 the client is told 10, receives 4 and then sees the connection end.
        head += "Content-Length: " + std::to_string(reply.body.size()) + "\r\n";
        for (const auto& [name, value] : reply.headers) head += name + ": " + value + "\r\n";
        connection.Write(head + "\r\n");
        if (request.method == "HEAD") return;
        connection.Write(std::string_view(reply.body).substr(0, reply.sent));
        // Holds the connection open and silent until the server closes, or for an hour.
        if (reply.stalls) Wait(3600);
        if (reply.sent >= reply.body.size()) connection.EndProperly();
    }

    static bool Read(Connection& connection, Request& request) {
        std::string text;
        const auto hasHead = [&] { return text.find("\r\n\r\n") != text.npos; };
        if (!connection.ReadUntil(text, hasHead)) return false;
        const size_t end = text.find("\r\n\r\n");
        request.body = text.substr(end + 4);
        // Keeps the line break of the last header, so every line ends with one and the loop below
        // stops exactly at the end of the text.
        text.resize(end + 2);

        const size_t space = text.find(' ');
        request.method = text.substr(0, space);
        // In "GET /a?b=1 HTTP/1.1" the spaces are at 3 and 10, so the path starts at 4 and has 10
        // - 3 - 1 = 6 characters.
        request.path = text.substr(space + 1, text.find(' ', space + 1) - space - 1);
        for (size_t line = text.find("\r\n") + 2; line < text.size(); line = text.find("\r\n", line) + 2) {
            const size_t colon = text.find(':', line), value = text.find_first_not_of(' ', colon + 1);
            // A header that appears twice keeps its last value.
            request.headers[SmallLetters(text.substr(line, colon - line))] =
                text.substr(value, text.find("\r\n", line) - value);
        }
        const auto length = request.headers.find("content-length");
        // Without a length the expected size is 0 and the body is not waited for.
        const size_t expected = length == request.headers.end() ? 0 : std::stoul(length->second);
        return connection.ReadUntil(request.body, [&] { return request.body.size() >= expected; });
    }

    /// False when the server closes meanwhile.
    bool Wait(double seconds) {
        std::unique_lock guard(lock);
        return !closing.wait_for(guard, std::chrono::duration<double>(seconds), [&] { return isClosing; });
    }

    // The order matters. Shutting the listener down wakes the blocked accept, and once the
    // acceptor is joined `talks` can no longer grow and is walked without the lock. The listener
    // is closed only when no thread uses it; the identity, a member, outlives all connections.
    ~Server() {
        {
            std::lock_guard guard(lock);
            isClosing = true;
            closing.notify_all();
        }
        shutdown(listener, SHUT_RDWR);
        if (acceptor.joinable()) acceptor.join();
        for (std::thread& talk : talks) talk.join();
        close(listener);
    }
};

LoopbackServer::LoopbackServer(Answering answer, Kind kind) : server(std::make_unique<Server>()) {
    server->answer = std::move(answer);
    // Made before Open, because the connection threads read it without the lock.
    if (kind == Kind::Secure) server->identity = std::make_unique<Identity>();
    server->Open();
}

// Defined here because unique_ptr needs the complete Server to delete it.
LoopbackServer::~LoopbackServer() = default;

std::string LoopbackServer::Url(const std::string& path) const {
    return (server->identity ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(server->port) + path;
}

std::vector<LoopbackServer::Request> LoopbackServer::Requests() const {
    std::lock_guard guard(server->lock);
    return server->requests;
}

const std::string& LoopbackServer::CertificateFile() const {
    // Only for a secure server: a plain one has no identity to read from. The reference lasts as
    // long as the server.
    return server->identity->file;
}
