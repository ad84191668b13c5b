#include "backend/Server.h"

#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <set>
#include <thread>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/Downloads.h"
#include "backend/Gifts.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Log.h"
#include "engine/data/Packing.h"

using namespace Backend;

constexpr size_t LargestBody = 8 << 20;  // some fifty times a long player's record
constexpr size_t LargestHead = 64 << 10;
constexpr size_t MostLines = 256;     // that are served at once
constexpr size_t MostUnheard = 128;   // of these, while the request is still on its way: the others answer
constexpr int PatienceInSeconds = 5;  // for a client that stops in the middle of its request

namespace {

// One request's line to the game, which a test can have cut.
class Connection : public httplib::Stream {
public:
    explicit Connection(socket_t line) : line_(line) {}

    void CutAfter(size_t bytes) { left_ = bytes; }
    // However they come: with a length, in chunks or until the line is closed
    void HearAtMost(size_t bytes) { mayHear_ = bytes; }

    ssize_t read(char* into, size_t size) override {
        if (mayHear_ == 0) return -1;
        if (from_ == buffered_) {
            ssize_t got = recv(line_, buffer_, sizeof buffer_, 0);
            if (got <= 0) return got;
            from_ = 0;
            buffered_ = got;
        }
        size_t count = std::min({size, buffered_ - from_, mayHear_});
        mayHear_ -= count;
        memcpy(into, buffer_ + from_, count);
        from_ += count;
        return count;
    }

    ssize_t write(const char* bytes, size_t size) override {
        size_t sent = 0;
        while (sent < std::min(size, left_)) {
            ssize_t count = send(line_, bytes + sent, std::min(size, left_) - sent, MSG_NOSIGNAL);
            if (count <= 0) return -1;
            sent += count;
        }
        left_ -= sent;
        return sent == size ? ssize_t(size) : -1;
    }

    bool is_readable() const override { return true; }
    bool is_writable() const override { return left_ > 0; }
    socket_t socket() const override { return line_; }
    void get_remote_ip_and_port(std::string& ip, int& port) const override { ip = "127.0.0.1", port = 0; }
    void get_local_ip_and_port(std::string& ip, int& port) const override { ip = "127.0.0.1", port = 0; }

private:
    socket_t line_;
    char buffer_[16384];
    size_t from_ = 0;
    size_t buffered_ = 0;
    size_t left_ = SIZE_MAX;
    size_t mayHear_ = LargestHead;
};

thread_local Connection* connection;

// A line never waits for another that is silent: when no thread is free, one more begins.
class Threads : public httplib::TaskQueue {
public:
    // Later versions of the library, from Debian 13 on, want to hear that it was taken.
    using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue(nullptr));

    Taken enqueue(std::function<void()> line) override {
        std::lock_guard lock(mutex_);
        lines_.push_back(std::move(line));
        if (lines_.size() > idle_ && threads_.size() < MostLines) threads_.emplace_back([this] { Serve(); });
        changed_.notify_one();
        return Taken(true);
    }

