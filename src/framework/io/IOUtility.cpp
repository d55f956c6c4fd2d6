/*
 * Lists, counts, copies, moves and deletes files and folders, and rewrites paths and addresses as
 * text. Copying, moving, counting and deleting run inside SucceedsOrThrows, which decides whether
 * a file error becomes a plain result or reaches the caller. Whole folders are walked by
 * DirectoryCopy and DirectoryMove, which recurse and keep running counts. The same walkers serve
 * the counting methods with the changing steps switched off, so a count takes the same branches as
 * the real run.
 */
#include "framework/io/IOUtility.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

#include "framework/settings/SettingObject.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/FileError.h"
#include "platform/file/Path.h"
#include "platform/text/Text.h"
#include "platform/web/Uri.h"

namespace game {

namespace {

bool IsSeparator(char c) { return c == '/' || c == '\\'; }

// Turns a failure of the work into false or a throw. Errors of the standard file library go
// through ThrowFileError with their code and first path, an Exception is rethrown unchanged, and
// other types pass through even when throwException is false.
template <class Work>
bool SucceedsOrThrows(bool throwException, Work&& work) {
    try {
        return work();
    } catch (const std::filesystem::filesystem_error& error) {
        if (throwException) ThrowFileError(error.code().value(), error.path1());
    } catch (const Exception&) {
        if (throwException) throw;
    }
    return false;
}

// Only the second file may be missing, which counts as different and so leads to a copy; the first
// must exist.
bool HasSameWriteTime(const std::string& a, const std::string& b) {
    return File::Exists(b) && File::LastWriteTime(a) == File::LastWriteTime(b);
}

void CopyOver(const std::string& source, const std::string& destination) {
    namespace fs = std::filesystem;
    fs::copy_file(source, destination, fs::copy_options::overwrite_existing);
    // The copy would otherwise carry its own write time, and HasSameWriteTime could not recognise
    // it as current on the next run.
    fs::last_write_time(destination, fs::last_write_time(source));
}

std::string InFolder(const std::string& folder, const std::string& path) {
    return Path::Combine(folder, Path::FileName(path));
}

// A copy into itself would never end, and a move would leave nothing.
void RequireOutside(const std::string& source, const std::string& destination) {
    namespace fs = std::filesystem;
    // Existing links are resolved first, so two spellings of one folder compare equal. For source
    // /a, destination /a/b gives "b" and /a itself gives ".", and both are refused; /c gives
    // "../c" and passes. An empty result means that no relative path exists, which passes too.
    const auto way = fs::weakly_canonical(fs::absolute(destination))
                         .lexically_relative(fs::weakly_canonical(fs::absolute(source)));
    if (!way.empty() && *way.begin() != "..") throw IOException(destination + " lies in " + source);
}

// Visits what a copy takes; without a destination it only counts.
struct DirectoryCopy {
    std::string_view filePattern;
    bool checkTimeStamp;
    const IOUtility::Filter& fileFilter;
    const IOUtility::Filter& folderFilter;
    IOUtility::Counts counts;

    void Run(const std::string& source, const std::string* destination) {
        // Only a folder created here takes the source's permissions; an existing one keeps its
        // own. The pattern applies to files alone, so a folder is created even when nothing in it
        // matches.
        if (destination && !Directory::Exists(*destination)) {
            Directory::Create(*destination);
            std::filesystem::permissions(*destination, std::filesystem::status(source).permissions());
        }
        for (const auto& file : IOUtility::GetDirectoryFiles(source, filePattern, false)) {
            // The filter gets the number of files taken so far, so a refused file does not advance
            // it.
            if (fileFilter && !fileFilter(file, counts.files)) continue;
            // Counted before the time stamp is compared, so files skipped as current are included,
            // just as in a run that only counts.
            ++counts.files;
            if (!destination) continue;
            const auto target = InFolder(*destination, file);
            if (!checkTimeStamp || !HasSameWriteTime(file, target)) CopyOver(file, target);
        }
        for (const auto& folder : Directory::GetDirectories(source)) {
            // Refusing a folder leaves out everything below it as well.
            if (folderFilter && !folderFilter(folder, counts.folders)) continue;
            ++counts.folders;
            const auto target = destination ? InFolder(*destination, folder) : std::string();
            Run(folder, destination ? &target : nullptr);
        }
    }
};

// Visits what a move takes, and moves it unless it only counts.
struct DirectoryMove {
    bool isReal;
    const IOUtility::Visit& onFile;
    const IOUtility::Visit& onFolder;
    IOUtility::Counts counts;

