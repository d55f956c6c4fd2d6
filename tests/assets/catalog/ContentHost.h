#pragma once

#include <chrono>
#include <map>

#include "assets/pack/ContentPacker.h"
#include "framework/Platform.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Task.h"
#include "server/host/HttpHost.h"
#include "tests/support/TemporaryFolder.h"

namespace game::assets::test {

// Runs frames until the task has ended; what comes over the network takes real time.
template <class T>
T Await(Task<T> task, float frame = 0.02f) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (!task.IsCompleted() && std::chrono::steady_clock::now() < end) {
        FrameLoop::RunFrame(frame);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return task.GetResult();
}

// A host with the release of a content folder, which sends some files wrongly when it is told to.
class ContentHost {
public:
    enum class Fault { None, Refuse, Break, Stall, Shorter, Longer, Other, Hold };  // Hold: no answer for now

    ContentHost();

    // Packs the folder; clients give up on a bundle after so many seconds and one more try.
    void Publish(const std::string& folder, int timeout = 60);
    void SetFault(Fault fault, std::string extension = ".bundle");
    std::string Url() const { return _host.Url("/content"); }
    // The names of the files that were asked for since the last call.
    std::vector<std::string> TakeRequests();

private:
    Fault FaultOf(const std::string& name);
    void Answer(const httplib::Request& request, httplib::Response& response);

    std::mutex _lock;
    std::map<std::string, Bytes> _files;
    std::vector<std::string> _requests;
    Fault _fault = Fault::None;
    std::string _faultyExtension;
    server::HttpHost _host;
};

}  // namespace game::assets::test
