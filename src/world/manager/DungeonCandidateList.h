#pragma once

#include <optional>
#include <vector>

#include "data/records/UserDungeon.h"
#include "platform/draw/Texture.h"

namespace game::world {

struct DungeonCandidateInfo {
    data::UserDungeon UserDungeon;
    Ref<Texture> Capture;  // may be none
};
struct DungeonCandidateCloudInfo {
    Vector3 Position;
    Ref<Texture> Capture;  // may be none
};

// Pictures of the places that clues can point to, and of the dungeon that was surveyed. Clues name a place by
// its index. The pictures go with the list.
class DungeonCandidateList {
public:
    void Add(data::UserDungeon userDungeon, Ref<Texture> capture) {
        _list.push_back({std::move(userDungeon), std::move(capture)});
    }
    void AddCloud(const Vector3& pos, Ref<Texture> capture) {
        _cloudList.push_back({pos, std::move(capture)});
    }
    const DungeonCandidateInfo* Item(int index) const { return At(_list, index); }  // or none
    bool IsExist(int index) const { return Item(index) != nullptr; }
    const DungeonCandidateCloudInfo* GetCloudPosition(int index) const { return At(_cloudList, index); }

    // The cloud that a clue opens; none for an index without one.
    void SelectCloud(int index) {
        const auto* cloud = GetCloudPosition(index);
        CloudPos = cloud ? std::optional(cloud->Position) : std::nullopt;
    }
    std::vector<std::vector<float>> GetCloudPositionList() const;  // the origin without any

    void AddResultCapture(Ref<Texture> captureTexture2D, Ref<Texture> captureTexture2DForShare) {
        ResultCaptureTexture2D = std::move(captureTexture2D);
        _resultCaptureTexture2DForShare = std::move(captureTexture2DForShare);
    }
    Ref<Texture> MoveShareTexture() { return std::exchange(_resultCaptureTexture2DForShare, nullptr); }

    bool ExistsCloud = false;  // a picture of one was asked for
    std::optional<Vector3> CloudPos;
    Ref<Texture> ResultCaptureTexture2D;

    // As the server expects them.
    static std::vector<std::vector<float>> ToPositionList(const std::vector<Vector3>& positions);

private:
    template <class T>
    static const T* At(const std::vector<T>& list, int index) {
        return index >= 0 && index < static_cast<int>(list.size()) ? &list[static_cast<size_t>(index)]
                                                                   : nullptr;
    }

    std::vector<DungeonCandidateInfo> _list;
    std::vector<DungeonCandidateCloudInfo> _cloudList;
    Ref<Texture> _resultCaptureTexture2DForShare;
};
using DungeonCandidateListRef = std::shared_ptr<DungeonCandidateList>;

}  // namespace game::world
