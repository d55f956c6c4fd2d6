/*
 * Keeps the server's requests as lists that the preprocessor unrolls: a caller passes the name of
 * a macro with four parameters, and each list calls it once for each of its requests with the
 * method, the name, the path and the answering record. Nothing is declared here; what an entry
 * turns into is decided by the macro passed in. The lists are split by the area at the start of
 * the path, and ALL_ENDPOINTS at the end hands the same macro on to all of them. Entries stand
 * side by side without a separator, so that macro has to bring its own semicolon or comma.
 */
#pragma once

// What the game's server knows: each request with its method, name and path, and the record that answers it.
// The request's own record is named after it, with "Request" at the end. The client's calls (Endpoints.h) and
// the list that the local server works with are made from this.

#define GAME_ENDPOINTS(ENDPOINT)                                                            \
    ENDPOINT(Get, GameHeartbeatGet, "/api/game/heartbeat", EmptyResponse)                   \
    ENDPOINT(Get, GameMaintenanceInfoGet, "/api/game/maintenance-info",                     \
             GameMaintenanceInfoGetDefaultResponse)                                         \
    ENDPOINT(Get, GamePlayGameGet, "/api/game/play-game", GamePlayGameGetDefaultResponse)   \
    ENDPOINT(Get, GameProvisionGet, "/api/game/provision", GameProvisionGetDefaultResponse) \
    ENDPOINT(Get, GameServerTimeGet, "/api/game/server-time", GameServerTimeGetDefaultResponse)

// Two entries, so a macro that turns each entry into +1 makes +1 +1 of this list, and a 0 in front
// of that gives 2; the size of an array can be counted this way. The backslash at a line's end
// carries the macro on to the next line. The last line has none, so an entry added at the end
// needs one put on the line before it. Both requests are answered by a record named after
// themselves: the name with DefaultResponse behind it.
#define RESOURCE_ENDPOINTS(ENDPOINT)                                                        \
    ENDPOINT(Get, ResourceAssetGet, "/api/resource/asset", ResourceAssetGetDefaultResponse) \
    ENDPOINT(Get, ResourceMasterGet, "/api/resource/master", ResourceMasterGetDefaultResponse)

// The five Get entries come first, then the Post ones. The ending of a name repeats the method, so
// UserGetVignetteItemsGet holds Get twice: once from the path, get-vignette-items, and once for
// the method. Some records serve two requests: UserFavoriteVignetteItemsPost is answered by the
// record of UserGetVignetteItemsGet, and UserRecoveryStaminaAdPost by that of
// UserRecoveryStaminaPost. A field changed in one of these records therefore changes both answers.
// UserConfirmTermsPost and UserDeletePost are answered by EmptyResponse.
#define USER_ENDPOINTS(ENDPOINT)                                                                             \
    ENDPOINT(Get, UserDataGet, "/api/user/data", UserDataGetDefaultResponse)                                 \
    ENDPOINT(Get, UserDataAllGet, "/api/user/data-all", UserDataAllGetDefaultResponse)                       \
    ENDPOINT(Get, UserGetVignetteItemsGet, "/api/user/get-vignette-items",                                   \
             UserGetVignetteItemsGetDefaultResponse)                                                         \
    ENDPOINT(Get, UserInfoGet, "/api/user/info", UserInfoGetDefaultResponse)                                 \
    ENDPOINT(Get, UserStoreProductHistoriesGet, "/api/user/store-product-histories",                         \
             UserStoreProductHistoriesGetDefaultResponse)                                                    \
    ENDPOINT(Post, UserChangeAgeLimitTypePost, "/api/user/change-age-limit-type",                            \
             UserChangeAgeLimitTypePostDefaultResponse)                                                      \
    ENDPOINT(Post, UserConfirmTermsPost, "/api/user/confirm-terms", EmptyResponse)                           \
    ENDPOINT(Post, UserDeletePost, "/api/user/delete", EmptyResponse)                                        \
    ENDPOINT(Post, UserFavoriteVignetteItemsPost, "/api/user/favorite-vignette-items",                       \
             UserGetVignetteItemsGetDefaultResponse)                                                         \
    ENDPOINT(Post, UserLoginPost, "/api/user/login", UserLoginPostDefaultResponse)                           \
    ENDPOINT(Post, UserOtherShipInfoPost, "/api/user/other-ship-info", UserOtherShipInfoPostDefaultResponse) \
    ENDPOINT(Post, UserReceiveReactionPost, "/api/user/receive-reaction",                                    \
             UserReceiveReactionPostDefaultResponse)                                                         \
    ENDPOINT(Post, UserRecoveryStaminaPost, "/api/user/recovery-stamina",                                    \
             UserRecoveryStaminaPostDefaultResponse)                                                         \
    ENDPOINT(Post, UserRecoveryStaminaAdPost, "/api/user/recovery-stamina-ad",                               \
             UserRecoveryStaminaPostDefaultResponse)                                                         \
    ENDPOINT(Post, UserSaleVignetteItemsPost, "/api/user/sale-vignette-items",                               \
             UserSaleVignetteItemsPostDefaultResponse)                                                       \
    ENDPOINT(Post, UserSetNamePost, "/api/user/set-name", UserSetNamePostDefaultResponse)

// Linking shares its records step by step: social-link answers like password-link, and
// social-link-confirm like password-link-confirm. Registering doesn't follow that:
// password-register has a record of its own, while social-register, social-register-confirm,
// social-revoke and social-revoke-other share DeviceLinkSocialRegisterConfirmPostDefaultResponse.
// That record is named after the confirming step, yet the step before it gives it too. The type of
// the answer doesn't tell which of the four requests was made; the caller has to know that from
// the call. The two line entries are answered by EmptyResponse.
#define DEVICE_LINK_ENDPOINTS(ENDPOINT)                                                                   \
    ENDPOINT(Post, DeviceLinkLineAuthorizationPost, "/api/device-link/line-authorization", EmptyResponse) \
    ENDPOINT(Post, DeviceLinkLineTokenCheckPost, "/api/device-link/line-token-check", EmptyResponse)      \
    ENDPOINT(Post, DeviceLinkPasswordLinkPost, "/api/device-link/password-link",                          \
             DeviceLinkPasswordLinkPostDefaultResponse)                                                   \
    ENDPOINT(Post, DeviceLinkPasswordLinkConfirmPost, "/api/device-link/password-link-confirm",           \
             DeviceLinkPasswordLinkConfirmPostDefaultResponse)                                            \
    ENDPOINT(Post, DeviceLinkPasswordRegisterPost, "/api/device-link/password-register",                  \
             DeviceLinkPasswordRegisterPostDefaultResponse)                                               \
    ENDPOINT(Post, DeviceLinkSocialLinkPost, "/api/device-link/social-link",                              \
             DeviceLinkPasswordLinkPostDefaultResponse)                                                   \
    ENDPOINT(Post, DeviceLinkSocialLinkConfirmPost, "/api/device-link/social-link-confirm",               \
             DeviceLinkPasswordLinkConfirmPostDefaultResponse)                                            \
    ENDPOINT(Post, DeviceLinkSocialRegisterPost, "/api/device-link/social-register",                      \
             DeviceLinkSocialRegisterConfirmPostDefaultResponse)                                          \
    ENDPOINT(Post, DeviceLinkSocialRegisterConfirmPost, "/api/device-link/social-register-confirm",       \
             DeviceLinkSocialRegisterConfirmPostDefaultResponse)                                          \
    ENDPOINT(Post, DeviceLinkSocialRevokePost, "/api/device-link/social-revoke",                          \
             DeviceLinkSocialRegisterConfirmPostDefaultResponse)                                          \
    ENDPOINT(Post, DeviceLinkSocialRevokeOtherPost, "/api/device-link/social-revoke-other",               \
             DeviceLinkSocialRegisterConfirmPostDefaultResponse)

