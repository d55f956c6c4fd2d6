#include "platform/web/ServerCertificate.h"

#include <openssl/x509v3.h>

#include <algorithm>

#include "platform/crypto/Hash.h"

namespace platform {

namespace {

thread_local CertificateTrust t_trust;

// Notes every mistake of a chain, where the library would stop at the first.
int NoteMistake(int isFine, X509_STORE_CTX* handshake) {
    if (isFine) return 1;
    switch (X509_STORE_CTX_get_error(handshake)) {
        case X509_V_ERR_UNABLE_TO_GET_ISSUER_CERT:
        case X509_V_ERR_UNABLE_TO_GET_ISSUER_CERT_LOCALLY:
        case X509_V_ERR_UNABLE_TO_VERIFY_LEAF_SIGNATURE:
        case X509_V_ERR_DEPTH_ZERO_SELF_SIGNED_CERT:
        case X509_V_ERR_SELF_SIGNED_CERT_IN_CHAIN:
            t_trust = std::max(t_trust, CertificateTrust::UnknownAuthority);
            break;
        default:
            t_trust = CertificateTrust::Invalid;
    }
    return 1;
}

std::string ThumbprintOf(X509* certificate) {
    uint8_t* der = nullptr;
    const int size = i2d_X509(certificate, &der);
    if (size <= 0) return {};
    auto text = ToHex(Sha1({der, static_cast<size_t>(size)}));
    OPENSSL_free(der);
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char c) { return c >= 'a' ? char(c - 'a' + 'A') : c; });
    return text;
}

bool Names(X509* certificate, std::string host) {
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    return X509_check_host(certificate, host.data(), host.size(), 0, nullptr) == 1 ||
           X509_check_ip_asc(certificate, host.c_str(), 0) == 1;
}

}  // namespace

ServerCertificate ServerCertificate::Of(x509_store_ctx_st* handshake, std::string host) {
    ServerCertificate shown{std::move(host)};
    auto* certificate = X509_STORE_CTX_get0_cert(handshake);
    if (!certificate) return shown;
    t_trust = CertificateTrust::Trusted;
    X509_STORE_CTX_set_verify_cb(handshake, &NoteMistake);
    shown.trust = X509_verify_cert(handshake) == 1 ? t_trust : CertificateTrust::Invalid;
    shown.isForHost = Names(certificate, shown.host);
    const auto* chain = X509_STORE_CTX_get0_chain(handshake);
    for (int i = 0; i < sk_X509_num(chain); ++i) {
        shown.thumbprints.push_back(ThumbprintOf(sk_X509_value(chain, i)));
    }
    return shown;
}

}  // namespace platform
