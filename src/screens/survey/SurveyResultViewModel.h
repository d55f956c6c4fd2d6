#pragma once

#include <functional>
#include <optional>

#include "data/view/UIPlacementIconModel.h"
#include "platform/draw/Texture.h"

namespace game::data {
struct Clue;
}

// What the result of a survey shows.
namespace game::screens {

enum class ResultDungeonType {
    // What its last page does.
    ObtainMainMap,
    ShowHistory,
    SelectClue,
    OpenCloud
};
enum class SurveyPointEvaluationStampType { None, Good, Great, Excellent };

struct ClueIconViewModel {
    data::EnumClueCategory Category{};
    const data::Clue* Clue = nullptr;  // its row
    int Quality = 0;
    std::string IconPath;
    Ref<Texture> Capture;  // of the place to which it leads; may be none
    std::string BiomeName;
    bool IsSelect = false;
    bool IsSilhouette = false;
    bool IsGrayOut = false;
    bool IsUseOriginalClueQualityIcon = false;
    bool IsRequiredIconScaling = false;
    std::string Title, SubTitle, SubTitleQuality, Description;
};
using ClueIconList = std::shared_ptr<std::vector<ClueIconViewModel>>;  // the same for all who show it

// A clue that the player has followed before. Its icon is one of three kinds.
class RewardQuestPastClueIconViewModel {
public:
    using TextureGetter = std::function<Ref<Texture>()>;

    RewardQuestPastClueIconViewModel(game::UIIconType type, std::string name)
        : UIIconType(type), UIIconName(std::move(name)), _kind(Kind::Icon) {}
    explicit RewardQuestPastClueIconViewModel(TextureGetter getter)
        : _getter(std::move(getter)), _kind(Kind::Texture) {}
    explicit RewardQuestPastClueIconViewModel(std::string iconPath)
        : IconPath(std::move(iconPath)), _kind(Kind::Path) {}

    game::UIIconType UIIconType = game::UIIconType::Character;
    std::string UIIconName;
    std::string IconPath;

    bool IsSetIcon() const { return _kind == Kind::Icon; }
    bool IsSetTexture() const { return _kind == Kind::Texture; }
    bool IsSetIconPath() const { return _kind == Kind::Path; }
    // Made when it is first asked for, and kept. May be none.
    Ref<Texture> Texture() {
        if (_getter && !(_texture && _texture->IsAlive())) _texture = _getter();
        return _texture;
    }

private:
    enum class Kind { Icon, Texture, Path };

    TextureGetter _getter;
    Ref<platform::Texture> _texture;
    Kind _kind;
};

struct SurveyResultViewModel {
    bool IsOnlyPage2 = false;  // of a battle that was interrupted
    std::string NextButtonText;
    screens::ResultDungeonType ResultDungeonType{};
    std::string DungeonTitle;
    int DungeonLevel = 0;
    EnumElementType DungeonElement = EnumElementType::Unknown;
    std::optional<data::EnumDungeonType> DungeonType;
    int DungeonRank = 0;
    int ShowGlassesCount = 0;
    float ClearTime = 0;  // seconds
    std::string CoinIconName, CoinItemName, CoinCount, CoinBonusCount, CoinBonusRateTxt;
    bool ObtainSurveyMedal = false;
    Ref<Texture> Capture;
    screens::SurveyPointEvaluationStampType SurveyPointEvaluationStampType{};
    ClueIconList ClueList = std::make_shared<std::vector<ClueIconViewModel>>();
    int SurveyPoint = 0;
    std::vector<int> SurveyPointGrade;  // the points for each grade
    std::vector<data::UIPlacementIconModel> DropRewards;
    std::vector<RewardQuestPastClueIconViewModel> RewardQuestPastClueIconViewModels;
    std::string RewardQuestClearText;
    std::string ShareUserName;  // who has found the dungeon and shared it; may be empty
    bool IsShareUserFriend = false;
    bool IsReDrawComplete = false;  // the clues have been drawn again
    int DifficultyLevel = 0;
    bool IsEnabledDifficultySelection = false;

    bool IsMainQuest() const { return ResultDungeonType == screens::ResultDungeonType::ObtainMainMap; }
    bool IsRewardQuest() const { return ResultDungeonType == screens::ResultDungeonType::ShowHistory; }
    bool IsClueSelectQuest() const { return ResultDungeonType == screens::ResultDungeonType::SelectClue; }
    bool IsOpenCloud() const { return ResultDungeonType == screens::ResultDungeonType::OpenCloud; }
    bool IsSelectClue() const { return std::ranges::any_of(*ClueList, &ClueIconViewModel::IsSelect); }
    bool IsShare() const { return !ShareUserName.empty(); }
    bool IsShareFriend() const { return IsShare() && IsShareUserFriend; }

    void UpdateReloadClueViewModel(std::vector<ClueIconViewModel> clueList) {
        *ClueList = std::move(clueList);
        IsReDrawComplete = true;
    }
};

}  // namespace game::screens
