#include "backend/Server.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <condition_variable>
#include <csignal>
#include <deque>
#include <map>
#include <mutex>
#include <set>
#include <system_error>
#include <thread>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/Downloads.h"
#include "backend/Gifts.h"
#include "backend/Line.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Log.h"
#include "engine/data/Packing.h"

using namespace Backend;

constexpr size_t MostLines = 256;    // that are served at once
constexpr size_t MostUnheard = 128;  // of these, while the request is still on its way: the others answer

namespace {

// A line never waits for another that is silent: when no thread is free, one more begins.
class Threads {
public:
    ~Threads() {
        {
            std::lock_guard lock(mutex_);
            isOver_ = true;
        }
        changed_.notify_all();
        for (std::thread& thread : threads_) thread.join();
    }

    void Do(std::function<void()> work) {
        std::lock_guard lock(mutex_);
        waiting_.push_back(std::move(work));
        try {
            if (waiting_.size() > idle_ && threads_.size() < MostLines) threads_.emplace_back([this] { Serve(); });
        } catch (const std::system_error&) {  // the system has no more: those that are there do it
        }
        changed_.notify_one();
    }

private:
    void Serve() {
        std::unique_lock lock(mutex_);
        while (true) {
            ++idle_;
            changed_.wait(lock, [this] { return isOver_ || !waiting_.empty(); });
            --idle_;
            if (waiting_.empty()) return;
            const std::function<void()> work = std::move(waiting_.front());
            waiting_.pop_front();
            lock.unlock();
            work();
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<std::function<void()>> waiting_;
    std::vector<std::thread> threads_;
    size_t idle_ = 0;
    bool isOver_ = false;
};

// A socket that hears the callers of this machine, and the port on which it does.
std::pair<int, int> ListenOn(int port) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    const auto place = reinterpret_cast<sockaddr*>(&address);
    const int yes = 1, listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    setsockopt(listening, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(listening, place, size) != 0 || listen(listening, SOMAXCONN) != 0 || getsockname(listening, place, &size) != 0) {
        close(listening);
        throw std::runtime_error("the port is in use or not allowed");
    }
    return {listening, ntohs(address.sin_port)};
}

std::string BodyOf(const Request& request) try {
    if (request.IsTooLarge) throw Refusal(413, "that is too much");
    const std::string_view packing = request.Header("Content-Encoding");
    if (packing.empty()) return request.Body;
    if (packing != "gzip") throw Refusal(415, "only gzip is understood");
    return Gunzip(request.Body, Line::LargestBody);
} catch (const PackingError& error) {
    throw Refusal(400, error.what());
}

std::string InHttp(const Answer& answer) {
    static const std::map<int, const char*> meanings = {
        {200, "OK"},        {400, "Bad Request"}, {401, "Unauthorized"},      {403, "Forbidden"},
        {404, "Not Found"}, {409, "Conflict"},    {413, "Payload Too Large"}, {503, "Service Unavailable"},
    };
    const auto meaning = meanings.find(answer.Status);
    return fmt::format("HTTP/1.1 {} {}\r\nContent-Type: {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n", answer.Status,
                       meaning == meanings.end() ? "Error" : meaning->second, answer.Type, answer.Body.size()) +
           answer.Body;
}

}

class Server::Host {
public:
    Host(const std::filesystem::path& folder, Clock clock) : clock_(std::move(clock)), store_(Open(folder)) {
        Calls::CreateTables(store_);
        Enciphered("settings");  // without the game's content no login could be answered: better to fail here
    }

    ~Host() { Stop(); }

    int Start(int port) {
        std::tie(listening_, port) = ListenOn(port);
        listener_ = std::thread([this] { Listen(); });
        return port;
    }

