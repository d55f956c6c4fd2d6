#pragma once

#include <atomic>
#include <mutex>
#include <optional>

#include "platform/web/WebRequest.h"

namespace platform {

// One exchange as the request and the network thread share it.
struct WebTransfer {
    // Fixed from the start on.
    std::string url;
    std::string method;
    Headers headers;
    std::string body;
    bool hasBody = false;
    bool expectsContinue = false;
    int timeout = 0;
    int redirectLimit = 32;
    bool keepsToHost = false;
    std::optional<int64_t> sizeLimit;
    std::shared_ptr<WebReceiver> receiver;
    CertificateCheck certificateCheck;

    // Written by the network thread, read at any time.
    std::atomic<int> responseCode = 0;
    std::atomic<int64_t> contentLength = -1;
    std::atomic<int64_t> received = 0;     // of the body, unpacked
    std::atomic<int64_t> progressNow = 0;  // as it came over the wire
    mutable std::mutex lock;
    Headers responseHeaders;

    // The outcome; final once isDone is set. The first one counts.
    std::atomic<bool> isDone = false;
    WebResult result = WebResult::InProgress;
    std::string error;
    Bytes data;

    bool Finish(WebResult outcome, std::string text) {
        std::lock_guard hold(lock);
        if (isDone) return false;
        result = outcome;
        error = std::move(text);
        isDone = true;
        return true;
    }
};

// The one thread that all requests run on.
class WebThread {
public:
    static void Start(std::shared_ptr<WebTransfer> transfer);
    static void Stop(std::shared_ptr<WebTransfer> transfer);
};

}  // namespace platform
