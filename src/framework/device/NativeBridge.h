#pragma once

#include "framework/device/JavaInterop.h"

namespace game {

// Android's own classes. What doesn't change during a run is looked up once. Main thread only.
class NativeBridge {
public:
    static void SetRuntime(std::shared_ptr<JavaRuntime> runtime);  // forgets what was looked up
    static JavaRuntime& Runtime();                                 // throws where there is no Java

    static int SDK_INT();
    static bool SDK_INT_GreaterOrEqual(const std::string& sdkVersionCode);  // by its name, such as "R"

    static const JavaObjectRef& BuildVersion();
    static const JavaObjectRef& BuildVersionCodes();
    static const JavaObjectRef& IntentClass();
    static const JavaObjectRef& CurrentActivity();
    static const JavaObjectRef& ApplicationContext();
    static const JavaObjectRef& PackageManager();
    static const JavaObjectRef& Resources();

    static JavaObjectRef GetJavaClass(const std::string& packageName) {
        return Runtime().FindClass(packageName);
    }
    static const JavaObjectRef& GetJavaClass(JavaObjectRef& javaClass, const std::string& packageName);
    static JavaObjectRef GetSystemService(const std::string& serviceName);  // by the constant's name

    static JavaObjectRef Intent(const std::string& action);  // by the constant's name
    static JavaObjectRef Intent(const std::string& action, const std::string& uri);
    static int GetIntExtra(const JavaObjectRef& intent, const std::string& name, int defaultValue);
    static bool GetBooleanExtra(const JavaObjectRef& intent, const std::string& name, bool defaultValue);
    // Empty on a failure.
    static std::string GetStringExtra(const JavaObjectRef& intent, const std::string& name);

    // Until the function answers false.
    static void ForEach(const JavaObjectRef& collection,
                        const std::function<bool(const JavaObjectRef&)>& each);
    static void RunOnUiThread(std::function<void()> action);  // later, on Android's own thread
};

}  // namespace game
