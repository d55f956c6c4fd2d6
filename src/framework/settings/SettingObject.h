#pragma once

#include <optional>

#include "framework/settings/KeywordSetting.h"
#include "platform/record/Enum.h"
#include "platform/scene/Component.h"

namespace game {

ENUM(ESSLCheckType, Disable = 0, EnableSSLCheck = 1, EnableSSLRootCheck = 2);

struct SSLVerifyInfo {
    std::string Host;
    std::vector<std::string> Keys;
    bool DefaultVerify = false;
    FIELDS(SSLVerifyInfo, Host, Keys, DefaultVerify)
};

struct EnvironmentNetworkSetting {
    std::string ServerURL;
    std::string ServerURL_SSL;
    std::string DownloadURL;
    std::string DownloadFileExt;
    std::string VersionURL;
    ESSLCheckType SSLCheckType = ESSLCheckType::EnableSSLRootCheck;
    std::vector<SSLVerifyInfo> SSLVerifyInfos;
    std::vector<SSLVerifyInfo> AltHttpSSLVerifyInfos;
    bool IsDefaultHTTP = false;
    std::vector<std::string> AndroidSSLPublicKeyCodes;
    bool EnableAppendAPIParam = false;
    std::string AppendAPIParam;
    bool EnableMD5AccountFilename = true;
    std::string AccountFilename;
    FIELDS(EnvironmentNetworkSetting, ServerURL, ServerURL_SSL, DownloadURL, DownloadFileExt, VersionURL,
           SSLCheckType, SSLVerifyInfos, AltHttpSSLVerifyInfos, IsDefaultHTTP, AndroidSSLPublicKeyCodes,
           EnableAppendAPIParam, AppendAPIParam, EnableMD5AccountFilename, AccountFilename)
};

struct EnvironmentKeywordSetting {
    std::vector<KeywordData> List;
    FIELDS(EnvironmentKeywordSetting, List)
};

struct EnvironmentPaymentSetting {
    std::string AndroidPaymentPublicKey;  // Base64 of the scrambled key
    FIELDS(EnvironmentPaymentSetting, AndroidPaymentPublicKey)
};

// The servers and keys that a build speaks with.
struct EnvironmentSetting {
    std::string Name;
    EnvironmentKeywordSetting KeywordSetting;
    EnvironmentPaymentSetting PaymentSetting;
    EnvironmentNetworkSetting NetworkSetting;
    bool AppRunningSelect = false;
    FIELDS(EnvironmentSetting, Name, KeywordSetting, PaymentSetting, NetworkSetting, AppRunningSelect)
};

struct App_Setting {
    std::string AppVersion;
    FIELDS(App_Setting, AppVersion)
};

struct Debug_Setting {
    bool EnableAppConsole = false;
    bool EnableDebugCommandMenu = false;
    FIELDS(Debug_Setting, EnableAppConsole, EnableDebugCommandMenu)
};

struct Payment_Setting {
    bool EnableDebugPayment = true;
    FIELDS(Payment_Setting, EnableDebugPayment)
};

struct System_Setting {
    bool EnableUncaughtException = true;
    std::string ExceptionSceneName;
    float GCCollectExecuteTimeSec = 11;
    float UUAExecuteTimeSec = 37;
    std::string SecurityErrorSceneName;
    bool EnableRefreshShader = false;
    FIELDS(System_Setting, EnableUncaughtException, ExceptionSceneName, GCCollectExecuteTimeSec,
           UUAExecuteTimeSec, SecurityErrorSceneName, EnableRefreshShader)
};

// How the program was built, as the settings file says under "build".
struct BuildSettings {
    App_Setting AppSetting;
    Debug_Setting DebugSetting;
    Payment_Setting PaymentSetting;
    System_Setting SystemSetting;
    Keyword_Setting KeywordSetting;
    std::optional<EnvironmentSetting> Current;
    std::vector<EnvironmentSetting> Environments;
    FIELDS(BuildSettings, AppSetting, DebugSetting, PaymentSetting, SystemSetting, KeywordSetting, Current,
           Environments)
};

// The one component that has the build's settings; it survives scene changes. Another one that comes to life
// goes again.
class SettingObject final : public Component, public BuildSettings {
public:
    SettingObject();

    static Ptr<SettingObject> GetInstance();  // made at the first call
    static Ptr<SettingObject> Instance();     // none before that

    // Makes sure that there is an environment, and fills the keywords into its addresses.
    void Setup();
    // With the keywords of the build and of the current environment, else with what the lookup says.
    std::string ReplaceKeywords(const std::string& text, const Keyword_Setting::Lookup& lookup);
    // An environment from the list, as it is written there. False when there is none of that name.
    bool SetEnvironmentFromName(const std::string& name);
    std::string GetAndroidPaymentPublicKey() const;  // empty without one

    struct Alias {
        static std::string ServerURL() { return Network().ServerURL; }
        static std::string ServerURL_SSL() { return Network().ServerURL_SSL; }
        static std::string DownloadURL() { return Network().DownloadURL; }
        static std::string DownloadFileExt() { return Network().DownloadFileExt; }
        static std::string VersionURL() { return Network().VersionURL; }

    private:
        static const EnvironmentNetworkSetting& Network() { return GetInstance()->Current->NetworkSetting; }
    };

protected:
    void OnCreated() override;
};

}  // namespace game
