/*
 * Picks the notice text that fits the game's current language, and turns a notice's banner size
 * from text into an enum. Title and SetTitle go through one shared switch, so reading and writing
 * reach the same field as long as the language stays the same. Nothing is cached, so a change of
 * language shows at the next call.
 */
#include "data/records/Notices.h"

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(InGameNotice, FixedInGameNotice, Banner, UserPresent, UserRoulette, UserLoginBonusItem,
        UserLoginBonus, InviteData, UserFixedLocationQuest, Reward)

const UserFixedLocationQuest UserFixedLocationQuest::Empty;

namespace {
// The constness of the notice carries over to the result: a const notice gives a read-only string,
// a mutable one gives the field itself, which SetTitle assigns to.
template <class Notice>
auto& TitleOf(Notice& notice) {
    switch (Localization::GetCurrentLocaleLanguage()) {
        case SystemLanguage::Japanese:
            return notice.TitleJp;
        case SystemLanguage::ChineseTraditional:
            return notice.TitleZh;
        case SystemLanguage::Korean:
            return notice.TitleKo;
        case SystemLanguage::Thai:
            return notice.TitleTh;
        case SystemLanguage::French:
            return notice.TitleFr;
        default:
            return notice.TitleEn;
    }
}
}  // namespace

const std::string& InGameNotice::Title() const { return TitleOf(*this); }
// Overwrites the current language's title and leaves the others alone; under a language without a
// case of its own, that is TitleEn.
void InGameNotice::SetTitle(const std::string& title) { TitleOf(*this) = title; }
const std::string& FixedInGameNotice::Title() const { return TitleOf(*this); }

// Falls back by language, not by emptiness: in French with an empty TextFr the result is empty,
// not TextEn.
const std::string& InGameNotice::Description() const {
    switch (Localization::GetCurrentLocaleLanguage()) {
        case SystemLanguage::Japanese:
            return TextJp;
        case SystemLanguage::ChineseTraditional:
            return TextZh;
        case SystemLanguage::Korean:
            return TextKo;
        case SystemLanguage::Thai:
            return TextTh;
        case SystemLanguage::French:
            return TextFr;
        default:
            return TextEn;
    }
}

game::EnumBannerSize InGameNotice::EnumBannerSize() const {
    return ParseEnum(BannerSize, game::EnumBannerSize::Free);
}

}  // namespace game::data
