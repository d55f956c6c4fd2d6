#include <curl/curl.h>
#include <openssl/ssl.h>
#include <strings.h>

#include <thread>
#include <unordered_map>

#include "platform/text/Number.h"
#include "platform/web/Uri.h"
#include "platform/web/WebTransfer.h"

namespace platform {
namespace {

constexpr int64_t c_memoryLimit = int64_t(256) << 20;
constexpr size_t c_headerLimit = 256 << 10;
constexpr const char* c_processingError = "Data Processing Error";
constexpr const char* c_invalidRedirect = "Encountered invalid redirect (missing Location header?)";

// The fixed text of a failure; error dialogs and retries go by these texts.
const char* TextOf(CURLcode code) {
    switch (code) {
        case CURLE_OPERATION_TIMEDOUT:
            return "Request timeout";
        case CURLE_URL_MALFORMAT:
            return "Malformed URL";
        case CURLE_OUT_OF_MEMORY:
            return "Out of memory";
        case CURLE_UNSUPPORTED_PROTOCOL:
            return "Unsupported Protocol";
        case CURLE_PEER_FAILED_VERIFICATION:
        case CURLE_SSL_CERTPROBLEM:
        case CURLE_SSL_ISSUER_ERROR:
            return "Destination host has an erroneous SSL certificate";
        case CURLE_SSL_CIPHER:
            return "Unable to load SSL Cipher for verification";
        case CURLE_SSL_CACERT_BADFILE:
            return "SSL CA certificate error";
        case CURLE_BAD_CONTENT_ENCODING:
            return "Unrecognized content-encoding";
        case CURLE_FAILED_INIT:
        case CURLE_SSL_ENGINE_INITFAILED:
        case CURLE_SSL_ENGINE_NOTFOUND:
            return "Backend Initialization Error";
        case CURLE_COULDNT_RESOLVE_PROXY:
            return "Cannot resolve proxy";
        case CURLE_COULDNT_RESOLVE_HOST:
            return "Cannot resolve destination host";
        case CURLE_COULDNT_CONNECT:
            return "Cannot connect to destination host";
        case CURLE_WEIRD_SERVER_REPLY:
        case CURLE_HTTP_RETURNED_ERROR:
        case CURLE_HTTP2:
        case CURLE_HTTP2_STREAM:
            return "Generic/unknown HTTP error";
        case CURLE_READ_ERROR:
            return "Unable to read data";
        case CURLE_HTTP_POST_ERROR:
            return "Error during HTTP POST transmission";
        case CURLE_SSL_CONNECT_ERROR:
            return "Unable to complete SSL connection";
        case CURLE_TOO_MANY_REDIRECTS:
            return "Redirect limit exceeded";
        case CURLE_GOT_NOTHING:
            return "Received no data in response";
        case CURLE_USE_SSL_FAILED:
            return "Destination host does not support SSL";
        case CURLE_SEND_ERROR:
        case CURLE_SEND_FAIL_REWIND:
            return "Failed to transmit data";
        case CURLE_RECV_ERROR:
        case CURLE_PARTIAL_FILE:
            return "Failed to receive data";
        case CURLE_LOGIN_DENIED:
            return "Login failed";
        case CURLE_SSL_SHUTDOWN_FAILED:
            return "SSL shutdown failed";
        default:
            return "Unknown Error";
    }
}

bool IsRedirection(int code) {
    return code == 301 || code == 302 || code == 303 || code == 307 || code == 308;
}

// One transfer as the network library sees it. Everything here happens on the network thread.
class Exchange {
public:
    explicit Exchange(std::shared_ptr<WebTransfer> transfer)
        : _transfer(std::move(transfer)), _easy(curl_easy_init()) {
        SetUpAddress();
        SetUpMethod();
        SetUpHeaders();
        SetUpReceiving();
        if (_transfer->certificateCheck) SetUpCertificateCheck();
    }
    Exchange(const Exchange&) = delete;
    ~Exchange() {
        curl_easy_cleanup(_easy);
        curl_slist_free_all(_headers);
        CancelReceiver();
    }

    CURL* Easy() const { return _easy; }
    const WebTransfer* Transfer() const { return _transfer.get(); }