    void Stop() {
        if (!listener_.joinable()) return;
        {
            std::lock_guard lock(linesMutex_);
            stopping_ = true;
            for (int line : lines_) shutdown(line, SHUT_RDWR);
        }
        stopped_.notify_all();
        shutdown(listening_, SHUT_RDWR);
        listener_.join();
        close(listening_);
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

    // A file that is broken or of another version is put aside: the services start anew, and each game brings its record back.
    static Database Open(const std::filesystem::path& folder) {
        std::filesystem::create_directories(folder);
        const std::filesystem::path file = folder / "server.db";
        try {
            Database found(file);
            Calls::CreateTables(found);
        } catch (const DamagedDatabase& error) {
            Log::Error("{} is damaged and becomes {}.damaged: {}", file.string(), file.string(), error.what());
            std::filesystem::rename(file, file.string() + ".damaged");
            for (const char* journal : {"-wal", "-shm"}) std::filesystem::remove(file.string() + journal);
        }
        return Database(file);
    }

    // However many callers take their time, there is room for the next: who has been at it the longest is cut off.
    void BeginToHear(int line) {
        std::lock_guard lock(linesMutex_);
        if (stopping_) shutdown(line, SHUT_RDWR);
        lines_.insert(line);
        unheard_.push_back(line);
        if (unheard_.size() <= MostUnheard) return;
        shutdown(unheard_.front(), SHUT_RDWR);
        unheard_.pop_front();
    }

    void NoteHeard(int line) {
        std::lock_guard lock(linesMutex_);
        std::erase(unheard_, line);
    }

    void Listen() {
        Threads threads;
        while (true) {
            const int socket = accept4(listening_, nullptr, nullptr, SOCK_CLOEXEC);
            if (socket >= 0)
                threads.Do([this, socket] { Serve(socket); });
            else if (errno == EINVAL)  // it has been shut down
                return;
            else
                std::this_thread::sleep_for(std::chrono::milliseconds(1));  // a caller is gone already, or there are too many
        }
    }

    void Serve(int socket) {
        Line line(socket);
        BeginToHear(socket);
        try {
            const Request request = line.Hear();
            NoteHeard(socket);
            line.Say(Handle(request));
        } catch (const Line::Gone&) {
        } catch (const std::exception& error) {
            Log::Error("The server gives no answer: {}", error.what());
        }
        std::lock_guard lock(linesMutex_);
        lines_.erase(socket);
        std::erase(unheard_, socket);
    }

    // What the caller hears of the answer
    std::string Handle(const Request& request) {
        Trouble trouble = NextTrouble(request.Path);
        if (trouble.Wait.count() > 0) {
            std::unique_lock lock(linesMutex_);
            stopped_.wait_for(lock, trouble.Wait, [this] { return stopping_; });
        }
        if (trouble.Connection == Cut::Before) return "";

        Answer answer = trouble.Status ? Refuse(trouble.Status, "out of order") : Reply(request);
        if (trouble.Nonsense) answer = {"<html><body>Welcome to the hotel! Please log in.</body></html>", 200, "text/html"};
        if (trouble.Damaged) Downloads::Damage(answer.Body);
        if (trouble.WrongSum) Downloads::Restamp(answer.Body);
        if (trouble.Spoil) trouble.Spoil(answer.Body);
        if (trouble.Connection == Cut::After) return "";
        std::string text = InHttp(answer);
        if (trouble.Connection == Cut::During) text.resize(std::max<size_t>(40, answer.Body.size()));
        return text;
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

    Answer Reply(const Request& request) try {
        const Route* route = Calls::Find(request.Method, request.Path);
        if (!route && request.Method == "GET")
            if (auto file = Served.Read(request.Path)) return {std::move(*file), 200, "application/octet-stream"};
        if (!route) throw Refusal(404, "no such call");

        const std::string body = BodyOf(request);
        std::lock_guard lock(storeMutex_);
        Database::Step step(store_);
        Call call{store_, clock_(), request.Path, body, std::string(request.Header("Authorization"))};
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
        Log::Error("The server failed at {}: {}", request.Path, error.what());
        return Refuse(500, "the server failed");
    }

    Clock clock_;
    std::mutex storeMutex_;  // one request at a time: no handler has to think of another
    Database store_;

    int listening_ = -1;
    std::thread listener_;
    std::mutex linesMutex_;
    std::condition_variable stopped_;
    bool stopping_ = false;
    std::set<int> lines_;
    std::deque<int> unheard_;  // the oldest first
    std::deque<Trouble> troubles_;
};

// The device's own clock belongs to the player, who may turn it.
static DateTime SystemTime() {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixMilliseconds(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

Server::Server(std::filesystem::path dataFolder, Clock clock) {
    std::signal(SIGPIPE, SIG_IGN);  // whoever reads what the game prints may be gone: `./play 2>&1 | tee log` and Ctrl+C
    host_ = std::make_unique<Host>(dataFolder, clock ? clock : SystemTime);
}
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
