#pragma once
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/DateTime.h"

class Json;
namespace Backend {
class Database;
}

// The online services in small: accounts, saved games and all else that the game asks of its servers.
class Server {
public:
    using Clock = std::function<DateTime()>;  // in UTC; asked from the server's own threads

    // What goes wrong with a request when a test asks for it.
    enum class Cut { Never, Before, During, After };
    struct Trouble {
        std::string Path;                   // only for calls of this path; empty: whichever comes next
        int Times = 1;                      // how many requests it meets
        std::chrono::milliseconds Wait{0};  // keeps the game waiting first
        int Status = 0;                     // refuses with this HTTP status, without handling the request
        bool Nonsense = false;              // handles the request and answers 200 with what nobody can read
        Cut Connection = Cut::Never;        // drops the line: unheard, in the middle of the answer, or handled but unanswered
        bool Damaged = false;               // some bytes of the answer are wrong
        bool WrongSum = false;              // a zip is sound, but not the one whose checksum its catalog has
        std::function<void(std::string&)> Spoil;  // does to the answer's body whatever else a test thinks of
    };

    explicit Server(std::filesystem::path dataFolder, Clock clock = {});
    ~Server();

    int Start(int port = 0);  // on 127.0.0.1; gives the port, 0 takes any free one; throws when it is taken
    void Stop();

    void Misbehave(Trouble trouble);             // troubles queue up; a request meets the first that fits it
    void ServeFiles(const std::string& folder);  // more downloads, before those in build/downloads
    // Sends a gift to the guest of a device: {Id, IsRewardCollected, Header, Description, Rewards}.
    void Give(const std::string& device, const Json& gift);
    // Sends every player a gift such as "coins=500,undo=2", and tells how many they are. They get it at their next login.
    static constexpr auto GiftHeader = "A Gift For You!", GiftText = "Thank you for playing!";
    int GiveToAll(const std::string& rewards, const std::string& header = GiftHeader, const std::string& description = GiftText);
    // From their next login, the guest of a device gets the timed offer again, however many coins they have.
    void PushOffer(const std::string& device);

    // From their next login, all players count as ones from the times when a level cost a fee. It outlasts the server.
    void SetBuyIn(bool isOn);

    // ---- The experiment service. Changes hold for all players, from their next fetch, and outlast the server. ----
    // All throw for a slug or a name that the catalogue doesn't have.
    void ForceVariant(const std::string& slug, const std::string& name);
    void ReplacePayload(const std::string& slug, const std::string& payload);
    void PatchPayload(const std::string& slug, const Json& patch);        // a merge patch over what is served now
    void AddExperiment(const std::string& slug, const Json& definition);  // or replaces one; see Catalogue.h
    void LeaveNothingToChance();  // for tests and stories: where variants are drawn by lot, everybody gets the likeliest
    void RestoreExperiments();    // takes all of that back

    // ---- The analytics service ----
    // As they arrived, each with the "iid" of its installation; all of them when no name is given.
    std::vector<Json> Events(const std::string& eventName = "");

private:
    void InStore(const std::function<void(Backend::Database&)>& work);

    class Host;
    std::unique_ptr<Host> host_;
};