// The method can't be told from the verb: the four add entries are Get, while
// end-in-game-tutorial-quest and the two set-progress entries are Post. Three of the add entries,
// for formation, level-up and rankup characters, share
// TutorialAddLevelUpCharactersGetDefaultResponse; the one for ornaments has its own record.
// set-progress and set-progress-free look alike but differ in what comes back: the first has a
// record of its own, the second gives EmptyResponse, so a caller can't swap one for the other
// without changing how the answer is read.
#define TUTORIAL_ENDPOINTS(ENDPOINT)                                                               \
    ENDPOINT(Get, TutorialAddFormationCharactersGet, "/api/tutorial/add-formation-characters",     \
             TutorialAddLevelUpCharactersGetDefaultResponse)                                       \
    ENDPOINT(Get, TutorialAddFormationOrnamentsGet, "/api/tutorial/add-formation-ornaments",       \
             TutorialAddFormationOrnamentsGetDefaultResponse)                                      \
    ENDPOINT(Get, TutorialAddLevelUpCharactersGet, "/api/tutorial/add-level-up-characters",        \
             TutorialAddLevelUpCharactersGetDefaultResponse)                                       \
    ENDPOINT(Get, TutorialAddRankupCharactersGet, "/api/tutorial/add-rankup-characters",           \
             TutorialAddLevelUpCharactersGetDefaultResponse)                                       \
    ENDPOINT(Get, TutorialGetProgressGet, "/api/tutorial/get-progress",                            \
             TutorialGetProgressGetDefaultResponse)                                                \
    ENDPOINT(Post, TutorialEndInGameTutorialQuestPost, "/api/tutorial/end-in-game-tutorial-quest", \
             TutorialEndInGameTutorialQuestPostDefaultResponse)                                    \
    ENDPOINT(Post, TutorialSetProgressPost, "/api/tutorial/set-progress",                          \
             TutorialSetProgressPostDefaultResponse)                                               \
    ENDPOINT(Post, TutorialSetProgressFreePost, "/api/tutorial/set-progress-free", EmptyResponse)

// A list of one entry still has the form of the others: ALL_ENDPOINTS calls each group in the same
// way, so a second scenario request can be added here without a change there. It would need a
// backslash at the end of the present entry, or the macro would stop before it.
#define SCENARIO_ENDPOINTS(ENDPOINT) \
    ENDPOINT(Post, ScenarioReadPost, "/api/scenario/read", ScenarioReadPostDefaultResponse)

// The exception to the naming in this table. The name has no Get at its end, the path doesn't
// begin with /api/, and the record is Hello200Response and not HelloDefaultResponse. Code made
// from the table must therefore take all four arguments as they stand, and neither put /api/ in
// front of a path by itself nor build the record's name from the request's. By the rule at the top
// the request's own record is HelloRequest.
#define HELLO_ENDPOINTS(ENDPOINT) ENDPOINT(Get, Hello, "/hello", Hello200Response)

// The parts of an entry fit together word by word. LoginBonus, Receive and Post make the name; the
// first two in small letters with hyphens make /api/login-bonus/receive; the name with
// DefaultResponse behind it makes the record. Nothing enforces this: the preprocessor passes the
// four arguments on without comparing them, and a slip in the path still compiles, since it is
// only a string.
#define LOGIN_BONUS_ENDPOINTS(ENDPOINT) \
    ENDPOINT(Post, LoginBonusReceivePost, "/api/login-bonus/receive", LoginBonusReceivePostDefaultResponse)

// The list of presents is fetched with a Post, unlike the lists of missions, gacha, friends and
// ign, which are Get. The method stands twice in an entry, as the first argument and as the ending
// of the name. Changing it means changing both, and with the name also the request's record and
// each call that uses it.
#define PRESENT_ENDPOINTS(ENDPOINT)                                                      \
    ENDPOINT(Post, PresentListPost, "/api/present/list", PresentListPostDefaultResponse) \
    ENDPOINT(Post, PresentReceivePost, "/api/present/receive", PresentReceivePostDefaultResponse)

// The seven-days missions stand beside the ordinary ones with a list and a receive of their own.
// None of the six entries shares a record, so what reads the answer to list doesn't fit the answer
// to seven-days-mission-list by name, and both have to be kept up. In a name the area comes first
// and the rest of the path follows: /api/mission/seven-days-mission-list gives Mission,
// SevenDaysMissionList and Get, which is why Mission appears twice.
#define MISSION_ENDPOINTS(ENDPOINT)                                                               \
    ENDPOINT(Get, MissionListGet, "/api/mission/list", MissionListGetDefaultResponse)             \
    ENDPOINT(Get, MissionSevenDaysMissionListGet, "/api/mission/seven-days-mission-list",         \
             MissionSevenDaysMissionListGetDefaultResponse)                                       \
    ENDPOINT(Post, MissionLandmarkReadPost, "/api/mission/landmark-read",                         \
             MissionLandmarkReadPostDefaultResponse)                                              \
    ENDPOINT(Post, MissionReceivePost, "/api/mission/receive", MissionReceivePostDefaultResponse) \
    ENDPOINT(Post, MissionSevenDaysMissionReceivePost, "/api/mission/seven-days-mission-receive", \
             MissionSevenDaysMissionReceivePostDefaultResponse)                                   \
    ENDPOINT(Post, MissionSnsPost, "/api/mission/sns", MissionSnsPostDefaultResponse)

