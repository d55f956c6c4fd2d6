#pragma once

#include <string>
#include <string_view>

namespace test {

// A new empty folder that goes with everything in it at the end of the test.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::string& Path() const { return _path; }
    std::string operator/(std::string_view name) const;

private:
    std::string _path;
};

// Sets an environment variable until the end of the scope.
class Environment {
public:
    Environment(std::string name, const std::string& value);
    Environment(const Environment&) = delete;
    ~Environment();

private:
    std::string _name;
    std::string _old;
    bool _wasSet;
};

}  // namespace test
