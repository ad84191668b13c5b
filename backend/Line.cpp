#include "backend/Line.h"

#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <sstream>

#include "engine/data/Names.h"
#include "engine/net/Http.h"

using namespace Backend;

constexpr size_t LargestHead = 64 << 10;
constexpr timeval Patience = {.tv_sec = 5, .tv_usec = 0};  // for a caller who stops in the middle of something

std::string_view Request::Header(std::string_view name) const {
    const auto found = std::ranges::find_if(Headers, [&](const auto& header) { return SameIgnoringCase(header.first, name); });
    return found == Headers.end() ? std::string_view() : found->second;
}

Line::Line(int socket) : socket_(socket) {
    for (const int way : {SO_RCVTIMEO, SO_SNDTIMEO}) setsockopt(socket_, SOL_SOCKET, way, &Patience, sizeof Patience);
}

Line::~Line() {
    shutdown(socket_, SHUT_RDWR);
    close(socket_);
}

Request Line::Hear() {
    Request request;
    mayHear_ = LargestHead;
    std::string address;
    std::istringstream(NextLine()) >> request.Method >> address;
    request.Path = Http::Unescape(address.substr(0, address.find('?')));
    for (std::string line = NextLine(); !line.empty(); line = NextLine())
        if (const size_t colon = line.find(':'); colon != line.npos)
            request.Headers.emplace_back(line.substr(0, colon), Trimmed(std::string_view(line).substr(colon + 1)));

    mayHear_ = LargestBody + LargestHead;
    if (request.Header("Transfer-Encoding").empty()) {
        const size_t length = std::strtoull(std::string(request.Header("Content-Length")).c_str(), nullptr, 10);
        request.IsTooLarge = length > LargestBody;
        if (request.IsTooLarge) mayHear_ = 2 * LargestBody;  // who is heard out gets the refusal
        Take(length, request.IsTooLarge ? nullptr : &request.Body);
    } else {
        while (const size_t chunk = std::strtoull(NextLine().c_str(), nullptr, 16)) {
            Take(chunk, &request.Body);
            NextLine();
        }
        while (!NextLine().empty()) {
        }
    }
    return request;
}

// A wait is broken off, and begun anew, when the computer wakes from its sleep or the game goes on after Ctrl+Z.
void Line::Say(std::string_view text) {
    while (!text.empty()) {
        const ssize_t count = TEMP_FAILURE_RETRY(send(socket_, text.data(), text.size(), MSG_NOSIGNAL));
        if (count <= 0) throw Gone();
        text.remove_prefix(count);
    }
}

std::string_view Line::Next(size_t most) {
    if (heard_.empty()) {
        const ssize_t count = TEMP_FAILURE_RETRY(recv(socket_, buffer_, sizeof buffer_, 0));
        if (count <= 0) throw Gone();
        heard_ = {buffer_, static_cast<size_t>(count)};
    }
    const std::string_view next = heard_.substr(0, most);
    if (next.size() > mayHear_) throw Gone();
    mayHear_ -= next.size();
    heard_.remove_prefix(next.size());
    return next;
}

std::string Line::NextLine() {
    std::string text;
    while (!text.ends_with('\n')) text += Next(1);
    return std::string(Trimmed(text));
}

void Line::Take(size_t size, std::string* into) {
    while (size > 0) {
        const std::string_view next = Next(size);
        if (into) *into += next;
        size -= next.size();
    }
}
