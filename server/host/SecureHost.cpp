/*
 * Serves HTTPS on a free loopback port with a key and a self-signed certificate made anew for each
 * instance. The constructor takes the thumbprint, hands both to the server, lets the caller add
 * handlers and returns once the server's thread is running.
 */
#include "server/host/SecureHost.h"

#include <openssl/evp.h>
#include <openssl/x509v3.h>

#include <cstdio>

namespace server {

namespace {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;

Certificate MakeCertificate(EVP_PKEY* key, const std::string& name) {
    Certificate certificate(X509_new(), X509_free);
    // The field counts from zero, so 2 means X.509 version 3, which extensions such as the
    // alternative name need.
    X509_set_version(certificate.get(), 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    // Valid from an hour ago to an hour ahead, so a host that lives longer than that serves an
    // expired certificate.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key);
    auto* subject = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_UTF8,
                               reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
    X509_set_issuer_name(certificate.get(), subject);
    const bool isAddress = name.find_first_not_of("0123456789.") == name.npos;
    const auto alternative = (isAddress ? "IP:" : "DNS:") + name;
    auto* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, alternative.c_str());
    X509_add_ext(certificate.get(), names, -1);
    X509_EXTENSION_free(names);
    X509_sign(certificate.get(), key, EVP_sha256());
    return certificate;
}

std::string ThumbprintText(X509* certificate) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    X509_digest(certificate, EVP_sha1(), digest, &size);
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        // Two hex digits and the terminating zero.
        char digits[3];
        std::snprintf(digits, sizeof(digits), "%02X", digest[i]);
        text += digits;
    }
    return text;
}

}  // namespace

SecureHost::SecureHost(const std::function<void(httplib::Server&)>& setUp, const std::string& name) {
    const Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const auto certificate = MakeCertificate(key.get(), name);
    _thumbprint = ThumbprintText(certificate.get());
    // The server's TLS context takes its own references, so the local key and certificate may go
    // when the constructor ends.
    _server = std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
    _server->set_keep_alive_max_count(1);
    setUp(*_server);
    _port = _server->bind_to_any_port("127.0.0.1");
    _thread = std::thread([this] { _server->listen_after_bind(); });
    while (!_server->is_running()) std::this_thread::yield();
}

SecureHost::~SecureHost() {
    _server->stop();
    _thread.join();
}

std::string SecureHost::Url(const std::string& path) const {
    return "https://127.0.0.1:" + std::to_string(_port) + path;
}

}  // namespace server