// Only the list is a Get; rate-info is a Post although it sounds like a plain question.
// select-character names EmptyResponse, so there is no gacha record to read after it. An argument
// may hold no bare comma, because the preprocessor would take what follows it for a fifth
// argument: a record written as a template with two parameters, such as Pair<A, B>, would need an
// alias before it could stand in the last place.
#define GACHA_ENDPOINTS(ENDPOINT)                                                               \
    ENDPOINT(Get, GachaListGet, "/api/gacha/list", GachaListGetDefaultResponse)                 \
    ENDPOINT(Post, GachaDrawPost, "/api/gacha/draw", GachaDrawPostDefaultResponse)              \
    ENDPOINT(Post, GachaRateInfoPost, "/api/gacha/rate-info", GachaRateInfoPostDefaultResponse) \
    ENDPOINT(Post, GachaSelectCharacterPost, "/api/gacha/select-character", EmptyResponse)

// Eight entries, all Post, each with a record of its own. purchase, purchase-ad,
// purchase-inventory and purchase-with-resource begin alike but don't share an answer. That
// differs from the user list, where recovery-stamina-ad gives the record of recovery-stamina, so
// an ad entry can't be taken to answer like the one without. ShopFundPassReceivePost and
// ShopFundPassReceiveRewardPost are two requests that differ by one word; their records differ by
// the same word, so mixing up the names in a call shows in the type of the answer.
#define SHOP_ENDPOINTS(ENDPOINT)                                                                   \
    ENDPOINT(Post, ShopFundPassReceivePost, "/api/shop/fund-pass-receive",                         \
             ShopFundPassReceivePostDefaultResponse)                                               \
    ENDPOINT(Post, ShopFundPassReceiveRewardPost, "/api/shop/fund-pass-receive-reward",            \
             ShopFundPassReceiveRewardPostDefaultResponse)                                         \
    ENDPOINT(Post, ShopFundRankUpPassReceivePost, "/api/shop/fund-rank-up-pass-receive",           \
             ShopFundRankUpPassReceivePostDefaultResponse)                                         \
    ENDPOINT(Post, ShopPreparePurchasePost, "/api/shop/prepare-purchase",                          \
             ShopPreparePurchasePostDefaultResponse)                                               \
    ENDPOINT(Post, ShopPurchasePost, "/api/shop/purchase", ShopPurchasePostDefaultResponse)        \
    ENDPOINT(Post, ShopPurchaseAdPost, "/api/shop/purchase-ad", ShopPurchaseAdPostDefaultResponse) \
    ENDPOINT(Post, ShopPurchaseInventoryPost, "/api/shop/purchase-inventory",                      \
             ShopPurchaseInventoryPostDefaultResponse)                                             \
    ENDPOINT(Post, ShopPurchaseWithResourcePost, "/api/shop/purchase-with-resource",               \
             ShopPurchaseWithResourcePostDefaultResponse)

// The area in front keeps names apart: shop and trade both have a purchase, and ShopPurchasePost
// and TradePurchasePost can still be declared side by side. A name has to be unique over the whole
// table and not only in its group, since ALL_ENDPOINTS puts the groups one behind the other and
// the preprocessor doesn't look for duplicates.
#define TRADE_ENDPOINTS(ENDPOINT) \
    ENDPOINT(Post, TradePurchasePost, "/api/trade/purchase", TradePurchasePostDefaultResponse)

// bulk-rank-up gives the record of rank-up, TrainingRankUpPostDefaultResponse, while
// super-bulk-rank-up has one of its own. Code that reads the answer to a rank-up can serve the
// first two but not the third. The entry that lends its record may stand after the one that uses
// it, as here: the table only writes the record's name down. The record has to be declared where
// the macro passed in makes use of it, not where this list is defined.
#define TRAINING_ENDPOINTS(ENDPOINT)                                                                        \
    ENDPOINT(Post, TrainingBulkRankUpPost, "/api/training/bulk-rank-up", TrainingRankUpPostDefaultResponse) \
    ENDPOINT(Post, TrainingLevelUpPost, "/api/training/level-up", TrainingLevelUpPostDefaultResponse)       \
    ENDPOINT(Post, TrainingRankUpPost, "/api/training/rank-up", TrainingRankUpPostDefaultResponse)          \
    ENDPOINT(Post, TrainingSuperBulkRankUpPost, "/api/training/super-bulk-rank-up",                         \
             TrainingSuperBulkRankUpPostDefaultResponse)                                                    \
    ENDPOINT(Post, TrainingUpdateSkillPost, "/api/training/update-skill",                                   \
             TrainingUpdateSkillPostDefaultResponse)

// The area is two words, PictureBook in the names and picture-book in the paths. The masterdata
// list has names with PictureBook as well, but there Masterdata stands in front and the paths
// begin with /api/masterdata/. An entry belongs to the group that the start of its path names, not
// to the feature it serves. read-contents is answered by EmptyResponse, update-area by a record of
// its own.
#define PICTURE_BOOK_ENDPOINTS(ENDPOINT)                                                          \
    ENDPOINT(Post, PictureBookReadContentsPost, "/api/picture-book/read-contents", EmptyResponse) \
    ENDPOINT(Post, PictureBookUpdateAreaPost, "/api/picture-book/update-area",                    \
             PictureBookUpdateAreaPostDefaultResponse)

// Each of the three has its own record. received-cumulative-reward has the past form in both name
// and path, where other entries of this table say receive, as in /api/login-bonus/receive. The
// spelling is part of the address, so the path can't be brought into line with the others here
// alone: the string has to stay the one the server answers to.
#define ROULETTE_ENDPOINTS(ENDPOINT)                                                                 \
    ENDPOINT(Post, RouletteDrawPost, "/api/roulette/draw", RouletteDrawPostDefaultResponse)          \
    ENDPOINT(Post, RouletteReadRewardPost, "/api/roulette/read-reward",                              \
             RouletteReadRewardPostDefaultResponse)                                                  \
    ENDPOINT(Post, RouletteReceivedCumulativeRewardPost, "/api/roulette/received-cumulative-reward", \
             RouletteReceivedCumulativeRewardPostDefaultResponse)