    void Finish(CURLcode code) {
        if (code == CURLE_OK) code = FinishReceiving();
        if (code != CURLE_OK) {
            CancelReceiver();
            if (_leavesHost) {
                _transfer->Finish(WebResult::ConnectionError, c_invalidRedirect);
            } else if (!_receiverError.empty()) {
                _transfer->Finish(WebResult::DataProcessingError, _receiverError);
            } else if (code == CURLE_BAD_CONTENT_ENCODING) {
                _transfer->Finish(WebResult::DataProcessingError, TextOf(code));
            } else {
                _transfer->Finish(WebResult::ConnectionError, TextOfConnectionError(code));
            }
            return;
        }
        const int status = _transfer->responseCode;
        if (status >= 400) {
            _transfer->Finish(WebResult::ProtocolError, _statusLine);
        } else if (IsRedirection(status) && _transfer->redirectLimit > 0) {
            _transfer->Finish(WebResult::ConnectionError, c_invalidRedirect);
        } else {
            _transfer->Finish(WebResult::Success, {});
        }
    }

private:
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(_easy, option, value);
    }

    void SetUpAddress() {
        Set(CURLOPT_URL, _transfer->url.c_str());
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // A secure exchange never goes on in the clear.
        Set(CURLOPT_REDIR_PROTOCOLS_STR, _transfer->url.starts_with("https:") ? "https" : "http,https");
        Set(CURLOPT_FOLLOWLOCATION, _transfer->redirectLimit > 0 ? 1L : 0L);
        Set(CURLOPT_MAXREDIRS, static_cast<long>(_transfer->redirectLimit));
        Set(CURLOPT_TIMEOUT, static_cast<long>(_transfer->timeout));
        const auto uri = Uri::TryParse(_transfer->url);
        if (uri && uri->IsLoopback()) Set(CURLOPT_PROXY, "");
    }

    // Neither a connection nor a session of somebody else may stand in for the check, or the other way round.
    void SetUpCertificateCheck() {
        Set(CURLOPT_FRESH_CONNECT, 1L);
        Set(CURLOPT_FORBID_REUSE, 1L);
        Set(CURLOPT_SSL_SESSIONID_CACHE, 0L);
        Set(CURLOPT_SSL_VERIFYHOST, 0L);  // the check is told whether the name fits
        Set(CURLOPT_SSL_CTX_DATA, this);
        Set(
            CURLOPT_SSL_CTX_FUNCTION, +[](CURL*, void* context, void* self) {
                SSL_CTX_set_cert_verify_callback(
                    static_cast<SSL_CTX*>(context),
                    [](X509_STORE_CTX* handshake, void* exchange) {
                        const bool isAccepted = static_cast<Exchange*>(exchange)->CheckCertificate(handshake);
                        X509_STORE_CTX_set_error(
                            handshake, isAccepted ? X509_V_OK : X509_V_ERR_APPLICATION_VERIFICATION);
                        return isAccepted ? 1 : 0;
                    },
                    self);
                return CURLE_OK;
            });
    }
    bool CheckCertificate(X509_STORE_CTX* handshake) const {
        try {
            const char* address = nullptr;  // of a redirection, when there was one
            curl_easy_getinfo(_easy, CURLINFO_EFFECTIVE_URL, &address);
            const auto uri = Uri::TryParse(address ? address : "");
            return _transfer->certificateCheck(
                ServerCertificate::Of(handshake, std::string(uri ? uri->Host() : "")));
        } catch (...) {
            return false;
        }
    }

