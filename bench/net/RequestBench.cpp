#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <openssl/evp.h>

#include "net/api/NetworkManager.h"
#include "net/api/ResponseReaders.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/ServerApi.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/task/FrameLoop.h"
#include "server/host/HttpHost.h"

// The same small exchange through the whole client and through the network library alone, and body encryption
// against the crypto library alone; the ratios count.
namespace game::net {
namespace {

struct Small {
    std::string Id;
    int Count = 0;
    FIELDS(Small, Id, Count)
};
RECORDS(Small)

const Small c_small{"an id", 12};
constexpr const char* c_answer = R"({"id":"an id","count":12})";

server::HttpHost& Host() {
    static server::HttpHost s_host([](httplib::Server& http) {
        http.Post("/api/small",
                  [](const auto&, auto& response) { response.set_content(c_answer, "application/json"); });
    });
    return s_host;
}

template <class T>
T Await(const Task<T>& task, const Ref<NetworkManager>& manager) {
    while (!task.IsCompleted()) {
        for (int i = 0; manager && i < 10; ++i) manager->UpdateFrameCounter();  // no meter
        FrameLoop::RunFrame(0.001f);
    }
    return task.GetResult();
}

void RequestThroughClient(benchmark::State& state) {
    const auto host = New<HostResolver>(Uri(Host().Url()));
    ExternalHostHolder::SetExternalHostInfo(
        std::make_shared<ExternalHostInfo>("bench", host, host, host, host, host, host, host, false));
    ExternalHostHolder::Initialized = true;
    const Ref<NetworkManager> manager = New<MainNetworkManager>();
    manager->Initialize(New<EngineWebRequestFactory>(), nullptr);
    for (auto _ : state) {
        const auto result =
            Await(manager->RequestFromAutoGenerate<Small>(APIRequestType::Post, "/api/small", c_small,
                                                          APIRequestFlag::IgnoreQueueing),
                  manager);
        if (result.ResultData != c_small) state.SkipWithError("wrong answer");
    }
    manager->OnDestroyed();
}

// Without encryption, which outweighs all the rest.
void PlainRequestThroughClient(benchmark::State& state) {
    const auto api = New<ServerApi>();
    api->HostUri = Uri(Host().Url());
    for (auto _ : state) {
        const auto json = WriteJson(c_small);
        const auto answer = Await(api->Request<Small>({}, "/api/small", HTTPMethods::Post,
                                                      Payload{MimeTypes::Json, {json.begin(), json.end()}}),
                                  nullptr);
        if (answer != c_small) state.SkipWithError("wrong answer");
    }
}

void RequestThroughLibrary(benchmark::State& state, bool isEncrypted) {
    CURL* easy = curl_easy_init();
    const auto url = Host().Url("/api/small");
    std::string answer;
    curl_easy_setopt(easy, CURLOPT_URL, url.c_str());
    curl_easy_setopt(
        easy, CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* to) {
            static_cast<std::string*>(to)->append(data, size);
            return size;
        });
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &answer);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "gzip, deflate");  // as the client does
    const auto settings = New<RZEncryptionSettings>();
    const auto ids = New<RequestIdFactory>();
    for (auto _ : state) {
        answer.clear();
        const auto json = WriteJson(c_small);
        const auto body = isEncrypted ? settings->RequestEncryptor()->Encrypt(BytesOf(json), ids->Create())
                                      : Bytes(json.begin(), json.end());
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, body.data());
        curl_easy_perform(easy);
        if (ReadJson<Small>(answer) != c_small) state.SkipWithError("wrong answer");
    }
    curl_easy_cleanup(easy);
}

constexpr size_t c_bodySize = 100'000;

// Each request has a key of its own, which is nearly the whole cost.
void EncryptBody(benchmark::State& state) {
    const Bytes body(c_bodySize, 'x');
    const std::string password(36, 'p');
    const auto ids = New<RequestIdFactory>();
    for (auto _ : state) benchmark::DoNotOptimize(AesEncryption::Encrypt(body, password, ids->Create()));
}

void EncryptByHand(benchmark::State& state) {
    const Bytes body(c_bodySize, 'x');
    const std::string password(36, 'p'), salt(32, 's');
    for (auto _ : state) {
        uint8_t derived[48];
        PKCS5_PBKDF2_HMAC_SHA1(password.data(), 36, reinterpret_cast<const uint8_t*>(salt.data()), 32, 2000,
                               48, derived);
        Bytes out(c_bodySize + 16);
        int size = 0;
        EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
        EVP_EncryptInit_ex(context, EVP_aes_256_cbc(), nullptr, derived, derived + 32);
        EVP_EncryptUpdate(context, out.data(), &size, body.data(), c_bodySize);
        EVP_EncryptFinal_ex(context, out.data() + size, &size);
        EVP_CIPHER_CTX_free(context);
        benchmark::DoNotOptimize(out);
    }
}

BENCHMARK(RequestThroughClient)->Iterations(1000)->UseRealTime();
BENCHMARK_CAPTURE(RequestThroughLibrary, Encrypted, true)->Iterations(1000)->UseRealTime();
BENCHMARK(PlainRequestThroughClient)->Iterations(1000)->UseRealTime();
BENCHMARK_CAPTURE(RequestThroughLibrary, Plain, false)->Iterations(1000)->UseRealTime();
BENCHMARK(EncryptBody);
BENCHMARK(EncryptByHand);

}  // namespace
}  // namespace game::net
