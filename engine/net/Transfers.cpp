/*
 * Runs all transfers on one background thread with libcurl's multi interface. Begin queues a
 * transfer under a mutex and wakes the thread, which wraps it in a Handle, drives it and collects
 * what has ended or was aborted. Handle::Finish then turns curl's code, the HTTP status and the
 * state of the file into one HttpAnswer and gives it to the transfer's Done through Later. Other
 * threads touch only the queue, the abort flag and the wake-up; the map of handles is the thread's
 * own until it is joined.
 */
#include "engine/net/Transfers.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <mutex>
#include <thread>

#include "engine/data/Files.h"
#include "engine/data/Names.h"
#include "engine/time/Workers.h"

namespace {

// What is larger belongs into a file: nobody may fill the device's memory.
constexpr size_t LargestText = 32 << 20;

// Some of these texts are the same as those Http.cpp gives for answers it makes itself, so keep
// the two alike.
const char* TextOf(CURLcode code) {
    switch (code) {
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_RESOLVE_PROXY: return "Cannot resolve destination host";
        case CURLE_COULDNT_CONNECT: return "Cannot connect to destination host";
        case CURLE_OPERATION_TIMEDOUT: return "Request timeout";
        case CURLE_ABORTED_BY_CALLBACK: return "Request aborted";
        case CURLE_SSL_CONNECT_ERROR:
        case CURLE_PEER_FAILED_VERIFICATION:
        case CURLE_SSL_CERTPROBLEM: return "Unable to complete SSL connection";
        case CURLE_RECV_ERROR:
        case CURLE_PARTIAL_FILE:
        case CURLE_GOT_NOTHING: return "Unable to read data";
        case CURLE_SEND_ERROR: return "Unable to write data";
        default: return curl_easy_strerror(code);
    }
}

// A transfer with all that the library holds for it.
class Handle {
public:
    // SetUp gives curl the address of this object for its callbacks, so a Handle must not be
    // copied or moved.
    explicit Handle(std::shared_ptr<Transfer> transfer) : transfer_(std::move(transfer)), curl_(curl_easy_init()) { SetUp(); }
    Handle(const Handle&) = delete;
    // The header list and the form are freed after the curl handle, which refers to them until
    // then. CloseFile does nothing here if Finish has already run.
    ~Handle() {
        CloseFile();
        curl_easy_cleanup(curl_);
        curl_slist_free_all(headers_);
        curl_mime_free(form_);
    }

    CURL* Curl() const { return curl_; }
    bool IsAborted() const { return transfer_->Aborted; }

    // Called once, as it moves the answer away. The file is closed first: closing writes out what
    // is buffered, and a failure there means that the answer wasn't stored.
    void Finish(CURLcode code) {
        bool stored = CloseFile();
        answer_.Status = Status();
        // CURLE_WRITE_ERROR is what curl reports when TakeBody accepts less than it was given: too
        // large, no room, or a failed write.
        if (code == CURLE_WRITE_ERROR || code == CURLE_BAD_CONTENT_ENCODING || (code == CURLE_OK && !stored)) {
            answer_.Result = HttpResult::BadData;
            answer_.Error = "The answer can't be stored or decoded";
        } else if (code != CURLE_OK) {
            answer_.Result = HttpResult::NoConnection;
            answer_.Error = TextOf(code);
        } else if (IsRefused()) {
            answer_.Result = HttpResult::HttpError;
            answer_.Error = statusLine_;
        } else if (!transfer_->FilePath.empty()) {
            std::error_code error;
            // The final path gets its file only here, after a complete and successful answer, so a
            // broken transfer leaves an older file there untouched.
            std::filesystem::rename(PartPath(), transfer_->FilePath, error);
            if (error) answer_ = {.Result = HttpResult::BadData, .Status = answer_.Status, .Error = error.message()};
        }
        if (!answer_ && !transfer_->FilePath.empty()) std::remove(PartPath().c_str());
        Later([transfer = transfer_, answer = std::move(answer_)]() mutable { transfer->Done(std::move(answer)); });
    }

private:
    template <class Value>
    void Set(CURLoption option, Value value) {
        // curl_easy_setopt takes variadic arguments and converts nothing, so each value needs the
        // exact type of its option: hence 1L and the casts.
        curl_easy_setopt(curl_, option, value);
    }

