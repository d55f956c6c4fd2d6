#pragma once

#include <atomic>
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
    for (int i = 0; i < 20'000 && !task.IsCompleted(); ++i) {
        FrameLoop::RunFrame(frame);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return task.GetResult();
}

// A host with the release of a content folder, which sends bundles wrongly when it is told to.
class ContentHost {
public:
    enum class Fault { None, Refuse, Break, Stall, Slow, Shorter, Longer, Other };

    ContentHost();

    // Packs the folder; clients give up on a bundle after a second and one more try.
    void Publish(const std::string& folder);
    void SetFault(Fault fault) { _fault = fault; }
    std::string Url() const { return _host.Url("/content"); }
    std::vector<std::string>
    TakeRequests();  // the names of the files that were asked for since the last call

private:
    void Answer(const httplib::Request& request, httplib::Response& response);

    std::mutex _lock;
    std::map<std::string, Bytes> _files;
    std::vector<std::string> _requests;
    std::atomic<Fault> _fault = Fault::None;
    server::HttpHost _host;
};

}  // namespace game::assets::test