// Two records serve several requests here. approve and reject give the record of list, so code
// that reads the list can take their answers as well; cancel, release and request share
// FriendRequestPostDefaultResponse. In FriendRequestPost the word Request comes from the path, so
// the record of what is sent gets a second one behind it: FriendRequestPostRequest. The record of
// rankup-bonus-receive is also used outside this group, by ActionLogGetRewardPost, and a change to
// it reaches the action log too. send-stamina is answered by EmptyResponse.
#define FRIEND_ENDPOINTS(ENDPOINT)                                                             \
    ENDPOINT(Get, FriendListGet, "/api/friend/list", FriendListGetDefaultResponse)             \
    ENDPOINT(Post, FriendApprovePost, "/api/friend/approve", FriendListGetDefaultResponse)     \
    ENDPOINT(Post, FriendCancelPost, "/api/friend/cancel", FriendRequestPostDefaultResponse)   \
    ENDPOINT(Post, FriendInfoPost, "/api/friend/info", FriendInfoPostDefaultResponse)          \
    ENDPOINT(Post, FriendRankupBonusReceivePost, "/api/friend/rankup-bonus-receive",           \
             FriendRankupBonusReceivePostDefaultResponse)                                      \
    ENDPOINT(Post, FriendRejectPost, "/api/friend/reject", FriendListGetDefaultResponse)       \
    ENDPOINT(Post, FriendReleasePost, "/api/friend/release", FriendRequestPostDefaultResponse) \
    ENDPOINT(Post, FriendRequestPost, "/api/friend/request", FriendRequestPostDefaultResponse) \
    ENDPOINT(Post, FriendSearchPost, "/api/friend/search", FriendSearchPostDefaultResponse)    \
    ENDPOINT(Post, FriendSendStaminaPost, "/api/friend/send-stamina", EmptyResponse)

// The entries for line are spread over both methods: line-exclude-list and line-info are Get and
// stand at the top, line-send-message is a Post and stands last. InviteCreateInviteUrlPost has
// Invite twice, from the area and from create-invite-url, and InviteInviterInfoPost is the area
// with inviter-info behind it; shortening either would break the match of name and path. Only
// line-send-message is answered by EmptyResponse, the other five by records of their own.
#define INVITE_ENDPOINTS(ENDPOINT)                                                                          \
    ENDPOINT(Get, InviteLineExcludeListGet, "/api/invite/line-exclude-list",                                \
             InviteLineExcludeListGetDefaultResponse)                                                       \
    ENDPOINT(Get, InviteLineInfoGet, "/api/invite/line-info", InviteLineInfoGetDefaultResponse)             \
    ENDPOINT(Post, InviteAcceptPost, "/api/invite/accept", InviteAcceptPostDefaultResponse)                 \
    ENDPOINT(Post, InviteCreateInviteUrlPost, "/api/invite/create-invite-url",                              \
             InviteCreateInviteUrlPostDefaultResponse)                                                      \
    ENDPOINT(Post, InviteInviterInfoPost, "/api/invite/inviter-info", InviteInviterInfoPostDefaultResponse) \
    ENDPOINT(Post, InviteLineSendMessagePost, "/api/invite/line-send-message", EmptyResponse)

// The two differ in method and in answer: list is a Get with a record of its own, read is a Post
// that gives EmptyResponse. After a read there is no list in the answer, unlike approve and reject
// in the friend group, which give the record of their list.
#define IGN_ENDPOINTS(ENDPOINT)                                           \
    ENDPOINT(Get, IgnListGet, "/api/ign/list", IgnListGetDefaultResponse) \
    ENDPOINT(Post, IgnReadPost, "/api/ign/read", EmptyResponse)

// The whole macro fits on one line and needs no backslash. A second entry on a line of its own
// would need one at the end of this line; without it the entry would fall outside the macro, as
// plain text of the header.
#define IAA_ENDPOINTS(ENDPOINT) ENDPOINT(Post, IaaReadStartPost, "/api/iaa/read-start", EmptyResponse)

// Main and quest dungeons have the same steps under paths of their own and share the answers: the
// two continue, the two end and the two retire entries each have one record between them.
// DungeonSetDungeonInfoPostDefaultResponse serves five requests: both retire entries,
// set-main-dungeon-info, set-quest-dungeon-info and set-pop-quest-info. The two entries ending in
// infos use the plural record, whose name is one letter longer. open-popup-quest answers like
// auto-share, but raid-end doesn't answer like main-end. DungeonContinuePostDefaultResponse bears
// the name of no single entry, so a record can't always be traced back to one request.
#define DUNGEON_ENDPOINTS(ENDPOINT)                                                                         \
    ENDPOINT(Post, DungeonAutoSharePost, "/api/dungeon/auto-share", DungeonAutoSharePostDefaultResponse)    \
    ENDPOINT(Post, DungeonClueReDrawAdPost, "/api/dungeon/clue-re-draw-ad",                                 \
             DungeonClueReDrawAdPostDefaultResponse)                                                        \
    ENDPOINT(Post, DungeonDisapperEndPost, "/api/dungeon/disapper-end", EmptyResponse)                      \
    ENDPOINT(Post, DungeonFreeStartPost, "/api/dungeon/free-start", DungeonFreeStartPostDefaultResponse)    \
    ENDPOINT(Post, DungeonMainContinuePost, "/api/dungeon/main-continue",                                   \
             DungeonContinuePostDefaultResponse)                                                            \
    ENDPOINT(Post, DungeonMainEndPost, "/api/dungeon/main-end", DungeonMainEndPostDefaultResponse)          \
    ENDPOINT(Post, DungeonMainRetirePost, "/api/dungeon/main-retire",                                       \
             DungeonSetDungeonInfoPostDefaultResponse)                                                      \
    ENDPOINT(Post, DungeonManualSharePost, "/api/dungeon/manual-share",                                     \
             DungeonManualSharePostDefaultResponse)                                                         \
    ENDPOINT(Post, DungeonOpenPopupQuestPost, "/api/dungeon/open-popup-quest",                              \
             DungeonAutoSharePostDefaultResponse)                                                           \
    ENDPOINT(Post, DungeonQuestContinuePost, "/api/dungeon/quest-continue",                                 \
             DungeonContinuePostDefaultResponse)                                                            \
    ENDPOINT(Post, DungeonQuestEndPost, "/api/dungeon/quest-end", DungeonMainEndPostDefaultResponse)        \
    ENDPOINT(Post, DungeonQuestRetirePost, "/api/dungeon/quest-retire",                                     \
             DungeonSetDungeonInfoPostDefaultResponse)                                                      \
    ENDPOINT(Post, DungeonRaidEndPost, "/api/dungeon/raid-end", DungeonRaidEndPostDefaultResponse)          \
    ENDPOINT(Post, DungeonRaidInfoPost, "/api/dungeon/raid-info", DungeonRaidInfoPostDefaultResponse)       \
    ENDPOINT(Post, DungeonRaidResultsPost, "/api/dungeon/raid-results",                                     \
             DungeonRaidResultsPostDefaultResponse)                                                         \
    ENDPOINT(Post, DungeonRemovePost, "/api/dungeon/remove", DungeonRemovePostDefaultResponse)              \
    ENDPOINT(Post, DungeonResumePost, "/api/dungeon/resume", DungeonResumePostDefaultResponse)              \
    ENDPOINT(Post, DungeonSelectCluePost, "/api/dungeon/select-clue", DungeonSelectCluePostDefaultResponse) \
    ENDPOINT(Post, DungeonSetDungeonPositionPost, "/api/dungeon/set-dungeon-position",                      \
             DungeonSetDungeonPositionPostDefaultResponse)                                                  \
    ENDPOINT(Post, DungeonSetMainDungeonInfoPost, "/api/dungeon/set-main-dungeon-info",                     \
             DungeonSetDungeonInfoPostDefaultResponse)                                                      \
    ENDPOINT(Post, DungeonSetMainDungeonInfosPost, "/api/dungeon/set-main-dungeon-infos",                   \
             DungeonSetDungeonInfosPostDefaultResponse)                                                     \
    ENDPOINT(Post, DungeonSetPopQuestInfoPost, "/api/dungeon/set-pop-quest-info",                           \
             DungeonSetDungeonInfoPostDefaultResponse)                                                      \
    ENDPOINT(Post, DungeonSetQuestDungeonInfoPost, "/api/dungeon/set-quest-dungeon-info",                   \
             DungeonSetDungeonInfoPostDefaultResponse)                                                      \
    ENDPOINT(Post, DungeonSetQuestDungeonInfosPost, "/api/dungeon/set-quest-dungeon-infos",                 \
             DungeonSetDungeonInfosPostDefaultResponse)                                                     \
    ENDPOINT(Post, DungeonStartPost, "/api/dungeon/start", DungeonStartPostDefaultResponse)