    void SetUp() {
        const HttpRequest& request = transfer_->Request;
        Set(CURLOPT_URL, request.Url.c_str());
        // Keeps an address or a redirect from leading to other schemes, such as file:.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 32L);
        Set(CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
        Set(CURLOPT_ACCEPT_ENCODING, "gzip");  // offered brotli, a server takes longer to pack an answer than to make it
        Set(CURLOPT_NOSIGNAL, 1L);
        // Curl counts in milliseconds, so 1.5 becomes 1500; 0 means no limit.
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.TimeoutSeconds * 1000));
        Set(CURLOPT_PRIVATE, this);

        // A form wins over a body: when both are set, the body isn't sent.
        if (!request.Form.empty()) {
            form_ = curl_mime_init(curl_);
            for (const HttpField& field : request.Form) {
                curl_mimepart* part = curl_mime_addpart(form_);
                curl_mime_name(part, field.Name.c_str());
                curl_mime_data(part, field.Value.data(), field.Value.size());
                if (!field.FileName.empty()) curl_mime_filename(part, field.FileName.c_str());
            }
            Set(CURLOPT_MIMEPOST, form_);
        } else if (!request.Body.empty() || request.Method == "POST") {
            // The size is given because a body may contain zero bytes. Curl doesn't copy the body;
            // it stays valid because transfer_ holds the request as long as this Handle lives.
            Set(CURLOPT_POST, 1L);
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.Body.size()));
            Set(CURLOPT_POSTFIELDS, request.Body.data());
        }
        // Replaces only the word in the request line. A "PUT" with a body is still sent by the
        // POST settings above.
        if (!request.Method.empty()) Set(CURLOPT_CUSTOMREQUEST, request.Method.c_str());
        // Waiting for the server's leave to send a body costs a second where it doesn't know that question.
        headers_ = curl_slist_append(headers_, "Expect:");
        // Curl takes "Name:" as an order to leave that header out, and "Name;" as a header with an
        // empty value.
        for (const auto& [name, value] : request.Headers) {
            // A line end in a value would begin another header.
            std::string line = name + (value.empty() ? ";" : ": " + value);
            if (line.find_first_of("\r\n") == std::string::npos) headers_ = curl_slist_append(headers_, line.c_str());
        }
        Set(CURLOPT_HTTPHEADER, headers_);

        Set(CURLOPT_HEADERDATA, this);
        // The plus turns the lambda into a plain function pointer, which a variadic call needs.
        // Curl passes 1 as the second argument, so the third is the number of bytes.
        Set(
            CURLOPT_HEADERFUNCTION,
            +[](char* data, size_t, size_t size, Handle* self) { return self->TakeHeader({data, size}); });
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, Handle* self) { return self->TakeBody({data, size}); });
        // Without this, curl wouldn't call the progress function set below.
        Set(CURLOPT_NOPROGRESS, 0L);
        Set(CURLOPT_XFERINFODATA, this);
        Set(
            CURLOPT_XFERINFOFUNCTION, +[](Handle* self, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t) {
                if (self->IsRefused()) return 0;  // what arrives then is no part of what was asked for
                self->transfer_->Expected = expected;
                self->transfer_->Received = received;
                return 0;
            });
    }

    // 0 until a response has begun. The status line comes before the body, so IsRefused can
    // already be asked in TakeBody.
    int Status() const {
        long status = 0;
        curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
        return static_cast<int>(status);
    }
    bool IsRefused() const { return Status() >= 400; }

    // Gets one line at a time. Splitting at the first colon leaves later ones in the value: "Date:
    // 10:30" gives "Date" and "10:30". The empty line at the end has no colon and is passed over.
    size_t TakeHeader(std::string_view line) {
        if (line.starts_with("HTTP/")) {  // a redirect has headers of its own
            statusLine_ = Trimmed(line);
            answer_.Headers.clear();
        } else if (size_t colon = line.find(':'); colon != std::string_view::npos) {
            answer_.Headers.emplace_back(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
        }
        return line.size();
    }

    size_t TakeBody(std::string_view data) {
        if (transfer_->FilePath.empty() || IsRefused()) {  // what a server says about an error is no file
            // Returning 0 makes curl break off with a write error. An error page over the limit
            // therefore ends as BadData and not as HttpError.
            if (answer_.Text.size() + data.size() > std::min(LargestText, transfer_->Request.MostBytes)) return 0;
            answer_.Text += data;
            return data.size();
        }
        // Counted before writing: with a limit of 1000 and two pieces of 600, the second makes
        // 1200 and nothing of it is written.
        stored_ += data.size();
        if (stored_ > transfer_->Request.MostBytes || (!file_ && !OpenFile())) return 0;
        if (!Files::HasRoomFor(data.size())) return 0;
        return std::fwrite(data.data(), 1, data.size(), file_);
    }

    // Lies in the same folder as the final file, so the rename in Finish stays within one file
    // system.
    std::string PartPath() const { return transfer_->FilePath + "~part"; }

    // A folder that can't be made shows up as a failed fopen. "wb" empties a part left by an
    // earlier attempt.
    bool OpenFile() {
        std::error_code ignored;
        std::filesystem::create_directories(std::filesystem::path(transfer_->FilePath).parent_path(), ignored);
        file_ = std::fopen(PartPath().c_str(), "wb");
        return file_ != nullptr;
    }

    // Also an empty answer makes a file.
    bool CloseFile() {
        // Marked as closed before anything can fail, so that the destructor doesn't try again
        // after Finish.
        if (transfer_->FilePath.empty() || closed_) return true;
        closed_ = true;
        if (!file_ && !OpenFile()) return false;
        return std::fclose(std::exchange(file_, nullptr)) == 0;
    }

    std::shared_ptr<Transfer> transfer_;
    CURL* curl_;
    curl_slist* headers_ = nullptr;
    curl_mime* form_ = nullptr;
    std::FILE* file_ = nullptr;
    size_t stored_ = 0;
    bool closed_ = false;
    std::string statusLine_;
    HttpAnswer answer_;
};

