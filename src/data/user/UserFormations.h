/*
 * Keeps the player's teams in one store and offers a second class that forwards to it. The store
 * needs its repository before InitializeData or Load runs, as both call it directly. Indexes
 * select the current, the active and the favourite team, and an index outside the list yields a
 * null team rather than an error. Subscribers of either class reach the same notifier, because the
 * forwarding class passes on those calls too.
 */
#pragma once

#include "data/records/UserFormation.h"
#include "data/user/DataChangeNotifier.h"
#include "net/storage/UserDataRepository.h"

// The player's teams. The one with the number n stands at place n - 1.
namespace game::data {

class UserFormationData final : public ThrottledDataChangeNotifier {
public:
    using Shared = std::shared_ptr<UserFormation>;
    using Repository = net::IDataRepository<UserFormationData, UserFormation>;

    void SetInterface(Ref<Repository> repository) { _repository = std::move(repository); }
    void InitializeData(std::vector<UserFormation> formations);  // they wait for Load
    void Load();

    int Length() const { return static_cast<int>(_formations.size()); }
    Shared Get(int index) const;  // none outside the list
    // The vector is a copy but the teams are shared: adding to it leaves the store alone, while
    // changing a team in it changes the stored one.
    std::vector<Shared> GetAll() const { return _formations; }
    // Team n has to be added when n - 1 teams are there, since the place isn't checked against the
    // number. Observers aren't told.
    void Add(UserFormation formation) {
        _formations.push_back(std::make_shared<UserFormation>(std::move(formation)));
    }
    void SetAll(std::vector<UserFormation> formations);
    void Set(UserFormation formation);  // in place of the one with its number
    static void Copy(const UserFormation& from, UserFormation& to);
    void RemovePlacement(const std::string& uniqueId);  // a team without its leader is emptied
    bool IsExist(const std::string& uniqueId) const;    // in any team

    // The ids of owned copies in all teams, and the kinds of copies in one.
    std::vector<std::string> GetAllFormationCharacterUniqueIds() const;
    std::vector<std::string> GetAllFormationOrnamentUniqueIds() const;
    std::vector<std::string> GetFormationCharacterIds(int formationIndex) const;
    std::vector<std::string> GetFormationOrnamentIds(int formationIndex) const;

    // Can be written without a range check here; UserFormations::SetCurrentParty clamps it.
    int CurrentIndex = 0;
    int ActiveIndex = 0;
    // The favourite, or else the active one. The change is remembered until ResetFavoriteDirty.
    int FavoriteIndex() const { return _favoriteIndex >= 0 ? _favoriteIndex : ActiveIndex; }
    void SetFavoriteIndex(int index);  // -1 for none
    // The stored value itself, so -1 shows here where FavoriteIndex would give the active one.
    int FavoriteNotActiveIndex() const { return _favoriteIndex; }
    int BeforeFavoriteIndex() const { return _beforeFavoriteIndex; }
    bool IsFavoriteDirty() const { return _isFavoriteDirty; }
    void ResetFavoriteDirty() { _isFavoriteDirty = false; }
    Shared CurrentFormation() const { return Get(CurrentIndex); }
    Shared FavoriteFormation() const { return Get(FavoriteIndex()); }
    // After a change away from -1 this is null, with no fallback to the active team.
    Shared BeforeFavoriteFormation() const { return Get(_beforeFavoriteIndex); }

private:
    std::vector<Shared> _formations;
    Ref<Repository> _repository;
    // Place 0 is the favourite from the start, so the active team stands in only after a negative
    // index is set.
    int _favoriteIndex = 0;
    int _beforeFavoriteIndex = 0;
    bool _isFavoriteDirty = false;
};

class UserFormations final : public Object, public IDataChangeNotifier {
public:
    using Shared = UserFormationData::Shared;

    void InitializeData(std::vector<UserFormation> formations) {
        Table().InitializeData(std::move(formations));
    }
    Shared Get(const std::string& formationId) const;
    std::vector<Shared> GetAll() const { return Table().GetAll(); }
    Shared GetCurrentFormation() const { return Table().CurrentFormation(); }
    // The reference is writable although the method is const, as the teams belong to the manager's
    // store and not to this class.
    UserFormationData& GetUserFormationData() const { return Table(); }
    int GetCurrentIndex() const { return Table().CurrentIndex; }
    void SetFavoriteIndex(int index) { Table().SetFavoriteIndex(index); }
    void Put(std::vector<UserFormation> formations) { Table().SetAll(std::move(formations)); }
    void Add(UserFormation formation) { Table().Add(std::move(formation)); }
    void AddAll(std::vector<UserFormation> formations);
    void SetCurrentParty(int index);  // the nearest that exists
    void SetCurrentParty(const std::string& formationId);
    std::vector<std::string> GetAllFormationCharacterUniqueIds() const {
        return Table().GetAllFormationCharacterUniqueIds();
    }
    std::vector<std::string> GetAllFormationOrnamentUniqueIds() const {
        return Table().GetAllFormationOrnamentUniqueIds();
    }
    bool IsExist(const std::string& uniqueId) const { return Table().IsExist(uniqueId); }

    Subscription Subscribe(std::function<void()> handler) override {
        return Table().Subscribe(std::move(handler));
    }
    void NotifyChanged() override { Table().NotifyChanged(); }
    void PauseNotification() override { Table().PauseNotification(); }
    void ResumeAndNotify() override { Table().ResumeAndNotify(); }

private:
    static UserFormationData& Table();
};

}  // namespace game::data
