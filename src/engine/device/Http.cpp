#include "engine/device/Http.h"

#include <curl/curl.h>

#include <mutex>
#include <thread>

#include "engine/core/Guard.h"

namespace Engine {
namespace {

/// Of a body without a receiver. A server that never comes to an end must not take the app's memory.
constexpr size_t kMostInMemory = 16 << 20;

std::mutex authorityLock;
std::string authority;

/// One request on its way. All of it belongs to the thread of the downloads once it is handed over.
class Transfer {
public:
    Transfer(const std::string& address, std::shared_ptr<BodyReceiver> receiver, CancellationToken token)
        : _receiver(std::move(receiver)), _token(std::move(token)), _curl(curl_easy_init()) {
        Set(CURLOPT_URL, address.c_str());
        // An address from a configuration file must not reach local files.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 20L);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_ERRORBUFFER, _errorText);
        Set(CURLOPT_CONNECTTIMEOUT, 30L);
        // A minute of next to nothing ends it: a server that drips would hold its place for ever.
        Set(CURLOPT_LOW_SPEED_LIMIT, 100L);
        Set(CURLOPT_LOW_SPEED_TIME, 60L);
        std::lock_guard guard(authorityLock);
        if (!authority.empty()) {
            Set(CURLOPT_CAINFO, authority.c_str());
            Set(CURLOPT_CAPATH, nullptr);
        }
        Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
        Set(CURLOPT_WRITEDATA, this);
    }
    ~Transfer() { curl_easy_cleanup(_curl); }
    Transfer(const Transfer&) = delete;

    CURL* GetCurl() const { return _curl; }
    const CancellationToken& GetToken() const { return _token; }
    Task<HttpResponse> GetTask() const { return _source.GetTask(); }

    void Finish(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
        _response.status = static_cast<int>(status);
        if (result == CURLE_OK && _receiver) {
            TellLength();
            if (!Guarded(nullptr, "The end of a download failed", [&] { _receiver->OnEnd(); }))
                result = CURLE_WRITE_ERROR;
        }
        if (result != CURLE_OK)
            _response.error = *_errorText ? _errorText : curl_easy_strerror(result);
        else if (status >= 400)
            _response.error = "HTTP status " + std::to_string(status);
        _response.succeeded = _response.error.empty();
        End([&] { _source.Complete(std::move(_response)); });
    }
    void Cancel() {
        End([&] { _source.Cancel(); });
    }

private:
    template <class Value>
    void Set(CURLoption option, Value value) {
        curl_easy_setopt(_curl, option, value);
    }

    /// The receiver is let go first: whoever awaits the task may close what it wrote to.
    template <class Tell>
    void End(const Tell& tell) {
        _receiver = nullptr;
        tell();
    }

    void TellLength() {
        curl_off_t length = -1;
        if (std::exchange(_lengthTold, true)) return;
        curl_easy_getinfo(_curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        if (length >= 0) _receiver->OnLength(static_cast<uint64_t>(length));
    }

    bool Take(std::span<const uint8_t> data) {
        TellLength();
        const size_t most = _receiver->GetBufferSize();
        while (most && !data.empty()) {
            const auto piece = data.first(std::min(most, data.size()));
            if (!_receiver->OnData(piece)) return false;
            data = data.subspan(piece.size());
        }
        return data.empty();
    }

    static size_t Receive(char* data, size_t, size_t count, void* self) {
        auto& transfer = *static_cast<Transfer*>(self);
        bool isTaken = true;
        if (transfer._receiver)
            Guarded(nullptr, "A download was not taken", [&] {
                isTaken = false;
                isTaken = transfer.Take({reinterpret_cast<const uint8_t*>(data), count});
            });
        else if ((isTaken = transfer._response.body.size() + count <= kMostInMemory))
            transfer._response.body.append(data, count);
        return isTaken ? count : 0;
    }

    std::shared_ptr<BodyReceiver> _receiver;
    CancellationToken _token;
    CURL* _curl;
    CompletionSource<HttpResponse> _source;
    HttpResponse _response;
    bool _lengthTold = false;
    char _errorText[CURL_ERROR_SIZE] = "";
};

/// One thread for all transfers: it sleeps until one of them has news.
class Downloads {
public:
    static Downloads& Get() {
        static Downloads downloads;
        return downloads;
    }

    void Add(std::unique_ptr<Transfer> transfer) {
        {
            std::lock_guard guard(_lock);
            _added.push_back(std::move(transfer));
        }
        WakeUp();
    }
    void WakeUp() { curl_multi_wakeup(_multi); }

private:
    Downloads() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] { Work(); });
    }
    ~Downloads() {
        {
            std::lock_guard guard(_lock);
            _ending = true;
        }
        WakeUp();
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    void Work() {
        while (Admit()) {
            int running = 0;
            curl_multi_perform(_multi, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE) {
                    const CURLcode result = message->data.result;  // the message goes with the transfer
                    Remove(message->easy_handle)->Finish(result);
                }
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        for (const auto& transfer : _running) curl_multi_remove_handle(_multi, transfer->GetCurl());
        _running.clear();
    }

    /// Takes new transfers in and throws cancelled ones out. False when the program ends.
    bool Admit() {
        std::vector<std::unique_ptr<Transfer>> added;
        {
            std::lock_guard guard(_lock);
            if (_ending) return false;
            added.swap(_added);
        }
        for (auto& transfer : added) {
            curl_multi_add_handle(_multi, transfer->GetCurl());
            _running.push_back(std::move(transfer));
        }
        std::vector<CURL*> cancelled;
        for (const auto& transfer : _running)
            if (transfer->GetToken().IsCancelled()) cancelled.push_back(transfer->GetCurl());
        for (CURL* curl : cancelled) Remove(curl)->Cancel();
        return true;
    }

    std::unique_ptr<Transfer> Remove(CURL* curl) {
        curl_multi_remove_handle(_multi, curl);
        const auto found =
            std::find_if(_running.begin(), _running.end(), [=](const auto& t) { return t->GetCurl() == curl; });
        std::unique_ptr<Transfer> transfer = std::move(*found);
        _running.erase(found);
        return transfer;
    }

    CURLM* _multi;
    std::mutex _lock;  // guards what others add
    std::vector<std::unique_ptr<Transfer>> _added;
    bool _ending = false;
    std::vector<std::unique_ptr<Transfer>> _running;
    std::thread _thread;
};

Task<HttpResponse> Send(std::unique_ptr<Transfer> transfer, CancellationToken token) {
    const Task<HttpResponse> task = transfer->GetTask();
    const Subscription abort = token.OnCancelled([] { Downloads::Get().WakeUp(); });
    Downloads::Get().Add(std::move(transfer));
    co_return co_await task;
}

}  // namespace

Task<HttpResponse> Http::Get(std::string address, std::shared_ptr<BodyReceiver> receiver, CancellationToken token) {
    return Send(std::make_unique<Transfer>(address, std::move(receiver), token), token);
}

void Http::SetAuthority(std::string file) {
    std::lock_guard guard(authorityLock);
    authority = std::move(file);
}

}  // namespace Engine
