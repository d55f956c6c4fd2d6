#include "framework/device/NativeBridge.h"

#include "platform/object/Exception.h"

namespace game {

namespace {

struct JavaCache {
    std::shared_ptr<JavaRuntime> runtime;
    JavaObjectRef buildVersion, buildVersionCodes, intentClass;
    JavaObjectRef activity, context, packageManager, resources;
};
JavaCache s_java;

const JavaObjectRef& Remember(JavaObjectRef& slot, const std::function<JavaObjectRef()>& find) {
    if (!slot) slot = find();
    return slot;
}

}  // namespace

void NativeBridge::SetRuntime(std::shared_ptr<JavaRuntime> runtime) {
    s_java = {.runtime = std::move(runtime)};
}

JavaRuntime& NativeBridge::Runtime() {
    if (!s_java.runtime) throw NotSupportedException("There is no Java on this machine");
    return *s_java.runtime;
}

int NativeBridge::SDK_INT() { return BuildVersion()->FieldFor<int>("SDK_INT"); }
bool NativeBridge::SDK_INT_GreaterOrEqual(const std::string& sdkVersionCode) {
    return SDK_INT() >= BuildVersionCodes()->FieldFor<int>(sdkVersionCode);
}

const JavaObjectRef& NativeBridge::BuildVersion() {
    return GetJavaClass(s_java.buildVersion, "android.os.Build$VERSION");
}
const JavaObjectRef& NativeBridge::BuildVersionCodes() {
    return GetJavaClass(s_java.buildVersionCodes, "android.os.Build$VERSION_CODES");
}
const JavaObjectRef& NativeBridge::IntentClass() {
    return GetJavaClass(s_java.intentClass, "android.content.Intent");
}
const JavaObjectRef& NativeBridge::CurrentActivity() {
    return Remember(s_java.activity, [] { return Runtime().CurrentActivity(); });
}
const JavaObjectRef& NativeBridge::ApplicationContext() {
    return Remember(s_java.context,
                    [] { return CurrentActivity()->CallFor<JavaObjectRef>("getApplicationContext"); });
}
const JavaObjectRef& NativeBridge::PackageManager() {
    return Remember(s_java.packageManager,
                    [] { return ApplicationContext()->CallFor<JavaObjectRef>("getPackageManager"); });
}
const JavaObjectRef& NativeBridge::Resources() {
    return Remember(s_java.resources,
                    [] { return ApplicationContext()->CallFor<JavaObjectRef>("getResources"); });
}

const JavaObjectRef& NativeBridge::GetJavaClass(JavaObjectRef& javaClass, const std::string& packageName) {
    return Remember(javaClass, [&] { return GetJavaClass(packageName); });
}

JavaObjectRef NativeBridge::GetSystemService(const std::string& serviceName) {
    const auto name = GetJavaClass("android.content.Context")->Field(serviceName);
    return CurrentActivity()->CallFor<JavaObjectRef>("getSystemService", name);
}

JavaObjectRef NativeBridge::Intent(const std::string& action) {
    return Runtime().NewObject("android.content.Intent", {IntentClass()->Field(action)});
}
JavaObjectRef NativeBridge::Intent(const std::string& action, const std::string& uri) {
    return Runtime().NewObject(
        "android.content.Intent",
        {IntentClass()->Field(action), GetJavaClass("android.net.Uri")->Call("parse", {uri})});
}

int NativeBridge::GetIntExtra(const JavaObjectRef& intent, const std::string& name, int defaultValue) {
    return intent->CallFor<int>("getIntExtra", name, defaultValue);
}
bool NativeBridge::GetBooleanExtra(const JavaObjectRef& intent, const std::string& name, bool defaultValue) {
    return intent->CallFor<bool>("getBooleanExtra", name, defaultValue);
}
std::string NativeBridge::GetStringExtra(const JavaObjectRef& intent, const std::string& name) {
    try {
        return intent->CallFor<std::string>("getStringExtra", name);
    } catch (const std::exception&) {
        return {};
    }
}

void NativeBridge::ForEach(const JavaObjectRef& collection,
                           const std::function<bool(const JavaObjectRef&)>& each) {
    const auto iterator = collection->CallFor<JavaObjectRef>("iterator");
    while (iterator->CallFor<bool>("hasNext") && each(iterator->CallFor<JavaObjectRef>("next"))) {
    }
}

void NativeBridge::RunOnUiThread(std::function<void()> action) {
    CurrentActivity()->Call("runOnUiThread", {Runtime().NewRunnable(std::move(action))});
}

}  // namespace game