    void shutdown() override {
        {
            std::lock_guard lock(mutex_);
            isOver_ = true;
        }
        changed_.notify_all();
        for (std::thread& thread : threads_) thread.join();
    }

private:
    void Serve() {
        std::unique_lock lock(mutex_);
        while (true) {
            ++idle_;
            changed_.wait(lock, [this] { return isOver_ || !lines_.empty(); });
            --idle_;
            if (lines_.empty()) return;
            const std::function<void()> line = std::move(lines_.front());
            lines_.pop_front();
            lock.unlock();
            line();
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<std::function<void()>> lines_;
    std::vector<std::thread> threads_;
    size_t idle_ = 0;
    bool isOver_ = false;
};

size_t LengthOf(const httplib::Request& request) {
    return strtoull(request.get_header_value("Content-Length").c_str(), nullptr, 10);
}

// The library would unpack a body without any limit, so it doesn't get to know that one is packed.
constexpr auto Packing = "X-Packing";

void HidePacking(httplib::Request& request) {
    const std::string packing = request.get_header_value("Content-Encoding");
    for (const char* header : {"Content-Encoding", Packing}) request.headers.erase(header);
    if (!packing.empty()) request.set_header(Packing, packing);
}

std::string BodyOf(const httplib::Request& request) try {
    if (!request.has_header(Packing)) return request.body;
    if (request.get_header_value(Packing) != "gzip") throw Refusal(415, "only gzip is understood");
    return Gunzip(request.body, LargestBody);
} catch (const PackingError& error) {
    throw Refusal(400, error.what());
}

}

class Server::Host : public httplib::Server {
public:
    Host(const std::filesystem::path& folder, Clock clock) : clock_(std::move(clock)), store_(Open(folder)) {
        Calls::CreateTables(store_);
        Enciphered("settings");  // without the game's content no login could be answered: better to fail here
        new_task_queue = [] { return new Threads; };
        set_payload_max_length(LargestBody);
        // The library's own choice lets two servers share a port.
        set_socket_options([](socket_t line) {
            int yes = 1;
            setsockopt(line, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        auto handle = [this](const httplib::Request& request, httplib::Response& response) { Handle(request, response); };
        Get(".*", handle);
        Post(".*", handle);
    }

    ~Host() override { Stop(); }

    int Start(int port) {
        if (port == 0)
            port = bind_to_any_port("127.0.0.1");
        else if (!bind_to_port("127.0.0.1", port))
            port = -1;
        if (port <= 0) throw std::runtime_error("the port is in use or not allowed");
        ::listen(svr_sock_, SOMAXCONN);  // the library lets five callers wait, and the others try again a second later
        listener_ = std::thread([this] { listen_after_bind(); });
        while (!is_running()) std::this_thread::yield();
        return port;
    }

    void Stop() {
        if (!listener_.joinable()) return;
        {
            std::lock_guard lock(linesMutex_);
            stopping_ = true;
            for (socket_t line : lines_) shutdown(line, SHUT_RDWR);
        }
        stopped_.notify_all();
        stop();
        listener_.join();
        stopping_ = false;
    }

    void Misbehave(Trouble trouble) {
        std::lock_guard lock(linesMutex_);
        troubles_.push_back(std::move(trouble));
    }

    Downloads Served;

    void Give(const std::string& device, const Json& gift) {
        std::lock_guard lock(storeMutex_);
        auto account = FindAccount(store_, {"guest", device});
        if (!account) throw std::invalid_argument("nobody plays on " + device);
        Backend::Give(store_, account->Id, gift);
    }

    void InStore(const std::function<void(Database&)>& work) {
        std::lock_guard lock(storeMutex_);
        work(store_);
    }

private:
    static Answer Refuse(int status, const std::string& why) {
        return {Json::Object({{"status", "Error"}, {"message", why}}).Text(), status};
    }

    // A broken file is put aside: the services start anew, and each game brings its record back.
    static Database Open(const std::filesystem::path& folder) {
        std::filesystem::create_directories(folder);
        const std::filesystem::path file = folder / "server.db";
        try {
            return Database(file);
        } catch (const DamagedDatabase& error) {
            Log::Error("{} is damaged and becomes {}.damaged: {}", file.string(), file.string(), error.what());
        }
        std::filesystem::rename(file, file.string() + ".damaged");
        for (const char* journal : {"-wal", "-shm"}) std::filesystem::remove(file.string() + journal);
        return Database(file);
    }

    // However many callers take their time, there is room for the next: who has been at it the longest is cut off.
    void BeginToHear(socket_t line) {
        std::lock_guard lock(linesMutex_);
        if (stopping_) shutdown(line, SHUT_RDWR);
        lines_.insert(line);
        unheard_.push_back(line);
        if (unheard_.size() <= MostUnheard) return;
        shutdown(unheard_.front(), SHUT_RDWR);
        unheard_.pop_front();
    }

    void NoteHeard(socket_t line) {
        std::lock_guard lock(linesMutex_);
        std::erase(unheard_, line);
    }

    bool process_and_close_socket(socket_t line) override {
        BeginToHear(line);
        timeval patience{PatienceInSeconds, 0};
        setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);

        Connection here(line);
        connection = &here;
        bool closed = false;
        const auto hear = [&](httplib::Request& request) {
            // A body that says it is too large is passed over, not kept: hearing it out lets the caller get the refusal.
            const bool isTooLarge = LengthOf(request) > LargestBody && !request.has_header("Transfer-Encoding");
            here.HearAtMost(isTooLarge ? 2 * LargestBody : LargestBody + LargestHead);
            HidePacking(request);
            if (request.method == "GET") ReadBody(here, request);
        };
        // Later versions of the library want to be told both addresses.
        const auto answer = [&](auto& server) {
            if constexpr (requires { server.process_request(here, true, closed, hear); })
                return server.process_request(here, true, closed, hear);
            else
                return server.process_request(here, "127.0.0.1", 0, "127.0.0.1", 0, true, closed, hear);
        };
        const bool answered = answer(*this);
        {
            std::lock_guard lock(linesMutex_);
            lines_.erase(line);
            std::erase(unheard_, line);
        }
        shutdown(line, SHUT_RDWR);
        close(line);
        return answered;
    }

    // The library leaves the body of a GET unread; the game sends one when it asks for live events.
    static void ReadBody(Connection& line, httplib::Request& request) {
        const size_t length = LengthOf(request);
        if (length > LargestBody) return;
        request.body.resize(length);
        for (size_t got = 0; got < length;) {
            ssize_t count = line.read(request.body.data() + got, length - got);
            if (count <= 0) return;
            got += count;
        }
        request.headers.erase("Content-Length");  // later versions of the library would wait for the body, too
    }

    void Handle(const httplib::Request& request, httplib::Response& response) {
        NoteHeard(connection->socket());
        Trouble trouble = NextTrouble(request.path);
        if (trouble.Wait.count() > 0) {
            std::unique_lock lock(linesMutex_);
            stopped_.wait_for(lock, trouble.Wait, [this] { return stopping_; });
        }
        if (trouble.Connection == Cut::Before) return connection->CutAfter(0);

        Answer answer = trouble.Status ? Refuse(trouble.Status, "out of order") : Reply(request);
        if (trouble.Nonsense) answer = {"<html><body>Welcome to the hotel! Please log in.</body></html>", 200, "text/html"};
        if (trouble.Damaged) Downloads::Damage(answer.Body);
        if (trouble.WrongSum) Downloads::Restamp(answer.Body);
        if (trouble.Spoil) trouble.Spoil(answer.Body);
        response.status = answer.Status;
        response.set_content(answer.Body, answer.Type);

        if (trouble.Connection == Cut::During) connection->CutAfter(std::max<size_t>(40, answer.Body.size()));
        if (trouble.Connection == Cut::After) connection->CutAfter(0);
    }

    Trouble NextTrouble(const std::string& path) {
        std::lock_guard lock(linesMutex_);
        for (auto trouble = troubles_.begin(); trouble != troubles_.end(); ++trouble) {
            if (!trouble->Path.empty() && trouble->Path != path) continue;
            Trouble found = *trouble;
            if (--trouble->Times <= 0) troubles_.erase(trouble);
            return found;
        }
        return {};
    }

    Answer Reply(const httplib::Request& request) try {
        const Route* route = Calls::Find(request.method, request.path);
        if (!route && request.method == "GET")
            if (auto file = Served.Read(request.path)) return {std::move(*file), 200, "application/octet-stream"};
        if (!route) throw Refusal(404, "no such call");

        const std::string body = BodyOf(request);
        std::lock_guard lock(storeMutex_);
        Database::Step step(store_);
        Call call{store_, clock_(), request.path, body, request.get_header_value("Authorization")};
        if (auto session = FindSession(store_, call.Token)) {
            call.Player = session->Player;
            call.Device = session->Device;
        }
        if (route->Whom == For::Player && !call.Player) throw Refusal(401, "log in first");
        Answer answer = route->Handler(call);
        step.Keep();
        return answer;
    } catch (const Refusal& refusal) {
        return Refuse(refusal.Status, refusal.what());
    } catch (const std::exception& error) {
        Log::Error("The server failed at {}: {}", request.path, error.what());
        return Refuse(500, "the server failed");
    }

    Clock clock_;
    std::mutex storeMutex_;  // one request at a time: no handler has to think of another
    Database store_;

    std::thread listener_;
    std::mutex linesMutex_;
    std::condition_variable stopped_;
    bool stopping_ = false;
    std::set<socket_t> lines_;
    std::deque<socket_t> unheard_;  // the oldest first
    std::deque<Trouble> troubles_;
};

// The device's own clock belongs to the player, who may turn it.
static DateTime SystemTime() {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixMilliseconds(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

Server::Server(std::filesystem::path dataFolder, Clock clock)
    : host_(std::make_unique<Host>(dataFolder, clock ? clock : SystemTime)) {}
Server::~Server() = default;
int Server::Start(int port) { return host_->Start(port); }
void Server::Stop() { host_->Stop(); }
void Server::Misbehave(Trouble trouble) { host_->Misbehave(std::move(trouble)); }
void Server::ServeFiles(const std::string& folder) { host_->Served.Add(folder); }
void Server::InStore(const std::function<void(Database&)>& work) { host_->InStore(work); }
void Server::Give(const std::string& device, const Json& gift) { host_->Give(device, gift); }

int Server::GiveToAll(const std::string& rewards, const std::string& header, const std::string& description) {
    int players = 0;
    InStore([&](Database& store) { players = Backend::GiveToAll(store, Backend::MakeGift(rewards, header, description)); });
    return players;
}

void Server::PushOffer(const std::string& device) {
    InStore([&](Backend::Database& store) {
        auto account = Backend::FindAccount(store, {"guest", device});
        if (!account) throw std::invalid_argument("nobody plays on " + device);
        account->SawDynamicOffer = false;
        Backend::Save(store, *account);
    });
}