    void Run(const std::string& source, const std::string& destination) {
        for (const auto& file : Directory::GetFiles(source)) {
            if (onFile) onFile(file, counts.files);
            ++counts.files;
            // Throwing is switched on so that a file that cannot be moved ends the walk before the
            // source folder is deleted below.
            if (isReal) IOUtility::MoveFile(file, InFolder(destination, file), true, true);
        }
        for (const auto& folder : Directory::GetDirectories(source))
            MoveFolder(folder, InFolder(destination, folder));
        if (isReal) Directory::Delete(source);
    }
    // A folder with no counterpart is renamed whole, and its contents are neither visited nor
    // counted: one holding 50 files adds 1 to the folders and 0 to the files. If the counterpart
    // exists, Run merges the two item by item.
    void MoveFolder(const std::string& source, const std::string& destination) {
        if (onFolder) onFolder(source, counts.folders);
        ++counts.folders;
        if (Directory::Exists(destination)) {
            Run(source, destination);
        } else if (isReal) {
            // A rename does not copy, so it fails when the two paths lie on different file
            // systems.
            std::filesystem::rename(source, destination);
        }
    }
};

// Calls the list function once for each part of the pattern and joins the results in that order.
// Duplicates stay: "*.png|a*" finds a.png twice. An empty pattern means "*", while empty parts
// between bars are skipped.
template <class List>
std::vector<std::string> ListPatterns(const std::string& path, std::string_view pattern, bool allowEmpty,
                                      const List& list) {
    std::vector<std::string> found;
    if (allowEmpty && !Directory::Exists(path)) return found;
    for (const auto part : Split(pattern.empty() ? "*" : pattern, "|")) {
        if (part.empty()) continue;
        const auto matching = list(std::string(part));
        found.insert(found.end(), matching.begin(), matching.end());
    }
    return found;
}

void CollectFolders(const std::string& path, bool allDirectories, const std::string& pattern,
                    std::vector<std::string>& found) {
    for (const auto& folder : Directory::GetDirectories(path)) {
        // Only the folder's own name is matched, with a backslash as an ordinary character. A
        // folder that fails is still searched below, so "img*" finds a/img1 although "a" does not
        // match.
        if (fnmatch(pattern.c_str(), std::string(Path::FileName(folder)).c_str(), FNM_NOESCAPE) == 0) {
            found.push_back(folder);
        }
        if (allDirectories) CollectFolders(folder, true, pattern, found);
    }
}

}  // namespace

// Keywords

std::optional<std::string> IOUtility::GetKeyword(const std::string& keyword) {
    if (keyword == "Platform") return "Android";
    if (keyword == "platform") return "android";
    return std::nullopt;
}

std::string IOUtility::ReplaceSettingKeyword(const std::string& text, const KeywordLookup& lookup) {
    return SettingObject::GetInstance()->ReplaceKeywords(text, [&lookup](const std::string& keyword) {
        // The caller's lookup is asked first and can therefore override the built-in platform
        // names.
        auto found = lookup ? lookup(keyword) : std::nullopt;
        return found ? found : GetKeyword(keyword);
    });
}

std::string IOUtility::ReplaceSettingKeywordURL(const std::string& text, const KeywordLookup& lookup,
                                                bool deleteEmptyDir) {
    // Replacing comes first, because a keyword that turns into nothing between two separators
    // leaves a pair such as "a//b" to be joined.
    const auto replaced = ReplaceSettingKeyword(text, lookup);
    return deleteEmptyDir ? DeleteEmptyDirectory(replaced) : replaced;
}

// Addresses and names

std::string IOUtility::DeleteEmptyDirectory(std::string_view text) {
    std::string result;
    int keptSeparators = 0;  // after a colon
    for (size_t i = 0; i < text.size(); ++i) {
        result += text[i];
        if (!IsSeparator(text[i])) {
            keptSeparators = text[i] == ':' ? 2 : 0;
        } else if (keptSeparators > 0) {
            --keptSeparators;
        } else {
            while (i + 1 < text.size() && IsSeparator(text[i + 1])) ++i;
            if (i + 1 < text.size()) result += text[++i];  // a colon here begins no scheme
        }
    }
    return result;
}

std::string IOUtility::AddSimpleURLParam(const std::string& url, std::string_view param) {
    if (param.empty()) return url;
    // The joining character is chosen below, so one brought along is dropped: "a" with "?x=1"
    // gives "a?x=1", and adding "y=2" gives "a?x=1&y=2".
    if (param.starts_with('?')) param.remove_prefix(1);
    return url + (url.find('?') == std::string::npos ? "?" : "&") + std::string(param);
}

std::string IOUtility::GetSafeFileName(std::string_view path, bool withoutExtension) {
    // Without a separator the search gives npos, and adding 1 wraps it to 0, which takes the whole
    // text.
    const auto name = path.substr(path.find_last_of("/\\") + 1);
    return std::string(withoutExtension ? Path::WithoutExtension(name) : name);
}

bool IOUtility::IsNetworkScheme(std::string_view url) {
    return url.starts_with("http://") || url.starts_with("https://");
}

std::string IOUtility::GetAssetsAbsolutePath() { return std::filesystem::absolute(Folders::Content()); }

std::string IOUtility::GetAssetsRelativePath(const std::string& path) {
    if (path.starts_with("Assets/") || path.starts_with("Assets\\")) return path;
    const Uri target(path.starts_with('/') ? "file://" + path : path);
    if (target.Scheme() != "file") return target.Text();
    // Measuring from the parent keeps the content folder's own name in front: with content in
    // /data/Assets, /data/Assets/a.png becomes Assets/a.png.
    const auto folder = std::filesystem::path(GetAssetsAbsolutePath()).parent_path();
    return EscapeUriText(
        std::filesystem::path(UnescapeUri(target.Path())).lexically_relative(folder).string());
}

// Files

bool IOUtility::FileCompare(const std::string& file1, const std::string& file2) {
    // Equal names answer true without touching the disk, and the contents are read only when the
    // sizes agree.
    return file1 == file2 ||
           (File::Size(file1) == File::Size(file2) && File::ReadAllBytes(file1) == File::ReadAllBytes(file2));
}

bool IOUtility::CopyFile(const std::string& source, const std::string& destination, bool checkTimeStamp,
                         bool throwException) {
    return SucceedsOrThrows(throwException, [&] {
        // A missing source or a copy that is already current answers false and does not throw,
        // whatever throwException says.
        if (!File::Exists(source) || (checkTimeStamp && HasSameWriteTime(source, destination))) return false;
        CopyOver(source, destination);
        return true;
    });
}

bool IOUtility::MoveFile(const std::string& source, const std::string& destination, bool overwrite,
                         bool throwException) {
    return SucceedsOrThrows(throwException, [&] {
        if (!File::Exists(source) || (!overwrite && File::Exists(destination))) return false;
        std::filesystem::rename(source, destination);
        return true;
    });
}

// Folders

std::vector<std::string> IOUtility::GetDirectoryFiles(const std::string& path, std::string_view pattern,
                                                      bool allowEmpty, bool allDirectories) {
    return ListPatterns(path, pattern, allowEmpty, [&](const std::string& part) {
        return Directory::GetFiles(path, part, allDirectories);
    });
}

std::vector<std::string> IOUtility::GetDirectories(const std::string& path, std::string_view pattern,
                                                   bool allowEmpty, bool allDirectories) {
    return ListPatterns(path, pattern, allowEmpty, [&](const std::string& part) {
        std::vector<std::string> found;
        CollectFolders(path, allDirectories, part, found);
        return found;
    });
}

IOUtility::Counts IOUtility::CheckDirectoryCopyCount(const std::string& source, std::string_view filePattern,
                                                     bool throwException, const Filter& fileFilter,
                                                     const Filter& folderFilter) {
    DirectoryCopy copy{filePattern, false, fileFilter, folderFilter, {}};
    // After a failure that is not thrown, the counts hold what was visited until then.
    SucceedsOrThrows(throwException, [&] {
        copy.Run(source, nullptr);
        return true;
    });
    return copy.counts;
}

bool IOUtility::CopyDirectory(const std::string& source, const std::string& destination,
                              std::string_view filePattern, bool checkTimeStamp, bool throwException,
                              const Filter& fileFilter, const Filter& folderFilter) {
    if (destination.empty()) return false;
    DirectoryCopy copy{filePattern, checkTimeStamp, fileFilter, folderFilter, {}};
    return SucceedsOrThrows(throwException, [&] {
        RequireOutside(source, destination);
        copy.Run(source, &destination);
        return true;
    });
}

bool IOUtility::MoveDirectory(const std::string& source, const std::string& destination,
                              bool recursiveOverwrite, bool throwException, const Visit& onFile,
                              const Visit& onFolder) {
    if (destination.empty()) return false;
    DirectoryMove move{true, onFile, onFolder, {}};
    return SucceedsOrThrows(throwException, [&] {
        RequireOutside(source, destination);
        const auto parent = Path::Folder(destination);
        // The rename in MoveFolder needs the parent of the destination to exist.
        if (!parent.empty()) Directory::Create(std::string(parent));
        // A free destination receives the folder whole. An existing one is merged only with
        // recursiveOverwrite; otherwise the answer is false, not a throw.
        if (!Directory::Exists(destination)) {
            move.MoveFolder(source, destination);
        } else if (recursiveOverwrite) {
            move.Run(source, destination);
        } else {
            return false;
        }
        return true;
    });
}

IOUtility::Counts IOUtility::CheckDirectoryMoveCount(const std::string& source,
                                                     const std::string& destination, bool recursiveOverwrite,
                                                     bool throwException) {
    // The braces matter: temporaries made from nullptr and bound to reference members live as long
    // as the object in a braced aggregate, but not with parentheses.
    DirectoryMove move{false, nullptr, nullptr, {}};
    SucceedsOrThrows(throwException, [&] {
        if (!Directory::Exists(destination)) {
            move.MoveFolder(source, destination);
        } else if (recursiveOverwrite) {
            move.Run(source, destination);
        }
        return true;
    });
    return move.counts;
}

bool IOUtility::DeleteDirectory(const std::string& path, bool throwException) {
    return SucceedsOrThrows(throwException, [&] {
        // A folder that is already gone counts as success.
        if (Directory::Exists(path)) Directory::Delete(path);
        return true;
    });
}

}  // namespace game
