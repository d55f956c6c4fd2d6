#pragma once

#include <functional>
#include <string>
#include <vector>

struct x509_store_ctx_st;

namespace platform {

enum class CertificateTrust {
    Trusted,           // by this machine, as the usual rule wants it
    UnknownAuthority,  // nothing else is wrong with it
    Invalid,           // out of date, damaged, withdrawn, ...
};

// What a server showed to prove who it is.
struct ServerCertificate {
    std::string host;  // that was asked for
    CertificateTrust trust = CertificateTrust::Invalid;
    bool isForHost = false;                // names the host
    std::vector<std::string> thumbprints;  // SHA-1 in capitals; the server's own first, then its authorities

    static ServerCertificate Of(x509_store_ctx_st* handshake, std::string host);
};

// Decides in place of the usual rule, on the network thread. One that throws refuses.
using CertificateCheck = std::function<bool(const ServerCertificate&)>;

}  // namespace platform