// The verb is no guide to the method here either: update-quest-info is a Get, while info,
// check-badge and secret-area-info are Post. WorldGetShipsGet has its first Get from the path,
// get-ships, and its second for the method. All eight have records of their own, so setting and
// asking don't answer alike: set-ship doesn't give the record of get-ships, nor set-badge that of
// check-badge.
#define WORLD_ENDPOINTS(ENDPOINT)                                                                     \
    ENDPOINT(Get, WorldAreaListGet, "/api/world/area-list", WorldAreaListGetDefaultResponse)          \
    ENDPOINT(Get, WorldGetShipsGet, "/api/world/get-ships", WorldGetShipsGetDefaultResponse)          \
    ENDPOINT(Get, WorldUpdateQuestInfoGet, "/api/world/update-quest-info",                            \
             WorldUpdateQuestInfoGetDefaultResponse)                                                  \
    ENDPOINT(Post, WorldCheckBadgePost, "/api/world/check-badge", WorldCheckBadgePostDefaultResponse) \
    ENDPOINT(Post, WorldInfoPost, "/api/world/info", WorldInfoPostDefaultResponse)                    \
    ENDPOINT(Post, WorldSecretAreaInfoPost, "/api/world/secret-area-info",                            \
             WorldSecretAreaInfoPostDefaultResponse)                                                  \
    ENDPOINT(Post, WorldSetBadgePost, "/api/world/set-badge", WorldSetBadgePostDefaultResponse)       \
    ENDPOINT(Post, WorldSetShipPost, "/api/world/set-ship", WorldSetShipPostDefaultResponse)

// get-all is answered by FormationFavoritePostDefaultResponse, whose name follows neither the
// entry's name nor its method. The last argument is what ties a request to its answer, so the type
// has to be looked up here and not built from the request's name. set does follow the usual form,
// with FormationSetPostDefaultResponse.
#define FORMATION_ENDPOINTS(ENDPOINT)                                                                 \
    ENDPOINT(Get, FormationGetAllGet, "/api/formation/get-all", FormationFavoritePostDefaultResponse) \
    ENDPOINT(Post, FormationSetPost, "/api/formation/set", FormationSetPostDefaultResponse)

// FriendBattle is an area apart from Friend, with paths under /api/friend-battle/. A test for the
// beginning /api/friend would catch both areas; the slash behind friend is what tells them apart.
// The entries are sorted by name, which puts end before start, so their order here says nothing
// about the order of the calls. Each has its own record.
#define FRIEND_BATTLE_ENDPOINTS(ENDPOINT)                                                                \
    ENDPOINT(Post, FriendBattleEndPost, "/api/friend-battle/end", FriendBattleEndPostDefaultResponse)    \
    ENDPOINT(Post, FriendBattleInfoPost, "/api/friend-battle/info", FriendBattleInfoPostDefaultResponse) \
    ENDPOINT(Post, FriendBattleStartPost, "/api/friend-battle/start", FriendBattleStartPostDefaultResponse)

// The name begins with MockBattle and the path with /api/mock-battle/, so this stays apart from
// the friend battles although both have an info. The two info requests have different records,
// MockBattleInfoPostDefaultResponse and FriendBattleInfoPostDefaultResponse.
#define MOCK_BATTLE_ENDPOINTS(ENDPOINT) \
    ENDPOINT(Post, MockBattleInfoPost, "/api/mock-battle/info", MockBattleInfoPostDefaultResponse)

// A remark on an entry has to stand above the define, as this one does. The backslashes join the
// lines before comments are taken out, so two slashes inside the body of a longer list would
// swallow all the entries after them, and the list would still compile.
#define QUICK_DIG_ENDPOINTS(ENDPOINT) \
    ENDPOINT(Post, QuickDigExecutePost, "/api/quick-dig/execute", QuickDigExecutePostDefaultResponse)

// The Get inside ActionLogGetActionLogPost and ActionLogGetRewardPost comes from the paths
// get-action-log and get-reward; the method is the ending, and all five are Post. Two answers are
// borrowed. get-reward gives the record of rankup-bonus-receive from the friend group, so a field
// changed for one of them has to suit the other. remember-my-quest gives the record of
// remember-share-quest, which stands right after it. get-action-log and set-shared have their own.
#define ACTION_LOG_ENDPOINTS(ENDPOINT)                                                      \
    ENDPOINT(Post, ActionLogGetActionLogPost, "/api/action-log/get-action-log",             \
             ActionLogGetActionLogPostDefaultResponse)                                      \
    ENDPOINT(Post, ActionLogGetRewardPost, "/api/action-log/get-reward",                    \
             FriendRankupBonusReceivePostDefaultResponse)                                   \
    ENDPOINT(Post, ActionLogRememberMyQuestPost, "/api/action-log/remember-my-quest",       \
             ActionLogRememberShareQuestPostDefaultResponse)                                \
    ENDPOINT(Post, ActionLogRememberShareQuestPost, "/api/action-log/remember-share-quest", \
             ActionLogRememberShareQuestPostDefaultResponse)                                \
    ENDPOINT(Post, ActionLogSetSharedPost, "/api/action-log/set-shared",                    \
             ActionLogSetSharedPostDefaultResponse)

