/*
 * Builds the file objects through which master data is read, and gives every one of them the same
 * path getter, so that they all look for their tables by the same rule.
 */
#pragma once

#include "data/master/MasterDataManager.h"
#include "net/storage/MasterDataDownloadPathGetter.h"

namespace game::app {

// Reads the tables from where they were downloaded to.
class RepositoryFactory final : public Object, public Implements<data::IRepositoryFactory> {
public:
    explicit RepositoryFactory(Ptr<net::MasterDataDownloadPathGetter> masterDataDownloadPathGetter)
        : _masterDataDownloadPathGetter(std::move(masterDataDownloadPathGetter)) {}

    // Each call makes a new object that belongs to the caller. Nothing is kept here, so asking
    // twice for one name gives two independent objects.
    std::unique_ptr<net::MasterDataFile> Create(
        const std::string& fileName, Ptr<net::IMasterDataSaltFactory> masterDataSaltFactory) override {
        return std::make_unique<net::MasterDataFile>(fileName, std::move(masterDataSaltFactory),
                                                     _masterDataDownloadPathGetter);
    }

private:
    Ptr<net::MasterDataDownloadPathGetter> _masterDataDownloadPathGetter;
};

}  // namespace game::app
