#pragma once

#include <functional>

#include "framework/settings/GameConfigParam.h"
#include "platform/object/Object.h"

namespace platform {
class RenderTexture;
class Texture;
class Transform;
}  // namespace platform

namespace game::data {

// The card of a player on the world map. It is shown at once with what is known, and completed later.
struct IUserStatusUIPresenter {
    enum class UserCategory { Player, Friend, GeneralUser };

    struct Model {
        UserCategory Category = UserCategory::Player;
        std::string Name;
        int64_t StarCount = 0;
        int CharacterNum = 0;
        int OrnamentNum = 0;
        std::string LastDungeonScreenshot;  // as the server names it
        int FriendshipRank = 0;
        float FriendshipExpRate = 0;  // on the way to the next rank
        int DifficultyLevel = 0;
        int RankIconType = 0;

        void UpdateFriendInfo(int64_t startCount, int characterNum, int ornamentNum,
                              std::string lastDungeonScreenshot, int friendshipRank, float friendshipExpRate,
                              int difficultyLevel, int rankIconType) {
            UpdateOtherShipInfo(startCount, characterNum, ornamentNum, std::move(lastDungeonScreenshot),
                                difficultyLevel, rankIconType);
            FriendshipRank = friendshipRank;
            FriendshipExpRate = friendshipExpRate;
        }
        void UpdateOtherShipInfo(int64_t starCount, int characterNum, int ornamentNum,
                                 std::string lastDungeonScreenshot, int difficultyLevel, int rankIconType) {
            StarCount = starCount;
            CharacterNum = characterNum;
            OrnamentNum = ornamentNum;
            LastDungeonScreenshot = std::move(lastDungeonScreenshot);
            DifficultyLevel = difficultyLevel;
            RankIconType = rankIconType;
        }
    };

    static Model CreatePlayerModel(std::string name, int64_t starCount, int characterNum, int ornamentNum,
                                   std::string lastDungeonScreenshot, int difficultyLevel, int rankIconType) {
        return {UserCategory::Player,
                std::move(name),
                starCount,
                characterNum,
                ornamentNum,
                std::move(lastDungeonScreenshot),
                0,
                0,
                difficultyLevel,
                rankIconType};
    }
    static Model CreateFriendModel(std::string name, int startCount, std::string lastDungeonScreenshot,
                                   int friendshipRank, float friendshipExpRate, int difficultyLevel) {
        return {
            UserCategory::Friend, std::move(name),   startCount,      0, 0, std::move(lastDungeonScreenshot),
            friendshipRank,       friendshipExpRate, difficultyLevel, 0};
    }
    static Model CreatePreFriendModel(std::string name) {
        return CreatePreModel(UserCategory::Friend, std::move(name));
    }
    static Model CreatePreGeneralUserModel(std::string name) {
        return CreatePreModel(UserCategory::GeneralUser, std::move(name));
    }

    virtual ~IUserStatusUIPresenter() = default;
    virtual Ptr<platform::RenderTexture> RenderTexture() const = 0;  // for the player's display board
    virtual void SetOnBack(std::function<void()> action) = 0;
    virtual void SetOnChangeFavorite(std::function<void()> action) = 0;
    virtual void SetOnHistory(std::function<void()> action) = 0;
    virtual void SetOnFriendBattle(std::function<void()> action) = 0;
    virtual void SetOnShare(std::function<void()> action) = 0;
    virtual void SetOnFriendshipDetail(std::function<void()> action) = 0;
    virtual void SetOnFriendRequest(std::function<void()> action) = 0;
    virtual void SetPreData(const Model& model) = 0;
    virtual void SetLoadedData(const Model& model) = 0;
    virtual void SetPictureProgressData(int characterCount, int ornamentCount) = 0;
    virtual void SetBanner(const std::string& commonBannerPath,
                           Ptr<platform::Texture> defaultBannerTexture) = 0;
    virtual void SetFriendshipData(int friendshipRank, float friendshipExpRate) = 0;
    virtual void SetUserDifficultyLevel(int difficultyLevel) = 0;
    virtual void Show(bool side, std::function<void()> end) = 0;
    virtual void Hide(bool side, std::function<void()> end) = 0;
    virtual Ptr<platform::Transform> GetTransform() const = 0;
    virtual void SetDioramaPhotoActive(bool isActive) = 0;
    virtual void Dispose() = 0;
    virtual void SetFriendRequestButtonText(const std::string& buttonName) = 0;
    virtual void SetFriendRequestButtonActive(bool isActive) = 0;
    virtual void SetPvpRankingIcon(int enumRankIconType) = 0;
    virtual void SetChangeFavoriteButtonInteractable(bool interactable) = 0;

private:
    static Model CreatePreModel(UserCategory category, std::string name) {
        Model model{category, std::move(name)};
        model.DifficultyLevel = GameConfigParam::FirstRoundSeaDifficultyLevel;
        return model;
    }
};

}  // namespace game::data