// All are Post. rotation-pvp has the same steps as duel-battle, but only part of the answers is
// shared. Its opponents and update-opponents give the records of the duel battle. Its
// ranking-info, receive-season-reward and ticket-recover give those of the entries with the same
// ending and no rotation-pvp in front: EventRotationPvpTicketRecoverPost is answered by
// EventTicketRecoverPostDefaultResponse. Its end, info, resume, retire and start have their own. A
// field added to one of the five shared records therefore reaches both requests, while a change to
// how a battle starts or ends has to be made twice.
#define EVENT_ENDPOINTS(ENDPOINT)                                                                            \
    ENDPOINT(Post, EventDuelBattleEndPost, "/api/event/duel-battle-end",                                     \
             EventDuelBattleEndPostDefaultResponse)                                                          \
    ENDPOINT(Post, EventDuelBattleInfoPost, "/api/event/duel-battle-info",                                   \
             EventDuelBattleInfoPostDefaultResponse)                                                         \
    ENDPOINT(Post, EventDuelBattleOpponentsPost, "/api/event/duel-battle-opponents",                         \
             EventDuelBattleOpponentsPostDefaultResponse)                                                    \
    ENDPOINT(Post, EventDuelBattleResumePost, "/api/event/duel-battle-resume",                               \
             EventDuelBattleResumePostDefaultResponse)                                                       \
    ENDPOINT(Post, EventDuelBattleRetirePost, "/api/event/duel-battle-retire",                               \
             EventDuelBattleRetirePostDefaultResponse)                                                       \
    ENDPOINT(Post, EventDuelBattleStartPost, "/api/event/duel-battle-start",                                 \
             EventDuelBattleStartPostDefaultResponse)                                                        \
    ENDPOINT(Post, EventDuelBattleUpdateOpponentsPost, "/api/event/duel-battle-update-opponents",            \
             EventDuelBattleUpdateOpponentsPostDefaultResponse)                                              \
    ENDPOINT(Post, EventHarvestFestivalInfoPost, "/api/event/harvest-festival-info",                         \
             EventHarvestFestivalInfoPostDefaultResponse)                                                    \
    ENDPOINT(Post, EventRaidInfoPost, "/api/event/raid-info", EventRaidInfoPostDefaultResponse)              \
    ENDPOINT(Post, EventRankingInfoPost, "/api/event/ranking-info", EventRankingInfoPostDefaultResponse)     \
    ENDPOINT(Post, EventReceiveSeasonRewardPost, "/api/event/receive-season-reward",                         \
             EventReceiveSeasonRewardPostDefaultResponse)                                                    \
    ENDPOINT(Post, EventRotationPvpEndPost, "/api/event/rotation-pvp-end",                                   \
             EventRotationPvpEndPostDefaultResponse)                                                         \
    ENDPOINT(Post, EventRotationPvpInfoPost, "/api/event/rotation-pvp-info",                                 \
             EventRotationPvpInfoPostDefaultResponse)                                                        \
    ENDPOINT(Post, EventRotationPvpOpponentsPost, "/api/event/rotation-pvp-opponents",                       \
             EventDuelBattleOpponentsPostDefaultResponse)                                                    \
    ENDPOINT(Post, EventRotationPvpRankingInfoPost, "/api/event/rotation-pvp-ranking-info",                  \
             EventRankingInfoPostDefaultResponse)                                                            \
    ENDPOINT(Post, EventRotationPvpReceiveSeasonRewardPost, "/api/event/rotation-pvp-receive-season-reward", \
             EventReceiveSeasonRewardPostDefaultResponse)                                                    \
    ENDPOINT(Post, EventRotationPvpResumePost, "/api/event/rotation-pvp-resume",                             \
             EventRotationPvpResumePostDefaultResponse)                                                      \
    ENDPOINT(Post, EventRotationPvpRetirePost, "/api/event/rotation-pvp-retire",                             \
             EventRotationPvpRetirePostDefaultResponse)                                                      \
    ENDPOINT(Post, EventRotationPvpStartPost, "/api/event/rotation-pvp-start",                               \
             EventRotationPvpStartPostDefaultResponse)                                                       \
    ENDPOINT(Post, EventRotationPvpTicketRecoverPost, "/api/event/rotation-pvp-ticket-recover",              \
             EventTicketRecoverPostDefaultResponse)                                                          \
    ENDPOINT(Post, EventRotationPvpUpdateOpponentsPost, "/api/event/rotation-pvp-update-opponents",          \
             EventDuelBattleUpdateOpponentsPostDefaultResponse)                                              \
    ENDPOINT(Post, EventTicketRecoverPost, "/api/event/ticket-recover", EventTicketRecoverPostDefaultResponse)

