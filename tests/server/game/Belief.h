#pragma once

#include <map>
#include <set>

#include "server/game/Player.h"

namespace server {

// What the game believes of its player: the answers tell it what has changed.
class Belief {
public:
    template <class Answer>
    void Hear(const Answer& answer) {
        if constexpr (requires { answer.UserParameter; }) Take(answer.UserParameter);
        if constexpr (requires { answer.RemoveMaterialIds; }) {
            for (const auto& id : answer.RemoveMaterialIds) {
                _characters.erase(id);
                _ornaments.erase(id);
            }
        }
        if constexpr (requires { answer.UserCharacter; }) Take(answer.UserCharacter);
        if constexpr (requires { answer.UserCharacters; }) Take(answer.UserCharacters);
        if constexpr (requires { answer.AddUserCharacters; }) Take(answer.AddUserCharacters);
        if constexpr (requires { answer.HiddenAddUserCharacters; }) Take(answer.HiddenAddUserCharacters);
        if constexpr (requires { answer.UserOrnament; }) Take(answer.UserOrnament);
        if constexpr (requires { answer.UserOrnaments; }) Take(answer.UserOrnaments);
        if constexpr (requires { answer.AddUserOrnaments; }) Take(answer.AddUserOrnaments);
        if constexpr (requires { answer.UserItem; }) Take(answer.UserItem);
        if constexpr (requires { answer.ShareTicket; }) Take(answer.ShareTicket);
        if constexpr (requires { answer.UserMileagePointItem; }) Take(answer.UserMileagePointItem);
        if constexpr (requires { answer.UserItems; }) Take(answer.UserItems);
        if constexpr (requires { answer.AddUserItems; }) Take(answer.AddUserItems);
        if constexpr (requires { answer.UserFormations; }) Take(answer.UserFormations);
        if constexpr (requires { answer.UserFundPass; }) Take(answer.UserFundPass);
        if constexpr (requires { answer.UserFundPasses; }) Take(answer.UserFundPasses);
        if constexpr (requires { answer.SeasonFundPasses; }) Take(answer.SeasonFundPasses);
    }

    // What it has wrong, in a few words; empty when nothing.
    std::string ErrorAbout(const Player& player) const {
        std::string error;
        const auto compare = [&error](const std::string& what, int64_t believed, int64_t real) {
            if (believed != real)
                error += what + ": " + std::to_string(believed) + " for " + std::to_string(real) + "; ";
        };
        const auto& real = player.Wallet;
        compare("coins", _wallet.Money, real.Money);
        compare("free diamonds", _wallet.FreeDiamond, real.FreeDiamond);
        compare("bought diamonds", _wallet.PaidDiamond, real.PaidDiamond);
        compare("round", _wallet.DifficultyLevel, real.DifficultyLevel);
        compare("stamina", _wallet.Stamina, real.Stamina);
        compare("free meal", _wallet.FreeStaminaRecoverable, real.FreeStaminaRecoverable);
        compare("meals", _wallet.PaidStaminaRecoveryCount, real.PaidStaminaRecoveryCount);
        compare("explorer's power", _wallet.ExplorerPower, real.ExplorerPower);
        compare("its level", _wallet.LastReceiveExplorerPowerFundPassLevel,
                real.LastReceiveExplorerPowerFundPassLevel);
        compare("duel tickets", CountOf("Item_11_duel_ticket"), player.Duels.Tickets);
        for (const auto& pass : player.FundPasses) {
            const auto own = _passes.find(pass.FundPassId);
            compare(pass.FundPassId, own == _passes.end() ? 0 : own->second.Point, pass.Point);
        }
        for (const auto& item : player.Items) {
            const auto own = _items.find(item.ItemId);
            compare(item.ItemId, own == _items.end() ? 0 : own->second, item.ItemNum);
        }
        error += Compare("friends", _characters, player.Characters);
        error += Compare("ornaments", _ornaments, player.Ornaments);
        for (const auto& team : player.Formations) {
            const auto own = _teams.find(team.Id);
            if (own == _teams.end() || own->second.UserCharacterIds != team.UserCharacterIds ||
                own->second.UserOrnamentIds != team.UserOrnamentIds)
                error += "team " + team.Id + "; ";
        }
        return error;
    }

    const game::data::UserParameter& Wallet() const { return _wallet; }
    int64_t CountOf(const std::string& itemId) const {
        if (itemId == "Item_02_coin") return _wallet.Money;
        const auto item = _items.find(itemId);
        return item == _items.end() ? 0 : item->second;
    }
    const std::map<std::string, game::data::UserCharacter>& Characters() const { return _characters; }
    const std::map<std::string, game::data::UserOrnament>& Ornaments() const { return _ornaments; }
    const std::map<std::string, game::data::UserFormation>& Teams() const { return _teams; }

private:
    void Take(const game::data::UserParameter& wallet) { _wallet = wallet; }
    void Take(const game::data::UserItem& item) { _items[item.ItemId] = item.ItemNum; }
    void Take(const game::data::UserCharacter& each) { _characters[each.Id] = each; }
    void Take(const game::data::UserOrnament& each) { _ornaments[each.Id] = each; }
    void Take(const game::data::UserFormation& team) { _teams[team.Id] = team; }
    void Take(const game::data::UserFundPass& pass) {
        if (!pass.IsEmpty()) _passes[pass.FundPassId] = pass;
    }
    template <class Record>
    void Take(const std::optional<Record>& record) {
        if (record) Take(*record);
    }
    // The first of several with the same id counts.
    void Take(const std::vector<game::data::UserFundPass>& passes) {
        for (auto pass = passes.rbegin(); pass != passes.rend(); ++pass) Take(*pass);
    }
    template <class Record>
    void Take(const std::vector<Record>& records) {
        for (const auto& record : records) Take(record);
    }

    template <class Copy>
    static std::string Compare(const std::string& what, const std::map<std::string, Copy>& believed,
                               const std::vector<Copy>& real) {
        std::string error;
        if (believed.size() != real.size())
            error +=
                what + ": " + std::to_string(believed.size()) + " for " + std::to_string(real.size()) + "; ";
        for (const auto& copy : real) {
            const auto own = believed.find(copy.Id);
            if (own == believed.end()) {
                error += "nobody knows of " + copy.Id + "; ";
            } else if (own->second.Rank != copy.Rank || own->second.Level != copy.Level ||
                       own->second.ColorFlag != copy.ColorFlag) {
                error += copy.Id + " has rank " + std::to_string(copy.Rank) + " and level " +
                         std::to_string(copy.Level) + "; ";
            }
        }
        return error;
    }

    game::data::UserParameter _wallet;
    std::map<std::string, int64_t> _items;
    std::map<std::string, game::data::UserCharacter> _characters;
    std::map<std::string, game::data::UserOrnament> _ornaments;
    std::map<std::string, game::data::UserFormation> _teams;
    std::map<std::string, game::data::UserFundPass> _passes;
};

}  // namespace server
