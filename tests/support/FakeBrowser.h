#pragma once

#include <sys/stat.h>

#include <thread>

#include "platform/file/File.h"
#include "tests/support/TemporaryFolder.h"

namespace test {

// Stands in for the browser and writes down what it was asked for, and whether it holds the file 77.
struct FakeBrowser {
    FakeBrowser() {
        platform::File::WriteAllBytes(
            folder / "xdg-open", platform::BytesOf("#!/bin/sh\n[ ! -e /proc/$$/fd/77 ] || set -- \"$@\" 77\n"
                                                   "printf '%s|' \"$@\" > \"" +
                                                   folder / "part\" && /bin/mv \"" + folder / "part\" \"" +
                                                   folder / "opened\"\n"));
        chmod((folder / "xdg-open").c_str(), 0700);
    }
    std::string Opened() {
        for (int i = 0; i < 1000 && !platform::File::Exists(folder / "opened"); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return platform::File::ReadAllText(folder / "opened");
    }
    TemporaryFolder folder;
    Environment path{"PATH", folder.Path()};
};

}  // namespace test
