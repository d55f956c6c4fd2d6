#pragma once

#include <string>
#include <vector>

namespace game::data {

enum class DialogButtonType {  // which buttons a dialog has
    None,
    Confirm,
    YesNo,
    YesNoSameColor,
    CloseIcon,
    NegativeClose,
    NegativeCloseSetting,
    NegativePositive2,
    AlertNegative,
    CloseAlert,
    YesYesNo,
};

struct UIDialogModel {
    DialogButtonType Type = DialogButtonType::None;
    std::string Title;
    std::string Message;
    std::vector<std::string> ButtonTexts;
    bool IsMessageCenter = false;
};

// A page of an illustrated explanation.
struct TutorialTipsData {
    std::string TitleText;
    int PageNo = 0;  // several may share one
    std::string ImagePath;
    std::string MessageText;
};

struct UITutorialTipsDialogModel {
    std::vector<TutorialTipsData> TutorialTipsList;

    int MaxPage() const {
        int last = 0;
        for (const auto& tips : TutorialTipsList) last = tips.PageNo > last ? tips.PageNo : last;
        return last;
    }
    TutorialTipsData GetPage(int pageNo) const {  // the first of the page; an empty one without any
        for (const auto& tips : TutorialTipsList) {
            if (tips.PageNo == pageNo) return tips;
        }
        return {};
    }
};

}  // namespace game::data
