#pragma once

#include "data/records/UserDungeon.h"
#include "platform/draw/Texture.h"
#include "platform/object/Object.h"

namespace game::world {

// The pictures of the places that a survey's clues can point to. It owns them until it ends or they are moved
// out.
class DungeonCandidateList final : public Object {
public:
    struct DungeonCandidateInfo {
        data::UserDungeon UserDungeon;
        Ref<Texture> Capture;  // may be none
    };
    struct DungeonCandidateCloudInfo {
        Vector3 Position;
        Ref<Texture> Capture;
    };

    // Clues name a dungeon by its place in the list.
    void Add(data::UserDungeon userDungeon, Ref<Texture> capture) {
        _list.push_back({std::move(userDungeon), std::move(capture)});
    }
    void AddCloud(const Vector3& pos, Ref<Texture> capture) {
        _cloudList.push_back({pos, std::move(capture)});
    }
    const DungeonCandidateInfo* Item(int index) const { return At(_list, index); }
    bool IsExist(int index) const { return Item(index) != nullptr; }
    const DungeonCandidateCloudInfo* GetCloudPosition(int index) const { return At(_cloudList, index); }
    void SelectCloud(int index);                               // none for a cloud that isn't there
    std::vector<std::vector<float>> GetCloudPositionList() const;  // one zero position without any cloud

    void AddResultCapture(Ref<Texture> captureTexture2D, Ref<Texture> captureTexture2DForShare) {
        ResultCaptureTexture2D = std::move(captureTexture2D);
        _resultCaptureTexture2DForShare = std::move(captureTexture2DForShare);
    }
    Ref<Texture> MoveShareTexture() { return std::move(_resultCaptureTexture2DForShare); }
    void Dispose();

    bool ExistsCloud = false;
    std::optional<Vector3> CloudPos;  // the selected one
    Ref<Texture> ResultCaptureTexture2D;

private:
    template <class T>
    static const T* At(const std::vector<T>& list, int index) {
        return index >= 0 && index < static_cast<int>(list.size()) ? &list[index] : nullptr;
    }

    std::vector<DungeonCandidateInfo> _list;
    std::vector<DungeonCandidateCloudInfo> _cloudList;
    Ref<Texture> _resultCaptureTexture2DForShare;
};

}  // namespace game::world