    void SetUpMethod() {
        const auto& method = _transfer->method;
        const bool hasBody = _transfer->hasBody && (!_transfer->body.empty() || method != "GET");
        if (method == "HEAD") {
            Set(CURLOPT_NOBODY, 1L);
        } else if (hasBody || method == "POST") {
            Set(CURLOPT_POST, 1L);
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_transfer->body.size()));
            Set(CURLOPT_POSTFIELDS, _transfer->body.data());
            if (method != "POST") Set(CURLOPT_CUSTOMREQUEST, method.c_str());
        } else if (method != "GET") {
            Set(CURLOPT_CUSTOMREQUEST, method.c_str());
        }
    }

    void SetUpHeaders() {
        const char* encodings = "gzip, deflate";
        for (const auto& [name, value] : _transfer->headers) {
            if (strcasecmp(name.c_str(), "Accept-Encoding") == 0) {
                encodings = value.c_str();
            } else {
                AddHeader(value.empty() ? name + ";" : name + ": " + value);
            }
        }
        if (!_transfer->expectsContinue) AddHeader("Expect:");
        if (!_transfer->headers.Contains("Content-Type")) AddHeader("Content-Type:");
        Set(CURLOPT_ACCEPT_ENCODING, encodings);
        Set(CURLOPT_HTTPHEADER, _headers);
    }
    void AddHeader(const std::string& line) { _headers = curl_slist_append(_headers, line.c_str()); }

    void SetUpReceiving() {
        Set(
            CURLOPT_HEADERFUNCTION, +[](char* text, size_t, size_t size, void* self) {
                return static_cast<Exchange*>(self)->ReceiveHeader({text, size}) ? size : 0;
            });
        Set(CURLOPT_HEADERDATA, this);
        Set(
            CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* self) {
                return static_cast<Exchange*>(self)->ReceiveBlock({reinterpret_cast<uint8_t*>(data), size})
                           ? size
                           : CURL_WRITEFUNC_ERROR;
            });
        Set(CURLOPT_WRITEDATA, this);
    }

    bool ReceiveHeader(std::string_view line) {
        _headerSize += line.size();
        if (_headerSize > c_headerLimit) {
            _receiverError = c_processingError;
            return false;
        }
        while (line.ends_with('\n') || line.ends_with('\r')) line.remove_suffix(1);
        std::lock_guard hold(_transfer->lock);
        if (line.empty()) {
            FinishHeaders();
            _leavesHost = _transfer->keepsToHost && LeavesHost();
            return !_leavesHost;
        }
        const size_t colon = line.find(':');
        if (line.starts_with("HTTP/")) {
            _statusLine = line;
            _transfer->responseHeaders.Clear();  // those of a redirection or of an interim answer
        } else if (colon != line.npos) {
            auto value = line.substr(colon + 1);
            while (value.starts_with(' ') || value.starts_with('\t')) value.remove_prefix(1);
            while (value.ends_with(' ') || value.ends_with('\t')) value.remove_suffix(1);
            _transfer->responseHeaders.Append(line.substr(0, colon), value);
        }
        return true;
    }

    // The code says that headers and length are there, so it comes last,
    // and only with the answer that counts.
    void FinishHeaders() {
        long code = 0;
        curl_easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &code);
        const auto& headers = _transfer->responseHeaders;
        const bool isFollowed = IsRedirection(static_cast<int>(code)) && _transfer->redirectLimit > 0 &&
                                headers.Contains("Location");
        if (code < 200 || isFollowed) return;
        const auto* length = headers.Find("Content-Length");
        if (length) _transfer->contentLength = TryParse<int64_t>(*length).value_or(-1);
        _transfer->responseCode = static_cast<int>(code);
    }

    bool LeavesHost() const {
        long code = 0;
        curl_easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &code);
        const auto* location = _transfer->responseHeaders.Find("Location");
        if (!IsRedirection(static_cast<int>(code)) || _transfer->redirectLimit == 0 || !location)
            return false;
        const auto own = Uri::TryParse(_transfer->url);
        try {
            return !own || !own->Resolve(*location).HasSameServer(*own);
        } catch (const Exception&) {
            return true;
        }
    }

    bool ReceiveBlock(ByteView block) {
        if (_transfer->isDone) return false;
        return Guarded([&] {
            Begin();
            const int64_t received = _transfer->received + static_cast<int64_t>(block.size());
            RequireRoomFor(received);
            if (_transfer->receiver) {
                _transfer->receiver->Receive(block);
            } else {
                _transfer->data.insert(_transfer->data.end(), block.begin(), block.end());
            }
            curl_off_t overTheWire = received;
            if (_isPacked) curl_easy_getinfo(_easy, CURLINFO_SIZE_DOWNLOAD_T, &overTheWire);
            _transfer->progressNow = overTheWire;
            _transfer->received = received;
        });
    }

    void Begin() {
        if (_hasBegun) return;
        _hasBegun = true;
        curl_off_t length = -1;
        curl_easy_getinfo(_easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        _transfer->contentLength = length;
        _isPacked = _transfer->responseHeaders.Contains("Content-Encoding");
        RequireRoomFor(length);
        if (_transfer->receiver) _transfer->receiver->Begin(_transfer->responseCode, length);
    }

    void RequireRoomFor(int64_t size) const {
        if (size > _transfer->sizeLimit.value_or(_transfer->receiver ? INT64_MAX : c_memoryLimit)) {
            throw IOException(c_processingError);
        }
    }

    CURLcode FinishReceiving() {
        const bool isReceived = Guarded([&] {
            Begin();
            if (_transfer->receiver) _transfer->receiver->Complete();
        });
        _isReceiverDone = isReceived;
        return isReceived ? CURLE_OK : CURLE_WRITE_ERROR;
    }
    void CancelReceiver() {
        if (_transfer->receiver && !std::exchange(_isReceiverDone, true)) _transfer->receiver->Cancel();
    }

    template <class F>
    bool Guarded(F&& receive) {
        try {
            receive();
            return true;
        } catch (const std::bad_alloc&) {
            _receiverError = TextOf(CURLE_OUT_OF_MEMORY);
        } catch (const std::exception& error) {
            _receiverError = error.what();
        } catch (...) {
        }
        if (_receiverError.empty()) _receiverError = c_processingError;
        return false;
    }

    std::string TextOfConnectionError(CURLcode code) const {
        if (code != CURLE_UNSUPPORTED_PROTOCOL) return TextOf(code);
        const char* address = nullptr;
        curl_easy_getinfo(_easy, CURLINFO_EFFECTIVE_URL, &address);
        const std::string_view last = address ? address : "";
        if (last.starts_with("http:") && _transfer->url.starts_with("https:"))
            return "Insecure connection not allowed";
        if (last.starts_with("http")) return TextOf(CURLE_WEIRD_SERVER_REPLY);  // what came was no HTTP
        return TextOf(code);
    }

    std::shared_ptr<WebTransfer> _transfer;
    CURL* _easy;
    curl_slist* _headers = nullptr;
    std::string _statusLine;
    size_t _headerSize = 0;
    bool _hasBegun = false;
    bool _isPacked = false;
    bool _isReceiverDone = false;
    bool _leavesHost = false;
    std::string _receiverError;
};

