#include "tests/support/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace test {

TemporaryFolder::TemporaryFolder() : _path(std::filesystem::temp_directory_path() / "game_test_XXXXXX") {
    if (!mkdtemp(_path.data())) throw std::runtime_error("No temporary folder");
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(_path, ignored);
}

std::string TemporaryFolder::operator/(std::string_view name) const {
    return _path + "/" + std::string(name);
}

Environment::Environment(std::string name, const std::string& value) : _name(std::move(name)) {
    const auto* old = std::getenv(_name.c_str());
    _wasSet = old != nullptr;
    if (old) _old = old;
    setenv(_name.c_str(), value.c_str(), 1);
}

Environment::~Environment() {
    if (_wasSet) {
        setenv(_name.c_str(), _old.c_str(), 1);
    } else {
        unsetenv(_name.c_str());
    }
}

}  // namespace test