// All are Get, and none is answered by EmptyResponse. A path can't be worked out from the name:
// eight paths join their words with underscores, the others with hyphens, so
// MasterdataStaminaItemGet asks for stamina_item but MasterdataLoginBonusItemGet for
// login-bonus-item. The entries are sorted by path, and since the hyphen comes before the
// underscore in ASCII, the two event_harvest_festival entries follow event-summary.
// map-generate-config, map-generate-dynamic and map-resource share
// MasterdataMapGenerateConfigGetDefaultResponse; each of the other entries has its own record.
#define MASTERDATA_ENDPOINTS(ENDPOINT)                                                                      \
    ENDPOINT(Get, MasterdataActionLogGet, "/api/masterdata/action-log",                                     \
             MasterdataActionLogGetDefaultResponse)                                                         \
    ENDPOINT(Get, MasterdataAmountConvertItemGet, "/api/masterdata/amount_convert_item",                    \
             MasterdataAmountConvertItemGetDefaultResponse)                                                 \
    ENDPOINT(Get, MasterdataAreaListGet, "/api/masterdata/area-list", MasterdataAreaListGetDefaultResponse) \
    ENDPOINT(Get, MasterdataBiomeGet, "/api/masterdata/biome", MasterdataBiomeGetDefaultResponse)           \
    ENDPOINT(Get, MasterdataBiomeMapResourceGet, "/api/masterdata/biome-map-resource",                      \
             MasterdataBiomeMapResourceGetDefaultResponse)                                                  \
    ENDPOINT(Get, MasterdataBuffGet, "/api/masterdata/buff", MasterdataBuffGetDefaultResponse)              \
    ENDPOINT(Get, MasterdataBuffVfxGet, "/api/masterdata/buff-vfx", MasterdataBuffVfxGetDefaultResponse)    \
    ENDPOINT(Get, MasterdataCharacterGet, "/api/masterdata/character",                                      \
             MasterdataCharacterGetDefaultResponse)                                                         \
    ENDPOINT(Get, MasterdataCharacterParameterGet, "/api/masterdata/character-parameter",                   \
             MasterdataCharacterParameterGetDefaultResponse)                                                \
    ENDPOINT(Get, MasterdataCharacterRankContentReleaseGet,                                                 \
             "/api/masterdata/character-rank-content-release",                                              \
             MasterdataCharacterRankContentReleaseGetDefaultResponse)                                       \
    ENDPOINT(Get, MasterdataClientPathGet, "/api/masterdata/client-path",                                   \
             MasterdataClientPathGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataClueGet, "/api/masterdata/clue", MasterdataClueGetDefaultResponse)              \
    ENDPOINT(Get, MasterdataClueCategoryGet, "/api/masterdata/clue-category",                               \
             MasterdataClueCategoryGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataClueEffectGet, "/api/masterdata/clue-effect",                                   \
             MasterdataClueEffectGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataClueLotteryGet, "/api/masterdata/clue-lottery",                                 \
             MasterdataClueLotteryGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataConstGet, "/api/masterdata/const", MasterdataConstGetDefaultResponse)           \
    ENDPOINT(Get, MasterdataDioramaGet, "/api/masterdata/diorama", MasterdataDioramaGetDefaultResponse)     \
    ENDPOINT(Get, MasterdataDuelBattleChallengerRewardGet, "/api/masterdata/duel_battle_challenger_reward", \
             MasterdataDuelBattleChallengerRewardGetDefaultResponse)                                        \
    ENDPOINT(Get, MasterdataDungeonGet, "/api/masterdata/dungeon", MasterdataDungeonGetDefaultResponse)     \
    ENDPOINT(Get, MasterdataEnemyGet, "/api/masterdata/enemy", MasterdataEnemyGetDefaultResponse)           \
    ENDPOINT(Get, MasterdataEnemyGroupGet, "/api/masterdata/enemy-group",                                   \
             MasterdataEnemyGroupGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataErrorTextGet, "/api/masterdata/error_text",                                     \
             MasterdataErrorTextGetDefaultResponse)                                                         \
    ENDPOINT(Get, MasterdataEventDuelBattleGet, "/api/masterdata/event-duel-battle",                        \
             MasterdataEventDuelBattleGetDefaultResponse)                                                   \
    ENDPOINT(Get, MasterdataEventExParamGet, "/api/masterdata/event-ex-param",                              \
             MasterdataEventExParamGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataEventLandmarkSymbolGet, "/api/masterdata/event-landmark-symbol",                \
             MasterdataEventLandmarkSymbolGetDefaultResponse)                                               \
    ENDPOINT(Get, MasterdataEventLeagueGet, "/api/masterdata/event-league",                                 \
             MasterdataEventLeagueGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataEventSpecialCharacterGet, "/api/masterdata/event-special-character",            \
             MasterdataEventSpecialCharacterGetDefaultResponse)                                             \
    ENDPOINT(Get, MasterdataEventSummaryGet, "/api/masterdata/event-summary",                               \
             MasterdataEventSummaryGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataEventHarvestFestivalItemDropGet,                                                \
             "/api/masterdata/event_harvest_festival_item_drop",                                            \
             MasterdataEventHarvestFestivalItemDropGetDefaultResponse)                                      \
    ENDPOINT(Get, MasterdataEventHarvestFestivalSpecialCharacterGet,                                        \
             "/api/masterdata/event_harvest_festival_special_character",                                    \
             MasterdataEventHarvestFestivalSpecialCharacterGetDefaultResponse)                              \
    ENDPOINT(Get, MasterdataFieldBreakableGet, "/api/masterdata/field-breakable",                           \
             MasterdataFieldBreakableGetDefaultResponse)                                                    \
    ENDPOINT(Get, MasterdataFixedLocationQuestGet, "/api/masterdata/fixed_location_quest",                  \
             MasterdataFixedLocationQuestGetDefaultResponse)                                                \
    ENDPOINT(Get, MasterdataFriendshipRankGet, "/api/masterdata/friendship-rank",                           \
             MasterdataFriendshipRankGetDefaultResponse)                                                    \
    ENDPOINT(Get, MasterdataGimmickGet, "/api/masterdata/gimmick", MasterdataGimmickGetDefaultResponse)     \
    ENDPOINT(Get, MasterdataGrowthGroupGet, "/api/masterdata/growth-group",                                 \
             MasterdataGrowthGroupGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataItemGet, "/api/masterdata/item", MasterdataItemGetDefaultResponse)              \
    ENDPOINT(Get, MasterdataLandmarkGet, "/api/masterdata/landmark", MasterdataLandmarkGetDefaultResponse)  \
    ENDPOINT(Get, MasterdataLandmarkClueGet, "/api/masterdata/landmark-clue",                               \
             MasterdataLandmarkClueGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataLeaderSkillGet, "/api/masterdata/leader-skill",                                 \
             MasterdataLeaderSkillGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataLevelGroupGet, "/api/masterdata/level-group",                                   \
             MasterdataLevelGroupGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataLoginBonusGet, "/api/masterdata/login-bonus",                                   \
             MasterdataLoginBonusGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataLoginBonusItemGet, "/api/masterdata/login-bonus-item",                          \
             MasterdataLoginBonusItemGetDefaultResponse)                                                    \
    ENDPOINT(Get, MasterdataLotLandmarkPositionGet, "/api/masterdata/lot-landmark-position",                \
             MasterdataLotLandmarkPositionGetDefaultResponse)                                               \
    ENDPOINT(Get, MasterdataMainDungeonGet, "/api/masterdata/main-dungeon",                                 \
             MasterdataMainDungeonGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataMapGenerateConfigGet, "/api/masterdata/map-generate-config",                    \
             MasterdataMapGenerateConfigGetDefaultResponse)                                                 \
    ENDPOINT(Get, MasterdataMapGenerateDynamicGet, "/api/masterdata/map-generate-dynamic",                  \
             MasterdataMapGenerateConfigGetDefaultResponse)                                                 \
    ENDPOINT(Get, MasterdataMapResourceGet, "/api/masterdata/map-resource",                                 \
             MasterdataMapGenerateConfigGetDefaultResponse)                                                 \
    ENDPOINT(Get, MasterdataMaxLevelGet, "/api/masterdata/max-level", MasterdataMaxLevelGetDefaultResponse) \
    ENDPOINT(Get, MasterdataMissionGet, "/api/masterdata/mission", MasterdataMissionGetDefaultResponse)     \
    ENDPOINT(Get, MasterdataMissionGroupGet, "/api/masterdata/mission-group",                               \
             MasterdataMissionGroupGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataOrnamentGet, "/api/masterdata/ornament", MasterdataOrnamentGetDefaultResponse)  \
    ENDPOINT(Get, MasterdataPictureBookGet, "/api/masterdata/picture-book",                                 \
             MasterdataPictureBookGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataPictureBookRewardGet, "/api/masterdata/picture-book-reward",                    \
             MasterdataPictureBookRewardGetDefaultResponse)                                                 \
    ENDPOINT(Get, MasterdataPictureBookVignetteGet, "/api/masterdata/picture-book-vignette",                \
             MasterdataPictureBookVignetteGetDefaultResponse)                                               \
    ENDPOINT(Get, MasterdataPictureBookVignetteItemGet, "/api/masterdata/picture-book-vignette-item",       \
             MasterdataPictureBookVignetteItemGetDefaultResponse)                                           \
    ENDPOINT(Get, MasterdataQuestDungeonParameterGet, "/api/masterdata/quest-dungeon-parameter",            \
             MasterdataQuestDungeonParameterGetDefaultResponse)                                             \
    ENDPOINT(Get, MasterdataReactionGet, "/api/masterdata/reaction", MasterdataReactionGetDefaultResponse)  \
    ENDPOINT(Get, MasterdataReleaseKeyGet, "/api/masterdata/release-key",                                   \
             MasterdataReleaseKeyGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataRestrictCloudGet, "/api/masterdata/restrict-cloud",                             \
             MasterdataRestrictCloudGetDefaultResponse)                                                     \
    ENDPOINT(Get, MasterdataRewardGet, "/api/masterdata/reward", MasterdataRewardGetDefaultResponse)        \
    ENDPOINT(Get, MasterdataRewardQuestLotteryGet, "/api/masterdata/reward-quest-lottery",                  \
             MasterdataRewardQuestLotteryGetDefaultResponse)                                                \
    ENDPOINT(Get, MasterdataShopProductPassGet, "/api/masterdata/shop-product-pass",                        \
             MasterdataShopProductPassGetDefaultResponse)                                                   \
    ENDPOINT(Get, MasterdataShopProductPassItemGet, "/api/masterdata/shop-product-pass-item",               \
             MasterdataShopProductPassItemGetDefaultResponse)                                               \
    ENDPOINT(Get, MasterdataSkillGet, "/api/masterdata/skill", MasterdataSkillGetDefaultResponse)           \
    ENDPOINT(Get, MasterdataSkillGroupGet, "/api/masterdata/skill-group",                                   \
             MasterdataSkillGroupGetDefaultResponse)                                                        \
    ENDPOINT(Get, MasterdataStageDropGet, "/api/masterdata/stage-drop",                                     \
             MasterdataStageDropGetDefaultResponse)                                                         \
    ENDPOINT(Get, MasterdataStaminaItemGet, "/api/masterdata/stamina_item",                                 \
             MasterdataStaminaItemGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataStoreProductGet, "/api/masterdata/store_product",                               \
             MasterdataStoreProductGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataSurveyPointGradeGet, "/api/masterdata/survey-point-grade",                      \
             MasterdataSurveyPointGradeGetDefaultResponse)                                                  \
    ENDPOINT(Get, MasterdataTalentRankBonusGet, "/api/masterdata/talent-rank-bonus",                        \
             MasterdataTalentRankBonusGetDefaultResponse)                                                   \
    ENDPOINT(Get, MasterdataTextGet, "/api/masterdata/text", MasterdataTextGetDefaultResponse)              \
    ENDPOINT(Get, MasterdataTrainingExpGet, "/api/masterdata/training-exp",                                 \
             MasterdataTrainingExpGetDefaultResponse)                                                       \
    ENDPOINT(Get, MasterdataTutorialGet, "/api/masterdata/tutorial", MasterdataTutorialGetDefaultResponse)  \
    ENDPOINT(Get, MasterdataTutorialTipsGet, "/api/masterdata/tutorial-tips",                               \
             MasterdataTutorialTipsGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataVignetteDeliveryParameterGet, "/api/masterdata/vignette-delivery-parameter",    \
             MasterdataVignetteDeliveryParameterGetDefaultResponse)                                         \
    ENDPOINT(Get, MasterdataVignetteItemDiscoveryDataGet, "/api/masterdata/vignette-item-discovery-data",   \
             MasterdataVignetteItemDiscoveryDataGetDefaultResponse)                                         \
    ENDPOINT(Get, MasterdataWorldMapAreaGet, "/api/masterdata/world-map-area",                              \
             MasterdataWorldMapAreaGetDefaultResponse)                                                      \
    ENDPOINT(Get, MasterdataWorldMapSectionGet, "/api/masterdata/world-map-section",                        \
             MasterdataWorldMapSectionGetDefaultResponse)

