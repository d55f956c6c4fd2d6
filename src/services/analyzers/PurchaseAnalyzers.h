/*
 * Declares the analytics interfaces for gacha draws, purchases and fund passes, each with one
 * final implementation built on Analyzer. Callers can depend on an interface alone, while event
 * names and property keys stay in the source file. The pass methods take rewards already turned
 * into PropertyMaps; RewardInfo is a plain record that none of the methods here accepts.
 */
#pragma once

#include <optional>
#include <vector>

#include "data/records/Enumerations.h"
#include "services/analyzers/Analyzer.h"

namespace game::data {
// Declaring the type is enough here, since the methods take only a reference to a vector of it.
// Code that fills or reads such a vector needs the full definition.
struct GachaDrawResult;
}

// What the player draws and pays for.
namespace game::services {

struct IGachaAnalyzer {
    // Virtual, so that an implementation can be destroyed through a pointer to its interface.
    virtual ~IGachaAnalyzer() = default;
    // The selectable characters are none where the gacha offers no choice.
    virtual void SendGachaPlay(const std::string& gachaId, int playCount, bool isFree,
                               const std::optional<std::vector<std::string>>& selectableCharaIds,
                               const std::vector<data::GachaDrawResult>& drawResults) = 0;
};

class GachaAnalyzer final : public Implements<Analyzer, IGachaAnalyzer> {
public:
    void SendGachaPlay(const std::string& gachaId, int playCount, bool isFree,
                       const std::optional<std::vector<std::string>>& selectableCharaIds,
                       const std::vector<data::GachaDrawResult>& drawResults) override;
};

struct IPurchaseAnalyzer {
    virtual ~IPurchaseAnalyzer() = default;
    virtual void RequestShopView() = 0;
    // With isSandbox set, the purchase is reported to the attribution agent but not to the event
    // agent.
    virtual void RequestPurchase(const std::string& productId, double price, const std::string& currency,
                                 int paidAmount, bool isSandbox, bool isFirstPay) = 0;
};

class PurchaseAnalyzer final : public Implements<Analyzer, IPurchaseAnalyzer> {
public:
    void RequestShopView() override;
    void RequestPurchase(const std::string& productId, double price, const std::string& currency,
                         int paidAmount, bool isSandbox, bool isFirstPay) override;
};

// A reward of a pass, as its screen hands it on.
struct RewardInfo {
    // The braces zero the enum; without them a default-initialized RewardInfo would hold an
    // indeterminate type.
    data::EnumItemType ItemType{};
    std::string Id;
    int Level = 0;
    int Amount = 0;
};

// The three reward methods share one shape and differ in the event they send and in the grade: a
// list for mileage and daily rewards, one optional text for the rank bonus.
struct IFundPassAnalyzer {
    using Maps = std::vector<PropertyMap>;

    virtual ~IFundPassAnalyzer() = default;
    virtual void SendMileage(const std::vector<std::string>& grade, int stepId, const Maps& getCharaInfo,
                             const Maps& getOrnamentInfo, const Maps& getItemInfo) = 0;
    // Sends its event at once, like its neighbours; nothing is stored for later.
    virtual void SetDailyReward(const std::vector<std::string>& grade, int stepId, const Maps& getCharaInfo,
                                const Maps& getOrnamentInfo, const Maps& getItemInfo) = 0;
    virtual void SendRankBonus(const std::optional<std::string>& grade, int stepId, const Maps& getCharaInfo,
                               const Maps& getOrnamentInfo, const Maps& getItemInfo) = 0;
    virtual void SendOrderPass(const std::string& passType, bool isFirst, int passPaymentNum) = 0;
};

class FundPassAnalyzer final : public Implements<Analyzer, IFundPassAnalyzer> {
public:
    void SendMileage(const std::vector<std::string>& grade, int stepId, const Maps& getCharaInfo,
                     const Maps& getOrnamentInfo, const Maps& getItemInfo) override;
    void SetDailyReward(const std::vector<std::string>& grade, int stepId, const Maps& getCharaInfo,
                        const Maps& getOrnamentInfo, const Maps& getItemInfo) override;
    void SendRankBonus(const std::optional<std::string>& grade, int stepId, const Maps& getCharaInfo,
                       const Maps& getOrnamentInfo, const Maps& getItemInfo) override;
    void SendOrderPass(const std::string& passType, bool isFirst, int passPaymentNum) override;
};

}  // namespace game::services