class Loop {
public:
    static Loop& Instance() {
        static Loop s_loop;
        return s_loop;
    }

    void Post(std::shared_ptr<WebTransfer> transfer, bool isStart) {
        {
            std::lock_guard hold(_lock);
            _orders.push_back({std::move(transfer), isStart});
        }
        curl_multi_wakeup(_multi);
    }

private:
    struct Order {
        std::shared_ptr<WebTransfer> transfer;
        bool isStart;
    };

    Loop() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] { Run(); });
    }
    ~Loop() {
        _isEnding = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        curl_multi_cleanup(_multi);
        curl_global_cleanup();
    }

    void Run() {
        while (!_isEnding) {
            TakeOrders();
            int running = 0;
            curl_multi_perform(_multi, &running);
            FinishExchanges();
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        for (auto& [key, exchange] : _exchanges) curl_multi_remove_handle(_multi, exchange->Easy());
        _exchanges.clear();
    }

    void TakeOrders() {
        std::vector<Order> orders;
        {
            std::lock_guard hold(_lock);
            orders.swap(_orders);
        }
        for (auto& order : orders) {
            if (order.isStart && !order.transfer->isDone) {
                auto exchange = std::make_unique<Exchange>(order.transfer);
                curl_multi_add_handle(_multi, exchange->Easy());
                _exchanges.emplace(order.transfer.get(), std::move(exchange));
            } else {
                Remove(order.transfer.get());
            }
        }
    }

    void FinishExchanges() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const CURLcode code = message->data.result;
            Exchange* exchange = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
            exchange->Finish(code);
            Remove(exchange->Transfer());
        }
    }

    void Remove(const WebTransfer* transfer) {
        const auto found = _exchanges.find(transfer);
        if (found == _exchanges.end()) return;
        curl_multi_remove_handle(_multi, found->second->Easy());
        _exchanges.erase(found);
    }

    CURLM* _multi;
    std::atomic<bool> _isEnding = false;
    std::mutex _lock;
    std::vector<Order> _orders;
    std::unordered_map<const WebTransfer*, std::unique_ptr<Exchange>> _exchanges;
    std::thread _thread;
};

}  // namespace

void WebThread::Start(std::shared_ptr<WebTransfer> transfer) {
    Loop::Instance().Post(std::move(transfer), true);
}
void WebThread::Stop(std::shared_ptr<WebTransfer> transfer) {
    Loop::Instance().Post(std::move(transfer), false);
}

}  // namespace platform
