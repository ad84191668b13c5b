/*
 * Records each request that passes the Http hook and, where a reply is queued for the end of its
 * address, gives that reply. Tests queue replies beforehand and read the recorded requests
 * afterwards. The hook captures this, so the destructor takes it out and copying is forbidden.
 */
#pragma once

#include <deque>
#include <map>

#include "engine/data/JsonDocument.h"
#include "engine/data/Packing.h"
#include "engine/net/Http.h"

// Listens in on the game's requests, and answers some in place of the server. A path is the end of an address.
class Wire {
public:
    Wire() {
        Http::AnswerWith([this](const HttpRequest& request) -> std::optional<Http::Reply> {
            heard_.push_back(request);
            // A used-up queue stays in the map and is skipped, so later requests to its path get
            // no reply from here.
            for (auto& [path, replies] : replies_) {
                if (!request.Url.ends_with(path) || replies.empty()) continue;
                Http::Reply reply = replies.front();
                replies.pop_front();
                return reply;
            }
            return {};
        });
    }
    Wire(const Wire&) = delete;
    ~Wire() { Http::AnswerWith({}); }

    void AnswerNext(const std::string& path, std::string text, double afterSeconds = 0) {
        replies_[path].push_back({{.Status = 200, .Text = std::move(text)}, afterSeconds});
    }

    std::vector<HttpRequest> Requests(const std::string& path) const {
        std::vector<HttpRequest> found = heard_;
        std::erase_if(found, [&](const HttpRequest& request) { return !request.Url.ends_with(path); });
        return found;
    }
    int Count(const std::string& path) const { return static_cast<int>(Requests(path).size()); }

    static std::string Header(const HttpRequest& request, const std::string& name) {
        // The string is copied out before the temporary answer is gone.
        return std::string(HttpAnswer{.Headers = request.Headers}.Header(name));
    }
    static Json Body(const HttpRequest& request) {
        return Json::Parse(Header(request, "Content-Encoding") == "gzip" ? Gunzip(request.Body) : request.Body);
    }
    // Without a request to that path the index is -1, which at() turns down by throwing.
    Json LastBody(const std::string& path) const { return Body(Requests(path).at(Count(path) - 1)); }

private:
    std::vector<HttpRequest> heard_;
    std::map<std::string, std::deque<Http::Reply>> replies_;
};
