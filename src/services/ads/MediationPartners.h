/*
 * Passes the player's privacy choices to each partner network in the form that it takes. The agent
 * side sees one interface, and the subclasses differ only in the option's name and in how the flag
 * is written. The shared base sends the option through the ad kit and refuses it once Initialize
 * has run. So both choices have to be made before Initialize.
 */
#pragma once

#include "platform/object/Implements.h"
#include "platform/record/Value.h"
#include "services/ads/AdvertisingAgent.h"

// The ad networks that bring ads beside the main one. Each has its own way to be told the player's choices.
namespace game::services {

struct IAdMobPartner {
    virtual ~IAdMobPartner() = default;
    virtual Task<> Initialize(CancellationToken cancellationToken) = 0;
    virtual void SetHasUserConsent(bool hasUserConsent) = 0;            // to ads made for him
    virtual void SetUSPrivacyCompliance(bool usPrivacyCompliance) = 0;  // his data isn't sold
};

class AdMobPartner : public Object, public Implements<IAdMobPartner> {
public:
    Task<> Initialize(CancellationToken cancellationToken) override;

protected:
    // Keeps the bare pointer, so the name must outlive the partner. The subclasses pass literals.
    explicit AdMobPartner(const char* network) : _network(network) {}
    void SetOption(const char* name, const Value& value) const;
    void CheckNotInitialized() const;

private:
    const char* _network;
    bool _isInitialized = false;
};

class AppLovinPartner final : public AdMobPartner {
public:
    AppLovinPartner() : AdMobPartner("AppLovin") {}
    void SetHasUserConsent(bool hasUserConsent) override { SetOption("HasUserConsent", hasUserConsent); }
    void SetUSPrivacyCompliance(bool usPrivacyCompliance) override {
        SetOption("DoNotSell", usPrivacyCompliance);
    }
};

class PanglePartner final : public AdMobPartner {
public:
    PanglePartner() : AdMobPartner("Pangle") {}
    // This option is a number, not a bool: 1 for consent, 0 for none.
    void SetHasUserConsent(bool hasUserConsent) override { SetOption("GDPRConsent", hasUserConsent ? 1 : 0); }
    void SetUSPrivacyCompliance(bool usPrivacyCompliance) override {
        // The option says the opposite of the flag: usPrivacyCompliance true gives 0, false gives
        // 1.
        SetOption("PAConsent", usPrivacyCompliance ? 0 : 1);
    }
};

class IronSourcePartner final : public AdMobPartner {
public:
    IronSourcePartner() : AdMobPartner("IronSource") {}
    void SetHasUserConsent(bool hasUserConsent) override { SetOption("Consent", hasUserConsent); }
    void SetUSPrivacyCompliance(bool usPrivacyCompliance) override {
        // Sent as a text, unlike AppLovin's bool.
        SetOption("do_not_sell", usPrivacyCompliance ? "true" : "false");
    }
};

// Learns the choices by itself.
class MetaAudienceNetworkPartner final : public AdMobPartner {
public:
    MetaAudienceNetworkPartner() : AdMobPartner("MetaAudienceNetwork") {}
    // Sends nothing, but still throws after Initialize, so the order of calls is the same for all
    // partners.
    void SetHasUserConsent(bool) override { CheckNotInitialized(); }
    void SetUSPrivacyCompliance(bool) override { CheckNotInitialized(); }
};

}  // namespace game::services