// Set when the program ends: whoever still holds a request then has nothing to abort.
std::atomic<bool> closed = false;

class Network {
public:
    static Network& Get() {
        static Network network;
        return network;
    }

    // Workers::Begin is matched by Workers::End in End. The wake-up follows the push, so the
    // thread finds the transfer when it looks; curl_multi_wakeup may be called from any thread.
    void Begin(std::shared_ptr<Transfer> transfer) {
        Workers::Begin();
        {
            std::lock_guard lock(mutex_);
            begun_.push_back(std::move(transfer));
        }
        Wake();
    }
    void Wake() { curl_multi_wakeup(multi_); }

private:
    // The thread starts last, since Run uses multi_ at once.
    Network() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        thread_ = std::thread([this] { Run(); });
    }
    // Waking the thread spares the rest of its poll, and after the join its handles may be touched
    // here. Libcurl wants them removed from the multi handle before either is cleaned up.
    // Transfers still under way get no answer.
    ~Network() {
        closed = true;
        Wake();
        thread_.join();
        for (auto& [curl, handle] : handles_) curl_multi_remove_handle(multi_, curl);
        handles_.clear();
        curl_multi_cleanup(multi_);
    }

    void Run() {
        while (!closed) {
            TakeBegun();
            int running = 0;
            curl_multi_perform(multi_, &running);
            for (auto each = handles_.begin(); each != handles_.end();) {
                // Steps on before End erases the entry, which would invalidate the iterator.
                auto handle = each++;
                if (handle->second->IsAborted()) End(handle->first, CURLE_ABORTED_BY_CALLBACK);
            }
            int left = 0;
            // End gets copies of the handle and the code, because removing the handle invalidates
            // the message.
            while (CURLMsg* message = curl_multi_info_read(multi_, &left))
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            // Sleeps until a socket is ready, a time-out of curl's is due or Wake is called, for a
            // second at most.
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
    }

    void TakeBegun() {
        std::vector<std::shared_ptr<Transfer>> begun;
        {
            // Only the swap happens under the lock, so Begin doesn't wait while handles are set
            // up.
            std::lock_guard lock(mutex_);
            begun.swap(begun_);
        }
        for (auto& transfer : begun) {
            auto handle = std::make_unique<Handle>(std::move(transfer));
            CURL* curl = handle->Curl();
            handles_.emplace(curl, std::move(handle));
            curl_multi_add_handle(multi_, curl);
        }
    }

    // Finish still asks the curl handle for its status, so the Handle is erased only afterwards.
    void End(CURL* curl, CURLcode code) {
        curl_multi_remove_handle(multi_, curl);
        auto found = handles_.find(curl);
        found->second->Finish(code);
        handles_.erase(found);
        Workers::End();
    }

    CURLM* multi_;
    std::thread thread_;
    std::mutex mutex_;
    std::vector<std::shared_ptr<Transfer>> begun_;
    std::map<CURL*, std::unique_ptr<Handle>> handles_;  // belongs to the thread
};

}

void Transfers::Begin(std::shared_ptr<Transfer> transfer) { Network::Get().Begin(std::move(transfer)); }

// Only sets a flag; the thread ends the transfer on its next round, and the "Request aborted"
// answer comes from there.
void Transfers::Abort(Transfer& transfer) {
    transfer.Aborted = true;
    if (!closed) Network::Get().Wake();
}
