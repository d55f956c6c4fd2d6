#pragma once

#include <utility>
#include <vector>

namespace platform {

// A list for the length of a call that leaves its memory to the next one, so that what runs each frame
// allocates nothing. Main thread only.
template <class T>
class ScratchList final : public std::vector<T> {
public:
    ScratchList() {
        if (Spare().empty()) return;
        this->swap(Spare().back());
        Spare().pop_back();
    }
    ~ScratchList() {
        this->clear();
        Spare().push_back(std::move(*this));
    }
    ScratchList(const ScratchList&) = delete;
    ScratchList& operator=(const ScratchList&) = delete;

private:
    static std::vector<std::vector<T>>& Spare() {
        // Objects of the last scene outlive static ones.
        static auto* spare = new std::vector<std::vector<T>>;
        return *spare;
    }
};

}  // namespace platform
