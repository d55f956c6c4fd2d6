/*
 * Looks a content path up in the added sets of files, newest first, and then in the content
 * folder, so a later set hides files of the same path in earlier ones.
 */
#include "platform/content/ContentFiles.h"

#include <algorithm>
#include <vector>

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"

namespace platform {

namespace {

std::vector<Ptr<IContentFiles>>& AddedFiles() {
    static std::vector<Ptr<IContentFiles>> added;
    return added;
}

}  // namespace

void ContentFiles::Add(Ptr<IContentFiles> files) {
    // Entries turn null once their files are gone; Read skips them until this sweep.
    std::erase(AddedFiles(), nullptr);
    AddedFiles().push_back(std::move(files));
}

std::optional<Bytes> ContentFiles::Read(const std::string& path) {
    // A path that leads outside the content counts as a missing file, before any added set is
    // asked.
    if (!Path::IsInside(path)) return std::nullopt;
    const auto& added = AddedFiles();
    for (auto files = added.rbegin(); files != added.rend(); ++files) {
        if (!*files) continue;
        if (auto content = (*files)->ReadFile(path)) return content;
    }
    const auto file = Path::Combine(Folders::Content(), path);
    if (!File::Exists(file)) return std::nullopt;
    return File::ReadAllBytes(file);
}

}  // namespace platform