// Hands the caller's macro on to the 29 groups above, in their order. ENDPOINT is passed as a bare
// name, so it isn't expanded on the way but only where a group puts brackets behind it. A new
// group has to be added here by hand: the header compiles without it, but nothing made from
// ALL_ENDPOINTS would know its requests. The whole result counts as one source line, so __LINE__
// is the same for each entry and can't be used to tell them apart; the name can.
#define ALL_ENDPOINTS(ENDPOINT)       \
    GAME_ENDPOINTS(ENDPOINT)          \
    RESOURCE_ENDPOINTS(ENDPOINT)      \
    USER_ENDPOINTS(ENDPOINT)          \
    DEVICE_LINK_ENDPOINTS(ENDPOINT)   \
    TUTORIAL_ENDPOINTS(ENDPOINT)      \
    SCENARIO_ENDPOINTS(ENDPOINT)      \
    HELLO_ENDPOINTS(ENDPOINT)         \
    LOGIN_BONUS_ENDPOINTS(ENDPOINT)   \
    PRESENT_ENDPOINTS(ENDPOINT)       \
    MISSION_ENDPOINTS(ENDPOINT)       \
    GACHA_ENDPOINTS(ENDPOINT)         \
    SHOP_ENDPOINTS(ENDPOINT)          \
    TRADE_ENDPOINTS(ENDPOINT)         \
    TRAINING_ENDPOINTS(ENDPOINT)      \
    PICTURE_BOOK_ENDPOINTS(ENDPOINT)  \
    ROULETTE_ENDPOINTS(ENDPOINT)      \
    FRIEND_ENDPOINTS(ENDPOINT)        \
    INVITE_ENDPOINTS(ENDPOINT)        \
    IGN_ENDPOINTS(ENDPOINT)           \
    IAA_ENDPOINTS(ENDPOINT)           \
    DUNGEON_ENDPOINTS(ENDPOINT)       \
    WORLD_ENDPOINTS(ENDPOINT)         \
    FORMATION_ENDPOINTS(ENDPOINT)     \
    FRIEND_BATTLE_ENDPOINTS(ENDPOINT) \
    MOCK_BATTLE_ENDPOINTS(ENDPOINT)   \
    QUICK_DIG_ENDPOINTS(ENDPOINT)     \
    ACTION_LOG_ENDPOINTS(ENDPOINT)    \
    EVENT_ENDPOINTS(ENDPOINT)         \
    MASTERDATA_ENDPOINTS(ENDPOINT)
