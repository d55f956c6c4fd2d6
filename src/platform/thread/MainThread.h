#pragma once
#include <functional>
namespace platform {
bool IsMainThread();
void PostToMain(std::function<void()> call);
void RunPostedCalls();
}  // namespace platform
