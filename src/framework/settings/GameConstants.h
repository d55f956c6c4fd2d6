/*
 * Collects fixed names, numbers and result codes that are compared by exact value, together with
 * the few functions that translate or look them up. Option values travel to toggle names and back
 * through a pair of methods for each option. The name structs pair their constants with a list,
 * All, and a test against that list, HasName. RTUserAccount wraps a plain number whose sign alone
 * decides between success and failure.
 */
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game {

struct ConstWebUrl {
    static std::string STORE_URL();  // the game's page in the store
};

struct GameSettingsConstants {
    enum class GraphicsQuality { Low = 0, Middle = 1, High = 2, Maximum = 3 };
    // The texts are matched letter by letter on the way back, so a toggle under another name would
    // read as Low.
    struct GraphicsToggleName {
        static constexpr const char* Low = "low_graphic";
        static constexpr const char* Middle = "middle_graphic";
        static constexpr const char* High = "high_graphic";
        static constexpr const char* Maximum = "maximum_graphic";
    };
    struct FpsToggleName {
        static constexpr const char* Fps30 = "fps_30";
        static constexpr const char* Fps60 = "fps_60";
    };

    // Anything unknown means the lowest.
    static std::string GraphicsQualityToToggleName(GraphicsQuality graphicsQuality);
    // Undoes GraphicsQualityToToggleName for the four qualities: High gives "high_graphic", and
    // that gives High again.
    static GraphicsQuality ToggleNameToGraphicsQuality(std::string_view toggleName);
    // Knows two rates: 60 gives "fps_60", and any other number, 0 or 144 as well, gives "fps_30".
    static std::string FpsToToggleName(int fps);
    // Returns 30 or 60 and nothing else, so a rate of 45 sent through both methods comes back as
    // 30.
    static int ToggleNameToFps(std::string_view toggleName);
};

struct NavMeshAgentTypeName {
    static constexpr const char* IN_GAME_CHARACTER = "InGameCharacter";
    static constexpr const char* SHIP = "Ship";
    static constexpr const char* FREE_SHIP = "FreeShip";
    static constexpr const char* QUEST = "Quest";
    static constexpr const char* LAND_SHIP = "LandShip";
    static constexpr const char* SEA_SHIP = "SeaShip";
    static constexpr const char* IN_GAME_PARTY = "InGameParty";

    // The span looks into a table that lives as long as the program, so it may be kept.
    static std::span<const std::string_view> All();
    static bool HasName(std::string_view name);
};

// These numbers do not follow the order of NavMeshAgentTypeName::All: FreeShip stands at position
// 0 there but has index 2 here. A position in that list must not be used as an index. FREE_QUEST
// has a number but no name in the list.
struct NavMeshAgentTypeIndex {
    static constexpr int IN_GAME_CHARACTER = 0;
    static constexpr int SHIP = 1;
    static constexpr int FREE_SHIP = 2;
    static constexpr int QUEST = 3;
    static constexpr int LAND_SHIP = 4;
    static constexpr int SEA_SHIP = 5;
    static constexpr int IN_GAME_PARTY = 6;
    static constexpr int FREE_QUEST = 7;
};

struct SortingLayerName {
    static constexpr const char* DEFAULT = "Default";

    static std::span<const std::string_view> All();
    // True for "Default" alone, the one layer in the list.
    static bool HasName(std::string_view name);
};

// Spaces count too: "Ignore Drag" has one, "IgnoreTapUI" has none.
struct TagName {
    static constexpr const char* BLUE = "Blue";
    static constexpr const char* BREAKABLE = "Breakable";
    static constexpr const char* BROWN = "Brown";
    static constexpr const char* CLOUD = "Cloud";
    static constexpr const char* EDITOR_ONLY = "EditorOnly";
    static constexpr const char* EVENT_OBJECT = "EventObject";
    static constexpr const char* FINISH = "Finish";
    static constexpr const char* GAME_CONTROLLER = "GameController";
    static constexpr const char* GREEN = "Green";
    static constexpr const char* IGNORE_DRAG = "Ignore Drag";
    static constexpr const char* IGNORE_TAP_UI = "IgnoreTapUI";
    static constexpr const char* INVALID_GROUND = "InvalidGround";
    static constexpr const char* LAND = "Land";
    static constexpr const char* MAIN_CAMERA = "MainCamera";
    static constexpr const char* PLAYER = "Player";
    static constexpr const char* PURPLE = "Purple";
    static constexpr const char* RED = "Red";
    static constexpr const char* RESPAWN = "Respawn";
    static constexpr const char* SEA = "Sea";
    static constexpr const char* UNTAGGED = "Untagged";
    static constexpr const char* YELLOW = "Yellow";
    static constexpr const char* LANDMARK = "Landmark";

    static std::span<const std::string_view> All();  // without landmarks
    // False for LANDMARK, although it is declared above, because the test goes by All.
    static bool HasName(std::string_view name);
};

// The outcome of an operation on the player's account: 0 or more is a success of some kind.
struct RTUserAccount {
    // Failures lie in bands according to where they arise: -201 and below for the repository, -301
    // and below for the manager. Offset_Failed_Storage is the distance by which storage codes are
    // shifted into a band of their own.
    enum Type {
        Type_Succeeded = 0,
        Type_Succeeded_Restore = 1,
        Type_Succeeded_RestoreBackup = 2,
        Type_Succeeded_Exists = 3,
        Type_Succeeded_DidNotLoad = 4,
        Type_Failed_Repository_Etc = -201,
        Type_Failed_Repository_Empty = -202,
        Type_Failed_Repository_Json = -203,
        Type_Failed_Manager_Etc = -301,
        Type_Failed_Manager_API = -302,
        Type_Failed_Manager_NotFound = -303,
        Offset_Failed_Storage = -100,
    };
    // Only declared here, because the class is still incomplete at this point; the values follow
    // after its end.
    static const RTUserAccount Succeeded, Failed_Repository, Failed_Manager;

    // An object built without a code therefore counts as succeeded.
    int Raw = 0;

    constexpr RTUserAccount() = default;
    constexpr explicit RTUserAccount(int type) : Raw(type) {}
    // Neither this nor Create_Failed checks the sign. IsSucceeded looks at Raw alone, so this one
    // needs 0 or more and Create_Failed a negative number.
    static constexpr RTUserAccount Create_Succeeded(int type) { return RTUserAccount(type); }
    static constexpr RTUserAccount Create_Failed(int type) { return RTUserAccount(type); }
    // Shifts a storage code into its band: -5 becomes -105. Codes from -100 to 99 land on -200 to
    // -1, which is negative and clear of the repository's and the manager's codes. 100 would
    // become 0 and read as a success.
    static constexpr RTUserAccount Create_Failed_Storage(int type) {
        return RTUserAccount(type + Offset_Failed_Storage);
    }

    constexpr bool IsSucceeded() const { return Raw >= 0; }
    // Explicit, so that "if (result)" does not compile; it would be false for 0, which is a
    // success.
    constexpr explicit operator int() const { return Raw; }
    constexpr int GetHashCode() const { return Raw; }
    std::string ToString() const { return std::to_string(Raw); }
    // Compares the exact codes: Succeeded differs from a result with Type_Succeeded_Restore. Use
    // IsSucceeded where any success will do.
    constexpr bool operator==(const RTUserAccount&) const = default;
};
// inline lets all source files that include the header share one definition.
inline constexpr RTUserAccount RTUserAccount::Succeeded{Type_Succeeded};
inline constexpr RTUserAccount RTUserAccount::Failed_Repository{Type_Failed_Repository_Etc};
inline constexpr RTUserAccount RTUserAccount::Failed_Manager{Type_Failed_Manager_Etc};

struct GlobalParam {
    static constexpr int GameId = 1000;
    static constexpr bool IsPersistentTemporary = false;
    static constexpr const char* iOSCacheSubDirectory = "App";
    static constexpr bool SupportedAndroidStreamingAsset = true;

    // From the settings file.
    static std::string AndroidPaymentSecureKey();  // under which the payment key of an environment is packed
    static std::string AndroidSSLSecureKey();
    static uint32_t MasterDataCryptKey();
};

}  // namespace game
