#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>

#include "backend/Database.h"
#include "backend/Server.h"

// Into the data of a server, whether that is running or not. Those of a running game are closed to it.
static int SendGift(const std::string& data, const std::string& rewards, const std::string& header, const std::string& text) try {
    printf("Players who get the gift when they next start the game: %d\n", Server(data).GiveToAll(rewards, header, text));
    return 0;
} catch (const std::exception& error) {
    return fprintf(stderr, "server: %s\n", error.what()), 1;
}

// The online services as a program of their own, for several games on one machine.
int main(int count, char** arguments) {
    constexpr auto usage = "server [--port N] [--data DIR] [--gift coins=500,undo=2 [--header TEXT] [--text TEXT]]";
    int port = 8470;
    std::string data = "build/server-data", gift, header = Server::GiftHeader, text = Server::GiftText;
    for (int i = 1; i < count; i += 2) {
        std::string option = arguments[i];
        const char* value = i + 1 < count ? arguments[i + 1] : "";
        if (option == "--help") return puts(usage), 0;
        if (option == "--port") {
            char* end;
            long number = strtol(value, &end, 10);
            if (!*value || *end || number < 0 || number > 65535) return fprintf(stderr, "server: \"%s\" is no port\n", value), 2;
            port = int(number);
        } else if (option == "--data" && *value) {
            data = value;
        } else if (option == "--gift" && *value) {
            gift = value;
        } else if (option == "--header" && *value) {
            header = value;
        } else if (option == "--text" && *value) {
            text = value;
        } else {
            return fprintf(stderr, "server: unknown or incomplete option %s; use %s\n", arguments[i], usage), 2;
        }
    }

    Backend::Database::IsShared = true;
    if (!gift.empty()) return SendGift(data, gift, header, text);

    // Blocked before the server's threads start, so that the signal waits here.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        Server server(data);
        port = server.Start(port);
        printf("The server answers on http://127.0.0.1:%d\n", port);
        fflush(stdout);
        int signal;
        sigwait(&ends, &signal);
    } catch (const std::exception& error) {
        return fprintf(stderr, "server: can't start on port %d: %s\n", port, error.what()), 1;
    }
    return 0;
}
