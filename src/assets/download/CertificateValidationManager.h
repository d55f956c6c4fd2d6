#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <set>

#include "framework/core/Singleton.h"
#include "platform/web/ServerCertificate.h"

namespace game::assets {

// Which server certificates are trusted for which hosts. A host may have keys, the thumbprints of
// certificates that it must show, itself or as an authority; "*" takes any. Keys for "*.example.com" count
// for all hosts below it that have none of their own. For any thread.
class CertificateValidationManager final : public Singleton<CertificateValidationManager> {
public:
    // Without "default verify", the keys alone decide; it is on unless it is given.
    void AddKey(const std::string& host, const std::string& key, std::optional<bool> defaultVerify = {});
    void AddKeys(const std::string& host, const std::vector<std::string>& keys,
                 std::optional<bool> defaultVerify = {});
    bool RemoveKey(const std::string& host, const std::string& key) { return RemoveKeys(host, {key}) > 0; }
    int RemoveKeys(const std::string& host, const std::vector<std::string>& keys);
    bool RemoveKeyHost(const std::string& host);
    void ClearKey();

    bool CheckCertificateValidation(const ServerCertificate& certificate);
    void EnableCertificateValidation(bool enable);  // also for requests that don't ask by themselves

    // For so long a certificate that was accepted counts without another check.
    void SetValidCacheTimeSec(float seconds);
    void ClearCache();

private:
    struct KeyHashSet {
        std::set<std::string> keys;
        bool defaultVerify = true;
    };
    const KeyHashSet* FindKeys(const std::string& host) const;
    bool Decide(const ServerCertificate& certificate) const;

    std::mutex _lock;
    std::map<std::string, KeyHashSet> _keyHash;
    std::map<std::string, double> _validTimeCache;  // until when, by host and thumbprint
    float _validCacheTimeSec = 0;
};

}  // namespace game::assets
