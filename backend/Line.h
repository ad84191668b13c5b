#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Backend {

// What a caller asks by HTTP.
struct Request {
    std::string Method;
    std::string Path;  // without what follows a "?"
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;
    bool IsTooLarge = false;  // its body isn't kept

    std::string_view Header(std::string_view name) const;  // empty when there is none
};

// The line to a caller: one request, one answer, and it is closed.
class Line {
public:
    static constexpr size_t LargestBody = 8 << 20;  // some fifty times a long player's record

    struct Gone {};  // thrown when the caller hangs up, falls silent or never stops talking

    explicit Line(int socket);
    Line(const Line&) = delete;
    ~Line();

    Request Hear();
    void Say(std::string_view text);

private:
    std::string_view Next(size_t most);
    std::string NextLine();
    void Take(size_t size, std::string* into);

    const int socket_;
    char buffer_[16384];
    std::string_view heard_;  // in the buffer, but not taken yet
    size_t mayHear_ = 0;
};

}
