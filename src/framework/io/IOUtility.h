/*
 * Declares static helpers that rewrite paths and addresses and that list, copy, move and delete
 * files and folders. The class has no data members, so calls share only the settings object and
 * the disk. Each folder copy or move has a counting partner that takes the same source and options
 * and changes nothing; calling it first gives a total against which the running numbers passed to
 * the callbacks can be measured.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"

namespace game {

// Helpers for paths, addresses and folders.
class IOUtility {
public:
    // Keywords in angle brackets become what the settings or the lookup say, else "Platform" and "platform".
    using KeywordLookup = std::function<std::optional<std::string>(const std::string& keyword)>;
    // Case matters, and a keyword other than these two gives nullopt, which is different from an
    // empty replacement.
    static std::optional<std::string> GetKeyword(const std::string& keyword);
    static std::string ReplaceSettingKeyword(const std::string& text, const KeywordLookup& lookup = nullptr);
    static std::string ReplaceSettingKeywordURL(const std::string& text,
                                                const KeywordLookup& lookup = nullptr,
                                                bool deleteEmptyDir = false);

    // Addresses and names.
    static std::string DeleteEmptyDirectory(std::string_view text);  // "a//b" becomes "a/b"; "http://" stays
    static std::string AddSimpleURLParam(const std::string& url, std::string_view param);
    // Without a question mark the search gives npos and the whole address is returned;
    // "a.html?x=1" becomes "a.html".
    static std::string TrimURLParam(const std::string& url) { return url.substr(0, url.find('?')); }
    // Cuts at the last dot only, so "a.tar.gz" becomes "a.tar"; a name without a dot is unchanged.
    static std::string OmitFileExtension(const std::string& name) { return name.substr(0, name.rfind('.')); }
    static std::string GetSafeFileName(std::string_view path, bool withoutExtension = false);
    static bool IsNetworkScheme(std::string_view url);
    static std::string GetAssetsAbsolutePath();  // of the program's content
    static std::string GetAssetsRelativePath(const std::string& path);

    // Files. A failure answers false, unless it is to be thrown.
    static bool FileCompare(const std::string& file1, const std::string& file2);  // always throws
    static bool CopyFile(const std::string& source, const std::string& destination,
                         bool checkTimeStamp = false, bool throwException = false);
    static bool MoveFile(const std::string& source, const std::string& destination, bool overwrite = false,
                         bool throwException = false);

    // Folders. Several patterns stand between bars: "*.png|*.jpg".
    static std::vector<std::string> GetDirectoryFiles(const std::string& path, std::string_view pattern = {},
                                                      bool allowEmpty = true, bool allDirectories = false);
    static std::vector<std::string> GetDirectories(const std::string& path, std::string_view pattern = {},
                                                   bool allowEmpty = true, bool allDirectories = false);

    // The folder that the caller names is not counted in a copy or a merge, only those below it. A
    // move to a free destination counts that folder as 1.
    struct Counts {
        int files = 0;
        int folders = 0;
    };
    using Filter = std::function<bool(const std::string& path, int count)>;  // with the count until now
    using Visit = std::function<void(const std::string& path, int count)>;
    // Pass the same pattern and filters as to CopyDirectory, since they are applied here too and
    // shape the totals.
    static Counts CheckDirectoryCopyCount(const std::string& source, std::string_view filePattern = {},
                                          bool throwException = false, const Filter& fileFilter = nullptr,
                                          const Filter& folderFilter = nullptr);
    static bool CopyDirectory(const std::string& source, const std::string& destination,
                              std::string_view filePattern = {}, bool checkTimeStamp = false,
                              bool throwException = false, const Filter& fileFilter = nullptr,
                              const Filter& folderFilter = nullptr);
    // Into a folder that exists only when files may be overwritten.
    static bool MoveDirectory(const std::string& source, const std::string& destination,
                              bool recursiveOverwrite = false, bool throwException = false,
                              const Visit& onFile = nullptr, const Visit& onFolder = nullptr);
    // Depends on what the destination holds at the time of the call, so a later change there can
    // alter the real numbers.
    static Counts CheckDirectoryMoveCount(const std::string& source, const std::string& destination,
                                          bool recursiveOverwrite = false, bool throwException = false);
    static bool DeleteDirectory(const std::string& path, bool throwException = false);
};

}  // namespace game
