// Turns a content folder into what a host offers to the game, a catalog and its enciphered bundles:
//   pack TARGET [CONTENT]
// The game finds it below the folder that its server names, under the name of the platform.

#include <cstdio>
#include <exception>
#include <filesystem>

#include "assets/pack/ContentPacker.h"
#include "platform/file/Directory.h"
#include "platform/settings/Settings.h"

// The next release would hold this one.
static bool IsBelow(const std::filesystem::path& path, const std::filesystem::path& folder) {
    const auto way = weakly_canonical(path).lexically_relative(weakly_canonical(folder));
    return !way.empty() && *way.begin() != "..";
}

int main(int argc, char** argv) {
    if (argc < 2 || argc > 3 || argv[1][0] == '-') {
        std::fprintf(stderr, "pack TARGET [CONTENT]\n");
        return 2;
    }
    try {
        const std::string target = argv[1], content = argc > 2 ? argv[2] : platform::Folders::Content();
        if (IsBelow(target, content)) {
            std::fprintf(stderr, "The target %s lies inside the content\n", target.c_str());
            return 1;
        }
        const auto release =
            game::assets::ContentPacker::Pack(content, platform::Settings::Get("keys.CatalogPassword"));
        for (const auto& mistake : release.Mistakes)
            std::fprintf(stderr, "%s/%s\n", content.c_str(), mistake.c_str());
        if (!release.Mistakes.empty()) return 1;
        release.Write(target);
        size_t size = 0;
        for (const auto& [name, file] : release.Files) size += file.size();
        std::printf("%s: %zu files, %zu bytes\n", release.Hash.c_str(), release.Files.size(), size);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
