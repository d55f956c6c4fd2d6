/*
 * Serves a packed content folder over HTTP and spoils the answers for files with a chosen ending.
 * Publish packs the folder, rewrites its catalog and swaps the files in; Answer looks a name up,
 * waits while the fault is Hold, and then sends the body whole or damaged. Requests are answered
 * while the test changes files and faults, so the fields they share are touched only under the
 * lock.
 */
#include "tests/assets/catalog/ContentHost.h"

#include "assets/catalog/ContentCatalog.h"
#include "platform/settings/Settings.h"

namespace game::assets::test {

ContentHost::ContentHost()
    : _host([this](httplib::Server& http) {
          http.Get("/content/(.*)",
                   [this](const auto& request, auto& response) { Answer(request, response); });
      }) {}

void ContentHost::Publish(const std::string& folder, int timeout) {
    const auto password = Settings::Get("keys.CatalogPassword");
    auto release = ContentPacker::Pack(folder, password);
    auto catalog = ContentCatalog::Open(release.Files.at("catalog_1.data"), release.Hash, password);
    for (auto& bundle : catalog.Bundles) {
        bundle.Timeout = timeout;
        bundle.RetryCount = 1;
    }
    // The timeouts are part of the catalog, so the hash is taken after they are set. The hash file
    // and the sealed data must both carry this new hash.
    const auto hash = catalog.HashText();
    release.Files["catalog_1.hash"] = Bytes(hash.begin(), hash.end());
    release.Files["catalog_1.data"] = catalog.Seal(hash, password);
    std::lock_guard guard(_lock);
    _files = std::move(release.Files);
}

void ContentHost::SetFault(Fault fault, std::string extension) {
    std::lock_guard guard(_lock);
    _fault = fault;
    _faultyExtension = std::move(extension);
}

ContentHost::Fault ContentHost::FaultOf(const std::string& name) {
    std::lock_guard guard(_lock);
    return name.ends_with(_faultyExtension) ? _fault : Fault::None;
}

std::vector<std::string> ContentHost::TakeRequests() {
    std::lock_guard guard(_lock);
    return std::exchange(_requests, {});
}

void ContentHost::Answer(const httplib::Request& request, httplib::Response& response) {
    const auto name = request.matches[1].str();
    std::string body;
    {
        std::lock_guard guard(_lock);
        // Keeps what stands before the first underscore, so "catalog_1.data" is noted as
        // "catalog". A name without an underscore stays whole.
        _requests.push_back(name.substr(0, name.find('_')));
        const auto file = _files.find(name);
        if (file == _files.end()) {
            response.status = 404;
            return;
        }
        // The copy lets the lock go before the answer waits or is sent, and a later Publish can
        // not pull the bytes away.
        body.assign(file->second.begin(), file->second.end());
    }
    // FaultOf takes the lock only for a moment, so SetFault can end the wait between two looks.
    while (FaultOf(name) == Fault::Hold) {
        if (!_host.Pause(std::chrono::milliseconds(5))) return;
    }
    const auto fault = FaultOf(name);
    const auto half = body.size() / 2;
    switch (fault) {
        case Fault::None:
        case Fault::Hold:
            break;
        case Fault::Refuse:
            response.status = 500;
            break;
        case Fault::Break:
        case Fault::Stall:
            // The full size is announced but only half is sent; returning false then breaks the
            // connection off. Stall waits 1.5 seconds before that, so a client with a timeout of
            // one second gives up first.
            response.set_content_provider(body.size(), "application/octet-stream",
                                          [=, this](size_t offset, size_t, httplib::DataSink& sink) {
                                              if (offset == 0) return sink.write(body.data(), half);
                                              if (fault == Fault::Stall)
                                                  _host.Pause(std::chrono::milliseconds(1500));
                                              return false;
                                          });
            return;
        case Fault::Shorter:
            body.resize(half);
            break;
        case Fault::Longer:
            body += "more";
            break;
        case Fault::Other:
            // One flipped bit leaves the length as it was, so only a check of the content can
            // notice it.
            body[half] ^= 1;
            break;
    }
    response.set_content(body, "application/octet-stream");
}

}  // namespace game::assets::test
