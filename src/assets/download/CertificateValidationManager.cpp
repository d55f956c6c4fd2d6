/*
 * Decides whether a server certificate is accepted for its host, using keys registered by host
 * name or wildcard. A check looks for an acceptance that is still valid, otherwise finds the
 * nearest key set and judges the certificate by it. The public methods hold the lock while they
 * touch the maps; the private ones rely on that and must not lock again. A change to the keys
 * clears the cache, so that no acceptance outlives the keys it rested on.
 */
#include "assets/download/CertificateValidationManager.h"

#include <algorithm>

#include "platform/task/Time.h"
#include "platform/web/WebRequest.h"

namespace game::assets {

void CertificateValidationManager::AddKey(const std::string& host, const std::string& key,
                                          std::optional<bool> defaultVerify) {
    AddKeys(host, {key}, defaultVerify);
}

void CertificateValidationManager::AddKeys(const std::string& host, const std::vector<std::string>& keys,
                                           std::optional<bool> defaultVerify) {
    std::lock_guard guard(_lock);
    auto& set = _keyHash[host];
    set.keys.insert(keys.begin(), keys.end());
    // Without a value, an existing host keeps the setting it had.
    if (defaultVerify) set.defaultVerify = *defaultVerify;
    _validTimeCache.clear();
}

int CertificateValidationManager::RemoveKeys(const std::string& host, const std::vector<std::string>& keys) {
    std::lock_guard guard(_lock);
    const auto set = _keyHash.find(host);
    if (set == _keyHash.end()) return 0;
    int removed = 0;
    for (const auto& key : keys) removed += static_cast<int>(set->second.keys.erase(key));
    // An empty set would still be the nearest match and reject every certificate. Once it is gone,
    // the search goes on to the wildcards.
    if (set->second.keys.empty()) _keyHash.erase(set);
    _validTimeCache.clear();
    return removed;
}

bool CertificateValidationManager::RemoveKeyHost(const std::string& host) {
    std::lock_guard guard(_lock);
    _validTimeCache.clear();
    return _keyHash.erase(host) > 0;
}

void CertificateValidationManager::ClearKey() {
    std::lock_guard guard(_lock);
    _keyHash.clear();
    _validTimeCache.clear();
}

void CertificateValidationManager::SetValidCacheTimeSec(float seconds) {
    std::lock_guard guard(_lock);
    // Applies to later acceptances; those already cached keep their end time. Zero or less stores
    // no new ones.
    _validCacheTimeSec = seconds;
}

void CertificateValidationManager::ClearCache() {
    std::lock_guard guard(_lock);
    _validTimeCache.clear();
}

// The nearest name decides alone: the host, then "*.b.c" and "*.c" for a.b.c, then "*".
const CertificateValidationManager::KeyHashSet* CertificateValidationManager::FindKeys(
    const std::string& host) const {
    auto name = host;
    // For "a.b.c" the dots at 1 and 3 give "*.b.c" and "*.c". With no dot left the name becomes
    // "*", and the loop ends there before the restarted search for dots matters.
    for (size_t dot = host.find('.');; dot = host.find('.', dot + 1)) {
        const auto found = _keyHash.find(name);
        if (found != _keyHash.end()) return &found->second;
        if (name == "*") return nullptr;
        name = dot == std::string::npos ? "*" : "*" + host.substr(dot);
    }
}

bool CertificateValidationManager::Decide(const ServerCertificate& certificate) const {
    const auto* set = FindKeys(certificate.host);
    const bool isTrusted = certificate.trust == CertificateTrust::Trusted;
    // With a "*" key no thumbprint is compared, so this stands before the test for an empty list.
    if (set && set->keys.contains("*")) return !set->defaultVerify || (isTrusted && certificate.isForHost);
    if (!certificate.isForHost || certificate.thumbprints.empty()) return false;
    if ((!set || set->defaultVerify) && !isTrusted) return false;
    // A host without keys needs nothing more by now. With keys, a match on the first thumbprint is
    // enough.
    if (!set || set->keys.contains(certificate.thumbprints.front())) return true;
    // Anybody can show a known authority; only a sound chain says that it signed.
    return certificate.trust != CertificateTrust::Invalid &&
           std::any_of(certificate.thumbprints.begin(), certificate.thumbprints.end(),
                       [&](const std::string& thumbprint) { return set->keys.contains(thumbprint); });
}

bool CertificateValidationManager::CheckCertificateValidation(const ServerCertificate& certificate) {
    std::lock_guard guard(_lock);
    const auto name =
        certificate.host + "/" + (certificate.thumbprints.empty() ? "" : certificate.thumbprints.front());
    const auto known = _validTimeCache.find(name);
    // Only acceptances are cached, so a rejected certificate is judged anew each time. One
    // accepted at second 100 with a cache time of 60 counts until 160.
    if (known != _validTimeCache.end() && Time::SinceStart() < known->second) return true;
    const bool isValid = Decide(certificate);
    if (isValid && _validCacheTimeSec > 0) {
        _validTimeCache[name] = Time::SinceStart() + _validCacheTimeSec;
    } else {
        _validTimeCache.erase(name);
    }
    return isValid;
}

void CertificateValidationManager::EnableCertificateValidation(bool enable) {
    if (!enable) return WebRequest::SetCommonCertificateCheck(nullptr);
    // These conditions come before the keys, so even a "*" key without default verify doesn't
    // admit a certificate for another host through this check.
    WebRequest::SetCommonCertificateCheck([](const ServerCertificate& certificate) {
        return certificate.isForHost && certificate.trust != CertificateTrust::Invalid &&
               GetInstance()->CheckCertificateValidation(certificate);
    });
}

}  // namespace game::assets
