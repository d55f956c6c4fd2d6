// Turns a content folder into what a host offers to the game, a catalog and its enciphered bundles:
//   pack TARGET [CONTENT]
// The game finds it below the folder that its server names, under the name of the platform.

#include <cstdio>
#include <exception>

#include "assets/pack/ContentPacker.h"
#include "platform/file/Directory.h"
#include "platform/settings/Settings.h"

int main(int argc, char** argv) {
    if (argc < 2 || argc > 3) {
        std::fprintf(stderr, "pack TARGET [CONTENT]\n");
        return 2;
    }
    try {
        const auto release =
            game::assets::ContentPacker::Pack(argc > 2 ? argv[2] : platform::Folders::Content(),
                                              platform::Settings::Get("keys.CatalogPassword"));
        release.Write(argv[1]);
        size_t size = 0;
        for (const auto& [name, content] : release.Files) size += content.size();
        std::printf("%s: %zu files, %zu bytes\n", release.Hash.c_str(), release.Files.size(), size);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
